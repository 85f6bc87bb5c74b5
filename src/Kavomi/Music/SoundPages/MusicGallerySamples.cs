/*
 * Supplies a gallery with one sample of the popup that lists a video's sounds, filled with two
 * user sounds built in memory, so nothing has to be requested.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Gallery;

internal sealed class MusicGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups() =>
        [new UsedVideoSoundsPopupConfiguration([CreateSound("Morning whistle", 4000), CreateSound("Kitchen drums", 12_000)])];

    private static UsedSoundItemModel CreateSound(string name, int duration) =>
        new(new UserSoundFullInfo { Name = name, Duration = duration }, isFavorite: false, usageCount: 1);
}
