using LocalServer.Characters;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Levels;

/// <summary>Sends a level together with the records of everything that its events name, without which the client can't open it.</summary>
public class LevelReader(LevelStore levels, CharacterReader characters, OutfitStore outfits, WorldTables tables, StartPack pack)
{
    public LevelFullData Read(long id) => Complete(levels.Get(id));

    public LevelFullData Complete(LevelFullInfo level)
    {
        tables.AttachFiles(level);
        var events = level.Event;
        var actors = events.SelectMany(e => e.CharacterController).ToArray();
        return new LevelFullData
        {
            Level = level,
            SetLocations = Find(events.Select(e => (long?)e.SetLocationController?.SetLocationId), tables.Get<SetLocationFullInfo>, "places/set-locations"),
            SetLocationBackgrounds = Find(events.Select(e => e.SetLocationController?.SetLocationBackgroundId), tables.Get<SetLocationBackground>, "places/backgrounds"),
            BodyAnimations = Find(actors.Select(a => (long?)a.BodyAnimation?.BodyAnimationId), tables.Get<BodyAnimationFullInfo>, "moves/body-animations"),
            Vfx = Find(events.Select(e => (long?)e.VfxController?.VfxId), tables.Get<VfxFullInfo>, "effects/effects"),
            CameraFilters = Find(events.Select(e => (long?)e.CameraFilterController?.CameraFilterId), tables.Get<CameraFilterInfo>, "filters/camera-filters"),
            Songs = Find(events.Select(e => e.MusicController?.SongId), tables.Get<SongFullInfo>, "sound/songs"),
            ExternalSongs = [],
            VoiceFilters = [.. Ids(actors.Select(a => a.FaceVoice?.VoiceFilterId)).Select(id => pack.Metadata.VoiceFilters.First(filter => filter.Id == id))],
            Outfits = [.. Ids(actors.Select(a => a.OutfitId)).Select(outfits.Read)],
            Characters = [.. Ids(actors.Select(a => (long?)a.CharacterId)).Select(characters.FindFull).OfType<CharacterFullInfo>()],
        };
    }

    private static List<T> Find<T>(IEnumerable<long?> ids, Func<string, long, T> get, string table) => [.. Ids(ids).Select(id => get(table, id))];

    private static IEnumerable<long> Ids(IEnumerable<long?> ids) => ids.OfType<long>().Where(id => id > 0).Distinct();
}
