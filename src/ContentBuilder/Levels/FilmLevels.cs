/*
 * Reads the film documents as XML and writes one JSON file of levels, along with a face file for
 * each character and a camera file for each event. MakeLevel cuts every shot where a move changes,
 * and MakeEvent turns each Cut into an event with its characters, camera, song and captions. Times
 * are in beats until Cut converts them to milliseconds. Ids come from one counter that restarts
 * for each level, so levels must be made one at a time and the order in which parts are made
 * decides their ids.
 */
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using ContentBuilder.Films;
using ContentBuilder.Songs;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace ContentBuilder.Levels;

/// <summary>Tells each sample video again as a level, so that a remix opens what the video shows. Cuts and new moves begin events.</summary>
internal sealed class FilmLevels(string content, LevelFiles files)
{
    /// <summary>
    /// Film 3 becomes level 103, with part ids from 20,600 to 20,799. A level with more than 200
    /// parts would run into the ids of the next film.
    /// </summary>
    private const long FIRST_LEVEL = 100, FIRST_PART = 20_000, PARTS_OF_LEVEL = 200;
    private const long STILL = 1, CIRCLE_RIGHT = 2, CIRCLE_LEFT = 19;
    private const long NO_VOICE_FILTER = 7, VARIANTS_OF_FILTER = 10, WALL_PICTURE = 1;
    private const float MOVE_BEATS = 8;

    /// <summary>Nearer than this, the editor's camera must look at the face to keep it in the picture.</summary>
    private const float WHOLE_BODY_DISTANCE = 3.2f;

    /// <summary>Where white letters cannot be read.</summary>
    private static readonly long[] BRIGHT_PLACES = [3, 5];

    /// <summary>By the number of characters: the formation, and how much wider it stands than the actors of a film.</summary>
    private static readonly (long Id, float Width)[] FORMATIONS = [default, (1, 1), (2, 1.15f), (7, 1.3f)];

    private readonly List<SetLocationFullInfo> _places = JsonConvert.DeserializeObject<List<SetLocationFullInfo>>(
        File.ReadAllText(Path.Combine(content, "world/places/set-locations.json")))!;

    /// <summary>
    /// Object initializers run in written order, so moving a member that takes an id renumbers the
    /// parts after it and the animation files named by them.
    /// </summary>
    private long _nextId;

    public void Write()
    {
        // Members at their default, such as 0 or null, are left out of the JSON.
        var settings = new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore };
        // Files whose names aren't numbers get id 0 and drop out, as do films without actors.
        // Nothing is made until string.Join goes through the query, once; going through it again
        // would write the animation files again.
        var levels = Directory.EnumerateFiles(Path.Combine(content, "world/films"))
            .Select(path => (Id: long.TryParse(Path.GetFileNameWithoutExtension(path), out var id) ? id : 0, Scene: XElement.Load(path)))
            .Where(film => film.Id > 0 && film.Scene.Descendants("actor").Any())
            .OrderBy(film => film.Id)
            .Select(film => "  " + JsonConvert.SerializeObject(MakeLevel(film.Id, film.Scene), settings));
        File.WriteAllText(Path.Combine(content, "world/levels/film-levels.json"), $"[\n{string.Join(",\n", levels)}\n]\n");
    }

    private static float Number(XElement element, string name, float otherwise = 0) => (float?)element.Attribute(name) ?? otherwise;

    /// <summary>
    /// A missing attribute gives an empty array. XmlConvert reads a decimal point whatever the
    /// culture of the machine.
    /// </summary>
    private static float[] Numbers(XElement element, string name) =>
        [.. ((string?)element.Attribute(name) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(XmlConvert.ToSingle)];

    /// <summary>
    /// Anything but three numbers counts as absent, so callers can fall back with "??".
    /// </summary>
    private static Vector3? Vector(XElement element, string name) => Numbers(element, name) is { Length: 3 } xyz ? new Vector3(xyz) : null;

    /// <summary>Formations count from the picture's left, but the one in front comes first.</summary>
    private static XElement[] CastOf(XElement film)
    {
        var actors = film.Elements("actor").OrderBy(actor => Vector(actor, "local-position")?.X).ToArray();
        // Actors at -1, 0 and 1 come out as 0, -1, 1. The index in this array becomes the
        // character's sequence number.
        return actors is [var left, var middle, var right] ? [middle, left, right] : actors;
    }

    private LevelFullInfo MakeLevel(long id, XElement scene)
    {
        // Must come before the first event, which already takes ids.
        _nextId = FIRST_PART + id * PARTS_OF_LEVEL;
        var film = scene.Element("film")!;
        // Milliseconds a beat: a tempo of 120 gives 500.
        var beatLength = 60_000 / SongFiles.TempoOf(content, (long)Number(film, "song"));
        // Three moves of 8 beats change at 0, 8 and 16, counted from the start of the film, not of
        // the shot.
        var moveChanges = film.Elements("actor")
            .SelectMany(actor => Numbers(actor, "moves").Select((_, index) => index * Number(actor, "each", MOVE_BEATS)))
            .ToArray();

        var (events, start) = (new List<EventFullInfo>(), 0f);
        foreach (var shot in film.Elements("shot"))
        {
            var end = start + Number(shot, "beats");
            // A shot from 0 to 16 with those changes is cut at 0, 8 and 16. A change less than a
            // beat from either end of the shot makes no cut, which spares tiny events.
            float[] cuts = [start, .. moveChanges.Where(beat => beat >= start + 1 && beat <= end - 1).Distinct().Order(), end];
            // Pairs each cut with the next one: 0 to 8, then 8 to 16.
            foreach (var (from, until) in cuts.Zip(cuts[1..]))
            {
                events.Add(MakeEvent(new Cut(film, shot, start, from, until, beatLength), events.Count + 1));
            }

            start = end;
        }

        return new LevelFullInfo { Id = FIRST_LEVEL + id, LevelTypeId = 1, Description = (string?)scene.Attribute("name"), Event = events };
    }

    private EventFullInfo MakeEvent(Cut cut, int sequence)
    {
        // The size of the cast is an index into FORMATIONS, which goes up to three characters.
        var (film, cast) = (cut.Film, CastOf(cut.Film));
        var place = _places.Single(each => each.Id == (long)Number(film, "place"));
        var position = place.CharacterSpawnPosition.Single(each => each.IsDefault).Id;
        // Counted from the start of the film; the music adds the place in the song where the film
        // begins.
        var (start, end) = (cut.MillisecondsAt(cut.From), cut.MillisecondsAt(cut.Until));
        var songStart = cut.MillisecondsAt(Number(film, "from"));
        var (filter, effect) = ((long)Number(film, "filter"), (long)Number(film, "effect"));
        return new EventFullInfo
        {
            Id = _nextId++,
            LevelSequence = sequence,
            Length = cut.Length,
            HasActualThumbnail = true,
            TargetCharacterSequenceNumber = cast.Length > 1 ? -1 : 0,
            CharacterSpawnPositionId = position,
            CharacterSpawnPositionFormationId = FORMATIONS[cast.Length].Id,
            CharacterController = [.. cast.Select((actor, number) => MakeCharacter(cut, actor, number, position))],
            CameraController = MakeCamera(cut, cast),
            SetLocationController = new()
            {
                Id = _nextId++,
                SetLocationId = place.Id,
                SetLocationBackgroundId = place.AllowPhoto ? WALL_PICTURE : null,
                ActivationCue = start,
                EndCue = end,
                VideoSoundVolume = 100,
            },
            MusicController = new()
            {
                Id = _nextId++,
                SongId = (long)Number(film, "song"),
                ActivationCue = songStart + start,
                EndCue = songStart + end,
                LevelSoundVolume = 100,
            },
            CameraFilterController = filter == 0 ? null : new()
            {
                Id = _nextId++, CameraFilterVariantId = filter, CameraFilterId = filter / VARIANTS_OF_FILTER, CameraFilterValue = 100,
            },
            VfxController = effect == 0 ? null : new() { Id = _nextId++, VfxId = effect, ActivationCue = start, EndCue = end },
            Caption = [.. film.Parent!.Descendants("caption").Where(cut.Shows).Select(caption => MakeCaption(caption, place.Id))],
        };
    }

    private CharacterControllerFullInfo MakeCharacter(Cut cut, XElement actor, int number, long position)
    {
        var (character, moves, each) = ((long)Number(actor, "character"), Numbers(actor, "moves"), Number(actor, "each", MOVE_BEATS));
        // The middle of the event decides: 8 to 16 gives 12, and so the second move of 8 beats.
        // After the last move has begun it stays.
        var move = Math.Min((int)((cut.From + cut.Until) / 2 / each), moves.Length - 1);
        // How far into its move the event begins: from beat 12, with a move begun at 8 and 500 ms
        // a beat, 2000. It would be negative where a move starts just after a shot and made no
        // cut, hence the 0.
        var cue = Math.Max(0, cut.MillisecondsAt(cut.From) - cut.MillisecondsAt(move * each));

        var face = new FaceAnimationFullInfo { Id = _nextId++, Duration = cut.Length };
        // The defaults repeat those of Actor and must change with them, or the level would show
        // another face than the video.
        var (expression, sings) = ((string?)actor.Attribute("expression") ?? FaceTake.SMILE, Number(actor, "sings", 34));
        files.WriteText("FaceAnimation", face.Id, files.Faces.Write(cut.Length, expression, MouthAt, face.Id));
        return new CharacterControllerFullInfo
        {
            Id = _nextId++,
            CharacterId = character,
            ControllerSequenceNumber = number,
            CharacterSpawnPositionId = position,
            BodyAnimation = new() { Id = _nextId++, BodyAnimationId = (long)moves[move], ActivationCue = cue, EndCue = cue + cut.Length },
            FaceVoice = new() { Id = _nextId++, VoiceFilterId = NO_VOICE_FILTER, VoiceSoundVolume = 100, FaceAnimation = face },
        };

        // Turns seconds of the event into beats of the film, so the mouth keeps time across cuts.
        // It is shut on whole beats and widest halfway between them.
        float MouthAt(float seconds) => sings * MathF.Pow(MathF.Sin(MathF.PI * (cut.From + seconds * 1000 / (float)cut.BeatLength)), 2);
    }

    /// <summary>
    /// A wider formation widens the lens by the same factor: 36 becomes 41.4 for two. The
    /// template's speed is in thousandths of a degree a second, so 30 degrees in 8 seconds give
    /// 3750; distances are in millimetres.
    /// </summary>
    private CameraControllerFullInfo MakeCamera(Cut cut, XElement[] cast)
    {
        var (shot, beats) = (cut.Shot, Number(cut.Shot, "beats"));
        var from = Vector(shot, "from")!.Value;
        var to = Vector(shot, "to") ?? from;

        // The characters of a level stand on its spawn position, wherever the film has put them.
        var take = new CameraTake(from, to)
        {
            Lens = Number(shot, "lens", 36) * FORMATIONS[cast.Length].Width,
            Height = cast.Max(actor => Appearance.Of(content, (long)Number(actor, "character")).Height),
            At = Vector(shot, "at") * Vector3.UnitY,
            ToPoint = Vector(shot, "to-point") * Vector3.UnitY,
        };
        // Only the sideways angle counts; a camera that just rises or comes nearer is STILL here,
        // though its file holds the whole movement.
        var template = to.X > from.X ? CIRCLE_RIGHT : to.X < from.X ? CIRCLE_LEFT : STILL;
        var animation = new CameraAnimationFullInfo { Id = _nextId++, CameraAnimationTemplateId = template };
        // An event shows its own part of the glide: beats 8 to 16 of a 16-beat shot run from 0.5
        // to 1, going on where the event before stopped.
        var text = take.Write(cut.Length, (cut.From - cut.ShotStart) / beats, (cut.Until - cut.ShotStart) / beats);
        files.WriteText("CameraAnimation", animation.Id, text);
        return new CameraControllerFullInfo
        {
            Id = _nextId++,
            CameraAnimationTemplateId = template,
            TemplateSpeed = (int)(MathF.Abs(to.X - from.X) * 1_000_000 / cut.MillisecondsAt(beats)),
            StartFocusDistance = (int)(from.Z * 1000),
            EndFocusDistance = (int)(to.Z * 1000),
            LookAtIndex = from.Z < WHOLE_BODY_DISTANCE ? 1 : 0,
            CameraAnimation = animation,
        };
    }

    private CaptionFullInfo MakeCaption(XElement caption, long place) => new()
    {
        Id = _nextId++,
        FontId = 1,
        Text = (string?)caption.Attribute("text"),
        PositionX = 5000,
        PositionY = 8400,
        FontSize = 64_000,
        TextAlignment = CaptionTextAlignment.Center,
        TextColorRgb = BRIGHT_PLACES.Contains(place) ? "#1E1533" : "#FFFFFF",
    };

    /// <summary>The beats of a film that become one event.</summary>
    private sealed record Cut(XElement Film, XElement Shot, float ShotStart, float From, float Until, double BeatLength)
    {
        /// <summary>
        /// The difference of two rounded times, not a rounded difference, so events join without
        /// gaps: at 130 beats a minute, two single beats last 462 and 461 ms, together 923.
        /// </summary>
        public int Length => MillisecondsAt(Until) - MillisecondsAt(From);

        public int MillisecondsAt(float beat) => (int)Math.Round(beat * BeatLength);

        /// <summary>
        /// A caption belongs to a whole event or not at all, as the event's middle decides. One
        /// from 1 until 4 is left out of an event from 0 to 8, since the end is excluded.
        /// </summary>
        public bool Shows(XElement caption) =>
            (From + Until) / 2 is var middle && Number(caption, "from", 1) <= middle && middle < Number(caption, "until", float.MaxValue);
    }
}
