using System.Diagnostics;

namespace Engine;

/// <summary>Keeps the frames of a window evenly apart, also on screens that could show more.</summary>
public sealed class FramePacer
{
    private static readonly TimeSpan SLEEP_ERROR = TimeSpan.FromMilliseconds(1.2);

    private long _next = Stopwatch.GetTimestamp();
    private bool _wasCutShort;

    public static FramePacer Current => World.Current.Get<FramePacer>();

    /// <summary>Frames a second.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>
    /// Waits until the next frame is due; one that is late already begins at once. So does each where time does not
    /// follow the wall, as in a recording.
    /// </summary>
    /// <param name="isExact">False saves the busy waiting that evens out moving pictures.</param>
    /// <param name="endsWithAnswer">Has a frame begin early when another thread brings something back: often the next request waits for it.</param>
    /// <returns>Whether the frame is due. An early one has no new picture to show.</returns>
    public bool WaitForNext(bool isExact = true, bool endsWithAnswer = false)
    {
        if (World.Current.Clock.Source is FixedTimeSource) return true;

        if (!_wasCutShort)
            _next = Math.Max(_next + Stopwatch.Frequency / Math.Max(TargetFrameRate, 1), Stopwatch.GetTimestamp() - Stopwatch.Frequency / 100);
        var rest = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), _next);
        _wasCutShort = rest > SLEEP_ERROR && SleepFor(isExact ? rest - SLEEP_ERROR : rest, endsWithAnswer);
        while (isExact && !_wasCutShort && Stopwatch.GetTimestamp() < _next) Thread.SpinWait(50);
        return !_wasCutShort;
    }

    /// <returns>Whether an answer has ended it.</returns>
    private static bool SleepFor(TimeSpan time, bool endsWithAnswer)
    {
        if (endsWithAnswer) return World.Current.MainThread.WaitForAnswer(time);

        Thread.Sleep(time);
        return false;
    }
}
