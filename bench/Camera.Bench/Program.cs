/*
 * Counts the bytes that the stepping thread allocates in chosen phases of a frame while the
 * stage's camera works. An offscreen host is stepped until the stage is ready; then Begin and End,
 * hooked in pairs around the phases, add the growth of the thread's allocation counter to a total.
 * The measurements build on each other: a moving rig with noise, the same while recorded, and
 * playback of that recording. They must keep this order, as the playback takes the result of
 * StopRecording.
 */
using Common.TimeManaging;
using Engine;
using Kavomi;
using Kavomi.Stage;
using Modules.CameraSystem.CameraSystemCore;

// What the camera allocates in a frame, on the stage. Goal: nothing.
// dotnet run --project bench/Camera.Bench
const int FRAMES = 60;
const int HANDHELD = 2;
const long SPIRAL = 5;

var folder = Directory.CreateTempSubdirectory("camera-bench-");
var settings = new WorldSettings(WorldSettings.FindContent(), folder.FullName, new FixedTimeSource(1 / 30.0));
using (var host = new AppHost(StartOptions.Parse(["stage", "--offscreen", "--size", "108x192"])!, settings))
{
    host.LoadFirstScene();
    var world = host.App.World;
    while (world.Scenes.FindComponent<StagePanel>() is not { Choice: not null, IsBusy: false }) host.App.Step();

    var services = world.Scenes.FindComponent<StagePanel>()!.SceneObject.Scene.Container!;
    var cameras = services.Resolve<ICameraSystem>();
    var clock = services.Resolve<IEngineTimeBasedTimeSource>();
    var (start, allocated) = (0L, 0L);

    // Each hook is the last of its phase: this counts the ticks, and all from the late ticks to the camera's notification.
    world.Frame.Add(FramePhase.Update, Begin);
    world.Frame.Add(FramePhase.Tick, End);
    world.Frame.Add(FramePhase.LateUpdate, Begin);
    world.Frame.Add(FramePhase.CameraUpdated, End);

    var wall = new SceneObject("Wall") { Layer = Layers.Find("Environment") };
    wall.Transform.Position = services.Resolve<StageSet>().Cast[0].SceneObject.Transform.TransformPoint(new(0, 0, 2));
    wall.AddComponent<Collider>().Size = new(20, 20, 0.2f);
    cameras.SetNoiseProfile(HANDHELD);
    services.Resolve<StageSet>().MoveCamera(SPIRAL);
    Measure("the rig with noise and a wall in the way");

    clock.Start(0);
    cameras.StartRecording(clock);
    Measure("the same while it is recorded");

    cameras.PlayAnimation(new(services.Resolve<CameraAnimationConverter>().ConvertToClipData(cameras.StopRecording().AnimationString)));
    Measure("sampling the recorded move");

    void Begin() => start = GC.GetAllocatedBytesForCurrentThread();

    // Begin and End run twice a frame and share one start, so the two spans must not overlap.
    void End() => allocated += GC.GetAllocatedBytesForCurrentThread() - start;

    void Measure(string what)
    {
        // Ten frames pass uncounted, so that what a new state allocates once is not spread over
        // the 60 measured ones.
        for (var frame = 0; frame < 10; frame++) host.App.Step();
        allocated = 0;
        for (var frame = 0; frame < FRAMES; frame++) host.App.Step();
        Report($"bytes a frame, {what}", (double)allocated / FRAMES, 0);
    }
}

folder.Delete(recursive: true);
