using LocalServer.Storage;
using Newtonsoft.Json;

namespace LocalServer.Work;

/// <summary>Takes tasks for later; they are kept with whatever else the running transaction changes.</summary>
public class WorkQueue(Session session, TimeProvider clock, WorkSignal signal)
{
    /// <summary>Begins work that goes on and on anew: there is one such task at any time.</summary>
    public void Restart<TTask>(TTask task, TimeSpan after)
    {
        session.Run($"delete from tasks_to_do where kind = {typeof(TTask).Name}");
        Add(task, after);
    }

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
    private TaskCompletionSource _next = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>To be taken before one looks for work: what comes after that look is not missed.</summary>
    public Task Next => _next.Task;

    public void Raise() =>
        Interlocked.Exchange(ref _next, new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)).SetResult();
}
