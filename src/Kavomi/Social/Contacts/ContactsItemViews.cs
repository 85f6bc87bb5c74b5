/*
 * Fills the rows of the contact list: the base class writes the name, and its subclasses add the
 * second line and a button. A contact without an account needs no request, as the phone number is
 * in the model. A contact with one starts with the name alone; DownloadProfile then asks the
 * server by group id and adds nickname, portrait and follow button. BeforeCleanup cancels the
 * running request and the pending retry, so that a late answer is not written into a row that has
 * been given up.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Pages.ContactsPage;

public abstract class ContactsItemView<T> : BaseContextDataView<T> where T : ContactsItemModel
{
    [Expected] protected Label ContactNameText { get; private set; } = null!;

    [Expected] protected Label SubText { get; private set; } = null!;

    protected override void OnInitialized() => ContactNameText.Text = $"{ContextData!.Name} {ContextData.LastName}";
}

/// <summary>A contact who is here already, and can be visited and followed.</summary>
public sealed class ContactWithAccountItemView : ContactsItemView<ContactWithAccountItemModel>
{
    [Expected] private Button _profileButton = null!;
    [Expected] private UserPortraitView _userPortrait = null!;
    [Expected] private FollowUserButton _followButton = null!;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;

    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _loading = new();
    private Profile? _userProfile;

    /// <summary>
    /// ContextData is read when the retry runs, not here, since a row has no contact yet while it
    /// is being constructed.
    /// </summary>
    public ContactWithAccountItemView() => _retry = new DelayedRetry(this, () => DownloadProfile(ContextData!.GroupId));

    /// <summary>
    /// The handler reads _userProfile at the moment of the click, so a click before the profile has
    /// arrived does nothing.
    /// </summary>
    protected override void OnCreated() => _profileButton.OnClick += () =>
    {
        if (_userProfile is { } user) _pageManager.MoveNext(new UserProfileArgs(user.MainGroupId, user.NickName));
    };

    protected override void OnInitialized()
    {
        base.OnInitialized();
        SubText.Text = "";
        // FollowUserButtonArgs needs a profile, so the button stays hidden until one has come, and
        // for good if the request fails.
        _followButton.SceneObject.SetActive(false);
        DownloadProfile(ContextData!.GroupId);
    }

    protected override void BeforeCleanup()
    {
        _loading.Cancel();
        _retry.Reset();
        _userProfile = null;
        if (_userPortrait != null) _userPortrait.CleanUp();
    }

    private async void DownloadProfile(long groupId)
    {
        // The token belongs to this attempt alone; once BeforeCleanup has cancelled it, the check
        // after the wait returns before any field is touched.
        var token = _loading.Begin();
        var result = await _ravura.GetProfile(groupId, token);
        if (token.IsCancellationRequested) return;

        if (!result.IsSuccess)
        {
            // Only a lost request is worth another try; after any other failure the row keeps just
            // the name.
            if (result.IsLost) _retry.Schedule();
            return;
        }

        _userProfile = result.Profile;
        SubText.Text = result.Profile.NickName;
        _userPortrait.InitializeFromProfile(result.Profile);
        _followButton.SceneObject.SetActive(true);
        _followButton.Initialize(new FollowUserButtonArgs(result.Profile));
    }
}

/// <summary>A contact who can be invited.</summary>
public sealed class ContactWithoutAccountItemView : ContactsItemView<ContactWithoutAccountItemModel>
{
    [Expected] private InviteContactButton _inviteContactButton = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        SubText.Text = ContextData!.PhoneNumber;
        _inviteContactButton.Initialize(ContextData.PhoneNumber);
    }
}
