/*
 * Sends the typed code to the server and reports the outcome. The button and the keyboard both
 * lead to Submit. Success closes the popup and opens the thanks, while an error appears inside the
 * popup or, if the user has left it, in a snack bar.
 */
using Ravura.Models.ClientServer.Invitation;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SupportCreatorPage;

/// <summary>Asks for a creator's code. Closes with true when the server has accepted one.</summary>
public sealed class SupportCreatorPopup : BasePopup<InformationPopupConfiguration>
{
    [Expected] private InputField _codeInputField = null!;
    [Expected] private Button _submitCodeButton = null!;
    [Expected] private Label _errorText = null!;
    [Optional] private int _codeMinLength = 4;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private StorePageLocalization _localization = null!;

    /// <summary>
    /// With the default of 4, "abc" leaves the button off and "abcd" turns it on.
    /// </summary>
    private bool CanSubmit => _codeInputField.Text.Length >= _codeMinLength;

    public override void Show()
    {
        base.Show();
        (_codeInputField.Text, _errorText.Text) = ("", "");
        _codeInputField.Select();
        // Called directly, as emptying a field that was already empty need not count as a change.
        UpdateButton();
    }

    protected override void OnCreated()
    {
        _submitCodeButton.OnClick += () => _submitCodeButton.Run(Submit);
        // Goes through the button, so that both ways of sending share its Run.
        _codeInputField.OnSubmit += _ => _submitCodeButton.Click();
        _codeInputField.OnValueChanged += _ => UpdateButton();
    }

    protected override void OnConfigure(InformationPopupConfiguration configuration) { }

    private void UpdateButton() => _submitCodeButton.Interactable = CanSubmit;

    private async Task Submit()
    {
        // Remembered before the wait, to tell afterwards whether the popup still shows this same
        // request and not a later one.
        var configuration = Config!;
        _errorText.Text = "";
        var result = await _ravura.SubmitSupportCreatorCode(_codeInputField.Text);
        var isWaiting = IsShowing(configuration);
        if (result.IsSuccess)
        {
            // Hidden only if still waiting, but the thanks come in either case, since the code has
            // been accepted.
            if (isWaiting) Hide(true);
            Thank(result.Model);
        }
        else if (result.IsError && isWaiting) _errorText.Text = _localization.SupportCreatorErrorMessage;
        else if (result.IsError) _snackBarHelper.ShowFailSnackBar(_localization.SupportCreatorErrorMessage);
    }

    /// <summary>
    /// Showing this popup is also the signal on which SupportCreatorView loads the creator again.
    /// </summary>
    private void Thank(StarCreator creator)
    {
        _popupManager.ShowPopup(new SupportCreatorSuccessPopupConfiguration
        {
            Title = _localization.SupportCreatorSuccessMessage,
            Description = string.Format(_localization.SupportCreatorDefaultSupportMessage, creator.GroupNickName),
            SupportedCreatorGroupId = creator.GroupId,
        });
    }
}
