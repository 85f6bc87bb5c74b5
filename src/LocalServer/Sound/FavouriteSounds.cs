/*
 * Keeps a list of favourite sounds per person as rows of type and id, and looks up the details
 * anew on each read. List and Add both go through Find, which asks the source that fits the type
 * and shapes its answer into one common record. A favourite whose sound can't be found any more
 * keeps its row but is left out of the list.
 */
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Sound;

/// <summary>The sounds that the caller keeps at hand, of all kinds, newest first.</summary>
public class FavouriteSounds(WorldTables tables, LicensedTracks licensed, UserSounds sounds, SoundUse use, Session session, Caller caller,
    TimeProvider clock)
{
    /// <summary>
    /// Unknown sounds are dropped before Skip and Take, so they leave no gaps in a page and don't
    /// shift the next one. With commercialOnly set, the first half of the condition is false and
    /// external songs fall out.
    /// </summary>
    public List<FavouriteMusicInfo> List(int take, int skip, bool commercialOnly) =>
    [
        .. session.Rows(
                $"""
                select type, sound from favourite_sounds where person = {caller.Id} and ({!commercialOnly} or type <> {SoundType.ExternalSong})
                order by at desc, sound
                """,
                row => Find((SoundType)row.GetInt32(0), row.GetInt64(1)))
            .OfType<FavouriteMusicInfo>().Skip(skip).Take(Page.Limit(take)),
    ];

    /// <summary>
    /// Looks the sound up before writing, so an unknown id is refused and leaves no row. Adding a
    /// favourite again keeps the existing row with its earlier time, and so its place in the list.
    /// </summary>
    public FavouriteMusicInfo Add(SoundType type, long id)
    {
        var sound = Find(type, id) ?? throw Refusal.NotFound("This sound");
        session.Run($"insert or ignore into favourite_sounds values ({caller.Id}, {type}, {id}, {clock.GetUtcNow()})");
        return sound;
    }

    /// <summary>
    /// Does not look the sound up, so a favourite that List no longer shows can still be removed.
    /// </summary>
    public void Remove(SoundType type, long id) =>
        session.Run($"delete from favourite_sounds where person = {caller.Id} and type = {type} and sound = {id}");

    /// <summary>
    /// A known type with an unknown id fails its "when" and ends at null, like a type not handled
    /// here. External songs report the longest clip length instead of the track's own duration, and
    /// no files.
    /// </summary>
    private FavouriteMusicInfo? Find(SoundType type, long id) => type switch
    {
        SoundType.Song when tables.Find<SongInfo>(WorldTable.SONGS, id) is { } song => new FavouriteMusicInfo
        {
            Id = id, Type = type, SongName = song.Name, ArtistName = song.Artist.Name, Duration = song.Duration, Files = song.Files,
            UsageCount = use.Count(type, id),
        },
        SoundType.ExternalSong when licensed.Find(id) is { } track => new FavouriteMusicInfo
        {
            Id = id, Type = type, SongName = track.Title, ArtistName = track.Artist, Duration = ExternalTrackInfo.MAX_CLIP_LENGTH, Files = [],
            UsageCount = use.Count(type, id),
        },
        SoundType.UserSound when sounds.Find(id) is { } sound => new FavouriteMusicInfo
        {
            Id = id, Type = type, SongName = sound.Name, ArtistName = sound.Owner?.Nickname, Duration = sound.Duration,
            Files = sound.Files, UsageCount = sound.UsageCount,
            Owner = sound.Owner,
        },
        _ => null,
    };
}
