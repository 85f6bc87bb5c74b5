using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.FaceTracking;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Tracking;

// What it costs to follow a face: on the tracker's own thread, and on the main one.
// dotnet run --project bench/Face.Bench
const int PICTURES = 500;
const int FRAMES = 300;
const double MOST_OVER_NETWORK = 1.5;
const double MOST_MAIN_THREAD_MS = 0.5;

var folder = Directory.CreateTempSubdirectory("face-bench-");
var content = WorldSettings.FindContent();
var film = Path.Combine(content, "../tests/faces/talking-portrait.mp4");
using (var world = new World(new WorldSettings(content, folder.FullName, new FixedTimeSource(1 / 30.0))))
{
    MeasureTracker();
    MeasureMainThread(world);
}

folder.Delete(recursive: true);

void MeasureTracker()
{
    var (camera, picture, face) = (new FilmCamera(film, World.Current.Clock), new CameraPicture(), new TrackedFace());
    if (!camera.Start() || camera.Read(picture) != CameraReading.Picture) throw new InvalidOperationException($"'{film}' cannot be read.");
    camera.Stop();

    using var network = new FaceNetwork(Path.Combine(RestingFace.Folder, "face-landmarks.onnx"));
    using var tracker = new FaceTracker(RestingFace.Folder);
    // Turn by turn, so that both have the same share of a busy machine.
    var (networkTimes, trackerTimes) = (new List<double>(), new List<double>());
    for (var i = 0; i < PICTURES; i++)
    {
        networkTimes.Add(TimeOf(network.Run));
        trackerTimes.Add(TimeOf(() => tracker.Track(picture, face)));
    }

    var (alone, whole) = (Median(networkTimes), Median(trackerTimes));
    Report($"a picture against the landmark network alone ({whole:0.00} ms, {alone:0.00} ms)", whole / alone, MOST_OVER_NETWORK);
}

void MeasureMainThread(World world)
{
    world.Set(new MediaDevices([new FilmCamera(film, world.Clock)]));
    var camera = new SceneObject("AR camera").AddComponent<ARFaceManager>();
    var character = new SceneObject("Character").AddComponent<ARCoreBlendShapeVisualizer>();
    var names = Enum.GetValues<BlendShape>().Select(new FaceBlendShapeMap().GetBlendShapeName);
    var mesh = new SceneObject("Face").AddComponent<SkinnedMeshRenderer>();
    mesh.Mesh = new Mesh { BlendShapes = [.. names.Select(name => new MeshBlendShape(name, [], [], [], []))] };
    character.Init(mesh);

    var jaw = mesh.Mesh.FindBlendShape("blendShape1.jawOpen");
    for (var frame = 0; mesh.GetBlendShapeWeight(jaw) < 15; frame++, Thread.Sleep(10))
    {
        if (frame > 10 * FRAMES) throw new InvalidOperationException("The face on the film does not open its mouth.");
        world.Step();
    }

    var (times, before) = (new List<double>(), 0L);
    var allocated = 0L;
    for (var frame = 0; frame < FRAMES; frame++, Thread.Sleep(10))
    {
        before = GC.GetAllocatedBytesForCurrentThread();
        times.Add(TimeOf(world.Step));
        allocated += GC.GetAllocatedBytesForCurrentThread() - before;
    }

    Report("ms of the main thread in a frame with a tracked face", Median(times), MOST_MAIN_THREAD_MS);
    Report("bytes allocated there in a frame", (double)allocated / FRAMES, 1024);

    var (calculator, vertices) = (new ARCoreBlendShapeCoefficients(), RestingFace.Read(RestingFace.Folder).Vertices);
    for (var frame = 0; frame < FRAMES; frame++) Calculate(frame);
    before = GC.GetAllocatedBytesForCurrentThread();
    for (var frame = 0; frame < FRAMES; frame++) Calculate(frame);
    allocated = GC.GetAllocatedBytesForCurrentThread() - before;
    Report($"bytes allocated by {FRAMES} measurements of expressions", allocated, 0);

    void Calculate(int frame)
    {
        vertices[ARCoreFaceMeshConstants.CHIN_CENTER].Y = -0.09f - frame % 30 * 0.001f;
        calculator.CalculateBlendShapeCoefficients(vertices, Vector3.UnitZ, default, default, default);
    }
}

static double TimeOf(Action action)
{
    var start = Stopwatch.GetTimestamp();
    action();
    return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
}
