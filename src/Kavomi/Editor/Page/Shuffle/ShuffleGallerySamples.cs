/*
 * Supplies the gallery with one AI shuffle popup on default settings and one shuffle action sheet,
 * with callbacks that do nothing, so both can be shown without a level.
 */
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class ShuffleGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new AssetTypeSelectionPopupConfiguration(new AssetTypeListModel(new ShuffleAssetTypesSettings()), _ => { }, null)
        {
            PopupType = PopupType.AIShuffle,
        },
        new ActionSheetShufflePopupConfiguration(onShuffle: null, onCancel: null),
    ];
}
