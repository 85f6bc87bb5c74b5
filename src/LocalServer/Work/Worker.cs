using LocalServer.Storage;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json;

namespace LocalServer.Work;

/// <summary>Does the tasks of the queue, each when it is due and one after the other. What somebody waits for has a lane of its own.</summary>
public class Worker(IServiceScopeFactory scopes, IEnumerable<WorkKind> kinds, WorkSignal signal, TimeProvider clock, ILogger<Worker> log)
{
    /// <summary>Over some hours, as each pause is longer than the last.</summary>
    private const int TRIES = 30;
    private static readonly TimeSpan FIRST_PAUSE = TimeSpan.FromSeconds(30);
    private static readonly TimeSpan BETWEEN_LOOKS = TimeSpan.FromSeconds(5);

    private readonly Dictionary<string, WorkKind> _kinds = kinds.ToDictionary(kind => kind.Name);

    private sealed record Item(long Id, string Kind, string Data, long Due, int Tries);

    public Task RunAsync(CancellationToken token) =>
        Task.WhenAll(_kinds.Values.GroupBy(kind => kind.IsAwaited).Select(lane => RunAsync([.. lane.Select(kind => kind.Name)], token)));

    /// <summary>Does all that is due now, with what it brings about at once.</summary>
    public Task RunDueAsync(CancellationToken token = default) => RunDueAsync([.. _kinds.Keys], token);

    private async Task RunAsync(string[] lane, CancellationToken token)
    {
        while (!token.IsCancellationRequested)
        {
            var next = signal.Next;
            try
            {
                await RunDueAsync(lane, token);
            }
            catch (SqliteException exception)
            {
                // The tasks are kept until the database can be written again, after a full disk for example.
                log.LogError(exception, "The queue can't be used");
            }

            await next.WaitAsync(BETWEEN_LOOKS, token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private async Task RunDueAsync(string[] lane, CancellationToken token)
    {
        while (await FindNextAsync(lane) is { } item && !token.IsCancellationRequested)
        {
            try
            {
                await RunAsync(item, token);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                log.LogError(exception, "{Kind} failed", item.Kind);
                // A full disk is no fault of the task: it waits until there is room, for days if need be.
                await PutOffAsync(item, isTry: !DiskFull.IsReasonOf(exception));
            }
        }
    }

    /// <summary>Whatever comes of it, its transaction is over then: a failed task is put off in another one.</summary>
    private async Task RunAsync(Item item, CancellationToken token)
    {
        await using var scope = scopes.CreateAsyncScope();
        await _kinds[item.Kind].RunAsync(scope.ServiceProvider, item.Data, StrikeOff(item), token);
    }

    /// <summary>False when somebody else has done the task meanwhile, or put it off.</summary>
    private static Func<Session, bool> StrikeOff(Item item) => session =>
        session.Run($"delete from tasks_to_do where id = {item.Id} and due = {item.Due}") == 1;

    private async Task<Item?> FindNextAsync(string[] lane)
    {
        await using var scope = scopes.CreateAsyncScope();
        var session = scope.ServiceProvider.GetRequiredService<Session>();
        await session.BeginAsync(writes: false);
        return session.Rows(
            $"""
            select id, kind, data, due, tries from tasks_to_do
            where due <= {clock.GetUtcNow()} and kind in (select value from json_each({lane})) order by due, id limit 1
            """,
            row => new Item(row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetInt64(3), row.GetInt32(4))).FirstOrDefault();
    }

    private async Task PutOffAsync(Item item, bool isTry)
    {
        await using var scope = scopes.CreateAsyncScope();
        var session = scope.ServiceProvider.GetRequiredService<Session>();
        await session.BeginAsync(writes: true);
        var tries = isTry ? item.Tries + 1 : item.Tries;
        var due = clock.GetUtcNow() + (item.Tries + 1) * FIRST_PAUSE;
        if (tries >= TRIES) StrikeOff(item)(session);
        else session.Run($"update tasks_to_do set tries = {tries}, due = {due} where id = {item.Id} and due = {item.Due}");
        session.Commit();
    }
}

/// <summary>Ties a kind of task to the class that does it.</summary>
public record WorkKind(string Name, bool IsAwaited, Func<IServiceProvider, string, Func<Session, bool>, CancellationToken, Task> RunAsync)
{
    public static WorkKind Of<TTask, TWork>(bool isAwaited) where TWork : class, IWork<TTask> =>
        new(typeof(TTask).Name, isAwaited, async (services, data, strikeOff, token) =>
    {
        var task = JsonConvert.DeserializeObject<TTask>(data)!;
        var work = services.GetRequiredService<TWork>();
        await work.PrepareAsync(task, token);

        var session = services.GetRequiredService<Session>();
        await session.BeginAsync(writes: true);
        // Whoever opens the program twice has two servers on one queue.
        if (!strikeOff(session)) return;

        work.Finish(task);
        session.Commit();
    });
}

public static class WorkServices
{
    public static IServiceCollection AddWorker(this IServiceCollection services) =>
        services.AddSingleton<WorkSignal>().AddSingleton<Worker>().AddScoped<WorkQueue>();

    public static IServiceCollection AddWork<TTask, TWork>(this IServiceCollection services, bool isAwaited = false)
        where TWork : class, IWork<TTask> => services.AddScoped<TWork>().AddSingleton(WorkKind.Of<TTask, TWork>(isAwaited));
}
