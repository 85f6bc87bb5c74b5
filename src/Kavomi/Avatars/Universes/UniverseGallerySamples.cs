/*
 * Supplies the gallery with a universe popup that has no universes and no callbacks, hence no
 * rows.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class UniverseGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() => [new IPSelectionPopupConfiguration([], onUse: null, onCancel: null)];
}
