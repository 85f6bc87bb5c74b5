using System.Collections;
using Modules.ContentModeration;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups.ChatSettings;

/// <summary>Gives a group chat a name.</summary>
public sealed class ChatChangeNamePopup : BasePopup<ChatChangeNamePopupConfiguration>
{
    [Expected] private InputField _nameInputField = null!;
    [Expected] private Button _confirmBtn = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private TextContentValidator _textContentValidator = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _chatLocalization = null!;

    private bool _isSaving;

    public void OnBackButtonClicked() => Hide(false);

    public async void OnConfirmButtonClicked()
    {
        var (configuration, name) = (Config!, _nameInputField.Text);
        if (string.IsNullOrWhiteSpace(name) || !_confirmBtn.Interactable) return;

        _isSaving = true;
        _confirmBtn.Interactable = false;
        var isRenamed = await _textContentValidator.ValidateTextContent(name) && await SaveName(configuration, name);
        if (IsDestroyed || Config != configuration) return;

        _isSaving = false;
        _confirmBtn.Interactable = true;
        if (!isRenamed) return;

        Hide(true);
        _snackBarHelper.ShowSuccessDarkSnackBar(_chatLocalization.RenameSuccessSnackbarMessage);
    }

    protected override void OnCreated() =>
        _nameInputField.OnValueChanged += text => _confirmBtn.Interactable = !_isSaving && !string.IsNullOrWhiteSpace(text);

    protected override void OnConfigure(ChatChangeNamePopupConfiguration configuration)
    {
        _isSaving = false;
        _nameInputField.Text = "";
        _confirmBtn.Interactable = false;
    }

    protected override void OnEnabled() => StartRoutine(BeginTyping());

    /// <summary>The field can be used once the popup is there.</summary>
    private IEnumerator BeginTyping()
    {
        yield return null;
        _nameInputField.Select();
    }

    private async Task<bool> SaveName(ChatChangeNamePopupConfiguration configuration, string name)
    {
        var result = await _ravura.UpdateChat(configuration.ChatId, new SaveChatModel { Title = name, GroupIds = configuration.Members });
        _snackBarHelper.ShowIfFailed(result, "Failed to update chat name, reason: ", _chatLocalization.RequestFailedSnackbarMessage);
        return result.IsSuccess;
    }
}
