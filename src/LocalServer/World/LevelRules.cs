/*
 * Checks the events of sample levels and describes each breach in a sentence, with the id of its
 * event. Find attaches the files to a level first, then puts each event through three checks: its
 * records, the ranges of its numbers, and the main files of what it names. The checks don't stop
 * at the first breach, so one event can bring several. Nothing is changed or thrown for a breach;
 * the caller gets the sentences as it goes through the result.
 */
using LocalServer.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace LocalServer.World;

/// <summary>What the client takes for granted about a sample level: its records, their files, and the units of its numbers.</summary>
internal sealed class LevelRules(WorldTables tables)
{
    /// <summary>Thousandths of a day, and ten-thousandths of the picture.</summary>
    private const int WHOLE_DAY = 1000, WHOLE_PICTURE = 10_000;

    /// <summary>In thousandths. The slowest camera move goes 0.1 a second, the fastest 180.</summary>
    private const int SLOWEST_CAMERA = 100, FASTEST_CAMERA = 180_000;

    /// <summary>
    /// The files must be attached before CheckFiles looks for them. The checks yield bare clauses,
    /// without capital or full stop, because the sentence is put together here.
    /// </summary>
    public IEnumerable<string> Find(IEnumerable<LevelFullInfo> levels) =>
        levels.SelectMany(level => tables.AttachFiles(level).Event)
            .SelectMany(e => CheckRecords(e).Concat(CheckRanges(e)).Concat(CheckFiles(e)).Select(breach => $"Event {e.Id}: {breach}."));

    private static IEnumerable<string> CheckRanges(EventFullInfo e)
    {
        // A missing controller or time passes, as null fits neither pattern. 0 and 1000 both pass.
        if (e.SetLocationController?.TimeOfDay is < 0 or > WHOLE_DAY) yield return "the time of day is in thousandths of a day";
        // Null and 0 pass as no speed given; otherwise 0.1 a second is 100 here, so 99 is a breach
        // and 100 is not.
        if (e.CameraController?.TemplateSpeed is not (null or 0 or (>= SLOWEST_CAMERA and <= FASTEST_CAMERA)))
            yield return "the camera's speed is in thousandths of degrees or metres a second";
        if (e.Caption?.Exists(caption => !IsInPicture(caption.PositionX) || !IsInPicture(caption.PositionY)) == true)
            yield return "a caption needs PositionX and PositionY, in ten-thousandths of the picture";
        // Cues of 5000 and 20000 need an event with a length of 15000.
        if (e.MusicController is { } music && music.EndCue - music.ActivationCue != e.Length)
            yield return "the music's cues must be as far apart as the event is long";
    }

    /// <summary>
    /// Both edges are left out, so a position that nobody has set, and is 0, counts as a breach.
    /// </summary>
    private static bool IsInPicture(int position) => position is > 0 and < WHOLE_PICTURE;

    private IEnumerable<string> CheckRecords(EventFullInfo e)
    {
        // Without a controller the search is for id 0. A place that isn't found makes the whole
        // expression null, and "!= true" treats that like a place without the position.
        var place = tables.Find<SetLocationFullInfo>(WorldTable.PLACES, e.SetLocationController?.SetLocationId ?? 0);
        if (place?.CharacterSpawnPosition.Exists(position => position.Id == e.CharacterSpawnPositionId) != true)
            yield return "it needs a place, and a position in it";
        if (e.CameraController?.CameraAnimation is null) yield return "it needs a camera with its movement";
        if (e.CharacterController.Exists(actor => actor.FaceVoice is null || MoveOf(actor) is null))
            yield return "every character needs a move and a voice";
        // Music may be missing altogether; once there is a controller, its sound must exist and
        // last long enough.
        if (e.MusicController is { } music && CheckSound(music) is { } breach) yield return breach;
    }

    /// <summary>
    /// Null when the sound is there and long enough, otherwise the breach.
    /// </summary>
    private string? CheckSound(MusicControllerFullInfo music)
    {
        // The first id that is set decides, in the order song, user sound, track. A withdrawn
        // track gets no length and so counts as missing; any other track is measured by the
        // longest clip allowed, not by its own length.
        var (name, length) = music switch
        {
            { SongId: { } id } => ($"song {id}", tables.Find<SongInfo>(WorldTable.SONGS, id)?.Duration),
            { UserSound.Id: var id } => ($"sound {id}", tables.Find<UserSoundFullInfo>(SampleSounds.TABLE, id)?.Duration),
            { ExternalTrackId: { } id } =>
                ($"track {id}", tables.Find<LicensedTrack>(LicensedTracks.TRACKS, id) is { IsWithdrawn: false } ? ExternalTrackInfo.MAX_CLIP_LENGTH : null),
            _ => ("its sound", null),
        };
        // A sound may end exactly at the end cue.
        return length is null ? $"{name} doesn't exist" : music.EndCue > length ? $"{name} is over before its end" : null;
    }

    private IEnumerable<string> CheckFiles(EventFullInfo e)
    {
        // When no filter is found, the "?." below skips the search for the variant, and with it
        // the reading of CameraFilterController, which may be null then. That rests on no filter
        // having the id 0.
        var filter = tables.Find<CameraFilterInfo>(WorldTable.FILTERS, e.CameraFilterController?.CameraFilterId ?? 0);
        IFilesAttachedEntity?[] named =
        [
            tables.Find<SetLocationFullInfo>(WorldTable.PLACES, e.SetLocationController?.SetLocationId ?? 0)?.SetLocationBundle,
            tables.Find<SetLocationBackground>(WorldTable.BACKGROUNDS, e.SetLocationController?.SetLocationBackgroundId ?? 0),
            tables.Find<SongInfo>(WorldTable.SONGS, e.MusicController?.SongId ?? 0),
            tables.Find<VfxInfo>(WorldTable.EFFECTS, e.VfxController?.VfxId ?? 0),
            filter?.CameraFilterVariants.Find(variant => variant.Id == e.CameraFilterController!.CameraFilterVariantId),
            e.CameraController?.CameraAnimation,
            .. e.CharacterController.Select(MoveOf),
            .. e.CharacterController.Select(actor => actor.FaceVoice?.FaceAnimation),
            .. e.CharacterController.Select(actor => actor.FaceVoice?.VoiceTrack),
        ];
        // OfType drops the nulls of what isn't named or wasn't found, so this speaks just of
        // records that exist and lack their main file.
        return named.OfType<IFilesAttachedEntity>()
            .Where(record => !record.Files.Exists(file => file.FileType == FileType.MainFile))
            .Select(record => $"{AssetKind.Of(record.GetType()).Name} {record.Id} has no main file");
    }

    private BodyAnimationInfo? MoveOf(CharacterControllerFullInfo actor) =>
        tables.Find<BodyAnimationInfo>(WorldTable.MOVES, actor.BodyAnimation?.BodyAnimationId ?? 0);
}
