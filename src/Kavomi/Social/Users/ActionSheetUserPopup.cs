/*
 * Adds the name and the portrait of the configured user to the action sheet that the base class
 * sets up.
 */
using UIManaging.Common.Portraits;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Offers some actions that concern a user.</summary>
public sealed class ActionSheetUserPopup : ActionSheetPopup<ActionSheetUserConfiguration>
{
    [Expected] private UserPortraitView _userThumbnail = null!;
    [Expected] private Label _userNameText = null!;

    protected override void OnConfigure(ActionSheetUserConfiguration configuration)
    {
        base.OnConfigure(configuration);
        _userNameText.Text = configuration.Profile.NickName;
        // Cleaned first, as the popup may have shown another user before.
        _userThumbnail.CleanUp();
        _userThumbnail.InitializeFromProfile(configuration.Profile);
    }
}
