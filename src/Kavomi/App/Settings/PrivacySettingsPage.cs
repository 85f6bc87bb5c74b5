/*
 * Shows a newly chosen character access at once and saves it afterwards. SetAccess keeps the
 * choice in _unsavedAccess until the answer arrives, and ShowAccess draws that pending value or,
 * without one, the stored value. After a failed saving the button thereby falls back to what the
 * profile holds. The tracking toggle has no such wait and goes straight to the service.
 */
using Modules.AppsFlyerManaging;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PrivacySettingsPage;

/// <summary>Who may film with the user's characters, whom he does not want to see, and whether advertisements may count him.</summary>
public sealed class PrivacySettingsPage : AnimatedGenericPage<PrivacySettingsPageArgs>
{
    [Expected] private CharacterPrivacyButton _characterAccess = null!;
    [Expected] private Toggle _optOut = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IAppsFlyerService _appsFlyerService = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private EditProfileLocalization _localization = null!;

    private CharacterAccess? _unsavedAccess;
    private int _choices;

    public override PageId Id => PageId.PrivacySettings;

    private CharacterAccess StoredAccess => _localUser.UserProfile?.CharacterAccess ?? default;

    private CharacterAccess ChosenAccess => _unsavedAccess ?? StoredAccess;

    public void OpenBlockedAccounts() => OpenOnTop(new BlockedAccountsPageArgs());

    protected override void OnInit(PageManager pageManager)
    {
        _characterAccess.OnAccessSet += SetAccess;
        _optOut.OnValueChanged += isOn => _appsFlyerService.ToggleTracking(optedOut: isOn);
    }

    protected override void OnDisplayStart(PrivacySettingsPageArgs args)
    {
        ShowAccess();
        _optOut.SetIsOnWithoutNotify(_appsFlyerService.UserOptedOut);
        base.OnDisplayStart(args);
    }

    private void ShowAccess() => _characterAccess.Access = ChosenAccess;

    /// <summary>What could not be saved is taken back, unless the user has chosen anew.</summary>
    private async void SetAccess(CharacterAccess access)
    {
        // Compared with the pending choice before the stored one, so picking the same value twice
        // sends one request.
        if (access == ChosenAccess) return;

        _unsavedAccess = access;
        var choice = ++_choices;
        var result = await _localUser.SetAccessForCharacter(access);
        // Only the newest choice may finish: if a second one is made while the first is being
        // saved, the first finds 1 against 2 and leaves the pending value alone.
        if (choice != _choices) return;

        _unsavedAccess = null;
        // No message appears if the profile already holds the wanted value despite the error.
        if (result.IsError && access != StoredAccess) _snackBarHelper.ShowFailSnackBar(_localization.SavingFailed);
        if (!IsDestroyed) ShowAccess();
    }
}
