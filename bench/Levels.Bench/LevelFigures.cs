using System.Diagnostics;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.RenderingPipelineManagement;

namespace Kavomi.Walk;

/// <summary>
/// What recording costs beside playing, and rendering beside drawing the same frames alone.
/// dotnet run --project bench/Levels.Bench
/// </summary>
internal sealed class LevelFigures : Walk
{
    private const int TAKE_FRAMES = 150;
    private const int ROUND_FRAMES = 30;
    private const int ROUNDS = 6;
    private const int TURNS = 3;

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
        CompareRenderingWithDrawing(user, studio);
    });

    /// <summary>
    /// In turns and by processor time, so that other work on the machine hits both alike. The small picture lets the recorder's share show.
    /// </summary>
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
        Console.WriteLine($"a frame allocates {play.Bytes:F0} bytes while playing, {record.Bytes:F0} while recording");
        Report($"processor time of a recorded frame against a played one ({play.Ms:F1} ms)", record.Ms / play.Ms, 1.1);
    }

    private static void CompareRenderingWithDrawing(User user, LevelStudio studio)
    {
        var (levels, level) = (studio.Levels, studio.Levels.GetRequiredLevel());
        var meter = new Meter();
        levels.LevelPreviewStarted += meter.Restart;
        levels.LevelPiecePlayingCompleted += meter.Stop;
        levels.NextLevelPiecePlayingStarted += meter.Start;

        // Once for nothing: whichever came first would pay for all that is compiled on the way.
        var file = Render(user, studio, level);
        Draw(user, levels);

        var (renderings, drawings) = (new List<Cost>(), new List<Cost>());
        for (var turn = 0; turn < TURNS; turn++)
        {
            Render(user, studio, level);
            renderings.Add(meter.Read());
            Draw(user, levels);
            drawings.Add(meter.Read());
            Console.WriteLine($"{level.GetEventsDurationSec():F1} s of video: rendering {renderings[^1]}, drawing {drawings[^1]}");
        }

        meter.Restart();
        using (var encoder = Process.Start(
            "ffmpeg", ["-v", "error", "-i", file, "-c:v", "libx264", "-preset", "veryfast", "-f", "null", "-"])) encoder.WaitForExit();
        var encoding = meter.Read();

        // Each rendering against the drawing right after it: the machine can be faster in one minute than in the next.
        var turns = renderings.Zip(drawings).ToArray();
        Report("processor time of rendering against drawing and encoding alone",
            Median(turns.Select(turn => turn.First.Processor / (turn.Second.Processor + encoding.Processor))), 1.15);
        Report("time of rendering against drawing alone", Median(turns.Select(turn => turn.First.Wall / turn.Second.Wall)), 1.1);
    }

    /// <summary>By the clock of the program's users: a frame that only waits for the film takes its time, not a whole core.</summary>
    private static string Render(User user, LevelStudio studio, Level level)
    {
        var evenFrames = user.World.Clock.Source;
        user.World.Clock.Source = new RealTimeSource();
        var file = studio.Render(level);
        user.World.Clock.Source = evenFrames;
        return file;
    }

    private static void Draw(User user, ILevelManager levels)
    {
        user.Get<IRenderingPipelineManager>().SetHighQualityPipeline();
        var picture = new RenderTexture(720, 1280);
        var isOver = false;
        levels.LevelPreviewCompleted += () => isOver = true;
        levels.PlayLevelPreview(MemoryConsumingMode.SafeMemory, PreviewCleanMode.KeepAll, picture);
        user.WaitUntil(() => isOver, "the same frames, only drawn", TimeSpan.FromMinutes(10));
    }

    private static (double Ms, double Bytes) Measure(User user, int frames)
    {
        var (began, allocated) = (Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread());
        for (var frame = 0; frame < frames; frame++) user.Step();
        var bytes = (double)(GC.GetAllocatedBytesForCurrentThread() - allocated);
        return ((Environment.CpuUsage.TotalTime - began).TotalMilliseconds / frames, bytes / frames);
    }

    /// <summary>
    /// What the program and the encoders that it has ended took, beside the time on the wall: others use this machine too.
    /// </summary>
    private sealed class Meter
    {
        private const double TICKS_A_SECOND = 100;

        private readonly Stopwatch _watch = new();
        private double _processor, _startedAt, _childrenBefore;

        private static double Own => Environment.CpuUsage.TotalTime.TotalSeconds;

        private static double Children =>
            File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ')[13..15].Sum(double.Parse) / TICKS_A_SECOND;

        public void Restart()
        {
            (_processor, _startedAt, _childrenBefore) = (0, Own, Children);
            _watch.Restart();
        }

        public void Stop()
        {
            _processor += Own - _startedAt;
            _watch.Stop();
        }

        public void Start()
        {
            _startedAt = Own;
            _watch.Start();
        }

        public Cost Read()
        {
            if (_watch.IsRunning) Stop();
            return new Cost(_watch.Elapsed.TotalSeconds, _processor + Children - _childrenBefore);
        }
    }

    private sealed record Cost(double Wall, double Processor)
    {
        public override string ToString() => $"{Wall:F1} s ({Processor:F1} s of processor time)";
    }
}
