using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Sound;

/// <summary>Whether the caller may use the music of an event.</summary>
public class SoundCheck(WorldTables tables, LicensedTracks licensed, UserSounds sounds)
{
    public bool IsAvailable(MusicControllerFullInfo music) =>
        (music.SongId is not { } song || tables.Find<SongInfo>(WorldTable.SONGS, song) is not null)
        && (music.ExternalTrackId is not { } track || licensed.FindAvailable(track) is not null)
        && (music.UserSound is not { } sound || sounds.Find(sound.Id) is not null);
}
