/*
 * Draws one of three pictures, depending on the item it is given. OnInitialized switches the
 * matching element on and the others off, since a view may have shown another kind before, and
 * then fills it. Single and group portraits both go through Show, which decides between a missing,
 * a blocked and a normal user.
 */
using Extensions;
using Modules.Crew;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace UIManaging.Pages.SharingPage;

/// <summary>The picture of a destination: a user, two members of a group with their number, or the crew's emblem.</summary>
public sealed class ShareDestinationPortrait : BaseContextDataView<ShareSelectionItemModel>
{
    [Expected] private UserPortraitView _user = null!;
    [Expected] private SceneObject _group = null!;
    [Expected] private UserPortraitView[] _groupPortraitViews = [];
    [Expected] private Label _usersCounter = null!;
    [Expected] private ImageByKeyLoader _crew = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IBlockedAccountsManager _blockedAccounts = null!;

    protected override void OnInitialized()
    {
        var chat = (ContextData as ShareSelectionChatsItemModel)?.ChatShortInfo;
        var isCrew = chat?.Type == ChatType.Crew;
        // A chat of two shows the other person, and three members make a group. A friend, or a
        // chat without a member list, compares null with 2, which is false.
        var isGroup = !isCrew && chat?.Members?.Count > 2;
        _crew.SceneObject.SetActive(isCrew);
        _group.SetActive(isGroup);
        _user.SceneObject.SetActive(!isCrew && !isGroup);

        if (ContextData is ShareSelectionFriendsItemModel friend) Show(_user, friend.Profile.ToGroupShortInfo());
        else if (isCrew) _crew.LoadImageAsync(CrewService.CREW_BALL_KEY);
        else ShowMembers(chat!.Members ?? [], isGroup ? _groupPortraitViews : [_user]);
    }

    private void Show(UserPortraitView view, GroupShortInfo? user)
    {
        // Checked before blocking, so a user without a main character appears as missing even when
        // blocked.
        if (user?.MainCharacterId is null) view.Initialize(new UserPortraitModel { UserState = UserPortraitModel.State.Missing });
        else if (_blockedAccounts.IsUserBlocked(user.Id))
            view.Initialize(new UserPortraitModel { UserState = UserPortraitModel.State.Blocked });
        else view.InitializeFromGroupInfo(user);
    }

    private void ShowMembers(List<GroupShortInfo> members, UserPortraitView[] views)
    {
        // The user and members without a character get no portrait, yet the counter includes them:
        // of five members, three may be left to draw while the counter says 5.
        var others = members.FindAll(member => member.Id != _localUser.GroupId && member.MainCharacterId is not null);
        _usersCounter.Text = members.Count.ToString();
        // When there are more views than members to draw, the rest receive null and show the
        // missing state.
        foreach (var (index, view) in views.Index()) Show(view, others.ElementAtOrDefault(index));
    }
}
