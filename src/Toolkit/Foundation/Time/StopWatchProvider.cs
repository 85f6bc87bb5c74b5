using System.Diagnostics;

namespace Common.TimeManaging;

/// <summary>Lends out stopwatches. Borrowers restart the one they get and stop it before they give it back.</summary>
public class StopWatchProvider
{
    private readonly Stack<Stopwatch> _idle = [];

    public Stopwatch GetStopWatch() => _idle.TryPop(out var stopwatch) ? stopwatch : new Stopwatch();

    public void Dispose(Stopwatch? stopwatch)
    {
        if (stopwatch is not null) _idle.Push(stopwatch);
    }
}
