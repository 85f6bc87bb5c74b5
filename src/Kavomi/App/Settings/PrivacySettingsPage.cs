using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.PrivacySettingsPage;

/// <summary>Who may film with the user's characters, and whom he does not want to see.</summary>
public sealed class PrivacySettingsPage : AnimatedGenericPage<PrivacySettingsPageArgs>
{
    [Expected] private RichTextDropdown _characterAccess = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SettingsLocalization _localization = null!;

    public override PageId Id => PageId.PrivacySettings;

    public void OpenBlockedAccounts() => OpenOnTop(new BlockedAccountsPageArgs());

    protected override void OnInit(PageManager pageManager) => _characterAccess.OnValueChanged += SetAccess;

    protected override void OnDisplayStart(PrivacySettingsPageArgs args)
    {
        _characterAccess.Options = [_localization.AccessPrivate, _localization.AccessForFriends];
        ShowAccess();
        base.OnDisplayStart(args);
    }

    private void ShowAccess() => _characterAccess.SetValueWithoutNotify((int)(_localUser.UserProfile?.CharacterAccess ?? default));

    /// <summary>What the server refuses is taken back.</summary>
    private async void SetAccess(int access)
    {
        await _localUser.SetAccessForCharacter((CharacterAccess)access);
        if (!IsDestroyed) ShowAccess();
    }
}
