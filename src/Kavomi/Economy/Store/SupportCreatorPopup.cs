using Ravura.Models.ClientServer.Invitation;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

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
    [Inject] private StorePageLocalization _localization = null!;

    private bool _isSubmitting;

    private bool CanSubmit => !_isSubmitting && _codeInputField.Text.Length >= _codeMinLength;

    public override void Show()
    {
        base.Show();
        (_codeInputField.Text, _errorText.Text) = ("", "");
        _codeInputField.Select();
        UpdateButton();
    }

    protected override void OnCreated()
    {
        _submitCodeButton.OnClick += Submit;
        _codeInputField.OnSubmit += _ => Submit();
        _codeInputField.OnValueChanged += _ => UpdateButton();
    }

    protected override void OnConfigure(InformationPopupConfiguration configuration) { }

    private void UpdateButton() => _submitCodeButton.Interactable = CanSubmit;

    private async void Submit()
    {
        if (!CanSubmit) return;

        (_isSubmitting, _errorText.Text) = (true, "");
        UpdateButton();
        var result = await _ravura.SubmitSupportCreatorCode(_codeInputField.Text);
        if (IsDestroyed) return;

        _isSubmitting = false;
        UpdateButton();
        if (result.IsSuccess) Thank(result.Model);
        else _errorText.Text = _localization.SupportCreatorErrorMessage;
    }

    private void Thank(StarCreator creator)
    {
        Hide(true);
        _popupManager.ShowPopup(new SupportCreatorSuccessPopupConfiguration
        {
            Title = _localization.SupportCreatorSuccessMessage,
            Description = string.Format(_localization.SupportCreatorDefaultSupportMessage, creator.GroupNickName),
            SupportedCreatorGroupId = creator.GroupId,
        });
    }
}
