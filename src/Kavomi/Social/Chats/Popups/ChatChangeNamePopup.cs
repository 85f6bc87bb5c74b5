/*
 * Asks for a new chat name, has it validated and saves it. The confirm button and the field's
 * submit both lead to Rename, which checks the text first and calls SaveName only if it passes.
 * Typing can go on during the requests, so _isRenamed remembers a save that did not close the
 * popup, and the back button then still reports it. OnConfigure resets that state for each
 * showing.
 */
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

    /// <summary>Saved, while the user was typing on.</summary>
    private bool _isRenamed;

    public void OnBackButtonClicked() => Hide(_isRenamed);

    public void OnConfirmButtonClicked() => _confirmBtn.Run(Rename);

    protected override void OnCreated()
    {
        // A name of blanks only can't be confirmed.
        _nameInputField.OnValueChanged += text => _confirmBtn.Interactable = !string.IsNullOrWhiteSpace(text);
        _nameInputField.OnSubmit += _ => _confirmBtn.Click();
    }

    protected override void OnConfigure(ChatChangeNamePopupConfiguration configuration)
    {
        _isRenamed = false;
        _nameInputField.Text = "";
        _confirmBtn.Interactable = false;
    }

    protected override void OnEnabled() => StartRoutine(BeginTyping());

    /// <summary>The field can be used once the popup is there.</summary>
    private IEnumerator BeginTyping()
    {
        // Waits one frame before the field is selected.
        yield return null;
        _nameInputField.Select();
    }

    private async Task Rename()
    {
        // Both are taken before the first wait, so the name that was validated is the one that is
        // saved.
        var (configuration, name) = (Config!, _nameInputField.Text);
        if (!await _textContentValidator.ValidateTextContent(name) || !await SaveName(configuration, name)) return;

        _snackBarHelper.ShowSuccessDarkSnackBar(_chatLocalization.RenameSuccessSnackbarMessage);
        if (!IsShowing(configuration)) return;

        _isRenamed = true;
        // If "Trip" was saved and the field now says "Trip 2", the popup stays open for the newer
        // text.
        if (_nameInputField.Text == name) Hide(true);
    }

    private async Task<bool> SaveName(ChatChangeNamePopupConfiguration configuration, string name)
    {
        // The member ids go along with the title in the same model.
        var result = await _ravura.UpdateChat(configuration.ChatId, new SaveChatModel { Title = name, GroupIds = configuration.Members });
        _snackBarHelper.ShowIfFailed(result, "Failed to update chat name, reason: ", _chatLocalization.RequestFailedSnackbarMessage);
        return result.IsSuccess;
    }
}
