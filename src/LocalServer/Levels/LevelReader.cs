/*
 * Completes a level for the client: the scene itself holds mostly ids, and the places, moves,
 * songs, outfits and characters behind them are gathered beside it in one LevelFullData. Read
 * loads a level by id and hands it to Complete, which also takes a level changed in memory, such
 * as a remix. Ids narrows down what the events name, and Find looks that up and refuses the whole
 * level when a record is gone.
 */
using LocalServer.Characters;
using LocalServer.Sound;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Levels;

/// <summary>Sends a level together with the records of everything that its events name, without which the client can't open it.</summary>
public class LevelReader(LevelStore levels, CharacterReader characters, OutfitStore outfits, UserSounds sounds, LicensedTracks licensed,
    WorldTables tables, StartPack pack, Caller caller)
{
    public LevelFullData Read(long id) => Complete(levels.Get(id));

    /// <summary>
    /// Changes the level that it is given, filling in files and sounds, but doesn't save it.
    /// </summary>
    public LevelFullData Complete(LevelFullInfo level)
    {
        tables.AttachFiles(level);
        var events = level.Event;
        // LevelSaver keeps only the id of a user's sound, so the rest of its record is read anew
        // here.
        foreach (var music in events.Select(e => e.MusicController))
            if (music?.UserSound is { } sound) music.UserSound = sounds.Read(sound.Id);
        var actors = events.SelectMany(e => e.CharacterController).ToArray();
        var isOwn = levels.OwnerOf(level.Id) == caller.Id;
        // Licensed tracks and characters that can't be found are left out by OfType. A missing
        // voice filter throws instead, as does anything that goes through Find.
        return new LevelFullData
        {
            Level = level,
            SetLocations = Find(events.Select(e => (long?)e.SetLocationController?.SetLocationId), tables.Find<SetLocationFullInfo>,
                WorldTable.PLACES),
            SetLocationBackgrounds =
                Find(events.Select(e => e.SetLocationController?.SetLocationBackgroundId), tables.Find<SetLocationBackground>,
                    WorldTable.BACKGROUNDS),
            BodyAnimations = Find(actors.Select(a => (long?)a.BodyAnimation?.BodyAnimationId), tables.Find<BodyAnimationFullInfo>,
                WorldTable.MOVES),
            Vfx = Find(events.Select(e => (long?)e.VfxController?.VfxId), tables.Find<VfxFullInfo>, WorldTable.EFFECTS),
            CameraFilters = Find(events.Select(e => (long?)e.CameraFilterController?.CameraFilterId), tables.Find<CameraFilterInfo>,
                WorldTable.FILTERS),
            Songs = Find(events.Select(e => e.MusicController?.SongId), tables.Find<SongFullInfo>, WorldTable.SONGS),
            ExternalSongs = [.. Ids(events.Select(e => e.MusicController?.ExternalTrackId)).Select(licensed.Describe)
                .OfType<ExternalSongInfo>()],
            VoiceFilters = [.. Ids(actors.Select(a => a.FaceVoice?.VoiceFilterId))
                .Select(id => pack.Metadata.VoiceFilters.Find(filter => filter.Id == id) ?? throw Inaccessible())],
            Outfits = [.. Ids(actors.Select(a => a.OutfitId)).Select(outfits.Read)],
            Characters = [.. Ids(actors.Select(a => (long?)a.CharacterId)).Select(id => characters.FindActor(id, isOwn))
                .OfType<CharacterFullInfo>()],
        };
    }

    /// <summary>The client looks for this code, and says that assets are gone.</summary>
    public static Refusal Inaccessible() => Refusal.Invalid("InaccessibleAssets", "Something in this video can't be used any more.");

    private static List<T> Find<T>(IEnumerable<long?> ids, Func<string, long, T?> find, string table) where T : class =>
        [.. Ids(ids).Select(id => find(table, id) ?? throw Inaccessible())];

    /// <summary>
    /// Null, zero and negative ids name nothing, and a record is needed once however many events
    /// share it: null, 7, 0, 7, -1, 9 leaves 7 and 9.
    /// </summary>
    private static IEnumerable<long> Ids(IEnumerable<long?> ids) => ids.OfType<long>().Where(id => id > 0).Distinct();
}
