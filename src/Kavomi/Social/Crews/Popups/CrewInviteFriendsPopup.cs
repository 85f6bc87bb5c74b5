using UIManaging.Common.SearchPanel;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews;

public sealed class CrewInviteFriendsPopup : BasePopup<CrewInviteFriendPopupConfiguration>
{
    private const int MAX_INVITED = 100;

    [Expected] private UserSelectionWidget _invitedUsersSelectionWidget = null!;
    [Expected] private Button _sendButton = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    public async void OnSendButton()
    {
        _sendButton.Interactable = false;
        var result = await _ravura.InviteUsersToCrew(
            Config!.CrewId, [.. _invitedUsersSelectionWidget.SelectedUsers.Select(user => user.ShortProfile.Id)]);
        if (result.IsSuccess) _snackBarHelper.ShowSuccessDarkSnackBar(_texts.InviteSuccessSnackbarMessage);
        else _snackBarHelper.ShowFailSnackBar(_texts.InviteFailedSnackbarMessage);
        if (!IsDestroyed) UpdateSendButton();
    }

    protected override async void OnConfigure(CrewInviteFriendPopupConfiguration configuration)
    {
        _sendButton.Interactable = false;
        _invitedUsersSelectionWidget.CleanUp();
        var invited = await _ravura.GetInvitedUsers(configuration.CrewId);
        if (IsDestroyed || Config != configuration || _ravura.Profile is not { } user) return;

        var model = new UserSelectionPanelModel(
            MAX_INVITED, null, null, user.GroupId, UsersFilter.Friends, [.. configuration.MemberIds, .. invited.Models ?? []]);
        model.ItemSelectionChanged += _ => _sendButton.Interactable = model.SelectedItems.Count > 0;
        _invitedUsersSelectionWidget.Initialize(model);
    }

    private void UpdateSendButton() => _sendButton.Interactable = _invitedUsersSelectionWidget.SelectedUsers.Count > 0;
}
