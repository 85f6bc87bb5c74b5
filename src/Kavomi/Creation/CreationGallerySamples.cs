using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class CreationGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
        [new CharacterSelectionPopupConfiguration([1, 2], null, "Roles to fill: 2", "Remix video", null, 1, _ => { }, null)];
}
