/*
 * Lists the user's friends for inviting them one at a time. The view starts a search once it is
 * both initialized and active, and hands the set of invited ids to the list, which marks its rows
 * from it. A tap on a row goes to CrewService, whose UserInvited event adds the id to that same
 * set, so the mark is still there when the row is shown again.
 */
using Modules.Crew;
using UIManaging.Common;
using UIManaging.Common.SearchPanel;

namespace UIManaging.Pages.Crews;

/// <summary>Members are never listed; who was invited already is, and marked.</summary>
public sealed record CrewInviteFriendsSearchViewModel(long LocalUserGroupId, IReadOnlyList<long> MemberIds, HashSet<long> InvitedUsers);

/// <summary>The user's friends without a crew, each of whom one tap invites.</summary>
public sealed class CrewInviteFriendsSearchView : BaseContextDataView<CrewInviteFriendsSearchViewModel>
{
    [Expected] private SearchHandler _searchHandler = null!;
    [Expected] private CrewInviteSearchListView _friends = null!;

    [Inject] private CrewService _crewService = null!;

    /// <summary>
    /// Tied to creation and destruction instead of enabling, so that invitations are recorded while
    /// the view is hidden too.
    /// </summary>
    protected override void OnCreated() => _crewService.UserInvited += OnUserInvited;

    protected override void OnEnabled()
    {
        // Enabling and initializing may come in either order. The one that comes second finds the
        // other's condition met and starts the search.
        if (IsInitialized) Search();
    }

    protected override void OnInitialized()
    {
        if (IsActiveAndEnabled) Search();
    }

    protected override void OnDestroyed()
    {
        _crewService.UserInvited -= OnUserInvited;
        base.OnDestroyed();
    }

    private void Search()
    {
        // Set before the search starts, because OnItemShown consults it for each row.
        _friends.InvitedUsers = ContextData!.InvitedUsers;
        _searchHandler.FilterGroupIds = [.. ContextData.MemberIds];
        _searchHandler.SetTargetProfile(ContextData.LocalUserGroupId);
        _searchHandler.SetUsersFilter(UsersFilter.Friends);
    }

    /// <summary>
    /// Adding an id twice changes nothing, and without a model the event is ignored.
    /// </summary>
    private void OnUserInvited(long groupId) => ContextData?.InvitedUsers.Add(groupId);
}

public sealed class CrewInviteSearchListView : SearchListView
{
    internal IReadOnlySet<long> InvitedUsers { get; set; } = new HashSet<long>();

    protected override void OnItemShown(SearchUserBaseItemView view)
    {
        base.OnItemShown(view);
        ((CrewInviteListItem)view).ShowInvited(InvitedUsers.Contains(view.ContextData!.MainGroupId));
    }
}

/// <summary>A friend, and the button that invites him.</summary>
public sealed class CrewInviteListItem : SearchUserBaseItemView
{
    [Expected] private Button _inviteButton = null!;
    [Expected] private SceneObject _invitedMark = null!;

    [Inject] private CrewService _crewService = null!;

    public void Invite() => _inviteButton.Run(async () =>
    {
        var friend = ContextData!;
        var isInvited = await _crewService.InviteUserToCrew(friend.MainGroupId);
        // The row may show another friend by the time of the answer, and must not take over this
        // one's mark.
        if (IsShowing(friend)) ShowInvited(isInvited);
    });

    internal void ShowInvited(bool isInvited)
    {
        _inviteButton.ForgetWork();
        _inviteButton.SceneObject.SetActive(!isInvited);
        _invitedMark.SetActive(isInvited);
    }
}
