/*
 * Plays the last event of a level in several modes, then a preview of the level, and reports the
 * bytes allocated per frame for each. Run starts each playback, and Measure steps through it while
 * it goes on, so something must be playing before Measure is called.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Kavomi.Walk;

/// <summary>
/// What a frame allocates on the main thread while an event with three characters, song, voice, face and effect plays and is drawn.
/// dotnet run --project bench/Playback.Bench
/// </summary>
internal sealed class PlayingWalk : Walk
{
    private const long THREE_TAKES = 9;
    private const int MOST_BYTES = 1024;
    private const int WARM_UP_SECONDS = 6, SETTLING_FRAMES = 20, FRAMES = 100;

    private static int Main() => new PlayingWalk().TryRun() ? 0 : 1;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var stage = new LevelStage(user, "playing");
        var level = stage.Open(THREE_TAKES);
        LevelStage.StepBy(1 / 30.0);
        // This first playback only warms up and is not reported.
        stage.Play(level.GetLastEvent()!, PlayMode.PreviewLoop);
        user.Watch(WARM_UP_SECONDS);
        foreach (var mode in (PlayMode[])[PlayMode.PreRecording, PlayMode.Preview, PlayMode.PreviewWithCameraTemplate])
        {
            stage.Play(level.GetLastEvent()!, mode);
            Measure(user, $"{mode}");
        }

        // The callback sets this flag, so that measuring starts only after the preview has
        // reported back.
        var hasStarted = false;
        stage.Previews.PlayLevelPreview(
            level, 2, MemoryConsumingMode.SafeMemory, PreviewCleanMode.KeepAll, stage.Screen, () => hasStarted = true);
        user.WaitUntil(() => hasStarted, "the level preview");
        Measure(user, "a level preview");
    });

    private static void Measure(User user, string what)
    {
        // The frames right after a change of mode are left out, since starting a playback
        // allocates too.
        for (var frame = 0; frame < SETTLING_FRAMES; frame++) user.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < FRAMES; frame++) user.Step();
        // Whole-number division: a total below 100 bytes is reported as 0.
        Report($"bytes that a frame allocates in {what}", (GC.GetAllocatedBytesForCurrentThread() - before) / FRAMES, MOST_BYTES);
    }
}
