using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.ClientServer.Chat;
using Ravura.Models.ClientServer.Chat;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>Opens the direct chat with a user, which is made if there is none.</summary>
public sealed class SendMessageButton : BaseContextDataButton<Profile>
{
    [Inject] private IChatService _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    protected override void OnInitialized() => _button.Interactable = true;

    protected override void OnUIInteracted()
    {
        if (ContextData is not { } partner) return;

        if (_localUser.UserProfile.IsChatLocked() || partner.IsChatLocked()) _popupManagerHelper.ShowDirectMessagesLockedPopup();
        else OpenChat(partner);
    }

    private async void OpenChat(Profile partner)
    {
        _button.Interactable = false;
        var created = await _ravura.CreateChat(new SaveChatModel { GroupIds = [partner.MainGroupId] });
        var chat = created.IsSuccess ? (await _ravura.GetChatById(created.CreatedChatId)).Model : null;
        if (IsDestroyed || ContextData != partner) return;

        _button.Interactable = true;
        if (chat is null) _snackBarHelper.ShowFailSnackBar(_localization.OpenFailedSnackbarMessage);
        else if (!_pageManager.IsChangingPage) _pageManager.MoveNext(new ChatPageArgs(chat));
    }
}
