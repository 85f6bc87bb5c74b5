/*
 * Looks up what is heard in a video by the sound ids in video_sounds, where the type of each row
 * decides whether its id is sought in the songs table, among the licensed tracks or in
 * user_sounds.
 */
using LocalServer.Sound;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using SongInfo = Ravura.Models.VideoServer.SongInfo;

namespace LocalServer.Videos;

/// <summary>Names what one hears in a video.</summary>
public class VideoSounds(LicensedTracks licensed, WorldTables tables, Session session)
{
    /// <summary>Songs of the catalogue, then licensed tracks.</summary>
    public List<SongInfo> SongsOf(long video) =>
    [
        .. SoundsOf(video, SoundType.Song).Select(song => tables.Find<SongFullInfo>(WorldTable.SONGS, song)).OfType<SongFullInfo>()
            .Select(song => new SongInfo { Id = song.Id, Title = song.Name, Artist = song.ArtistName }),
        .. SoundsOf(video, SoundType.ExternalSong).Select(licensed.Find).OfType<LicensedTrack>()
            .Select(track => new SongInfo { Id = track.Id, Title = track.Title, Artist = track.Artist, IsExternal = true, Isrc = track.Isrc }),
    ];

    /// <summary>
    /// The join leaves out ids that have no row in user_sounds, much as SongsOf drops songs and
    /// tracks that it can't find.
    /// </summary>
    public List<UserSoundInfo> UserSoundsOf(long video) => session.Rows(
        $"""
        select s.id, s.data ->> '$.Name' from video_sounds v join user_sounds s on s.id = v.sound
        where v.video = {video} and v.type = {SoundType.UserSound}
        """,
        row => new UserSoundInfo { Id = row.GetInt64(0), Name = row.GetString(1) });

    /// <summary>
    /// The type must be part of the filter, since an id means something only in the place where
    /// sounds of its type are kept.
    /// </summary>
    private IEnumerable<long> SoundsOf(long video, SoundType type) =>
        session.Values<long>($"select sound from video_sounds where video = {video} and type = {type}");
}
