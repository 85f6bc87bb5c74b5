/*
 * Shows the notifications about crews: an invitation, news from the user's crew, and a request to
 * join it. Each row first goes back to a neutral state in OnInitialized, because rows are reused.
 * LoadContextData then waits for the base class, fetches the crew, and sets text and buttons to
 * match. The token is taken before the first wait and checked after the later ones, so that a row
 * which has moved on to another notification is not filled with old data.
 */
using Modules.Crew;
using Modules.Notifications;
using Navigation.Args;
using Ravura.Models.ClientServer.Crews;
using Ravura.NotificationServer;
using UIManaging.Animated.Behaviours;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Notifications;

/// <summary>Somebody asks the user into a crew. It leads to the crew, where the user can join.</summary>
public sealed class NotificationCrewInvitationItemView : UserBasedNotificationItemView<NotificationCrewItemModel>
{
    [Expected] private Button _respondButton = null!;
    [Expected] private Label _respondStateText = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    /// <summary>
    /// Null until the crew has loaded, and when it could not be had. Both ways into the crew page
    /// are closed for that long.
    /// </summary>
    private CrewShortInfo? _crewShortInfo;

    protected override string Description => string.Format(Localization.CrewInvitationFormat, UserName, Emphasize(ContextData!.CrewName));

    protected override bool IsTextClickable => _crewShortInfo is not null;

    protected override void OnCreated()
    {
        base.OnCreated();
        _respondButton.OnClick += OnDescriptionTextClick;
    }

    protected override void OnInitialized()
    {
        // Cleared before the base class runs, or a reused row would lead to the crew of its former
        // notification.
        _crewShortInfo = null;
        ShowRespondState();
        base.OnInitialized();
    }

    protected override async Task LoadContextData()
    {
        // Both are read before the first wait, since ContextData may belong to another
        // notification afterwards.
        var (crewId, token) = (ContextData!.CrewId, Loading);
        await base.LoadContextData();
        var result = await Ravura.GetCrew(crewId, token);
        token.ThrowIfCancellationRequested();
        RetryIfLost(result);
        _crewShortInfo = result.IsSuccess ? result.Model.ToCrewShortInfo() : null;
        ShowRespondState();
        // The base class has written the text before the crew was known; this second call makes it
        // clickable.
        SetupDescriptionText();
    }

    /// <summary>
    /// Serves the text and the button. Both need _crewShortInfo to be set before they can be
    /// pressed, which is what the null-forgiving operator relies on.
    /// </summary>
    protected override void OnDescriptionTextClick() => PageManager.MoveNext(new CrewInfoPageArgs(_crewShortInfo!));

    /// <summary>Who is in a crew already reads that in place of the button.</summary>
    private void ShowRespondState()
    {
        // Three cases for an invitation to crew 7: a user without a crew sees the button, a member
        // of crew 7 reads that it is accepted, and a member of crew 9 reads that he is in another
        // crew. Without a crew the text is set as well, but hidden.
        var ownCrew = _localUser.UserProfile?.CrewProfile;
        _respondButton.Interactable = _crewShortInfo is not null && ownCrew is null;
        _respondButton.SceneObject.SetActive(ownCrew is null);
        _respondStateText.SceneObject.SetActive(ownCrew is not null);
        _respondStateText.Text =
            ownCrew?.Id == ContextData!.CrewId ? Localization.CrewRequestAcceptedButton : Localization.InAnotherCrew;
    }
}

/// <summary>News from the user's own crew. It leads there as long as the user is in it.</summary>
public class NotificationCrewItemView : UserBasedNotificationItemView<NotificationCrewItemModel>
{
    [Inject] protected LocalUserDataHolder LocalUser { get; private set; } = null!;

    /// <summary>The user is in this crew.</summary>
    protected bool IsCrewValid { get; private set; }

    protected override string Description => ContextData!.Type == NotificationType.CrewJoinRequestAccepted
        ? string.Format(Localization.CrewJoinApprovedFormat, Emphasize(ContextData.CrewName))
        : string.Format(Localization.CrewFriendJoinedFormat, UserName);

    protected override bool IsTextClickable => IsCrewValid;

    /// <summary>
    /// Names no crew, which is why the text becomes a link after the user's membership in the
    /// notification's crew has been confirmed.
    /// </summary>
    protected virtual CrewPageArgs PageArgs => new();

    protected override void OnInitialized()
    {
        IsCrewValid = false;
        base.OnInitialized();
    }

    protected override async Task LoadContextData()
    {
        var (crewId, token) = (ContextData!.CrewId, Loading);
        await base.LoadContextData();
        // Membership may have changed since the notification was sent, so the profile is loaded
        // anew before it is compared.
        await LocalUser.DownloadProfile(refreshUserInfo: true);
        token.ThrowIfCancellationRequested();
        // For somebody outside this crew IsCrewValid stays false, and the text that the base class
        // has written stays without a link.
        if (LocalUser.UserProfile?.CrewProfile?.Id != crewId) return;

        var result = await Ravura.GetCrew(crewId, token);
        token.ThrowIfCancellationRequested();
        RetryIfLost(result);
        // A crew that fails to load, or that has no members, gives no link either.
        IsCrewValid = result is { IsSuccess: true, Model.MembersCount: > 0 };
        SetupDescriptionText();
    }

    protected override void OnDescriptionTextClick() => PageManager.MoveNext(PageArgs);
}

/// <summary>
/// Somebody wants to join. Leaders and coordinators get to the requests of their crew; the answer that was given there shows here.
/// </summary>
public sealed class NotificationCrewJoinRequestedItemView : NotificationCrewItemView
{
    [Expected] private Button _respondButton = null!;
    [Expected] private Label _respondStateText = null!;
    [Expected] private DisabledButtonShakeBehaviour _disabledButtonShakeBehaviour = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected override string Description => string.Format(Localization.CrewJoinRequestedFormat, UserName);

    protected override CrewPageArgs PageArgs => new() { OpenJoinRequests = true };

    protected override void OnCreated()
    {
        base.OnCreated();
        _respondButton.OnClick += OnDescriptionTextClick;
        // A press on the disabled button is answered with the reason, since OnClick leads to the
        // requests.
        _disabledButtonShakeBehaviour.OnNonInteractableClick += ExplainDisabledButton;
    }

    protected override void OnInitialized()
    {
        // Whether the request has been answered is not settled yet, so neither the button nor the
        // answer shows until the loading is done.
        _respondButton.SceneObject.SetActive(false);
        _respondStateText.SceneObject.SetActive(false);
        base.OnInitialized();
    }

    protected override async Task LoadContextData()
    {
        var token = Loading;
        await base.LoadContextData();
        token.ThrowIfCancellationRequested();
        // IsCrewValid has to be tested first: it is true just when the profile and its crew are
        // there, so the role can be read without a null check.
        var mayAnswer = IsCrewValid && LocalUser.UserProfile!.CrewProfile.RoleId is (long)Role.Leader or (long)Role.Coordinator;
        var answer = JoinRequestAnswers.Find(ContextData!.RequestId);
        _respondButton.Interactable = mayAnswer;
        // The button shows for every unanswered request, even to those who may not answer. An
        // ordinary member sees it disabled and learns on pressing that the role is missing; an
        // answered request shows its outcome instead.
        _respondButton.SceneObject.SetActive(answer == JoinRequestAnswer.None);
        _respondStateText.SceneObject.SetActive(answer != JoinRequestAnswer.None);
        _respondStateText.Text =
            answer == JoinRequestAnswer.Accepted ? Localization.CrewRequestAcceptedButton : Localization.CrewRequestDeniedButton;
    }

    private void ExplainDisabledButton() => _snackBarHelper.ShowInformationSnackBar(
        IsCrewValid ? Localization.NoCrewCoordinatorRightsSnackbarMessage : Localization.NotACrewMemberSnackbarMessage);
}
