/*
 * Opens the page of a favourite sound whose song the backend refuses to hand out, taps the button
 * that uses it, and checks that the user is told so and stays on that page.
 */
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.MusicSelection;

namespace Kavomi.Tests.Music;

public class SoundPageTests
{
    [Fact]
    public void Nobody_is_led_into_the_editor_without_the_sound_that_he_wanted()
    {
        // The list of videos and the thumbnail get successful answers so that the page itself can
        // open, while the request for the song ends in an error.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoListBySoundAsync), _ => Task.FromResult(new EntitiesResult<Video>([])))
            .On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(new GetAssetResult("")))
            .On(nameof(IRavura.GetSongAsync), _ => Task.FromResult(Result<Ravura.Models.ClientServer.Assets.SongInfo>.Error("no answer"))));
        var favourite = new FavouriteMusicInfo { Id = 7, Type = SoundType.Song, SongName = "Postcards" };
        program.Open(new VideosBasedOnSoundPageArgs(new UsedSoundItemModel(favourite, isFavorite: true, usageCount: 1)));

        program.Tap("Use this sound");

        program.WaitForText("This sound can't be played right now");
        Assert.Equal(PageId.VideosBasedOnSound, program.Pages.CurrentPage!.Id);
    }
}
