using System.Collections.Concurrent;
using Ravura.Http;

namespace LocalServer.Web;

/// <summary>
/// Answers changes once (idempotency): a client that has lost an answer asks again with the same key, and gets it without a second
/// change. Here it waits for a first request that is still under way. Answers are kept in the database, but for those that hold secrets.
/// </summary>
public sealed class Repeats(TimeProvider clock)
{
    public static readonly TimeSpan ANSWERED_FOR = TimeSpan.FromMinutes(10);

    /// <summary>Null when the request has failed and changed nothing; the next one tries anew.</summary>
    private readonly ConcurrentDictionary<(long Caller, string Key), Task<IResult?>> _answers = [];

    /// <summary>Null for requests that may be repeated freely.</summary>
    public static string? KeyOf(HttpContext context)
    {
        var key = context.Request.Headers[Idempotency.KEY_HEADER].ToString();
        return key != "" && TransactionKind.Of(context).HasEffect ? key : null;
    }

    public async Task<IResult> AnswerOnceAsync(HttpContext context, Func<Task<IResult>> answer)
    {
        if (KeyOf(context) is not { } key) return await answer();

        var caller = context.RequestServices.GetRequiredService<Caller>();
        var (id, own) = ((caller.IsKnown ? caller.Id : 0, key), new TaskCompletionSource<IResult?>());
        while (_answers.GetOrAdd(id, own.Task) is var given && given != own.Task)
        {
            if (await given is { } known) return known;
        }

        IResult? result = null;
        try
        {
            return result = await answer();
        }
        finally
        {
            if (result is null || context.KeepsAnswers()) _answers.TryRemove(id, out _);
            else _ = Task.Delay(ANSWERED_FOR, clock).ContinueWith(_ => _answers.TryRemove(id, out var _), TaskScheduler.Default);
            own.SetResult(result);
        }
    }
}
