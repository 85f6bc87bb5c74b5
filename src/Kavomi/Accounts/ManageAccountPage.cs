using Modules.AccountVerification;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.ManageAccount;

/// <summary>Tells how the user can log in, and deletes the account.</summary>
public sealed class ManageAccountPage : AnimatedGenericPage<ManageAccountPageArgs>
{
    [Expected] private Label _username = null!;
    [Expected] private Label _email = null!;
    [Expected] private Label _phoneNumber = null!;
    [Expected] private Label _password = null!;

    [Inject] private UserAccountManager _userAccountManager = null!;
    [Inject] private AccountVerificationService _accountVerificationService = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SettingsLocalization _localization = null!;

    public override PageId Id => PageId.ManageAccountPage;

    public void EditUsername() => OpenOnTop(new EditUsernamePageArgs());

    public void AskToDelete()
    {
        _popupManager.SetupPopup(new DialogDarkPopupConfiguration
        {
            PopupType = PopupType.DialogDark,
            Title = _localization.DeletePopupTitle,
            Description = _localization.DeletePopupDesc,
            YesButtonText = _localization.DeletePopupConfirm,
            YesButtonSetTextColorRed = true,
            OnYes = () => _userAccountManager.DeleteAccount(LogOut),
            NoButtonText = _localization.DeletePopupCancel,
        });
        _popupManager.ShowPopup(PopupType.DialogDark);
    }

    protected override void OnDisplayStart(ManageAccountPageArgs args)
    {
        _username.Text = _localUser.NickName;
        ShowLoginMethods();
        base.OnDisplayStart(args);
    }

    private async void ShowLoginMethods()
    {
        _email.Text = _phoneNumber.Text = _password.Text = "";
        if (await _accountVerificationService.GetCredentialStatusAsync() is not { } status || IsDestroyed) return;

        _email.Text = string.IsNullOrEmpty(status.Email) ? _localization.NotLinked : status.Email;
        _phoneNumber.Text = string.IsNullOrEmpty(status.PhoneNumber) ? _localization.NotLinked : status.PhoneNumber;
        _password.Text = status.HasPassword ? _localization.Linked : _localization.NotLinked;
    }

    private void LogOut() => _userAccountManager.Logout(
        () => Manager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false),
        reason => throw new InvalidOperationException("Failed to logout user. Reason: " + reason));
}
