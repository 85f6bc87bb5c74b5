using System.Runtime.CompilerServices;

namespace Engine.Tweens;

/// <summary>
/// Something that runs along its own time: a tween or a sequence of them. It stands still until it is played, stays usable
/// after its end, and routines and tasks can wait for it.
/// </summary>
public abstract class Motion : Wait
{
    private const double TOLERANCE = 1e-6;

    private double _position;
    private Action? _ended;

    /// <summary>Where it was played, for the log.</summary>
    private (string File, int Line) _origin;

    public object? Target { get; private set; }

    public bool IsPlaying { get; private set; }

    public bool IsBackwards { get; private set; }

    /// <summary>Played to its end, or back to its beginning; playing on in that direction does nothing.</summary>
    public bool IsComplete { get; private set; }

    public bool IsKilled { get; private set; }

    public override bool IsOver => IsComplete || IsKilled;

    /// <summary>Seconds from start to end with delay and repetitions; infinite for an endless one.</summary>
    public double TotalDuration => Delay + (Repetitions < 0 ? double.PositiveInfinity : Duration * Repetitions);

    /// <summary>Where it stands, delay included.</summary>
    public double Elapsed => _position;

    /// <summary>From 0 to 1 over all repetitions; 0 to 1 within the current one when endless.</summary>
    public float Progress
    {
        get
        {
            var passed = Math.Max(0, _position - Delay);
            if (Duration <= 0) return IsComplete && !IsBackwards ? 1f : 0f;
            return (float)(Repetitions < 0 ? passed % Duration / Duration : Math.Min(1, passed / (Duration * Repetitions)));
        }
    }

    /// <summary>Seconds of one run.</summary>
    public abstract double Duration { get; }

    protected double Delay { get; private set; }

    protected int Repetitions { get; private set; } = 1;

    protected Ease Easing { get; private set; } = Ease.Linear;

    internal bool IsUnscaled { get; private set; }

    protected Action? Started { get; private set; }

    protected Action? Completed { get; private set; }

    protected Action? Killed { get; private set; }

    public Motion Play([CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => Go(backwards: false, (file, line));

    public Motion PlayBackwards([CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => Go(backwards: true, (file, line));

    public Motion Pause()
    {
        IsPlaying = false;
        return this;
    }

    /// <summary>Back to the beginning, then plays, delay included.</summary>
    public Motion Restart([CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => Rewind().Play(file, line);

    /// <summary>Puts everything back to its first look and stands still, with the delay to come again.</summary>
    public Motion Rewind()
    {
        MoveTo(0);
        (IsPlaying, IsBackwards, IsComplete) = (false, false, false);
        return this;
    }

    /// <summary>Jumps to the end, and reports it as if it had been reached. An endless one ends its current run.</summary>
    public void Complete()
    {
        if (IsKilled || IsComplete && !IsBackwards) return;

        IsBackwards = false;
        MoveTo(Repetitions < 0 ? Delay + Duration : TotalDuration);
        if (!IsKilled) End(complete: true);
    }

    /// <summary>Stops for good where it stands. Only the kill callback runs.</summary>
    public void Kill(bool complete = false)
    {
        if (IsKilled) return;
        if (complete) Complete();

        IsKilled = true;
        IsPlaying = false;
        if (Killed is not null) Guarded.Run(Killed, this);
        Release();
    }

    /// <summary>Shows the state at a moment without playing; callbacks on the way do not run.</summary>
    public Motion SetTime(double seconds)
    {
        MoveTo(Math.Clamp(seconds, 0, Repetitions < 0 ? seconds : TotalDuration), silently: true);
        IsComplete = false;
        return this;
    }

    public Motion For(object target)
    {
        Target = target;
        return this;
    }

    public Motion After(double seconds)
    {
        Delay = seconds;
        return this;
    }

    /// <summary>How often it runs; -1 for ever. Each run starts from the beginning.</summary>
    public Motion Repeat(int times = -1)
    {
        Repetitions = times;
        return this;
    }

    public Motion With(Ease ease)
    {
        Easing = ease;
        return this;
    }

    /// <summary>Runs in real time, also at time scale 0.</summary>
    public Motion InRealTime()
    {
        IsUnscaled = true;
        return this;
    }

    public Motion OnStart(Action callback)
    {
        Started += callback;
        return this;
    }

    public Motion OnComplete(Action callback)
    {
        Completed += callback;
        return this;
    }

    public Motion OnKill(Action callback)
    {
        Killed += callback;
        return this;
    }

    /// <summary>Calls back at the next end, in whichever direction, but not when the motion is killed.</summary>
    public Motion Then(Action callback)
    {
        if (IsComplete) callback();
        else _ended += () =>
        {
            if (!IsKilled) Guarded.Run(callback, this);
        };
        return this;
    }

    public override string ToString() => $"{Target ?? "a motion"}, begun in {Path.GetFileName(_origin.File)}:{_origin.Line}";

    public TaskAwaiter GetAwaiter()
    {
        if (IsOver) return Task.CompletedTask.GetAwaiter();

        var ended = new TaskCompletionSource();
        _ended += ended.SetResult;
        return ended.Task.GetAwaiter();
    }

    /// <summary>The target of a tween may be destroyed at any time; the motion then ends in silence.</summary>
    internal virtual bool HasLostTarget => Target is EngineObject { IsDestroyed: true };

    internal void Advance(double seconds)
    {
        if (!IsPlaying) return;
        if (HasLostTarget)
        {
            (IsKilled, IsPlaying) = (true, false);
            Release();
            return;
        }

        if (_position <= 0 && !IsBackwards && Started is not null)
        {
            Guarded.Run(Started, this);
            if (!IsPlaying) return;
        }

        var next = IsBackwards ? Math.Max(0, _position - seconds) : Math.Min(TotalDuration, _position + seconds);
        MoveTo(next);
        if (!IsPlaying) return;
        if (IsBackwards ? next <= TOLERANCE : next >= TotalDuration - TOLERANCE) End(complete: !IsBackwards);
    }

    /// <summary>Moves to a moment, which a sequence does with its parts too.</summary>
    internal void MoveTo(double position, bool silently = false)
    {
        var former = _position;
        _position = position;
        var (from, to) = (former - Delay, position - Delay);
        if (to < 0 && from <= 0) return;

        var formerRun = RunAt(from);
        var run = RunAt(to);
        if (run > formerRun && from >= 0) Show(from - formerRun * Duration, Duration, silently);

        // A run that was entered just now is seen from the end at which it was entered.
        var start = run == formerRun ? Math.Max(0, from - run * Duration) : run > formerRun ? 0 : Duration;
        Show(start, Math.Clamp(to - run * Duration, 0, Duration), silently);
    }

    /// <summary>Shows one run at <paramref name="to"/>, coming from <paramref name="from"/>; both in seconds, not eased.</summary>
    protected abstract void Show(double from, double to, bool silently);

    private int RunAt(double passed)
    {
        if (Duration <= 0 || passed <= 0) return 0;
        var run = (int)Math.Floor((passed + TOLERANCE) / Duration);
        return Repetitions < 0 ? run : Math.Min(run, Repetitions - 1);
    }

    /// <summary>The parts of a sequence are begun with it.</summary>
    internal void BeginWith(Motion whole) => _origin = whole._origin;

    private Motion Go(bool backwards, (string File, int Line) origin)
    {
        if (IsKilled || IsComplete && IsBackwards == backwards) return this;

        _origin = origin;
        (IsBackwards, IsComplete, IsPlaying) = (backwards, false, true);
        World.Current.Get<MotionRunner>().Add(this);
        return this;
    }

    private void End(bool complete)
    {
        (IsPlaying, IsComplete) = (false, true);
        if (complete && Completed is not null) Guarded.Run(Completed, this);
        if (IsComplete) Release();
    }

    private void Release()
    {
        var ended = _ended;
        _ended = null;
        ended?.Invoke();
    }
}
