/*
 * Records a take with two friends added, opens it in the post-record editor and reports two
 * ratios. The first sets the time for simulating a camera move of 15 seconds against those 15
 * seconds; the second sets a frame with the event frozen against one with the assets deactivated.
 * The take must be recorded first, and the frozen frames measured before the assets go.
 */
using System.Diagnostics;
using Common.TimeManaging;
using Modules.CameraSystem.CameraSystemCore;
using UIManaging.Pages.PostRecordEditor;

namespace Kavomi.Walk;

/// <summary>What the post-record editor costs while its event is frozen, and what simulating a camera move does.</summary>
internal sealed class PostRecordFiguresWalk : Walk
{
    private const int FRAMES = 60;
    private const float EVENT_SECONDS = 15;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var (recording, editor) = (new EditorUser(user), new PostRecordUser(user));
        recording.Open();
        recording.AddFriends(2);
        recording.ClosePanel();
        recording.RecordTake();
        editor.OpenFromRecording();

        var (camera, clock) = (user.Get<ICameraSystem>(), new TimeSourceControl());
        var began = Stopwatch.GetTimestamp();
        // Recorder and simulator share this clock, so that simulated time drives the recording.
        camera.StartRecording(clock);
        user.Get<CameraAnimationSimulator>().SimulateAllFrames(
            user.Get<ICameraTemplatesManager>().CurrentTemplateClip, EVENT_SECONDS, clock);
        camera.StopRecording(useUniqueName: true);
        var simulating = Stopwatch.GetElapsedTime(began).TotalSeconds;
        // The limit of a tenth allows 1.5 s of work for the 15 simulated.
        Report("simulating 15 s with three characters against playing them", simulating / EVENT_SECONDS, 0.1);

        editor.Levels.Simulate(0);
        var timer = new FrameTimer(user);
        var frozen = Median(timer.Measure(FRAMES));
        editor.Levels.DeactivateAllAssets();
        var withoutScene = Median(timer.Measure(FRAMES));
        Report($"a frame with a frozen event against the page without a scene ({withoutScene:F1} ms)", frozen / withoutScene, 1.2);
    });
}
