namespace LocalServer.Work;

/// <summary>For what takes long: the threads of the pool belong to requests that are quickly answered.</summary>
public static class OwnThread
{
    public static Task<T> RunAsync<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
}
