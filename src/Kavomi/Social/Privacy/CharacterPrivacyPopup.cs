/*
 * Binds the generic popup, toggle and button to CharacterAccess, with texts from AccessUtils. The
 * button opens the popup with its present level and takes the new one from the close callback.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks who may film with the user's characters.</summary>
public sealed class CharacterPrivacyPopup : BasePrivacyPopup<CharacterAccess, CharacterPrivacyToggle, CharacterPrivacyPopupConfiguration>;

public sealed class CharacterPrivacyToggle : PrivacyToggleBase<CharacterAccess>
{
    protected override string ToText() => AccessUtils.ToText(TargetAccess);
}

public sealed class CharacterPrivacyButton : BasePrivacyButton<CharacterAccess>
{
    protected override string ToText(CharacterAccess access) => AccessUtils.ToText(access);

    protected override BasePrivacyPopupConfiguration<CharacterAccess> GetPopupConfiguration() =>
        new CharacterPrivacyPopupConfiguration(Access, result =>
        {
            // The result is untyped; anything but a level, null included, leaves Access alone.
            if (result is CharacterAccess access) Access = access;
        });
}
