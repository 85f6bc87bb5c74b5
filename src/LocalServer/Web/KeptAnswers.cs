using System.Collections.Concurrent;
using Ravura.Http;

namespace LocalServer.Web;

/// <summary>
/// Remembers for a while how changes were answered. A client that has lost the answer asks again with the same key, and gets it
/// without a second change.
/// </summary>
public sealed class GivenAnswers(TimeProvider clock)
{
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromMinutes(10);

    private readonly ConcurrentDictionary<(long Caller, string Key), Given> _answers = [];

    /// <param name="Answer">Null when the request has failed and changed nothing; the next one tries anew.</param>
    private sealed record Given(Task<IResult?> Answer, DateTimeOffset Time);

    public async Task<IResult> AnswerOnceAsync(HttpContext context, Func<Task<IResult>> answer)
    {
        var key = context.Request.Headers[Idempotency.KEY_HEADER].ToString();
        if (key.Length == 0 || !TransactionKind.HasEffectOf(context)) return await answer();

        ForgetOld();
        var caller = context.RequestServices.GetRequiredService<Caller>();
        var (id, own) = ((caller.IsKnown ? caller.Id : 0, key), new TaskCompletionSource<IResult?>());
        while (_answers.GetOrAdd(id, new Given(own.Task, clock.GetUtcNow())) is var given && given.Answer != own.Task)
        {
            // The first request may still be under way.
            if (await given.Answer is not { } known) continue;

            _answers.TryUpdate(id, given with { Time = clock.GetUtcNow() }, given); // this answer can get lost, too
            return known;
        }

        IResult? result = null;
        try
        {
            return result = await answer();
        }
        finally
        {
            if (result is null) _answers.TryRemove(id, out _);
            own.SetResult(result);
        }
    }

    private void ForgetOld()
    {
        var oldest = clock.GetUtcNow() - KEPT_FOR;
        foreach (var (id, given) in _answers)
        {
            if (given.Time < oldest) _answers.TryRemove(id, out _);
        }
    }
}
