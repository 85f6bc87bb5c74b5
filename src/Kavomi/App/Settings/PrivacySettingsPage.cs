using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.PrivacySettingsPage;

/// <summary>Who may film with the user's characters, and whom he does not want to see.</summary>
public sealed class PrivacySettingsPage : AnimatedGenericPage<PrivacySettingsPageArgs>
{
    [Expected] private CharacterPrivacyButton _characterAccess = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    public override PageId Id => PageId.PrivacySettings;

    private CharacterAccess StoredAccess => _localUser.UserProfile?.CharacterAccess ?? default;

    public void OpenBlockedAccounts() => OpenOnTop(new BlockedAccountsPageArgs());

    protected override void OnInit(PageManager pageManager) => _characterAccess.OnAccessSet += SetAccess;

    protected override void OnDisplayStart(PrivacySettingsPageArgs args)
    {
        ShowAccess();
        base.OnDisplayStart(args);
    }

    private void ShowAccess() => _characterAccess.Access = StoredAccess;

    /// <summary>What the server refuses is taken back.</summary>
    private async void SetAccess(CharacterAccess access)
    {
        if (access == StoredAccess) return;

        await _localUser.SetAccessForCharacter(access);
        if (!IsDestroyed) ShowAccess();
    }
}
