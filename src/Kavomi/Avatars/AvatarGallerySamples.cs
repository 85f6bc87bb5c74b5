/*
 * Supplies a gallery with two sample popups: a selection with an empty list and no callbacks, and
 * an editor for a character with only a name.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class AvatarGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new IPSelectionPopupConfiguration([], onUse: null, onCancel: null),
        new EditCharacterPopupConfiguration { Character = new CharacterInfo { Name = "Minty" } },
    ];
}
