namespace Engine;

/// <summary>Brings awaited tasks and posted work back to the thread that runs the frames.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly Lock _lock = new();
    private readonly ManualResetEventSlim _hasAnswer = new();
    private readonly int _threadId = Environment.CurrentManagedThreadId;
    private List<(SendOrPostCallback Work, object? State)> _waiting = [];
    private List<(SendOrPostCallback Work, object? State)> _running = [];

    /// <summary>Raised on the posting thread, for a frame loop that sleeps while there is nothing to do.</summary>
    internal event Action? Posted;

    public bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    internal bool HasWaitingWork
    {
        get { lock (_lock) return _waiting.Count > 0; }
    }

    /// <summary>Runs the action in the next frame's pass.</summary>
    public void Post(Action action) => Post(static state => ((Action)state!)(), action);

    public override void Post(SendOrPostCallback work, object? state)
    {
        lock (_lock) _waiting.Add((work, state));
        if (!IsCurrent) _hasAnswer.Set();
        Posted?.Invoke();
    }

    public override void Send(SendOrPostCallback work, object? state)
    {
        if (IsCurrent)
        {
            work(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Post(_ =>
        {
            try
            {
                work(state);
            }
            finally
            {
                done.Set();
            }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Sleeps until another thread brings something back.</summary>
    /// <returns>Whether it did.</returns>
    internal bool WaitForAnswer(TimeSpan longest) => _hasAnswer.Wait(longest);

    /// <summary>One pass: what is posted meanwhile waits for the next frame.</summary>
    internal void RunPosted()
    {
        _hasAnswer.Reset();
        lock (_lock) (_running, _waiting) = (_waiting, _running);
        foreach (var (work, state) in _running)
        {
            try
            {
                work(state);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }

        _running.Clear();
    }
}
