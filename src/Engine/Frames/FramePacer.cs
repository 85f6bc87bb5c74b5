using System.Diagnostics;

namespace Engine;

/// <summary>Keeps the frames of a window evenly apart, also on screens that could show more.</summary>
public sealed class FramePacer
{
    private static readonly TimeSpan SLEEP_ERROR = TimeSpan.FromMilliseconds(1.2);

    private long _next = Stopwatch.GetTimestamp();

    public static FramePacer Current => World.Current.Get<FramePacer>();

    /// <summary>Frames a second.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>
    /// Waits until the next frame is due; one that is late already begins at once. So does each where time does not
    /// follow the wall, as in a recording.
    /// </summary>
    /// <param name="isExact">False saves the busy waiting that evens out moving pictures.</param>
    public void WaitForNext(bool isExact = true)
    {
        if (World.Current.Clock.Source is FixedTimeSource) return;

        _next = Math.Max(_next + Stopwatch.Frequency / Math.Max(TargetFrameRate, 1), Stopwatch.GetTimestamp() - Stopwatch.Frequency / 100);
        var rest = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), _next);
        if (rest > SLEEP_ERROR) Thread.Sleep(isExact ? rest - SLEEP_ERROR : rest);
        while (isExact && Stopwatch.GetTimestamp() < _next) Thread.SpinWait(50);
    }
}
