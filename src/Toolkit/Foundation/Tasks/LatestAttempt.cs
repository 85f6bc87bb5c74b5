namespace Extensions;

/// <summary>Of several attempts at the same thing only the newest counts: each begins by cancelling the one before it.</summary>
public sealed class LatestAttempt
{
    private CancellationTokenSource? _current;

    public bool IsUnderWay => _current is not null;

    /// <summary>The answer is still wanted as long as this token isn't cancelled.</summary>
    public CancellationToken Begin()
    {
        Cancel();
        return (_current = new CancellationTokenSource()).Token;
    }

    /// <summary>Nobody waits any more.</summary>
    public void Cancel()
    {
        var former = _current;
        _current = null;
        former?.Cancel();
    }
}
