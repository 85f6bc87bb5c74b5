namespace Engine;

/// <summary>What a routine yields to be resumed later. Yielding null waits for the next frame.</summary>
public abstract class Wait
{
    /// <summary>Asked once a frame.</summary>
    public abstract bool IsOver { get; }

    public static Wait Frames(int count) => new FrameWait(count);

    /// <summary>Scaled seconds.</summary>
    public static Wait Seconds(double seconds) => new TimeWait(seconds, isScaled: true);

    /// <summary>Seconds that pass at time scale 0 too.</summary>
    public static Wait RealSeconds(double seconds) => new TimeWait(seconds, isScaled: false);

    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    public static Wait While(Func<bool> condition) => new ConditionWait(() => !condition());

    /// <summary>The same frame, after layout and drawing.</summary>
    public static Wait EndOfFrame { get; } = new EndOfFrameWait();

    internal sealed class EndOfFrameWait : Wait
    {
        public override bool IsOver => true;
    }

    private sealed class FrameWait(int count) : Wait
    {
        private readonly long _until = Time.FrameCount + count;

        public override bool IsOver => Time.FrameCount >= _until;
    }

    internal sealed class TimeWait(double seconds, bool isScaled) : Wait
    {
        private readonly double _until = Now(isScaled) + seconds;

        public override bool IsOver => Now(isScaled) >= _until - 1e-6;

        public double SecondsLeft => _until - Now(isScaled);

        private static double Now(bool isScaled) => isScaled ? Time.Now : Time.UnscaledNow;
    }

    private sealed class ConditionWait(Func<bool> condition) : Wait
    {
        public override bool IsOver => condition();
    }
}
