/*
 * Shows the user's name, opens nickname editing and leads through the deletion of the account.
 * Deletion runs from the confirmation popup to DeleteAccount, which waits for the server under a
 * loading popup, then for any page change to end, and only then logs out. The logout goes on to
 * the onboarding page or reports its failure in a snack bar.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.ManageAccount;

/// <summary>Tells how the user can log in, and deletes the account.</summary>
public sealed class ManageAccountPage : AnimatedGenericPage<ManageAccountPageArgs>
{
    /// <summary>
    /// Pause in milliseconds between two checks whether a page change has ended.
    /// </summary>
    private const int POLL_MS = 25;

    [Expected] private Label _username = null!;

    [Inject] private IAuthRavura _ravura = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SettingsLocalization _localization = null!;

    public override PageId Id => PageId.ManageAccountPage;

    public void EditUsername()
    {
        // A tap during a page change is ignored, so the editing scenario isn't started in the
        // middle of a move.
        if (Manager.IsChangingPage) return;

        IsOtherPageOpenedOnTop = true;
        _scenarioManager.ExecuteNicknameEditingScenario();
    }

    /// <summary>
    /// Nothing is deleted until the user confirms: DeleteAccount is only handed over as the action
    /// of the yes button.
    /// </summary>
    public void AskToDelete() => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = _localization.DeletePopupTitle,
        Description = _localization.DeletePopupDesc,
        YesButtonText = _localization.DeletePopupConfirm,
        YesButtonSetTextColorRed = true,
        OnYes = DeleteAccount,
        NoButtonText = _localization.DeletePopupCancel,
    });

    protected override void OnDisplayStart(ManageAccountPageArgs args)
    {
        _username.Text = _localUser.NickName;
        base.OnDisplayStart(args);
    }

    /// <summary>
    /// Nobody can await this method, as it is the handler of a button, so it reports the outcome
    /// itself.
    /// </summary>
    private async void DeleteAccount()
    {
        // Read before the deletion, because the answer is needed after LogOut, when the profile
        // may no longer be that of this user.
        var isRegisteredWithApple = _ravura.Profile is { RegisteredWithAppleId: true };
        var result = await _popupManager.ShowLoadingWhile(_localization.Deleting, _ => _userAccountManager.DeleteAccount());
        if (result.IsSuccess)
        {
            // Who no longer waits may be on the way to another page, and a move that is asked for meanwhile is dropped.
            while (Manager.IsChangingPage) await Task.Delay(POLL_MS);
            LogOut();
            _snackBarHelper.ShowSuccessDarkSnackBar(_localization.Deleted);
            if (isRegisteredWithApple) ExplainAppleToken();
            return;
        }

        // A lost request gets a text of its own: without an answer it is not known whether the
        // server has deleted the account, so the user isn't told that it failed.
        _snackBarHelper.ShowIfFailed(
            result, "Account couldn't be deleted. [Reason]: ",
            result.IsLost ? Terms.Current.Get("REQUEST_NOT_ANSWERED") : _localization.DeleteFailed);
    }

    /// <summary>Apple goes on listing the app until the user ends that himself.</summary>
    private void ExplainAppleToken() => _popupManager.ShowPopup(new AlertPopupConfiguration
    {
        PopupType = PopupType.RevokeAppleTokenInstruction,
        Title = _localization.RevokeAppleTokenPopupTitle,
        Description = _localization.RevokeAppleTokenPopupDesc,
    });

    /// <summary>
    /// The move leaves this page out of the history, so that going back from onboarding doesn't
    /// return to the account just left. If logging out fails, the page stays and only the snack bar
    /// appears.
    /// </summary>
    private void LogOut() => _userAccountManager.Logout(
        () => Manager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false),
        reason =>
        {
            Log.Warning("Logging out has failed: " + reason);
            _snackBarHelper.ShowFailSnackBar(_localization.LogOutFailed);
        });
}
