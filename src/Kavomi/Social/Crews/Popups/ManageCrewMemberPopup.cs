/*
 * Shows one crew member with his dates, role and presence, and lets the local user follow him,
 * change his role, kick him or hand the crew over. OnConfigure fills the view and decides, by the
 * roles of both, what can be pressed. Changes to the crew go through CrewService, which asks,
 * sends and reports, while this popup hands it callbacks. The hiding callbacks and the profile
 * request may finish late, so they first check that the configuration they began with is still
 * shown.
 */
using Modules.Crew;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Crews;

public sealed class ManageCrewMemberPopup : BasePopup<ManageCrewMemberPopupConfiguration>
{
    [Expected] private CrewMemberRow _member = null!;
    [Expected] private Label _dates = null!;
    [Expected] private FollowUserButton _followUserButton = null!;
    [Expected] private ViewSpawner _roleSection = null!;
    [Expected] private Button _transferOwnershipButton = null!;
    [Expected] private Button _kickButton = null!;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private CrewMember Member => Config!.Member;

    private bool IsLocalUser => Member.Group.Id == _localUser.GroupId;

    public void KickUser() => _crewService.TryKickMember(Member.Group.Id, Member.Group.Nickname, HideFor(Config!));

    /// <summary>
    /// A leader who has opened himself cannot be his own heir, so he gets a list to pick from,
    /// which is empty while no crew is loaded. Opened on somebody else, the popup proposes that
    /// member directly.
    /// </summary>
    public void TransferOwnership()
    {
        if (IsLocalUser) _popupManager.ShowPopup(
            new TransferOwnershipPopupConfiguration(_crewService.Model?.Members ?? [], _localUser.GroupId), onTop: true);
        else _crewService.TransferOwnership(Member.Group.Id, HideFor(Config!));
    }

    protected override void OnCreated() => _crewService.MembersListUpdated += HideIfGone;

    protected override void OnDestroyed()
    {
        _crewService.MembersListUpdated -= HideIfGone;
        base.OnDestroyed();
    }

    protected override void OnConfigure(ManageCrewMemberPopupConfiguration configuration)
    {
        var isLeader = Member.RoleId == (long)Role.Leader;
        _dates.Text = string.Format(_texts.MemberDatesFormat, Time.ToLocal(Member.JoinedCrewTime), _texts.DescribePresence(Member));
        _transferOwnershipButton.Interactable = _crewService.LocalUserIsLeader;
        _kickButton.Interactable = !isLeader && !IsLocalUser;
        _roleSection.SceneObject.SetActive(!isLeader && _crewService.LocalUserIsAdmin);
        ShowRole(Member.RoleId);
        SetupFollowButton(configuration);
    }

    /// <summary>Who has left meanwhile has no role to change.</summary>
    private void HideIfGone(IReadOnlyCollection<CrewMember> members)
    {
        // IsShown has to come first, since Member reads the configuration.
        if (IsShown && members.All(member => member.Group.Id != Member.Group.Id)) Hide();
    }

    /// <summary>When the answer comes, the popup may show somebody else.</summary>
    private Action HideFor(ManageCrewMemberPopupConfiguration configuration) => () =>
    {
        if (IsShowing(configuration)) Hide();
    };

    private void ShowRole(long roleId)
    {
        _member.Initialize(new CrewMemberRowModel(Member.Group, _texts.GetRankLocalized(roleId)) { IsOnline = Member.IsOnline });
        // The choice for Leader gets no action, because ChangeMemberRole throws for that role.
        // Leadership goes through TransferOwnership.
        _roleSection.ShowChoices(Enum.GetValues<Role>().Select(role => new CrewChoice(
            _texts.GetRankLocalized((long)role), (long)role == roleId, role == Role.Leader ? null : () => ChangeRole(roleId, (long)role))));
    }

    private void ChangeRole(long from, long to)
    {
        // The new role is shown before it is confirmed or sent. Going from 4 to 3 marks 3 at once;
        // a cancel draws 4 again, while a failure hides the popup.
        ShowRole(to);
        _crewService.ChangeMemberRole(Member.Group.Id, to, onCanceled: () => ShowRole(from), onFailed: HideFor(Config!));
    }

    private async void SetupFollowButton(ManageCrewMemberPopupConfiguration configuration)
    {
        // Hidden first, so that the button of the member shown before does not stay while the
        // profile is on its way. It remains hidden for the local user, and when the profile cannot
        // be read.
        _followUserButton.SceneObject.SetActive(false);
        if (IsLocalUser) return;

        var result = await _ravura.GetProfile(Member.Group.Id);
        if (!result.IsSuccess || !IsShowing(configuration)) return;

        _followUserButton.SceneObject.SetActive(true);
        _followUserButton.Initialize(new FollowUserButtonArgs(result.Profile));
    }
}
