using System.Diagnostics;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players;
using Modules.RenderingPipelineManagement;

namespace Kavomi.Walk;

/// <summary>
/// What recording costs beside playing, and rendering beside drawing and encoding the same frames.
/// dotnet run --project bench/Levels.Bench
/// </summary>
internal sealed class LevelFigures : Walk
{
    private const int TAKE_FRAMES = 150;
    private const int ROUND_FRAMES = 20;
    private const int ROUNDS = 3;

    public static int Main() => new LevelFigures().TryRun() ? 0 : 1;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var studio = new LevelStudio(user, width: 180, height: 320);
        studio.SetStage(characters: 3);
        studio.ChooseSong(0);
        for (var take = 0; take < 3; take++)
        {
            studio.StartTake();
            Measure(user, TAKE_FRAMES);
            studio.FinishTake();
        }

        CompareRecordingWithPlaying(user, studio);
        CompareRenderingWithItsParts(user, studio);
    });

    /// <summary>In turns, so that other work on the machine hits both alike. The small picture lets the recorder's share show.</summary>
    private static void CompareRecordingWithPlaying(User user, LevelStudio studio)
    {
        var (playing, recording) = (new List<(double Ms, double Bytes)>(), new List<(double Ms, double Bytes)>());
        for (var round = 0; round < ROUNDS; round++)
        {
            studio.GoLive();
            Measure(user, 3);
            playing.Add(Measure(user, ROUND_FRAMES));
            studio.StartTake();
            Measure(user, 3);
            recording.Add(Measure(user, ROUND_FRAMES));
            studio.Levels.CancelRecordingEvent();
        }

        var (play, record) = (playing.Min(), recording.Min());
        Report($"playing {play.Ms:F1} ms and {play.Bytes:F0} bytes a frame, recording {record.Ms:F1} ms and {record.Bytes:F0} bytes");
        Report($"recording costs {record.Ms / play.Ms:F2} times playing; goal 1.1");
    }

    private static void CompareRenderingWithItsParts(User user, LevelStudio studio)
    {
        var (levels, level) = (studio.Levels, studio.Levels.CurrentLevel);
        var watch = new Stopwatch();
        levels.LevelPreviewStarted += watch.Restart;
        levels.LevelPiecePlayingCompleted += watch.Stop;
        levels.NextLevelPiecePlayingStarted += watch.Start;
        var file = studio.Render(level);
        var rendering = watch.Elapsed.TotalSeconds;

        user.Get<IRenderingPipelineManager>().SetHighQualityPipeline();
        var picture = new RenderTexture(720, 1280);
        var isOver = false;
        levels.LevelPreviewCompleted += () => isOver = true;
        levels.PlayLevelPreview(MemoryConsumingMode.SafeMemory, PreviewCleanMode.KeepAll, picture);
        user.WaitUntil(() => isOver, "the same frames, only drawn", TimeSpan.FromMinutes(10));
        var drawing = watch.Elapsed.TotalSeconds;

        watch.Restart();
        using var encoder = Process.Start(
            "ffmpeg", ["-v", "error", "-i", file, "-c:v", "libx264", "-preset", "veryfast", "-f", "null", "-"]);
        encoder.WaitForExit();
        var encoding = watch.Elapsed.TotalSeconds;

        Report(
            $"{level.GetEventsDurationSec():F1} s of video: rendering {rendering:F1} s, drawing {drawing:F1} s, encoding {encoding:F1} s");
        Report($"rendering costs {rendering / (drawing + encoding):F2} times its parts; goal 1.15");
    }

    private static (double Ms, double Bytes) Measure(User user, int frames)
    {
        var (began, allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        for (var frame = 0; frame < frames; frame++) user.Step();
        var bytes = (double)(GC.GetAllocatedBytesForCurrentThread() - allocated);
        return (Stopwatch.GetElapsedTime(began).TotalMilliseconds / frames, bytes / frames);
    }

    private static void Report(string figure) => Console.WriteLine($"== {figure}");
}
