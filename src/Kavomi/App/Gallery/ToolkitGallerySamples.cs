/*
 * Offers the sample popups for privacy, options, action sheets and the end of a season. The
 * gallery has the container create this class, which is how it gets the popup manager that its
 * buttons need for closing.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class ToolkitGallerySamples(PopupManager popupManager) : IGallerySamples
{
    /// <summary>
    /// Null stands where a choice has no effect here. The options and the season popup get real
    /// callbacks, which close them by type.
    /// </summary>
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new PrivacyPopupConfiguration(VideoAccess.ForFriends, [new GroupShortInfo { Id = 1, Nickname = "maya" }], [], false, null),
        new CharacterPrivacyPopupConfiguration(CharacterAccess.Private, null),
        new OptionsPopupConfiguration { Options = [new("Share", CloseOptions), new("Report", CloseOptions, OptionColor.Red)] },
        new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.AnimatedActionSheet, Variants = [new("Change", null), new("Remove", null)],
        },
        new SeasonEndedPopupConfiguration { OnButtonClick = () => popupManager.ClosePopupByType(PopupType.SeasonEndedPopup) },
    ];

    /// <summary>
    /// The type must be that of the popup whose options call this, or the popup stays open.
    /// </summary>
    private void CloseOptions() => popupManager.ClosePopupByType(PopupType.OptionsPopup);
}
