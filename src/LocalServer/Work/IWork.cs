namespace LocalServer.Work;

/// <summary>
/// What the server does after it has answered. A task outlives a restart, so each part of it may run again until the whole is done.
/// </summary>
public interface IWork<in TTask>
{
    /// <summary>What takes long, outside any transaction.</summary>
    Task PrepareAsync(TTask task, CancellationToken token) => Task.CompletedTask;

    /// <summary>What changes the database; the task is struck off in the same transaction.</summary>
    void Finish(TTask task);
}
