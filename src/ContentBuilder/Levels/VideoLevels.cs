/*
 * Reads videos.txt row by row, writes a camera file and face files for each take, and at the end
 * saves all levels as video-levels.json. The order of rows matters, since they change shared
 * state: a level or message row opens a level, a scene row sets place, cast and song, and takes
 * and captions join whatever was opened last. Times are told in beats and become milliseconds
 * through the scene's tempo. Ids are dealt from one counter as the objects are built, so
 * reordering the initialisers renumbers the parts and their folders.
 */
using System.Globalization;
using System.Numerics;
using ContentBuilder.Thumbnails;
using ContentBuilder.Shapes;
using ContentBuilder.Songs;
using Newtonsoft.Json;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace ContentBuilder.Levels;

/// <summary>Makes the levels of the sample videos from "levels/videos.txt", where each take is told in beats of the song.</summary>
internal sealed class VideoLevels(string content, LevelFiles files)
{
    /// <summary>
    /// Level 103 owns the ids from 20,600 to 20,799. A take spends five of them and four more per
    /// character, so 17 with three characters, and one more for a filter, an effect or each
    /// caption. A level has to fit into its 200, or it would run into the ids of the next.
    /// </summary>
    private const long FIRST_LEVEL = 100, FIRST_PART = 20_000, PARTS_OF_LEVEL = 200;
    private const long STILL = 1, CIRCLE_RIGHT = 2, CIRCLE_LEFT = 19;
    private const long NO_VOICE_FILTER = 7;
    private const long USUAL_LEVEL = 1, VIDEO_MESSAGE = 2;

    /// <summary>Nearer than this, the editor's camera must look at the face to keep it in the picture.</summary>
    private const float WHOLE_BODY_DISTANCE = 3.2f;

    /// <summary>How wide a mouth opens to the music unless its take says so.</summary>
    private const float SINGING = 30;

    /// <summary>Up to so many letters are written large.</summary>
    private const int SHORT_CAPTION = 18;

    /// <summary>In letters of the smaller size.</summary>
    private const int WIDEST_LINE = 19;

    /// <summary>By the number of characters.</summary>
    private static readonly long[] FORMATIONS = [0, 1, 2, 7];

    /// <summary>Three behind each other, a metre apart.</summary>
    private const long QUEUE = 9;

    private readonly NamedRecords _names = new(content);
    private readonly SetLocationFullInfo[] _places = WorldRecords.Read<SetLocationFullInfo>(content, "places/set-locations");

    /// <summary>
    /// Filled by face rows, which must stand above the takes that use them; a later row of the same
    /// name replaces the earlier.
    /// </summary>
    private readonly Dictionary<string, string> _faces = [];
    private readonly List<LevelFullInfo> _levels = [];
    /// <summary>
    /// Unset until the first scene row. A level row leaves it alone, so a level without a scene of
    /// its own goes on in the last one.
    /// </summary>
    private Scene _scene = null!;
    /// <summary>
    /// By character: the move it did last and the millisecond of that move at which it stopped. A
    /// level row empties it, a scene row does not.
    /// </summary>
    private Dictionary<long, (long Move, int End)> _lastMoves = [];
    /// <summary>
    /// Counts from the level row on, through changes of scene.
    /// </summary>
    private float _beat;
    private long _nextId;

    public void Write()
    {
        // Has to come first, because reading the rows already writes into these folders.
        files.DeleteFrom(FIRST_PART);
        foreach (var row in Table.Read(Path.Combine(content, "world/levels/videos.txt")).Rows) Read(row);
        // Nulls, zeros and false are left out of the JSON, so whoever reads it must take a missing
        // value for the default.
        var settings = new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore };
        var lines = _levels.Select(level => "  " + JsonConvert.SerializeObject(level, settings));
        File.WriteAllText(Path.Combine(content, "world/levels/video-levels.json"), $"[\n{string.Join(",\n", lines)}\n]\n");
    }

    private void Read(Row row)
    {
        switch (row.Word())
        {
            case "face":
                _faces[row.Word()] = row.Rest();
                break;
            case ("level" or "message") and var type:
                var id = (long)row.Number();
                var levelType = type == "message" ? VIDEO_MESSAGE : USUAL_LEVEL;
                _levels.Add(new LevelFullInfo { Id = id, LevelTypeId = levelType, Description = row.Rest(), Event = [] });
                (_nextId, _beat, _lastMoves) = (FIRST_PART + (id - FIRST_LEVEL) * PARTS_OF_LEVEL, 0, []);
                break;
            case "scene":
                _scene = ReadScene(row);
                break;
            case "take":
                _levels[^1].Event.Add(MakeEvent(row));
                break;
            case "caption":
                _levels[^1].Event[^1].Caption.Add(MakeCaption(row.Rest()));
                break;
            default:
                throw row.Wrong("this is neither a face, level, scene, take nor caption");
        }
    }

    private Scene ReadScene(Row row)
    {
        var placeId = _names.Find("places/set-locations", row.Word())[0];
        var place = _places.Single(each => each.Id == placeId);
        // A row without "at" needs a place that has a default position.
        var position = row.TextOption("at") is { Length: > 0 } name
            ? place.CharacterSpawnPosition.Find(each => NamedRecords.Shorten(each.Name) == name) ?? throw row.Wrong($"no position '{name}'")
            : place.CharacterSpawnPosition.Find(each => each.IsDefault)!;
        // The order of the cast matters: a character's index also picks its move, face and outfit.
        // The cast may hold three at most, since its length indexes FORMATIONS even when the row
        // names a formation.
        long[] cast = [.. row.TextOption("cast").Split(',').Select(_names.FindCharacter)];
        var song = _names.Find("sound/songs", row.TextOption("song"))[0];
        // Tempo is in beats a minute: 120 makes a beat of 500 ms.
        return new Scene(place, position.Id, cast, song, 60_000 / SongFiles.TempoOf(content, song))
        {
            Formation = (long)row.Option("formation", FORMATIONS[cast.Length]),
            SongStart = row.Option("from"),
            Wall = place.AllowPhoto ? _names.Find("places/backgrounds", row.TextOption("wall", "sunrise"))[0] : null,
            TimeOfDay = row.Has("day") ? (int)(row.Option("day") * 1000) : null,
            Filter = row.TextOption("filter") is { Length: > 0 } filter ? _names.Find("filters/camera-filters", filter)[0] : null,
            Outfits = row.TextOption("wears") is { Length: > 0 } outfit ? [.. cast.Select(each => _names.FindOutfit(outfit, each))] : [],
            HasDarkText = row.Has("dark-text"),
        };
    }

    private EventFullInfo MakeEvent(Row row)
    {
        var beats = row.Number();
        // Both ends are rounded from the running count of beats instead of adding up rounded
        // lengths, so takes of a scene meet without gaps and no error piles up. With a beat of
        // 468.75 ms, three takes of one beat last 469, 469 and 468 ms.
        var (start, end) = (_scene.MillisecondsAt(_beat), _scene.MillisecondsAt(_beat + beats));
        var length = end - start;
        _beat += beats;
        // Moves and faces are listed by character, and the last entry serves those left over:
        // "a,b" gives three characters a, b and b.
        var moves = row.Word().Split(',');
        var faces = row.TextOption("face", "smile").Split(',');
        var effect = row.TextOption("effect") is { Length: > 0 } name ? _names.Find("effects/effects", name)[0] : (long?)null;
        return new EventFullInfo
        {
            Id = _nextId++,
            LevelSequence = _levels[^1].Event.Count + 1,
            Length = length,
            HasActualThumbnail = true,
            TargetCharacterSequenceNumber = _scene.Cast.Length > 1 ? -1 : 0,
            CharacterSpawnPositionId = _scene.Position,
            CharacterSpawnPositionFormationId = _scene.Formation,
            CharacterController =
            [
                .. _scene.Cast.Select((character, number) => new CharacterControllerFullInfo
                {
                    Id = _nextId++,
                    CharacterId = character,
                    ControllerSequenceNumber = number,
                    CharacterSpawnPositionId = _scene.Position,
                    OutfitId = _scene.Outfits.Length > 0 ? _scene.Outfits[number] : null,
                    BodyAnimation = MakeMove(character, moves[Math.Min(number, moves.Length - 1)], number, length),
                    FaceVoice = MakeFace(faces[Math.Min(number, faces.Length - 1)], row.Option("sings", SINGING), length),
                }),
            ],
            CameraController = MakeCamera(row, length),
            SetLocationController = new()
            {
                Id = _nextId++,
                SetLocationId = _scene.Place.Id,
                SetLocationBackgroundId = _scene.Wall,
                TimeOfDay = _scene.TimeOfDay,
                ActivationCue = start,
                EndCue = end,
                VideoSoundVolume = 100,
            },
            MusicController = MakeMusic(row, start, length),
            CameraFilterController = _scene.Filter is { } filter ? _names.MakeFilter(_nextId++, filter) : null,
            VfxController = effect is { } vfx ? new() { Id = _nextId++, VfxId = vfx, ActivationCue = 0, EndCue = length } : null,
            Caption = [],
        };
    }

    /// <summary>
    /// The scene's song goes on from take to take. A sound that somebody made, or a track of the music provider, takes its place.
    /// </summary>
    private MusicControllerFullInfo MakeMusic(Row row, int start, int length)
    {
        var music = new MusicControllerFullInfo { Id = _nextId++, ActivationCue = start, LevelSoundVolume = 100 };
        if (row.TextOption("sound") is { Length: > 0 } sound)
        {
            music.UserSound = new() { Id = _names.Find("sound/user-sounds", sound)[0] };
            // Such a sound starts from its own beginning in each take that names it.
            music.ActivationCue = 0;
        }
        else if (row.TextOption("track") is { Length: > 0 } track)
        {
            // The cue stays at the take's start within the level, so a track named by successive
            // takes runs on.
            music.ExternalTrackId = _names.Find("sound/licensed-tracks", track)[0];
        }
        else
        {
            music.SongId = _scene.Song;
            // A song that starts from beat 16, at 500 ms a beat, is at 12,000 ms in a take that
            // begins 4,000 ms into the level.
            music.ActivationCue += _scene.MillisecondsAt(_scene.SongStart);
        }

        music.EndCue = music.ActivationCue + length;
        return music;
    }

    /// <summary>A move that goes on from the take before goes on where it was. "two-step@7" begins at its seventh beat.</summary>
    private CharacterControllerBodyAnimationFullInfo MakeMove(long character, string text, int number, int length)
    {
        var words = text.Split('@');
        var parts = _names.Find("moves/body-animations", words[0]);
        // In a dance of several parts each character gets the part of its own number, and those
        // beyond the last part share it.
        var move = parts[Math.Min(number, parts.Length - 1)];
        var cue = words is [_, var beat] ? _scene.MillisecondsAt(float.Parse(beat, CultureInfo.InvariantCulture))
            : _lastMoves.GetValueOrDefault(character) is var last && last.Move == move ? last.End
            : 0;
        _lastMoves[character] = (move, cue + length);
        return new() { Id = _nextId++, BodyAnimationId = move, ActivationCue = cue, EndCue = cue + length };
    }

    /// <param name="text">Faces that follow each other through the take: "bored>surprised>laughing".</param>
    private CharacterControllerFaceVoiceFullInfo MakeFace(string text, float sings, int length)
    {
        // The file is saved under this same id, which ties the record to its folder.
        var face = new FaceAnimationFullInfo { Id = _nextId++, Duration = length };
        string[] expressions = [.. text.Split('>').Select(name => _faces[name])];
        var beatLength = _scene.BeatLength / 1000;
        files.WriteText("FaceAnimation", face.Id, files.Faces.Write(length, expressions, MouthAt, face.Id));
        return new() { Id = _nextId++, VoiceFilterId = NO_VOICE_FILTER, VoiceSoundVolume = 100, FaceAnimation = face };

        // Squaring the sine keeps it from going negative and gives one opening per beat: with
        // beats of half a second the mouth is shut at 0, widest at 0.25 and shut again at 0.5.
        float MouthAt(float seconds) => sings * MathF.Pow(MathF.Sin(MathF.PI * seconds / (float)beatLength), 2);
    }

    private CameraControllerFullInfo MakeCamera(Row row, int length)
    {
        var from = row.VectorOption("from");
        // Without "to" the camera stays where it is, which also makes the template STILL and its
        // speed 0.
        var to = row.VectorOption("to", from);
        var look = row.Has("look") ? new Vector3(0, row.Option("look"), 0) : (Vector3?)null;
        // Height comes from the tallest of the cast. A queue stretches backwards, so its middle
        // lies one unit back on z, at the second of three.
        var take = new CameraTake(from, to)
        {
            Lens = row.Option("lens", 38),
            Middle = _scene.Formation == QUEUE ? -Vector3.UnitZ : default,
            Height = _scene.Cast.Max(character => Appearance.Of(content, character).Height),
            At = look,
            ToPoint = row.Has("to-look") ? new Vector3(0, row.Option("to-look"), 0) : look,
        };
        var template = to.X > from.X ? CIRCLE_LEFT : to.X < from.X ? CIRCLE_RIGHT : STILL;
        var animation = new CameraAnimationFullInfo { Id = _nextId++, CameraAnimationTemplateId = template };
        files.WriteText("CameraAnimation", animation.Id, take.Write(length));
        // Speed is the change of X per second times 1,000: 30 in 2,000 ms gives 15,000. Distances
        // are Z times 1,000, so 2.5 becomes 2,500 and, being nearer than 3.2, sets LookAtIndex to
        // 1.
        return new CameraControllerFullInfo
        {
            Id = _nextId++,
            CameraAnimationTemplateId = template,
            TemplateSpeed = (int)(MathF.Abs(to.X - from.X) * 1_000_000 / length),
            StartFocusDistance = (int)(from.Z * 1000),
            EndFocusDistance = (int)(to.Z * 1000),
            LookAtIndex = from.Z < WHOLE_BODY_DISTANCE ? 1 : 0,
            CameraAnimation = animation,
        };
    }

    /// <summary>
    /// " | " marks a break made by hand and switches off the automatic one. The size goes by the
    /// whole text, marker included: 18 letters are large, 19 small. As BreakInTwo leaves 19 letters
    /// whole, a large caption has more than one line only when broken by hand.
    /// </summary>
    private CaptionFullInfo MakeCaption(string text) => new()
    {
        Id = _nextId++,
        FontId = 1,
        Text = text.Contains(" | ") ? text.Replace(" | ", "\n") : BreakInTwo(text),
        PositionX = 5000,
        PositionY = 8400,
        FontSize = text.Length > SHORT_CAPTION ? 66_000 : 84_000,
        TextAlignment = CaptionTextAlignment.Center,
        TextColorRgb = _scene.HasDarkText ? "#1E1533" : "#FFFFFF",
    };

    /// <summary>No line is wider than two thirds of the picture: what is longer breaks at the space nearest to its middle.</summary>
    private static string BreakInTwo(string text)
    {
        if (text.Length <= WIDEST_LINE) return text;

        // With 24 letters and spaces at 10 and 15, the middle is 12 and the break falls at 10,
        // replacing that space. Of two equally near, the first wins. A text this long must hold a
        // space, since MinBy throws on an empty sequence of numbers.
        var at = Enumerable.Range(0, text.Length).Where(i => text[i] == ' ').MinBy(i => Math.Abs(i - text.Length / 2));
        return text[..at] + "\n" + text[(at + 1)..];
    }

    private sealed record Scene(SetLocationFullInfo Place, long Position, long[] Cast, long Song, double BeatLength)
    {
        public long Formation { get; init; }

        /// <summary>
        /// In beats of the song, like the lengths of takes.
        /// </summary>
        public float SongStart { get; init; }

        public long? Wall { get; init; }

        public int? TimeOfDay { get; init; }

        public long? Filter { get; init; }

        /// <summary>
        /// Either empty, which leaves OutfitId null, or one for each of the cast in the same order.
        /// </summary>
        public long[] Outfits { get; init; } = [];

        public bool HasDarkText { get; init; }

        public int MillisecondsAt(float beat) => (int)Math.Round(beat * BeatLength);
    }
}
