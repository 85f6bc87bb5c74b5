/*
 * Puts a place from its bundle into a world with a dancer, a song and a camera, then either
 * measures its frames or takes pictures of it. Each id gets a window and a PlaceStudio of its own,
 * whose constructor sets up all that does not belong to the place. Measure and TakePictures both
 * load their scenes through Load, which leaves the studio's own camera in charge, and both advance
 * the world only by explicit steps.
 */
using System.Numerics;
using Engine.Documents;
using Engine.Rendering;
using Engine.Windowing;
using Modules.LevelManaging.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

// What it costs that a place lives, against its scenery alone.
// dotnet run --project bench/Places.Bench                     all places
// dotnet run --project bench/Places.Bench -- ID... FOLDER     pictures of some from four sides, by day and by night
const int PLACES = 5;
var content = WorldSettings.FindContent();
DocumentClasses.Register(typeof(DayNightController2).Assembly);
DocumentClasses.Register(typeof(Kavomi.IServiceBinder).Assembly);

// The last argument is the folder and those before it are ids: "2 4 out" takes pictures of places
// 2 and 4. A lone argument is the folder, and no place is visited.
string[] ids = args.Length > 0 ? args[..^1] : [.. Enumerable.Range(1, PLACES).Select(id => id.ToString())];
foreach (var id in ids)
{
    // Disposal runs in reverse order, so the world goes before the window that it was given.
    using var window = new GameWindow("Places", 100, 100, offscreen: true);
    using var place = new PlaceStudio(window, content, id);
    if (args.Length > 0) place.TakePictures(args[^1]);
    else place.Measure();
}

/// <summary>One place with a dancer in it and music on.</summary>
internal sealed class PlaceStudio : IDisposable
{
    private const int WIDTH = 480, HEIGHT = 853;
    private const int STRETCHES = 12, FRAMES = 10;

    private readonly GameWindow _window;
    private readonly World _world;
    private readonly Camera _camera;
    private readonly string _files, _id;

    public PlaceStudio(GameWindow window, string content, string id)
    {
        (_window, _files, _id) = (window, Path.Combine(content, "files"), id);
        _world = new World(new WorldSettings(content, Path.GetTempPath(), new FixedTimeSource(1 / 30.0)));
        _world.Logged += entry => Console.WriteLine($"  {entry.Kind}: {entry.Text}");
        _camera = new SceneObject("Own camera").AddComponent<Camera>();
        _camera.Target = new RenderTexture(720, 1280);
        Camera.Quality = RenderQuality.SuitedTo(window);
        // Measure never turns the camera and relies on this view from the front.
        Look(0);

        var music = new SceneObject("Music").AddComponent<AudioSourceManager>();
        var song = new SceneObject("Song").AddComponent<AudioSource>();
        // Reflection also reaches a setter that is not public, and nameof lets the name follow a
        // renaming.
        typeof(AudioSourceManager).GetProperty(nameof(music.SongAudioSource))!.SetValue(music, song);
        song.Clip = AudioClip.Decode(File.ReadAllBytes(Path.Combine(_files, "Song/1/MainFile.ogg")));
        song.Play();

        var figure = Open("UmaBundle", "1").LoadAll<SceneObject>()[0].Copy().GetComponent<Figure>()!;
        // The camera stands on the negative z side at 0 degrees, so the dancer is turned around to
        // face it.
        figure.Transform.EulerAngles = new Vector3(0, 180, 0);
        foreach (var item in (string[])["5208", "11142", "12101", "14101"]) figure.Wear(Open("UmaBundle", item).LoadAll<SceneObject>()[0]);
        figure.GetComponent<Animator>()!.Clip = Open("BodyAnimation", "203").LoadAll<AnimationClip>()[0];
    }

    public void Dispose() => _world.Dispose();

    public void Measure()
    {
        // The last scene of the bundle is taken as the scenery alone and the first as the living
        // place. The dancer and the music are there in both runs, so they weigh on both sides of
        // the ratio: 5 ms against 4 ms gives 1.25.
        var still = MeasureScene(bundle => bundle.ScenePaths.Last());
        var living = MeasureScene(bundle => bundle.ScenePaths.First());
        Report($"processor time of a frame of place {_id} against its scenery alone ({still.Milliseconds:F1} ms)",
            living.Milliseconds / still.Milliseconds, 1.3);
        // A difference also works where the scenery allocates nothing, which a ratio would not.
        Report($"bytes that a frame of place {_id} allocates beside those of its scenery", living.Bytes - still.Bytes, 0);
    }

    public void TakePictures(string folder)
    {
        Directory.CreateDirectory(folder);
        var scene = Load(bundle => bundle.ScenePaths.First());
        var day = scene.Find<DayNightController2>();
        // A place without a day and night controller gets one pass; its -1 is never used as a
        // time, and the file name carries none.
        foreach (var time in day is null ? [-1] : (float[])[0.3f, 0.5f, 0.72f, 0.95f])
        {
            // The clock is stopped, or the time set below would drift during the steps before the
            // pictures.
            if (day is not null) (day.Speed, day.AutoIncrement) = (0, false);
            day?.SetTime(time);
            for (var frame = 0; frame < 150; frame++) _world.Step();

            // The four sides lie next to each other in one sheet, 1920 pixels wide; side 2 starts
            // at x = 960.
            var sheet = new Texture(WIDTH * 4, HEIGHT);
            for (var side = 0; side < 4; side++)
            {
                Look(side * 90);
                _world.Step();
                sheet.SetPixels(WIDTH * side, 0, WIDTH, HEIGHT, _camera.TakePicture(WIDTH, HEIGHT, renderScale: 1).GetPixels());
            }

            File.WriteAllBytes(Path.Combine(folder, day is null ? $"{_id}.png" : $"{_id}-{time * 100:00}.png"), sheet.EncodePng());
        }
    }

    private AssetBundle Open(string kind, string id) => AssetBundle.Open(Path.Combine(_files, kind, id, "MainFile.bundle"));

    private Scene Load(Func<AssetBundle, string> choose)
    {
        var bundle = Open("SetLocationBundle", _id);
        var scene = bundle.LoadScene(choose(bundle)) ?? throw new InvalidDataException($"Place {_id} cannot be loaded.");
        // Only cameras on root objects are looked for; OfType drops the nulls of roots that have
        // none.
        foreach (var camera in scene.Roots.Select(root => root.GetComponent<Camera>()).OfType<Camera>())
            camera.SceneObject.SetActive(false);
        foreach (var lights in scene.Roots.SelectMany(root => root.GetComponentsInChildren<LightGuidOwnersParent>(true)))
            lights.SceneObject.SetActive(false);
        return scene;
    }

    private (double Milliseconds, long Bytes) MeasureScene(Func<AssetBundle, string> choose)
    {
        var scene = Load(choose);
        // These steps are not counted, so that the work of a scene's first frames stays out of the
        // figures.
        for (var i = 0; i < 60; i++) _world.Step();

        // Some things happen only every few frames, so a stretch of them counts; the fastest one, since others use the machine too.
        var (shortest, fewestBytes) = (double.MaxValue, long.MaxValue);
        for (var i = 0; i < STRETCHES; i++)
        {
            // The processor time is that of the whole process, with all its threads, while the
            // bytes are those of this thread only.
            var (start, before) = (Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread());
            for (var frame = 0; frame < FRAMES; frame++)
            {
                _world.Step();
                // Waits until the graphics commands are done, so that their work falls into the
                // stretch that caused it.
                _window.GL.Finish();
            }

            shortest = Math.Min(shortest, (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / FRAMES);
            // The two minima are independent and may come from different stretches. The division
            // is one of whole numbers, so fewer than 10 bytes in a stretch count as 0.
            fewestBytes = Math.Min(fewestBytes, (GC.GetAllocatedBytesForCurrentThread() - before) / FRAMES);
        }

        // Without this the first scene would still be in the world, and add to the cost, when the
        // second is measured.
        _world.Scenes.Unload(scene);
        return (shortest, fewestBytes);
    }

    /// <summary>From a side of the dancer, 0 being the front.</summary>
    private void Look(float degrees)
    {
        var turn = Rotations.FromEuler(0, degrees, 0);
        // The camera circles a point 1.2 above the ground: at 0 degrees it stands at (0, 1.55,
        // -4.6), at 180 at (0, 1.55, 4.6).
        _camera.Transform.Position = new Vector3(0, 1.2f, 0) + Vector3.Transform(new Vector3(0, 0.35f, -4.6f), turn);
        _camera.Transform.Rotation = turn * Rotations.FromEuler(3, 0, 0);
        _camera.FieldOfView = 48;
    }
}
