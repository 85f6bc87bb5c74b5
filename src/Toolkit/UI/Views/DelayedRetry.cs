using System.Collections;

namespace UIManaging.Common;

/// <summary>
/// Asks again for what could not be loaded: after pauses that grow, and only while its owner is in view. Pictures may not exist at all,
/// and are given up after some attempts.
/// </summary>
public sealed class DelayedRetry(Component owner, Action ask, int mostAttempts = int.MaxValue)
{
    public const int ATTEMPTS_FOR_PICTURE = 8;

    private const double SHORTEST_PAUSE = 2;
    private const double LONGEST_PAUSE = 8;

    private double _pause = SHORTEST_PAUSE;
    private int _attempts;
    private Routine? _waiting;

    public void Schedule()
    {
        Cancel();
        if (_attempts++ >= mostAttempts) return;

        _waiting = RoutineSource.Instance.StartRoutine(AskLater(_pause));
        _pause = Math.Min(_pause * 2, LONGEST_PAUSE);
    }

    /// <summary>Somebody else asks meanwhile; should that fail too, the next pause is longer.</summary>
    public void Cancel()
    {
        _waiting?.Stop();
        _waiting = null;
    }

    /// <summary>What was missing has come, or is wanted no more.</summary>
    public void Reset()
    {
        Cancel();
        (_pause, _attempts) = (SHORTEST_PAUSE, 0);
    }

    private IEnumerator AskLater(double pause)
    {
        yield return Wait.RealSeconds(pause);
        yield return Wait.Until(() => owner.IsDestroyed || owner.IsActiveAndEnabled);
        _waiting = null;
        if (!owner.IsDestroyed) ask();
    }
}
