namespace Ravura.Results;

/// <summary>Retries requests that have to reach the server some time, such as a claim, however long the line is down.</summary>
public static class Persistently
{
    private static readonly TimeSpan FIRST_PAUSE = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LONGEST_PAUSE = TimeSpan.FromSeconds(30);

    /// <summary>
    /// Asks again, with growing pauses, until the server has decided or nobody wants to know any more. It ends as cancelled as soon as the
    /// user logs out: the next one must not be asked for in his place.
    /// </summary>
    public static async Task<T> Ask<T>(Func<Task<T>> ask, Func<bool>? isWanted = null) where T : Result
    {
        for (var pause = FIRST_PAUSE; ; pause = pause * 2 < LONGEST_PAUSE ? pause * 2 : LONGEST_PAUSE)
        {
            var result = await ask();
            if (!result.IsLost || isWanted?.Invoke() == false) return result;

            await Task.Delay(pause, result.Login)
                .ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            if (result.IsRequestCanceled || isWanted?.Invoke() == false) return result;
        }
    }
}
