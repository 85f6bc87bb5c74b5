/*
 * Shows a chat member's portrait and nickname, and offers his profile page or a block. OnConfigure
 * fills the view from the configuration, which the click handlers later read again through Config.
 * Both ways out hide the popup first and then tell the opener through HideAction: false when the
 * profile is opened, true once the block has succeeded.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups.ChatSettings;

/// <summary>Somebody in a chat: leads to his profile, or blocks him.</summary>
public sealed class ChatUserInfoPopup : BasePopup<ChatUserInfoPopupConfiguration>
{
    [Expected] private UserPortraitView _userPortrait = null!;
    [Expected] private Label _userName = null!;
    [Expected] private SceneObject _blockBtn = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private IBlockedAccountsManager _blockUserService = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManagerHelper _popupHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    public void OnProfileButtonClicked()
    {
        // Both are read before Hide, so that nothing after it depends on what Config holds once
        // the popup is closed.
        var (user, hideAction) = (Config!.UserInfo, Config.HideAction);
        Hide();
        hideAction?.Invoke(false);
        _pageManager.MoveNext(new UserProfileArgs(user.Id, user.Nickname));
    }

    public void OnBlockButtonClicked() => _popupHelper.ShowDialogPopup(
        _localization.BlockUserPopupTitle, _localization.BlockUserPopupDescription, _localization.BlockUserPopupCancelButton, onNo: null,
        _localization.BlockUserPopupConfirmButton, OnBlock, yesRedText: true);

    protected override void OnConfigure(ChatUserInfoPopupConfiguration configuration)
    {
        var user = configuration.UserInfo;
        _userName.Text = user.Nickname;
        // UserInfo.Id is compared with a group id: the button disappears for the user himself.
        _blockBtn.SetActive(user.Id != _ravura.Profile?.GroupId);
        _userPortrait.CleanUp();
        _userPortrait.InitializeFromGroupInfo(user);
        if (user.MainCharacterId is null) Log.Warning($"No main character found for user with id {user.Id}");
    }

    private async void OnBlock()
    {
        var configuration = Config!;
        var result = await _blockUserService.BlockAccount(configuration.UserInfo.ToProfile()); // one who has blocked the user shows no profile
        _snackBarHelper.ShowIfFailed(result, "Failed to block a user: ", _localization.RequestFailedSnackbarMessage);
        // The popup may have been closed or given another user during the request, so the captured
        // configuration decides. The block stands even then, but HideAction isn't called.
        if (!result.IsSuccess || !IsShowing(configuration)) return;

        Hide();
        configuration.HideAction?.Invoke(true);
    }
}
