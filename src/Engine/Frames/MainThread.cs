namespace Engine;

/// <summary>Brings awaited tasks and posted work back to the thread that runs the frames.</summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly Lock _lock = new();
    private readonly int _threadId = Environment.CurrentManagedThreadId;
    private List<(SendOrPostCallback Work, object? State)> _waiting = [];
    private List<(SendOrPostCallback Work, object? State)> _running = [];

    public bool IsCurrent => Environment.CurrentManagedThreadId == _threadId;

    /// <summary>Runs the action in the next frame's pass.</summary>
    public void Post(Action action) => Post(static state => ((Action)state!)(), action);

    public override void Post(SendOrPostCallback work, object? state)
    {
        lock (_lock) _waiting.Add((work, state));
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

    /// <summary>One pass: what is posted meanwhile waits for the next frame.</summary>
    internal void RunPosted()
    {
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
