/*
 * Keeps track of whose profile is shown, loads it with its counters, and supplies the video lists
 * and follower page arguments that suit the kind of user. Begin has to come first, since it sets
 * the id that loading and event handlers rely on; End clears it. While enabled, the subclasses
 * listen for changes in follows, and for other users in blocks as well, and bring counters or
 * buttons up to date.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.Pages.DraftsPage;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.UserProfile;

/// <summary>What differs between one's own profile and that of others. Only one of the two kinds is enabled at a time.</summary>
public abstract class BaseUserProfileHelper : Component
{
    [Expected] private ProfileKPIView _profileKpiView = null!;

    /// <summary>Shown for this kind of user only, and once the profile has come.</summary>
    [Optional] private List<SceneObject> _buttons = [];

    [Inject] protected IRavura Ravura { get; private set; } = null!;
    [Inject] protected PageManager PageManager { get; private set; } = null!;
    [Inject] protected VideoManager VideoManager { get; private set; } = null!;
    [Inject] protected FollowersManager FollowersManager { get; private set; } = null!;

    public abstract bool IsCurrentUser { get; }

    /// <summary>
    /// 0 before Begin and after End. Events and late answers are compared with it, to drop those
    /// about somebody else.
    /// </summary>
    public long UserGroupId { get; private set; }

    /// <summary>Null until it has been loaded.</summary>
    public Profile? Profile { get; private set; }

    /// <summary>The account has been deleted, or its owner has blocked the signed-in user.</summary>
    public bool IsGone { get; private set; }

    public abstract BaseVideoListLoader CreateLevelsPanelArgs();

    public abstract BaseFollowersPageArgs GetFollowersPageArgs(int tabIndex);

    public BaseVideoListLoader InitTaskLevelPanelArgs() =>
        new UserProfileTaskVideosGridLoader(VideoManager, PageManager, Ravura, UserGroupId);

    public BaseVideoListLoader InitTaggedLevelPanelArgs() => new UserTaggedVideoListLoader(VideoManager, PageManager, Ravura, UserGroupId);

    /// <summary>
    /// The tuple assigns from left to right, so the id is set and the old profile gone before the
    /// helper is enabled and its subclass subscribes. The buttons stay hidden until
    /// UpdateRelatedUI(true) is called.
    /// </summary>
    public void Begin(long userGroupId)
    {
        (UserGroupId, Profile, Enabled) = (userGroupId, null, true);
        UpdateRelatedUI(false);
    }

    /// <summary>
    /// As the id changes to 0, the answer to a load still under way no longer matches and is
    /// dropped.
    /// </summary>
    public void End()
    {
        (UserGroupId, Profile, Enabled) = (0, null, false);
        UpdateRelatedUI(false);
    }

    public virtual void UpdateRelatedUI(bool show)
    {
        foreach (var button in _buttons) button.SetActive(show);
    }

    /// <summary>Brings profile and counters up to date. False without an answer, or when the page shows somebody else by then.</summary>
    public async Task<bool> LoadUserProfileAsync(CancellationToken token = default)
    {
        // Remembered across the await. If the load began for user 7 and Begin(8) has run
        // meanwhile, the answer touches neither IsGone nor Profile.
        var userGroupId = UserGroupId;
        var result = await Ravura.GetProfile(userGroupId, token);
        if (result.IsError) Log.Error("Failed to load user profile. [Reason]: " + result.ErrorMessage);
        // Comes before the return below, so that an answer without a profile can still tell that
        // the account is gone.
        if (UserGroupId == userGroupId) IsGone = result.IsGone;
        // The component may have been destroyed during the await, and its view must not be filled
        // then. On each of these ways out the former profile and counters stay.
        if (!result.IsSuccess || IsDestroyed || UserGroupId != userGroupId) return false;

        Profile = result.Profile;
        _profileKpiView.Initialize(Profile.KPI);
        return true;
    }

    /// <summary>
    /// Lets event handlers start a load without waiting for it. The answer is not needed here, as a
    /// failed load changes no counters.
    /// </summary>
    protected async void RefreshKPIView() => await LoadUserProfileAsync();
}

/// <summary>
/// The signed-in user's side: the lists and follower pages take no id, and a change in either of
/// the user's own follow lists loads the counters again.
/// </summary>
public sealed class LocalUserProfileHelper : BaseUserProfileHelper
{
    [Inject] private DraftsSource _drafts = null!;

    public override bool IsCurrentUser => true;

    public override BaseVideoListLoader CreateLevelsPanelArgs() => new LocalUserVideoListLoader(VideoManager, PageManager, Ravura, _drafts);

    public override BaseFollowersPageArgs GetFollowersPageArgs(int tabIndex) => new UserFollowersPageArgs(tabIndex);

    protected override void OnEnabled()
    {
        FollowersManager.LocalUserFollowed.OnChanged += OnListChanged;
        FollowersManager.LocalUserFollower.OnChanged += OnListChanged;
    }

    /// <summary>
    /// Mirrors OnEnabled; a handler left here would go on loading while the other kind of profile
    /// is shown, and be added twice at the next enabling.
    /// </summary>
    protected override void OnDisabled()
    {
        FollowersManager.LocalUserFollowed.OnChanged -= OnListChanged;
        FollowersManager.LocalUserFollower.OnChanged -= OnListChanged;
    }

    private void OnListChanged(List<Profile> profiles) => RefreshKPIView();
}

/// <summary>
/// The side of other users. The events it listens to may concern anybody, so their ids are compared
/// with UserGroupId before anything is done.
/// </summary>
public sealed class RemoteUserProfileHelper : BaseUserProfileHelper
{
    [Expected] private Button _unblockButton = null!;

    [Inject] private IBlockedAccountsManager _blockedAccounts = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SettingsLocalization _settingsLocalization = null!;

    public override bool IsCurrentUser => false;

    public override BaseVideoListLoader CreateLevelsPanelArgs() =>
        new RemoteUserVideoListLoader(VideoManager, PageManager, Ravura, UserGroupId);

    public override BaseFollowersPageArgs GetFollowersPageArgs(int tabIndex) => new RemoteUserFollowersPageArgs(UserGroupId, tabIndex);

    /// <summary>With somebody whom the user has blocked, nothing else can be done than to take that back.</summary>
    public override void UpdateRelatedUI(bool show)
    {
        // For a blocked user, true hides the common buttons and shows the one for unblocking. With
        // false both are hidden, and the block list is not asked.
        var isBlocked = show && _blockedAccounts.IsUserBlocked(UserGroupId);
        base.UpdateRelatedUI(show && !isBlocked);
        _unblockButton.SceneObject.SetActive(isBlocked);
    }

    /// <summary>
    /// A lambda cannot be taken off again without keeping it, so it is added on creation and not at
    /// each enabling.
    /// </summary>
    protected override void OnCreated() => _unblockButton.OnClick += () => _unblockButton.Run(Unblock);

    protected override void OnEnabled()
    {
        FollowersManager.Followed += OnFollowChanged;
        FollowersManager.UnFollowed += OnFollowChanged;
        FollowersManager.OnRemoteUserFollowedChangedEvent += OnListChanged;
        FollowersManager.OnRemoteUserFollowerChangedEvent += OnListChanged;
        _blockedAccounts.AccountBlocked += OnBlockChanged;
        _blockedAccounts.AccountUnblocked += OnBlockChanged;
    }

    protected override void OnDisabled()
    {
        FollowersManager.Followed -= OnFollowChanged;
        FollowersManager.UnFollowed -= OnFollowChanged;
        FollowersManager.OnRemoteUserFollowedChangedEvent -= OnListChanged;
        FollowersManager.OnRemoteUserFollowerChangedEvent -= OnListChanged;
        _blockedAccounts.AccountBlocked -= OnBlockChanged;
        _blockedAccounts.AccountUnblocked -= OnBlockChanged;
    }

    private async Task Unblock()
    {
        // Needs a loaded profile. It is kept in a local, because Begin or End may replace Profile
        // during the await; the id is compared afterwards, so that nobody is led back to a profile
        // he has left.
        var blocked = Profile!;
        var result = await _blockedAccounts.UnblockAccount(blocked);
        _snackBarHelper.ShowIfFailed(result, "Failed to unblock somebody: ", _settingsLocalization.UnblockFailed);

        // The videos are there again, too.
        if (result.IsSuccess && UserGroupId == blocked.MainGroupId)
            PageManager.MoveNext(new UserProfileArgs(blocked.MainGroupId, blocked.NickName), savePrevPageToHistory: false);
    }

    /// <summary>On a slow line the user may have come back to the profile before the block is certain.</summary>
    private void OnBlockChanged(Profile profile)
    {
        // Until the profile has come, the buttons must stay hidden, so the event is passed over.
        if (Profile is not null && profile.MainGroupId == UserGroupId) UpdateRelatedUI(true);
    }

    /// <summary>
    /// Reduces the profile to its id, so that both kinds of follow event share one check.
    /// </summary>
    private void OnFollowChanged(Profile profile) => OnListChanged(profile.MainGroupId);

    private void OnListChanged(long userGroupId)
    {
        if (userGroupId == UserGroupId) RefreshKPIView();
    }
}
