/*
 * Offers two ways to invite friends to a crew, each on its own tab: ticking several and sending
 * once, or tapping them one by one in the search view. Both work on one set of invited ids,
 * created in OnConfigure from the server's answer. Send adds the ticked users to it, while the
 * search view adds those invited singly. OfferFriends then builds the ticking list from that set,
 * so it has to run after the set has changed.
 */
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

/// <summary>Invites friends: several that were ticked, or each with one tap.</summary>
public sealed class CrewInviteFriendsPopup : BasePopup<CrewInviteFriendPopupConfiguration>
{
    private const int MAX_INVITED = 100;

    [Expected] private TabsManagerView _tabs = null!;
    [Expected] private List<SceneObject> _panels = [];
    [Expected] private UserSelectionWidget _invitedUsersSelectionWidget = null!;
    [Expected] private CrewInviteFriendsSearchView _searchView = null!;
    [Expected] private Button _sendButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    public void OnSendButton() => _sendButton.Run(Send);

    protected override void OnCreated() => _tabs.TabSelectionCompleted += ShowPanel;

    protected override async void OnConfigure(CrewInviteFriendPopupConfiguration configuration)
    {
        _tabs.Init(new TabsManagerArgs([new TabModel(0, _texts.InviteSeveralTab), new TabModel(1, _texts.InviteOneByOneTab)]));
        ShowPanel(0);
        // The button stays off and both lists stay empty until the answer comes, so nothing from
        // an earlier use of the popup can be sent to this crew.
        _sendButton.Interactable = false;
        _invitedUsersSelectionWidget.CleanUp();
        _searchView.CleanUp();
        var answer = await _ravura.GetInvitedUsers(configuration.CrewId);
        // By now the popup may be closed or configured anew, and the answer would belong to the
        // earlier configuration.
        if (!IsShowing(configuration) || _ravura.Profile is not { } user) return;

        // An answer without Models gives an empty set, so friends can still be offered. This same
        // instance goes to both tabs and must not be copied, or they would stop seeing each
        // other's invitations.
        HashSet<long> invited = [.. answer.Models ?? []];
        _searchView.Initialize(new CrewInviteFriendsSearchViewModel(user.GroupId, configuration.MemberIds, invited));
        OfferFriends(configuration, invited);
    }

    private async Task Send()
    {
        // Both are taken before the await, because the popup may serve another configuration when
        // the answer arrives. The ids then still go into the set of the crew they were sent for.
        var (configuration, invited) = (Config!, _searchView.ContextData!.InvitedUsers);
        long[] selected = [.. _invitedUsersSelectionWidget.SelectedUsers.Select(user => user.ShortProfile.Id)];
        var result = await _ravura.InviteUsersToCrew(configuration.CrewId, selected);
        if (result.IsSuccess)
        {
            invited.UnionWith(selected);
            _snackBarHelper.ShowSuccessDarkSnackBar(_texts.InviteSuccessSnackbarMessage);
        }
        else _snackBarHelper.ShowIfFailed(result, "Failed to invite friends to a crew: ", _texts.InviteFailedSnackbarMessage);
        if (result.IsSuccess && IsShowing(configuration)) OfferFriends(configuration, invited);
    }

    /// <summary>
    /// Those who were invited one by one meanwhile are left out from the next search on. Who was ticked while others were being invited
    /// stays so.
    /// </summary>
    private void OfferFriends(CrewInviteFriendPopupConfiguration configuration, HashSet<long> invited)
    {
        // Concat is lazy, so an enumeration sees the ids that are in the set at that moment. A
        // list made here would freeze them.
        var leftOut = configuration.MemberIds.Concat(invited);
        var chosen = _invitedUsersSelectionWidget.SelectedUsers.Where(user => !invited.Contains(user.Id))
            .Select(user => new UserSelectionItemModel(user.ShortProfile, isSelected: true));
        var model = new UserSelectionPanelModel(MAX_INVITED, chosen, null, _ravura.Profile?.GroupId, UsersFilter.Friends, leftOut);
        model.ItemSelectionChanged += _ => UpdateSendButton();
        _invitedUsersSelectionWidget.Initialize(model);
        // The new model may start with ticked users or none, so the button is set once without
        // waiting for a change.
        UpdateSendButton();
    }

    private void ShowPanel(int tab)
    {
        // The panels must stand in the order of the tab numbers given in OnConfigure: 0 for
        // several, 1 for one by one.
        foreach (var (index, panel) in _panels.Index()) panel.SetActive(index == tab);
    }

    private void UpdateSendButton() => _sendButton.Interactable = _invitedUsersSelectionWidget.SelectedUsers.Count > 0;
}
