/*
 * Keeps motions and callbacks sorted by start and moves them itself; the parts need not be played.
 * Motion.MoveTo calls Show with a stretch of time, Show warps it by the ease, and ShowPart moves
 * each motion that the stretch touches or runs the callback it passes. Set a motion's delay,
 * repetitions and duration before adding it, for the length of the whole is worked out then.
 */
namespace Engine.Tweens;

/// <summary>Orders motions and callbacks on one time line. An ease on the sequence warps the time of the whole.</summary>
public sealed class Sequence : Motion
{
    private readonly List<Part> _parts = [];
    private double _duration;
    /// <summary>
    /// Where Join puts its motion: the start of the last motion or interval. Callbacks leave it
    /// alone.
    /// </summary>
    private double _lastStart;

    public override double Duration => _duration;

    /// <summary>Runs after everything so far.</summary>
    public Sequence Append(Motion motion) => Insert(_duration, motion);

    /// <summary>Runs together with the part added last.</summary>
    public Sequence Join(Motion motion) => Insert(_lastStart, motion);

    public Sequence Insert(double time, Motion motion)
    {
        if (double.IsInfinity(motion.TotalDuration)) throw new InvalidOperationException("An endless motion cannot be part of a sequence.");

        Add(new Part(time, motion, null));
        _lastStart = time;
        // After parts of 2 and 1 seconds, a joined one of 4 starts at 2 and stretches the whole to
        // 6.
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
        Add(new Part(time, null, callback));
        _duration = Math.Max(_duration, time);
        return this;
    }

    protected override void Show(double from, double to, bool silently)
    {
        (from, to) = (Warp(from), Warp(to));
        // Raising from to the part's start keeps ShowPart from skipping parts not yet reached.
        // Going from last to first lets the earliest part write last, so its first value stays.
        if (to <= 0)
        {
            // At the beginning everything looks as it did first, also what moves only later.
            for (var i = _parts.Count - 1; i >= 0; i--) ShowPart(_parts[i], Math.Max(from, _parts[i].Start), to, silently);
        }
        else if (to >= from)
        {
            for (var i = 0; i < _parts.Count; i++) ShowPart(_parts[i], from, to, silently);
        }
        else
        {
            for (var i = _parts.Count - 1; i >= 0; i--) ShowPart(_parts[i], from, to, silently);
        }
    }

    /// <summary>Keeps the parts in the order of their starts; those with the same one in the order of adding.</summary>
    private void Add(Part part)
    {
        var index = _parts.Count;
        while (index > 0 && _parts[index - 1].Start > part.Start) index--;
        _parts.Insert(index, part);
    }

    private void ShowPart(Part part, double from, double to, bool silently)
    {
        if (part.Callback is { } callback)
        {
            if (Passes(part.Start, from, to) && !silently) Guarded.Run(callback, this);
            return;
        }

        var motion = part.Motion!;
        if (motion.IsKilled || motion.HasLostTarget) return;

        var end = part.Start + motion.TotalDuration;
        // A part from 2 to 5 is skipped by a step from 0 to 1, but one from 1 to 6 shows it at its
        // end.
        var isUntouched = to >= from ? to < part.Start || from > end : to > end || from < part.Start;
        if (isUntouched) return;

        motion.BeginWith(this);
        motion.MoveTo(Math.Clamp(to - part.Start, 0, motion.TotalDuration), silently);
    }

    private static bool Passes(double moment, double from, double to)
    {
        if (to < from) return to <= moment && moment < from;
        if (to == from) return moment == to && to > 0;

        // A moment counts when it is reached, not when it is left: one at 2 runs on the step from
        // 1 to 2, not from 2 to 3. A start at 0 lets in a callback at 0.
        var liesAhead = from < moment || from <= 0;
        return liesAhead && moment <= to;
    }

    /// <summary>
    /// With InQuad, second 2 of 4 becomes 0.25 * 4 = 1.
    /// </summary>
    private double Warp(double time) => _duration <= 0 || Easing.IsLinear ? time : Easing.At((float)(time / _duration)) * _duration;

    /// <summary>
    /// Either Motion or Callback is set, which ShowPart relies on.
    /// </summary>
    private sealed record Part(double Start, Motion? Motion, Action? Callback);
}
