namespace Engine.Tweens;

/// <summary>Steps the motions of a world that are playing.</summary>
public sealed class MotionRunner
{
    private const float USUAL_FRAME = 1 / 60f;

    private readonly List<Motion> _motions = [];
    private int _steppedCount;
    private bool _isAfterSleep;

    public MotionRunner()
    {
        World.Current.Frame.Add(FramePhase.Tweens, Step);
    }

    /// <summary>The longest that any playing motion with an end still takes.</summary>
    public double SecondsUntilRest => _motions.Where(motion => motion.IsPlaying && double.IsFinite(motion.TotalDuration))
        .Select(motion => motion.IsBackwards ? motion.Elapsed : motion.TotalDuration - motion.Elapsed).DefaultIfEmpty().Max();

    /// <summary>Kills all playing motions of a target.</summary>
    public static void KillAllOf(object target, bool complete = false) => Kill(motion => ReferenceEquals(motion.Target, target), complete);

    /// <summary>What wakes the program often begins a motion, which must not miss its start for the time slept before.</summary>
    internal void NoteSleep() => _isAfterSleep = true;

    internal void Add(Motion motion)
    {
        if (!_motions.Contains(motion)) _motions.Add(motion);
    }

    private static void Kill(Predicate<Motion> isMeant, bool complete)
    {
        foreach (var motion in World.Current.Get<MotionRunner>()._motions.FindAll(isMeant)) motion.Kill(complete);
    }

    private void Step()
    {
        var clock = World.Current.Clock;
        var count = _motions.Count;
        for (var i = 0; i < count; i++)
        {
            var step = _motions[i].IsUnscaled ? clock.UnscaledDeltaTime : clock.DeltaTime;
            var isJustBegun = _isAfterSleep && i >= _steppedCount;
            _motions[i].Advance(isJustBegun ? Math.Min(step, USUAL_FRAME) : step);
        }

        _isAfterSleep = false;

        // Those that were added meanwhile have their first step in the next frame.
        var added = _motions.Count - count;
        _motions.RemoveAll(static motion => !motion.IsPlaying);
        _steppedCount = Math.Max(0, _motions.Count - added);
    }
}
