using System.Diagnostics;

namespace Engine;

/// <summary>Says how many seconds have passed since the last frame.</summary>
public interface IClockSource
{
    double NextStep();
}

/// <summary>The time on the wall.</summary>
public sealed class RealTimeSource : IClockSource
{
    private long _last = Stopwatch.GetTimestamp();

    public double NextStep()
    {
        var now = Stopwatch.GetTimestamp();
        var step = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return step;
    }
}

/// <summary>Every frame takes equally long, whatever the work in it.</summary>
public class FixedTimeSource(double secondsPerFrame) : IClockSource
{
    public double NextStep() => secondsPerFrame;
}

/// <summary>Every frame of the program is one of a movie that is being written.</summary>
public sealed class MovieTimeSource(int frameRate) : FixedTimeSource(1.0 / frameRate);

/// <summary>The time of the running world. Its source can be exchanged, as recording a movie does.</summary>
public sealed class Clock(IClockSource source)
{
    private const double LONGEST_FRAME = 1.0 / 3.0;

    private float _timeScale = 1f;

    public IClockSource Source { get; set; } = source;

    /// <summary>The date and the time of day, which don't follow the frames.</summary>
    public TimeProvider Calendar { get; set; } = TimeProvider.System;

    /// <summary>How fast the scaled time runs; 0 stands still.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set => _timeScale = Math.Max(0f, value);
    }

    public long FrameCount { get; private set; }

    /// <summary>Scaled seconds of this frame; never more than a third, so that a hitch does not tear motions apart.</summary>
    public float DeltaTime { get; private set; }

    public float UnscaledDeltaTime { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public double Now { get; private set; }

    public double UnscaledNow { get; private set; }

    internal void Advance()
    {
        var passed = Source.NextStep();
        FrameCount++;
        UnscaledDeltaTime = (float)passed;
        UnscaledNow += passed;
        var scaled = Math.Min(passed, LONGEST_FRAME) * _timeScale;
        DeltaTime = (float)scaled;
        Now += scaled;
    }
}

/// <summary>The current world's clock, for code that runs in its frames.</summary>
public static class Time
{
    public static float DeltaTime => World.Current.Clock.DeltaTime;

    public static float UnscaledDeltaTime => World.Current.Clock.UnscaledDeltaTime;

    public static double Now => World.Current.Clock.Now;

    public static double UnscaledNow => World.Current.Clock.UnscaledNow;

    public static long FrameCount => World.Current.Clock.FrameCount;

    public static DateTime UtcNow => World.Current.Clock.Calendar.GetUtcNow().UtcDateTime;

    public static DateTime LocalNow => ToLocal(UtcNow);

    /// <summary>What the clock of this device shows at a moment of UTC.</summary>
    public static DateTime ToLocal(DateTime time)
    {
        if (time.Kind == DateTimeKind.Local) return time;

        var local = TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(time, DateTimeKind.Utc), World.Current.Clock.Calendar.LocalTimeZone);
        return DateTime.SpecifyKind(local, DateTimeKind.Local);
    }

    public static float TimeScale
    {
        get => World.Current.Clock.TimeScale;
        set => World.Current.Clock.TimeScale = value;
    }
}
