using System.Numerics;

namespace Engine.UI;

/// <summary>Fingers that move together.</summary>
public sealed class PanGestureRecognizer : GestureRecognizer
{
    /// <summary>Inches to move before it begins; 0 begins with the touch.</summary>
    public float Threshold { get; set; } = 0.06f;

    /// <summary>Where the fingers lay before they moved.</summary>
    public Vector2 StartPoint { get; private set; }

    protected override void OnTouchesChanged() => StartPoint = FocusPoint;

    protected override void OnMoved() =>
        Advance(Vector2.Distance(StartPoint, FocusPoint) >= Threshold * Screen.PIXELS_PER_INCH, Delta != Vector2.Zero);
}

/// <summary>Two fingers that part or close.</summary>
public sealed class ScaleGestureRecognizer : TwoFingerRecognizer
{
    /// <summary>Inches that the distance must change before it begins.</summary>
    public float Threshold { get; set; } = 0.06f;

    /// <summary>How the distance changed since the last update; above 1 when the fingers part.</summary>
    public float ScaleMultiplier { get; private set; } = 1;

    /// <summary>By how much the distance grew since the last update.</summary>
    public float InchesApart { get; private set; }

    protected override void OnMoved(Vector2 start, Vector2 before, Vector2 now)
    {
        InchesApart = IsActive ? (now.Length() - before.Length()) / Screen.PIXELS_PER_INCH : 0;
        ScaleMultiplier = IsActive && before.Length() > 1 ? now.Length() / before.Length() : 1;
        Advance(Math.Abs(now.Length() - start.Length()) >= Threshold * Screen.PIXELS_PER_INCH, ScaleMultiplier != 1);
    }
}

/// <summary>Two fingers that turn about each other.</summary>
public sealed class RotateGestureRecognizer : TwoFingerRecognizer
{
    /// <summary>Degrees to turn before it begins.</summary>
    public float Threshold { get; set; } = 4;

    /// <summary>Degrees since the last update, against the clock.</summary>
    public float RotationDelta { get; private set; }

    protected override void OnMoved(Vector2 start, Vector2 before, Vector2 now)
    {
        RotationDelta = IsActive ? DegreesBetween(before, now) : 0;
        Advance(Math.Abs(DegreesBetween(start, now)) >= Threshold, RotationDelta != 0);
    }

    private static float DegreesBetween(Vector2 from, Vector2 to) =>
        MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to)) * 180 / MathF.PI;
}

public abstract class TwoFingerRecognizer : GestureRecognizer
{
    private Vector2 _start;
    private Vector2 _last;

    protected TwoFingerRecognizer() => (MinimumTouches, MaximumTouches) = (2, 2);

    private Vector2 Between => Touches.Count < 2 ? Vector2.Zero : Touches[1].Position - Touches[0].Position;

    protected override void OnTouchesChanged() => _start = _last = Between;

    protected override void OnMoved()
    {
        var now = Between;
        OnMoved(_start, _last, now);
        _last = now;
    }

    /// <summary>The way from the first finger to the second: at the beginning, in the last frame, now.</summary>
    protected abstract void OnMoved(Vector2 start, Vector2 before, Vector2 now);
}

public enum SwipeDirection
{
    Any,
    Left,
    Right,
    Up,
    Down,
}

/// <summary>A quick stroke in one direction.</summary>
public sealed class SwipeGestureRecognizer : GestureRecognizer
{
    private Vector2 _start;

    /// <summary>Inches.</summary>
    public float MinimumDistance { get; set; } = 0.1f;

    /// <summary>Inches a second.</summary>
    public float MinimumSpeed { get; set; } = 1;

    /// <summary>How many times farther the stroke must go along its direction than across it.</summary>
    public float DirectionThreshold { get; set; } = 1.5f;

    /// <summary>The only direction that counts, if any is set.</summary>
    public SwipeDirection Direction { get; set; }

    /// <summary>Reports the stroke while the fingers still move, not when they lift.</summary>
    public bool EndsAtOnce { get; set; }

    /// <summary>Where the last stroke went.</summary>
    public SwipeDirection EndDirection { get; private set; }

    protected override void OnTouchesChanged()
    {
        if (State == GestureState.Possible) _start = FocusPoint;
    }

    protected override void OnMoved()
    {
        if (EndsAtOnce && State == GestureState.Possible && IsSwipe()) Finish();
    }

    protected override void OnLifted(bool canCount)
    {
        if (canCount && IsSwipe()) Finish();
        else Enter(GestureState.Failed);
    }

    private void Finish()
    {
        // What the last frame added says little about a stroke; listeners want its whole way.
        Delta = FocusPoint - _start;
        Enter(GestureState.Ended);
    }

    private bool IsSwipe()
    {
        var way = FocusPoint - _start;
        var (x, y) = (Math.Abs(way.X), Math.Abs(way.Y));
        if (way.Length() < MinimumDistance * Screen.PIXELS_PER_INCH || Velocity.Length() < MinimumSpeed) return false;
        if (Math.Max(x, y) < Math.Min(x, y) * DirectionThreshold) return false;

        EndDirection = x > y ? way.X > 0 ? SwipeDirection.Right : SwipeDirection.Left : way.Y > 0 ? SwipeDirection.Up : SwipeDirection.Down;
        return Direction == SwipeDirection.Any || Direction == EndDirection;
    }
}

/// <summary>A short touch that stays where it is.</summary>
public sealed class TapGestureRecognizer : GestureRecognizer
{
    private Vector2 _start;
    private double _startTime;
    private long _startFrame;

    public TapGestureRecognizer() => MaximumTouches = 1;

    /// <summary>Seconds that the finger may stay.</summary>
    public float LongestTouch { get; set; } = 0.5f;

    /// <summary>Inches that it may move.</summary>
    public float Tolerance { get; set; } = 0.1f;

    /// <summary>Reports the touch itself as the beginning.</summary>
    public bool ReportsBegin { get; set; }

    /// <summary>A finger that had gone by the next frame was quick, however long that frame took.</summary>
    private bool IsShort => Time.FrameCount <= _startFrame + 1 || Time.UnscaledNow - _startTime <= LongestTouch;

    protected override void OnTouchesChanged() => (_start, _startTime, _startFrame) = (FocusPoint, Time.UnscaledNow, Time.FrameCount);

    protected override void OnMoved()
    {
        if (ReportsBegin && State == GestureState.Possible) Enter(GestureState.Began);
        if (State != GestureState.Failed && !IsTap()) Enter(GestureState.Failed);
    }

    protected override void OnLifted(bool canCount) => Enter(canCount && IsTap() ? GestureState.Ended : GestureState.Failed);

    private bool IsTap() => IsShort && Vector2.Distance(_start, FocusPoint) <= Tolerance * Screen.PIXELS_PER_INCH;
}
