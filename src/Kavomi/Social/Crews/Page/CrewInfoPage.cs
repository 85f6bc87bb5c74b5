/*
 * Shows a crew the user has picked and offers the one step towards it that his situation allows.
 * Load reads his profile and then the crew, and SetupJoinButton turns both into a text and an
 * action, which Offer stores for Join to invoke. A request goes through Send to SendAndShow, which
 * reads the server's state again before it reports anything. The args taken before an await serve
 * as the mark of the display: if the page shows others afterwards, the answer no longer touches
 * it.
 */
using Common.Hyperlinks;
using Extensions;
using Modules.Crew;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using Ravura.Services.Crews;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

/// <summary>Another crew, and the way into it.</summary>
public sealed class CrewInfoPage : GenericPage<CrewInfoPageArgs>
{
    [Expected] private AboutTabContent _crewPanel = null!;
    [Expected] private Button _joinButton = null!;
    [Expected] private Label _joinButtonText = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private ICrewsService _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    /// <summary>
    /// Null while the button has nothing to do. Offer sets it together with the text and
    /// Interactable, so the three agree.
    /// </summary>
    private Action? _join;

    public override PageId Id => PageId.CrewInfo;

    public void GoBack() => Manager.MoveBack();

    public void Join() => _join?.Invoke();

    protected override void OnInit(PageManager pageManager) => _states.RetryRequested += Load;

    protected override void OnDisplayStart(CrewInfoPageArgs args)
    {
        base.OnDisplayStart(args);
        Load();
    }

    private async void Load()
    {
        var args = OpenPageArgs;
        _states.Show(ContentState.Loading);
        // Takes away the action of the crew shown before, so that a tap during loading cannot send
        // a request for it.
        Offer(_texts.JoinStateLoadingButton, null);
        var isProfileKnown = await _userData.DownloadProfile(refreshUserInfo: true);
        var result = await _ravura.GetCrew(args.CrewShortInfo.Id);
        if (!IsShowing(args)) return;

        // The profile is as necessary as the crew, for SetupJoinButton would take an unknown
        // profile for a user without a crew. A crew that is gone is shown as such even if the
        // profile failed too.
        if (!result.IsSuccess || !isProfileKnown)
        {
            _states.Show(result.IsGone ? ContentState.Gone : ContentState.Failed);
            return;
        }

        _states.Show(ContentState.Content);
        _crewPanel.Initialize(result.Model);
        _crewPanel.InitFollowerMembers(args.CrewShortInfo);
        SetupJoinButton(result.Model);
    }

    private void SetupJoinButton(CrewModel crew)
    {
        // The order of the cases decides. A user in crew 5 who looks at crew 7 gets a disabled
        // button, whether or not 7 is public. A crew with 30 of 30 members is reported full even
        // to someone invited, because that test stands before the invitation.
        var ownId = _userData.UserProfile?.CrewProfile?.Id;
        if (ownId == crew.Id) Offer(_texts.OpenCrewButton, OpenOwnCrew);
        else if (ownId is not null) Offer(_texts.AlreadyInAnotherCrewJoinButton, null);
        else if (crew.MembersCount >= crew.TotalMembersCount) Offer(_texts.JoinCrewIsFullButton, null);
        else if (crew.IsPublic) Offer(_texts.JoinCrewButton, () => Send(() => _ravura.SendJoinRequest(crew.Id, ""), crew));
        else if (crew.IsJoinRequested) Offer(_texts.JoinRequestSentButton, null);
        else if (crew.IsInvited) Offer(_texts.AcceptInvitationButton, () => Send(() => _ravura.AcceptCrewInvitation(crew.Id), crew));
        else Offer(_texts.SendJoinRequestButton, () => Send(() => _ravura.SendJoinRequest(crew.Id, ""), crew));
    }

    private void Offer(string text, Action? join) =>
        (_joinButtonText.Text, _joinButton.Interactable, _join) = (text, join is not null, join);

    private void Send(Func<Task<Result>> request, CrewModel crew) => _joinButton.Run(() => SendAndShow(request, crew));

    /// <summary>
    /// The crew may have been opened or closed to others meanwhile, so the profile tells whether the user is in it now or has only asked.
    /// After a refusal the crew is read again: it may have filled up, or be gone. Without an answer it tells whether the request has arrived.
    /// </summary>
    private async Task SendAndShow(Func<Task<Result>> request, CrewModel crew)
    {
        var args = OpenPageArgs;
        var result = await request();
        if (result.IsRequestCanceled) return;

        var isProfileKnown = await _userData.DownloadProfile(refreshUserInfo: false);
        var isMember = _userData.UserProfile?.CrewProfile?.Id == crew.Id;
        // Membership settles it without another request. A success counts unless the crew turns
        // out to be gone, and a lost answer counts if the crew now says that a request is pending.
        // A plain refusal leaves this false and leads to the failure message.
        var hasArrived = isMember || result.IsSuccess && !(await _ravura.GetCrew(crew.Id)).IsGone || result.IsLost && await IsRequestKnown(crew.Id);
        if (result.HasLoginEnded) return;

        // Messages below are shown even if the user has left the page, but the button and the
        // navigation are touched only while he is still here.
        var isHere = IsShowing(args) && !Manager.IsChangingPage;
        if (!hasArrived) _snackBarHelper.ShowFailSnackBar(_texts.RequestFailedSnackbarMessage);
        else if (isMember && !isHere)
        {
            _snackBarHelper.ShowSuccessDarkSnackBar(string.Format(_texts.JoinedSnackbarMessageFormat, RichTextTags.Remove(crew.Name)));
            _crewService.RefreshCrewData(); // the list of crews, in which he may be by now, counts him too
        }
        else if (!isMember && isProfileKnown) _snackBarHelper.ShowInformationSnackBar(_texts.JoinRequestSentSnackbarMessage);
        if (!isHere) return;

        // A new member goes straight to his crew, which is why no message was shown for him above.
        // If the request has arrived but the profile could not be read, his membership is
        // uncertain, so the page is loaded again instead of claiming a pending request.
        if (isMember) OpenOwnCrew();
        else if (hasArrived && isProfileKnown) Offer(_texts.JoinRequestSentButton, null);
        else Load();
    }

    /// <summary>
    /// A failed read gives false, so the request is then treated as not having arrived.
    /// </summary>
    private async Task<bool> IsRequestKnown(long crewId) => await _ravura.GetCrew(crewId) is { IsSuccess: true, Model.IsJoinRequested: true };

    private void OpenOwnCrew() => Manager.MoveNext(new CrewPageArgs());
}
