/*
 * Runs the engine in an offscreen window at a fixed time step and photographs characters,
 * garments, moves, effects, filters and places for the content folder. TakeAll chooses the kinds;
 * a typical method builds a stage with SetUp, poses a figure, steps the app until it has settled,
 * aims the camera, takes the picture, saves it and destroys the stage. Take and Save share one
 * temporary file, so each Save must come before the next Take. Moves and effects go through Film
 * instead, which writes numbered frames and has them joined to a GIF.
 */
using System.Numerics;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;
using Engine.Windowing;
using Newtonsoft.Json;

namespace ContentBuilder.Thumbnails;

/// <summary>
/// Takes the portraits of the sample characters, and the small pictures by which people choose clothes, moves and places.
/// </summary>
internal sealed partial class ThumbnailStudio : IDisposable
{
    /// <summary>
    /// Edge of the pictures as they are taken; smaller sizes are shrunk from these.
    /// </summary>
    private const int SIZE = 512;
    /// <summary>
    /// Width and height as FFmpeg's filters want them; PathOf turns the colon into an "x" for the
    /// file name.
    /// </summary>
    private const string TILE = "128:128";
    /// <summary>
    /// Has to divide the app's 30 steps a second without remainder, since Film steps 30 / 10 = 3
    /// times between two frames; otherwise films would run at the wrong speed.
    /// </summary>
    private const int FRAMES_PER_SECOND = 10;
    /// <summary>
    /// In seconds. It cuts the films of moves and sets how long FindTop watches them; effects have
    /// a length of their own.
    /// </summary>
    private const float LONGEST_FILM = 2;
    private const int IDLE = 171, POINTING = 203;

    /// <summary>The crews' emblem is cut out of a wide picture of this place.</summary>
    private const long CLUB = 2;

    /// <summary>
    /// A place whose spawn positions all have a smaller size id than this is photographed as a
    /// room.
    /// </summary>
    private const long LARGE_SPACE = 3;

    /// <summary>Hips that are lower belong to somebody who sits, in metres.</summary>
    private const float LOWEST_STANDING = 0.4f;

    /// <summary>The share of a moving figure in the height of its picture.</summary>
    private const float FILLED = 0.92f;
    /// <summary>
    /// The seat's top lies at the figure's origin, so it reaches from -0.36 to 0, and the picture
    /// has to begin that much lower.
    /// </summary>
    private const float SEAT_HEIGHT = 0.36f;

    /// <summary>Shows filters and effects: skin in the middle of all tones.</summary>
    private const long MODEL = 1031;
    private const string SMILE = "mouthSmileLeft 80 mouthSmileRight 80 jawOpen 12 cheekSquintLeft 40 cheekSquintRight 40 browInnerUp 20";
    /// <summary>
    /// Folders of bundles with ids up to and including this one are passed over.
    /// </summary>
    private const long FIRST_GARMENT = 1000;
    /// <summary>
    /// Ids of wardrobe categories, used as keys of VIEWS and to choose turn and exaggeration.
    /// </summary>
    private const long BODY = 1, FACE = 2, HAIR = 5, NAILS = 9;
    /// <summary>
    /// Ids of genders, used as keys of MODELS.
    /// </summary>
    private const long MALE = 1, PEBBLE = 4;

    /// <summary>By how much pictures of bodies and faces overdraw what makes them differ, which would be lost at their size.</summary>
    private const float EXAGGERATION = 1.6f;
    private const float EXAGGERATION_OF_FACES = 1.8f;
    /// <summary>
    /// Frame makes room for 1.16 times the largest side, which leaves 8 percent on either side.
    /// </summary>
    private const float AIR = 1.16f;
    /// <summary>
    /// Hair whose mesh ends above this height counts as tall: a top at 1.80 gives 0.12 more room.
    /// </summary>
    private const float CROWN = 1.68f;
    private const float PEBBLE_AIR = 1.22f;

    /// <summary>Seen in every picture of hair.</summary>
    private static readonly Bounds HEAD = new(new Vector3(-0.18f, 1.2f, -0.18f), new Vector3(0.18f, 1.62f, 0.18f));

    /// <summary>The three sizes in which lists ask for pictures. Of what is only seen in tiles, the server shows the smallest everywhere.</summary>
    private static readonly string[] SQUARES = [TILE, "256:256", $"{SIZE}:{SIZE}"];

    /// <summary>
    /// Chosen by the remainder of the id, so that a thing keeps its colour from run to run: 1003 %
    /// 6 = 1 gives the second.
    /// </summary>
    private static readonly string[] GROUNDS = ["#8B6FE8", "#FF8FC4", "#FFD266", "#6FDEC4", "#86C8FF", "#FFA98A"];

    /// <summary>Wears the clothes: a doll that distracts nobody from them.</summary>
    private static readonly Appearance DOLL =
        new(0, [], new Dictionary<string, string> { ["Skin"] = "#E2AE8A", ["Hair"] = "#5A3FA0", ["Brow"] = "#7A62B8" });

    /// <summary>
    /// The colours are copied before skin and iris are set, so DOLL keeps its own. Static fields
    /// are set in the order of the text, so DOLL has to stand above this.
    /// </summary>
    private static readonly Appearance PEBBLE_DOLL =
        DOLL with { Build = "pebble", Colors = new(DOLL.Colors) { ["Skin"] = "#8FD6BE", ["Iris"] = "#F2A93B" } };

    /// <summary>
    /// Each entry is a garment's id, followed by its colours by name where they differ from its
    /// own.
    /// </summary>
    private static readonly string[] TOP = ["11101 Cloth=#F6F2FB Trim=#D8CBEE Collar=#D8CBEE"], SHORTS = ["12104 Denim=#F6F2FB"];

    /// <summary>For pictures of the head: short hair hides neither face nor ears.</summary>
    private static readonly string[] TOP_AND_SHORT_HAIR = [.. TOP, "5106"];

    /// <summary>Close to the skin, so that the body's shape is seen.</summary>
    private static readonly string[] SPORTSWEAR = ["11251 Cloth=#F6F2FB Trim=#F95CAC", "12201"];

    /// <summary>Who shows the shapes of bodies to others than women, by the gender.</summary>
    private static readonly Dictionary<long, Appearance> MODELS = new()
    {
        [MALE] = DOLL with { Build = "male", Wears = [.. TOP, "12104 Denim=#3D2A78"] },
        [PEBBLE] = PEBBLE_DOLL with { Scale = 0.66f, Wears = [.. TOP, "12201"] },
    };

    /// <summary>For what is shown on the doll: at which height, from how far, and what is worn with it.</summary>
    private static readonly Dictionary<long, (float Height, float Distance, string[] With)> VIEWS = new()
    {
        [BODY] = (0.83f, 1.65f, SPORTSWEAR), [FACE] = (1.345f, 0.80f, TOP_AND_SHORT_HAIR),
        [HAIR] = (1.40f, 1.3f, TOP), [6] = (1.31f, 0.72f, TOP_AND_SHORT_HAIR),
        [7] = (1.41f, 0.66f, TOP_AND_SHORT_HAIR), [8] = (1.345f, 0.72f, TOP_AND_SHORT_HAIR),
        [NAILS] = (0.71f, 0.6f, [.. TOP, .. SHORTS]), [15] = (1.38f, 0.95f, TOP_AND_SHORT_HAIR),
    };

    /// <summary>How far aside the hand is that shows its nails.</summary>
    private static readonly Vector3 HAND = new(0.19f, 0, 0);

    private readonly string _content;
    /// <summary>
    /// Holds the last picture, the drawn symbol and the frames of films. As a field initializer it
    /// runs before the constructor's body, which already hands the folder to the app.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("thumbnails-").FullName;
    private readonly GameApp _app;

    public ThumbnailStudio(string content)
    {
        _content = content;
        // With a fixed time source each step lasts a thirtieth of a second however long it takes
        // to compute, so 30 steps are one second of movement.
        _app = new GameApp(new WorldSettings(content, _folder, new FixedTimeSource(1.0 / 30)),
            new GameWindow("Thumbnails", 64, 64, offscreen: true));
    }

    public void Dispose()
    {
        // The app was given the folder to work in, so it has to end before the folder is deleted.
        _app.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <param name="kind">Only this kind of record; empty for all.</param>
    /// <param name="only">Only these characters, moves, garments, effects or places; empty for all.</param>
    public void TakeAll(string kind, params long[] only)
    {
        // The ids narrow down characters, moves, garments, effects and places; the other kinds are
        // taken whole. A kind that matches no line takes nothing.
        if (kind is "" or "Character") TakePortraits(only);
        if (kind is "" or "CharacterSpawnPositionFormation") TakeFormations();
        // Any of the three kinds draws the whole table of symbols.
        if (kind is "" or "VoiceFilter" or "MovementType" or "LootBox") DrawSymbols();
        if (kind is "" or "BodyAnimation") TakeEach("BodyAnimation", 0, only, TakeMove);
        // Garments are found by their bundles' folders, but their pictures are saved under
        // "Wardrobe".
        if (kind is "" or "Wardrobe") TakeEach("UmaBundle", FIRST_GARMENT, only, TakeGarment);
        if (kind is "" or "Outfit") TakeOutfits();
        if (kind is "" or "ThemeCollection") TakeCollections();
        if (kind is "" or "Universe") TakeUniverses();
        if (kind is "" or "WardrobeCategory") DrawCategories();
        if (kind is "" or "Vfx") TakeEach("Vfx", 0, only, TakeEffect);
        if (kind is "" or "CameraFilterVariant") TakeFilters();
        if (kind is "" or "SetLocation") TakePlaces(only);
    }

    /// <summary>A smile, a plain colour behind, all from the same side.</summary>
    private void TakePortraits(long[] only)
    {
        foreach (var look in Appearance.ReadAll(_content).Where(look => only.Length == 0 || only.Contains(look.CharacterId)))
        {
            var stage = new SceneObject("Stage");
            var camera = SetUp(stage, GROUNDS[look.CharacterId % GROUNDS.Length]);
            // The camera's parent is the stage, so the figure goes when the stage is destroyed.
            var figure = Pose(look, camera.Transform.Parent, 198);
            figure.GetComponentInChildren<LivelyFace>()!.Show(SMILE);
            // Pose and smile show only once the app has stepped, so this comes before the
            // measuring and the picture.
            Step(20);

            camera.FieldOfView = 24;
            var above = MeasureTallHair(figure);
            // As are small people's large heads.
            var air = look.Scale > 0 ? PEBBLE_AIR : 1;
            // Tall hair raises the camera and moves it back: with 0.1 above the crown it stands at
            // 0.825 and 1.26 away, both times the figure's height.
            camera.Transform.Position = new Vector3(0, 0.795f + above * 0.3f, -(1.1f + above * 1.6f) * air) * look.Height;
            TakeSquare(camera, "Character", look.CharacterId);
            stage.DestroyNow();
        }
    }

    /// <summary>How far hair that stands up reaches above the head; it has room too.</summary>
    private static float MeasureTallHair(Figure figure) => figure.Worn.TryGetValue("Hair", out var worn)
        ? MathF.Max(worn.GetComponent<SkinnedMeshRenderer>()!.Mesh!.Bounds.Max.Y - CROWN, 0)
        : 0;

    private void TakePlaces(long[] only)
    {
        // Places whose bundle has no folder are left out, as OpenPlace could not load them.
        foreach (var place in Read<Place>("places/set-locations").Where(place => (only.Length == 0 || only.Contains(place.Id))
            && Directory.Exists(Path.Combine(_content, "files/SetLocationBundle", $"{place.Id}"))))
        {
            var (scene, camera) = OpenPlace(place.Id);
            // From nearer in a room, where the sets differ by what stands at the wall.
            var isRoom = place.CharacterSpawnPosition.All(position => position.SpawnPositionSpaceSizeId < LARGE_SPACE);
            // Without spawn positions the test for a room holds too, and the nearer distance is
            // used.
            Look(camera, 1.25f, isRoom ? 2.4f : 5);
            TakeView(camera, "SetLocation", place.Id);
            if (place.Id == CLUB)
            {
                // Overwrites the square picture, which TakeView has already saved.
                Take(camera, 1600, 900);
                Save("SetLocation", place.Id, "1600:900");
            }

            foreach (var position in place.CharacterSpawnPosition)
            {
                // Look sets position and rotation anew, so nothing is left of the previous spawn
                // position when the camera is turned and moved below.
                Look(camera, 1.1f, 4);
                // Look places the camera in front of somebody turned by 180 degrees, so only the
                // difference is applied: a rotation of 180 gives no turn, 270 gives 90.
                var turn = Rotations.FromEuler(0, position.Rotation[1] - 180, 0);
                // Turned around the origin first and then moved to the spawn point; the other way
                // round the point itself would be turned as well.
                camera.Transform.Position = Vector3.Transform(camera.Transform.Position, turn) + new Vector3(position.Point);
                camera.Transform.Rotation = turn * camera.Transform.Rotation;
                TakeView(camera, "CharacterSpawnPosition", position.Id);
            }
            _app.World.Scenes.Unload(scene);
            Console.WriteLine($"SetLocation {place.Id}");
        }
    }

    private void TakeView(Camera camera, string kind, long id)
    {
        Take(camera, SIZE, SIZE);
        // Only the two smaller sizes, 128 and 256.
        Save(kind, id, SQUARES[..2]);
    }

    /// <summary>All filters show the same friend in the same place.</summary>
    private void TakeFilters()
    {
        var (scene, camera) = OpenPlace(1);
        var figure = Pose(Appearance.Of(_content, MODEL), null, 190);
        var face = figure.GetComponentInChildren<LivelyFace>()!;
        face.Show(SMILE);
        Look(camera, 1.22f, 1.35f);
        foreach (var filter in Read<Filter>("filters/camera-filters"))
        foreach (var variant in filter.CameraFilterVariants.Where(variant =>
            Directory.Exists(Path.Combine(_content, "files/CameraFilterVariant", $"{variant.Id}"))))
        {
            // Destroyed again after its picture, so that no filter is laid over the next.
            var look = WorldBundles.Load("CameraFilterVariant", variant.Id).Copy();
            Step(20);
            // Somebody may be blinking after the steps, so the eyes are opened just before the
            // picture.
            face.OpenEyes();
            Take(camera, SIZE, SIZE);
            Save("CameraFilterVariant", variant.Id, TILE);
            // The first variant also stands for the filter itself, from the same picture.
            if (variant == filter.CameraFilterVariants[0]) Save("CameraFilter", filter.Id, TILE);
            look.DestroyNow();
            Console.WriteLine($"CameraFilterVariant {variant.Id}");
        }
        figure.SceneObject.DestroyNow();
        _app.World.Scenes.Unload(scene);
    }

    /// <summary>
    /// The caller has to unload the scene. The camera is left switched off, and pictures are asked
    /// of it directly; the 30 steps give the place a second to settle.
    /// </summary>
    private (Scene Scene, Camera Camera) OpenPlace(long id)
    {
        var place = WorldBundles.Open("SetLocationBundle", id);
        var scene = place.LoadScene(place.ScenePaths.Last())!;
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.FieldOfView = 42;
        camera.SceneObject.SetActive(false);
        Step(30);
        return (scene, camera);
    }

    private void TakeSquare(Camera camera, string kind, long id)
    {
        Take(camera, SIZE, SIZE);
        Save(kind, id, SQUARES);
    }

    private void Take(Camera camera, int width, int height) => File.WriteAllBytes(Picture, camera.TakePicture(width, height).EncodePng());

    /// <summary>
    /// One file for all pictures: whoever writes it has to save it before the next is taken.
    /// </summary>
    private string Picture => Path.Combine(_folder, "picture.png");

    private T[] Read<T>(string table) => WorldRecords.Read<T>(_content, table);

    /// <summary>
    /// Takes ids from the names of the folders, which must be numbers, and goes through them in
    /// ascending order. The given method gets a camera on a fresh stage and must put its things
    /// under that stage, since only this is cleared away afterwards.
    /// </summary>
    private void TakeEach(string kind, long above, long[] only, Action<long, Camera> take)
    {
        foreach (var id in Directory.EnumerateDirectories(Path.Combine(_content, "files", kind))
            .Select(path => long.Parse(Path.GetFileName(path))).Where(id => id > above && (only.Length == 0 || only.Contains(id))).Order())
        {
            var stage = new SceneObject("Stage");
            take(id, SetUp(stage, GROUNDS[id % GROUNDS.Length]));
            stage.DestroyNow();
            Console.WriteLine($"{kind} {id}");
        }
    }

    private void TakeMove(long id, Camera camera)
    {
        // Spreads the moves over characters 1001 to 1040: move 171 is shown by 1001 + 11 = 1012.
        var figure = Pose(Appearance.Of(_content, 1001 + id % 40), camera.Transform.Parent, 190, id);
        var clip = figure.GetComponent<Animator>()!.Clip!;
        // A clip with root places moves the whole figure, so the camera becomes its child and
        // travels along.
        if (clip.RootPlaces.Length > 0) camera.Transform.SetParent(figure.Transform);
        // Where the hips are at the start of the clip decides whether somebody sits, and where the
        // camera aims sideways and in depth.
        var hips = clip.Bones.First(bone => bone.Bone == "Hips").Places[0];
        var sits = hips.Y < LOWEST_STANDING;
        if (sits)
        {
            figure.Transform.EulerAngles = new Vector3(0, 215, 0);
            AddSeat(figure.Transform);
        }

        // FindTop steps the app through two seconds of the move, so the figure may have left its
        // place by the time the camera is set.
        var (bottom, top) = (sits ? -SEAT_HEIGHT : 0, FindTop(figure));
        // The distance at which the figure fills 92 percent of the height: 1.8 from bottom to top,
        // seen at 30 degrees, gives 1.8 / 0.92 / 2 / tan 15° = about 3.65.
        var distance = (top - bottom) / FILLED / 2 / MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        // Look aims at the middle of the stage, so the figure's place and its hips are added
        // afterwards.
        Look(camera, (top + bottom) / 2, distance);
        // Who walks has come closer by now.
        camera.Transform.Position += figure.Transform.Position + figure.Transform.Right * hips.X + figure.Transform.Forward * hips.Z;
        Film(camera, "BodyAnimation", id, Math.Min(clip.Length, LONGEST_FILM));
    }

    /// <summary>How high head and hands get while somebody moves.</summary>
    private float FindTop(Figure figure)
    {
        Transform[] parts = [.. new[] { "HeadAdjust", "LeftHand", "RightHand" }.Select(name => figure.Transform.FindDeep(name)!)];
        // The bones lie inside head and hands, so 0.26 and any tall hair are added above the head,
        // and 0.12 above the hands.
        var (top, crown) = (0f, 0.26f + MeasureTallHair(figure));
        // Looks at every third step, 20 times in all. With the head's bone at 1.5 and a hand at
        // 1.9, the top is the larger of 1.76 and 2.02.
        for (var frame = 0; frame < 30 * LONGEST_FILM; frame += 3)
        {
            Step(3);
            top = MathF.Max(top, MathF.Max(parts[0].Position.Y + crown, MathF.Max(parts[1].Position.Y, parts[2].Position.Y) + 0.12f));
        }

        return top;
    }

    /// <summary>Moves on a seat have its surface as their ground.</summary>
    private static void AddSeat(Transform figure)
    {
        var form = new Form();
        // Middle and half of the height are both 0.18, so the box ends exactly at the figure's
        // origin.
        var (middle, half) = (new Vector3(0, -SEAT_HEIGHT / 2, -0.03f), new Vector3(0.28f, SEAT_HEIGHT / 2, 0.26f));
        form.Apply(Change.Add, new Box(middle, half, 0.05f, Quaternion.Identity));
        var skin = Mesher.Mesh(form, 0.02f).PulledOnto(form);
        var parts = new MeshParts();
        parts.Add("Seat", skin.Positions, skin.Corners, [.. skin.Positions.Select(_ => (Color32)Color.WHITE)], normals: skin.Normals);
        // As a child of the figure the seat turns with it.
        var seat = new SceneObject("Seat", figure).AddComponent<MeshRenderer>();
        (seat.Mesh, seat.SharedMaterials) = (parts.ToMesh("Seat"), [new Material(Material.LIT) { Color = Color.Parse("#F6F2FB") }]);
    }

    private void TakeEffect(long id, Camera camera)
    {
        var record = Read<Effect>("effects/effects").Single(effect => effect.Id == id);
        // What hangs on a hand shows only when the hand moves.
        var move = record.BodyAnimationAndVfx?.BodyAnimation.Id ?? (record.AnchorPoint == "right_hand" ? POINTING : IDLE);
        // An effect with a move of its own is shown with that one; otherwise the anchor decides
        // between pointing and idling.
        var figure = Pose(Appearance.Of(_content, MODEL), camera.Transform.Parent, 190, move);
        figure.GetComponentInChildren<LivelyFace>()!.Show(SMILE);
        var effect = WorldBundles.Load("Vfx", id).Copy(camera.Transform.Parent);
        if (record.AnchorPoint is "right_hand" or "head")
        {
            var bone = record.AnchorPoint == "head" ? "HeadAdjust" : "RightHand";
            // Keeps the effect's local place, so that it sits at the bone and follows it instead
            // of staying where it was loaded.
            effect.Transform.SetParent(figure.GetComponentsInChildren<Transform>().First(part => part.SceneObject.Name == bone), false);
            // Only the first adjustment counts; with none, or an empty list, the effect stays
            // where its bundle puts it.
            if (record.Adjustments is [var adjustment, ..]) effect.Transform.LocalPosition = adjustment.AdjustPosition;
        }

        // At the size of a tile smaller things would not be seen.
        foreach (var particles in effect.GetComponentsInChildren<ParticleSystem>()) particles.WidestOnScreen *= 2.2f;
        // A second and a half for the effect to build up, before Film adds its own wait.
        Step(45);
        Look(camera, 1.16f, 2.6f);
        Film(camera, "Vfx", id, 3);
    }

    private void TakeGarment(long id, Camera camera)
    {
        // Decides by category: those in VIEWS are shown on the doll, the others alone by
        // TakeClothes. An item without a slot is no garment but a shape, and reaches the figure as
        // sizes from its preset.
        var item = Read<Item>("wardrobe/items").Single(item => item.Id == id);
        if (!VIEWS.TryGetValue(item.WardrobeCategoryId, out var view))
        {
            TakeClothes(id, camera);
            return;
        }

        var look = DOLL with { Wears = item.Slot is null ? view.With : [.. view.With, $"{id}"] };
        if (item.GenderId == PEBBLE) look = look with { Build = PEBBLE_DOLL.Build, Colors = PEBBLE_DOLL.Colors };
        // Replaces the whole look, clothes included, so the sizes have to be set after it. Genders
        // without a model keep the look made so far.
        if (item.WardrobeCategoryId == BODY) look = MODELS.GetValueOrDefault(item.GenderId, look);
        if (item.Slot is null) look = look with { Sizes = ReadPreset(id, ExaggerationOf(item.WardrobeCategoryId)) };
        var figure = Pose(look, camera.Transform.Parent, TurnOf(item.WardrobeCategoryId));
        Step(20);

        // A scale of 0 means that none is set and counts as 1. With 0.66, the view of a body moves
        // from 0.83 high and 1.65 away to about 0.55 and 1.09.
        var scale = look.Scale > 0 ? look.Scale : 1;
        Look(camera, view.Height * scale, view.Distance * scale);
        // Added after Look, which would otherwise put the camera back in the middle.
        if (item.WardrobeCategoryId == NAILS) camera.Transform.Position += HAND;
        // Tall and long hair has room too.
        if (item.WardrobeCategoryId == HAIR)
            Frame(camera, figure.Worn["Hair"].GetComponent<SkinnedMeshRenderer>()!.Mesh!.Bounds.Including(HEAD));
        TakeSquare(camera, "Wardrobe", id);
    }

    /// <summary>Shapes that differ little would look alike at the size of a tile.</summary>
    private static float ExaggerationOf(long category) => category switch
    {
        BODY => EXAGGERATION,
        FACE => EXAGGERATION_OF_FACES,
        _ => 1,
    };

    /// <summary>Faces look at the viewer, hair shows its side.</summary>
    private static float TurnOf(long category) => category switch
    {
        HAIR => 212,
        FACE => 170,
        6 or 7 or 8 => 184,
        _ => 200,
    };

    /// <summary>Clothes are shown alone, as if somebody invisible wore them.</summary>
    private void TakeClothes(long id, Camera camera)
    {
        // Made without Pose and so without a clip, which leaves the figure in the posture it was
        // made in.
        var figure = (DOLL with { Wears = [$"{id}"] }).Make(camera.Transform.Parent);
        figure.Transform.EulerAngles = new Vector3(0, 205, 0);
        // Expects exactly one worn piece and fails otherwise.
        var cloth = figure.Worn.Values.Single().GetComponent<SkinnedMeshRenderer>()!;
        // Begins with the colour the id would give and goes around the list to the first that
        // stands out from the cloth, so white clothes are not lost on a pale ground. It fails if
        // none does.
        camera.Background = Enumerable.Range(0, GROUNDS.Length).Select(i => Color.Parse(GROUNDS[(id + i) % GROUNDS.Length]))
            .First(ground => Differ(ground, cloth.SharedMaterials[0].Color));
        // Hides the body only; the garment is a separate mesh and stays.
        foreach (var skin in figure.Skins) skin.SceneObject.SetActive(false);
        Step(2);

        Frame(camera, cloth.Mesh!.Bounds);
        TakeSquare(camera, "Wardrobe", id);
    }

    /// <summary>
    /// The distance between two colours in red, green and blue: 0.3 apart in each gives 0.52 and is
    /// enough, 0.25 gives 0.43 and is not.
    /// </summary>
    private static bool Differ(Color a, Color b) => new Vector3(a.R - b.R, a.G - b.G, a.B - b.B).Length() > 0.45f;

    /// <summary>Fills the picture with a thing and leaves a little air around it.</summary>
    private static void Frame(Camera camera, Bounds bounds)
    {
        // Depth counts as well as width, because the thing may be turned. Half the depth is added
        // to the distance so that its near side fits too: 0.5 high, 0.4 wide and 0.3 deep gives
        // 0.58 and a distance of about 1.23.
        var size = MathF.Max(bounds.Size.Y, MathF.Max(bounds.Size.X, bounds.Size.Z)) * AIR;
        Look(camera, bounds.Center.Y, size / 2 / MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2) + bounds.Size.Z / 2);
    }

    /// <summary>
    /// Turns are in degrees, and 180 faces the camera. The bundle's first clip is set but not yet
    /// played, so the caller has to step the app before a picture.
    /// </summary>
    private static Figure Pose(Appearance look, Transform? parent, float turn, long move = IDLE)
    {
        var figure = look.Make(parent);
        figure.Transform.EulerAngles = new Vector3(0, turn, 0);
        figure.GetComponent<Animator>()!.Clip = WorldBundles.Open("BodyAnimation", move).LoadAll<AnimationClip>()[0];
        return figure;
    }

    private void Film(Camera camera, string kind, long id, float seconds)
    {
        // Until then hair has come to rest, and everybody has blinked.
        Step(40);
        // Parts of a frame are dropped, so 1.37 seconds give 13 frames; a clip shorter than a
        // tenth of a second still gives one.
        var count = Math.Max(1, (int)(seconds * FRAMES_PER_SECOND));
        for (var i = 0; i < count; i++)
        {
            // Three digits keep the names in the form that the pattern below reads.
            File.WriteAllBytes(Path.Combine(_folder, $"{i:000}.png"), camera.TakePicture(SIZE, SIZE, renderScale: 1.5f).EncodePng());
            Step(30 / FRAMES_PER_SECOND);
        }

        string[] frames = ["-framerate", $"{FRAMES_PER_SECOND}", "-i", Path.Combine(_folder, "%03d.png")];
        // A single frame does not move and is stored as a still picture.
        if (count > 1) SaveFilm(frames, kind, id, TILE);
        else SaveStill(frames, kind, id, TILE);
    }

    private void Step(int frames)
    {
        for (var frame = 0; frame < frames; frame++) _app.Step();
    }

    /// <summary>
    /// Looks down by 4 degrees at a point on the stage's middle axis. The camera itself is
    /// therefore a little higher than the height given: aimed at 1.16 from 2.6 away, it stands at
    /// about 1.34. It sets the place anew, so any shift has to follow.
    /// </summary>
    private static void Look(Camera camera, float height, float distance)
    {
        camera.Transform.EulerAngles = new Vector3(4, 0, 0);
        camera.Transform.Position = new Vector3(0, height, 0) - camera.Transform.Forward * distance;
    }

    /// <summary>
    /// The stage owns lights and camera, so destroying it removes them, and callers reach it as the
    /// camera's parent. The field of view of 30 degrees is what Frame and TakeMove reckon with
    /// unless the caller changes it.
    /// </summary>
    private static Camera SetUp(SceneObject stage, string ground)
    {
        stage.AddComponent<Surroundings>().AmbientIntensity = 0.85f;
        // Only this light casts shadows; the other two brighten the sides it leaves dark.
        AddLight(stage, new Vector3(35, 40, 0), "#FFF0E0", 1.5f).CastsShadow = true;
        AddLight(stage, new Vector3(12, -60, 0), "#C9D8FF", 0.45f);
        AddLight(stage, new Vector3(24, 190, 0), "#FFFFFF", 1.1f);

        var camera = new SceneObject("Camera", stage.Transform).AddComponent<Camera>();
        (camera.FieldOfView, camera.Vignette, camera.Background) = (30, 0, Color.Parse(ground));
        camera.SceneObject.SetActive(false);
        return camera;
    }

    private static Light AddLight(SceneObject stage, Vector3 angles, string color, float intensity)
    {
        var light = new SceneObject("Light", stage.Transform).AddComponent<Light>();
        light.Transform.EulerAngles = angles;
        (light.Color, light.Intensity) = (Color.Parse(color), intensity);
        return light;
    }

    /// <summary>Stores the picture that was taken last.</summary>
    private void Save(string kind, long id, params string[] sizes) => SaveStill(["-i", Picture], kind, id, sizes);

    /// <summary>
    /// One call makes all the sizes from the same input, each with its own filter and path.
    /// </summary>
    private void SaveStill(string[] input, string kind, long id, params string[] sizes) =>
        StillPicture.Write(input, [.. sizes.Select(size => (ShrinkTo(size), PathOf(kind, id, StillPicture.EXTENSION, size)))]);

    /// <summary>Few colours make small films, and toys have no more.</summary>
    private void SaveFilm(string[] input, string kind, long id, string size) => FFmpegProcess.Run(
    [
        .. input, "-vf", ShrinkTo(size) + ",split[a][b];[a]palettegen=max_colors=40:reserve_transparent=0[p];"
            + "[b][p]paletteuse=dither=none:diff_mode=rectangle",
        "-bitexact", PathOf(kind, id, ".gif", size),
    ]);

    /// <summary>
    /// Fills the size without distortion and cuts off what is left over: 1600 by 900 for "128:128"
    /// becomes about 228 by 128 and loses its sides.
    /// </summary>
    private static string ShrinkTo(string size) => $"scale={size}:flags=lanczos:force_original_aspect_ratio=increase,crop={size}";

    /// <summary>
    /// Creates the record's folder if need be, since FFmpeg would not. "128:128" for a still gives
    /// "Thumbnail_128x128.jpg".
    /// </summary>
    private string PathOf(string kind, long id, string extension, string size) => Path.Combine(
        Directory.CreateDirectory(Path.Combine(_content, "files", kind, $"{id}")).FullName,
        $"Thumbnail_{size.Replace(':', 'x')}{extension}");

    private sealed record Place(long Id, Position[] CharacterSpawnPosition);

    /// <summary>
    /// A member may not have the name of its own type in C#, so the point is called otherwise here
    /// and tied to the field "Position" of the record.
    /// </summary>
    private sealed record Position(long Id, [property: JsonProperty("Position")] float[] Point, float[] Rotation, long SpawnPositionSpaceSizeId);

    private sealed record Filter(long Id, Variant[] CameraFilterVariants);

    private sealed record Variant(long Id);

    /// <summary>
    /// What may be null is missing from some records: an effect without an anchor stays on the
    /// stage, and one without a move gets one from TakeEffect.
    /// </summary>
    private sealed record Effect(long Id, string? AnchorPoint, Adjustment[]? Adjustments, EffectMove? BodyAnimationAndVfx);

    private sealed record Adjustment(Vector3 AdjustPosition);

    private sealed record EffectMove(Variant BodyAnimation);

    /// <summary>
    /// The slot is null for shapes of body or face, which are not worn.
    /// </summary>
    private sealed record Item(long Id, long GenderId, long WardrobeCategoryId, string? Slot);
}
