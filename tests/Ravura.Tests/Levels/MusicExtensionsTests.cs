/*
 * Checks how music from different sources is shown and stored: its name, its formatted duration
 * and its place in a MusicController. The sources are separate classes behind IPlayableMusic, so
 * the name is tested with one table across them.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Ravura.Tests.Levels;

public class MusicExtensionsTests
{
    /// <summary>
    /// An external track has just a title, so no dash is added. For a favourite the type decides
    /// who is named: the owner's nickname for a user sound, the artist for a song.
    /// </summary>
    public static TheoryData<IPlayableMusic, string> Names => new()
    {
        { new SongInfo { Name = "B", Artist = new ArtistInfo { Name = "A" } }, "A - B" },
        { new ExternalTrackInfo { Title = "T" }, "T" },
        { new FavouriteMusicInfo { Type = SoundType.UserSound, SongName = "S", Owner = new GroupShortInfo { Nickname = "N" } }, "N - S" },
        { new FavouriteMusicInfo { Type = SoundType.Song, SongName = "S", ArtistName = "A" }, "A - S" },
    };

    [Theory]
    [MemberData(nameof(Names))]
    public void Music_is_named_by_artist_and_title(IPlayableMusic music, string name) => Assert.Equal(name, music.GetName());

    [Theory]
    [InlineData(65_000, "01:05")]
    [InlineData(59_999, "00:59")]
    public void Durations_are_minutes_and_seconds(int duration, string shown) =>
        Assert.Equal(shown, new SongInfo { Duration = duration }.GetDurationFormatted());

    [Fact]
    public void New_music_replaces_the_old_whatever_its_source()
    {
        var controller = new MusicController();
        controller.SetMusic(new SongInfo { Id = 1 });

        // Both the old song and its SongId must go, or the controller would point to two sources
        // at once.
        controller.SetMusic(new UserSoundFullInfo { Id = 2 });

        Assert.Null(controller.Song);
        Assert.Equal((null, 2L), (controller.SongId, controller.UserSoundId));
    }
}
