namespace Engine.Tweens;

/// <summary>Orders motions and callbacks on one time line. An ease on the sequence warps the time of the whole.</summary>
public sealed class Sequence : Motion
{
    private readonly List<Part> _parts = [];
    private double _duration;
    private double _lastStart;

    public override double Duration => _duration;

    /// <summary>Runs after everything so far.</summary>
    public Sequence Append(Motion motion) => Insert(_duration, motion);

    /// <summary>Runs together with the part added last.</summary>
    public Sequence Join(Motion motion) => Insert(_lastStart, motion);

    public Sequence Insert(double time, Motion motion)
    {
        if (double.IsInfinity(motion.TotalDuration)) throw new InvalidOperationException("An endless motion cannot be part of a sequence.");

        _parts.Add(new Part(time, motion, null));
        _lastStart = time;
        _duration = Math.Max(_duration, time + motion.TotalDuration);
        return this;
    }

    public Sequence AppendInterval(double seconds)
    {
        _lastStart = _duration;
        _duration += seconds;
        return this;
    }

    public Sequence AppendCallback(Action callback) => InsertCallback(_duration, callback);

    public Sequence InsertCallback(double time, Action callback)
    {
        _parts.Add(new Part(time, null, callback));
        _duration = Math.Max(_duration, time);
        return this;
    }

    protected override void Show(double from, double to, bool silently)
    {
        (from, to) = (Warp(from), Warp(to));
        if (to >= from)
        {
            foreach (var part in _parts.OrderBy(static part => part.Start)) ShowPart(part, from, to, silently);
        }
        else
        {
            foreach (var part in _parts.OrderByDescending(static part => part.Start)) ShowPart(part, from, to, silently);
        }
    }

    private static void ShowPart(Part part, double from, double to, bool silently)
    {
        if (part.Callback is { } callback)
        {
            var isPassed = to >= from ? (from < part.Start || from <= 0) && to >= part.Start && to > from || from == to && part.Start == to && to > 0
                : to <= part.Start && from > part.Start;
            if (isPassed && !silently) Guarded.Run(callback);
            return;
        }

        var motion = part.Motion!;
        if (motion.IsKilled || motion.HasLostTarget) return;

        var end = part.Start + motion.TotalDuration;
        var isUntouched = to >= from ? to < part.Start || from > end : to > end || from < part.Start;
        if (!isUntouched) motion.MoveTo(Math.Clamp(to - part.Start, 0, motion.TotalDuration), silently);
    }

    private double Warp(double time) => _duration <= 0 || Easing.IsLinear ? time : Easing.At((float)(time / _duration)) * _duration;

    private sealed record Part(double Start, Motion? Motion, Action? Callback);
}
