/*
 * Lists the crew's members under a header for each rank, and opens the popups to invite and manage
 * them. While enabled, the list asks CrewService for a refresh at intervals; the new crew comes
 * back through the sidebar popup, which initializes its visible panel again. The groups are then
 * rebuilt from ContextData, while the user's rights are read from the service.
 */
using Modules.Crew;
using Ravura.Models.ClientServer.Crews;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews.Sidebar;

/// <summary>
/// Count stands apart from Members because the blocked group has a number but no rows.
/// </summary>
public sealed record SidebarMembersListRoleModel(string Name, int Count, IEnumerable<CrewMemberRowModel> Members);

public sealed class SidebarMembersListRoleView : BaseContextDataView<SidebarMembersListRoleModel>
{
    private const string HEADER_FORMAT = "{0} – {1}";

    [Expected] private Label _header = null!;
    [Expected] private ViewSpawner _members = null!;

    protected override void OnInitialized()
    {
        _header.Text = string.Format(HEADER_FORMAT, ContextData!.Name, ContextData.Count);
        _members.ShowMembers(ContextData.Members);
    }
}

/// <summary>The members, role by role.</summary>
public sealed class SidebarMemberList : CrewTabContent
{
    private const float LOCKED_ALPHA = 0.25f;
    private const double REFRESH_PERIOD = 30;

    [Expected] private Label _membersCount = null!;
    [Expected] private CanvasGroup _inviteFade = null!;
    [Expected] private ViewSpawner _roles = null!;

    [Inject] private CrewService _crewService = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private bool MayInvite => _crewService.LocalUserIsAdmin || ContextData!.IsPublic;

    public void Invite()
    {
        var crew = ContextData!;
        // The fade only changes how the invitation looks, so the right is checked here too, and a
        // refusal is explained.
        if (MayInvite)
            _popupManager.ShowPopup(
                new CrewInviteFriendPopupConfiguration(crew.Id, crew.Members.ConvertAll(member => member.Group.Id)), onTop: true);
        else _snackBarHelper.ShowInformationSnackBar(_texts.InviteAccessRestrictedSnackbarMessage);
    }

    /// <summary>Nobody tells the program who joins, leaves or comes online.</summary>
    protected override void OnEnabled() => StartRepeating(_crewService.RefreshCrewData, REFRESH_PERIOD, REFRESH_PERIOD);

    protected override void OnInitialized()
    {
        var crew = ContextData!;
        _inviteFade.Alpha = MayInvite ? 1 : LOCKED_ALPHA;
        _membersCount.Text = $"{crew.Members.Count}/{crew.TotalMembersCount}";
        // A lower role id is a higher rank, so ascending order puts the highest first. A rank that
        // nobody holds gets no header.
        var roles = crew.Members.GroupBy(member => member.RoleId).OrderBy(role => role.Key)
            .Select(role => new SidebarMembersListRoleModel(_texts.GetRankLocalized(role.Key), role.Count(), role.Select(RowOf))).ToList();
        // Added after the sorting, so that it stays below the ranks whatever their ids are.
        if (crew.CountBlocked() > 0) roles.Add(new SidebarMembersListRoleModel(_texts.BlockedUsersTitle, crew.CountBlocked(), []));
        _roles.Spawn<SidebarMembersListRoleModel, SidebarMembersListRoleView>(roles);
    }

    /// <summary>
    /// The Select that calls this is lazy: a row is built when Members is enumerated, with the
    /// user's rank at that moment. Without admin rank the row gets no action.
    /// </summary>
    private CrewMemberRowModel RowOf(CrewMember member)
    {
        var isAdmin = _crewService.LocalUserIsAdmin;
        return new CrewMemberRowModel(member.Group, _texts.DescribePresence(member), isAdmin ? Manage : null)
        {
            IsOnline = member.IsOnline,
            HasOptions = isAdmin,
        };

        void Manage() => _popupManager.ShowPopup(new ManageCrewMemberPopupConfiguration(member), onTop: true);
    }
}
