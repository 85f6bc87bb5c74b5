using LocalServer.Storage;
using Newtonsoft.Json;

namespace LocalServer.Work;

/// <summary>Takes tasks for later; they are kept with whatever else the running transaction changes.</summary>
public class WorkQueue(Session session, TimeProvider clock, WorkSignal signal)
{
    public void Add<TTask>(TTask task, TimeSpan after = default)
    {
        // What is to be done at once doesn't wait for a clock that is set back.
        var due = after == default ? DateTimeOffset.UnixEpoch : clock.GetUtcNow() + after;
        session.Run(
            $"""
            insert into tasks_to_do (id, kind, data, due)
            values ({session.NewId()}, {typeof(TTask).Name}, {JsonConvert.SerializeObject(task)}, {due})
            """);
        session.AfterCommit(signal.Raise);
    }
}

/// <summary>Wakes the worker when there is something new.</summary>
public sealed class WorkSignal
{
    private readonly SemaphoreSlim _signal = new(0, 1);

    public void Raise()
    {
        try
        {
            _signal.Release();
        }
        catch (SemaphoreFullException)
        {
            // It is up already.
        }
    }

    public Task WaitAsync(TimeSpan atMost, CancellationToken token) => _signal.WaitAsync(atMost, token);
}
