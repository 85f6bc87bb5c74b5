using System.Diagnostics;
using Ravura.Results;

namespace Common.Backend;

/// <summary>
/// Keeps up with something that the server holds, such as the user's balance. Answers can overtake each other: the one to the newest
/// request stays. At the logout all of it ends by itself, since answers of a former login are cancelled.
/// </summary>
/// <param name="ask">Sends one request.</param>
/// <param name="take">Takes over what the server holds by now.</param>
public sealed class ServerMirror<T>(Func<CancellationToken, Task<T>> ask, Action<T> take) where T : Result
{
    private long _lastRequest;
    private long _lastChange;

    /// <summary>A lost answer was made up for, when nobody waited for it any more.</summary>
    public event Action? CaughtUp;

    /// <summary>When the request was sent whose answer was taken over. Of two mirrors that hold the same, the later one is right.</summary>
    public long AsOf { get; private set; }

    /// <summary>Asks, and after a lost answer goes on asking in the background, until one comes or somebody else asks.</summary>
    public async Task<T> Refresh(CancellationToken token = default)
    {
        var (result, request) = await Ask(token);
        if (result.IsLost && request == _lastRequest) _ = CatchUp();
        return result;
    }

    /// <summary>Asks once.</summary>
    public async Task<T> Read(CancellationToken token = default) => (await Ask(token)).Result;

    /// <summary>The server holds something else now. Who waits for an answer that doesn't know it yet gets a newer one.</summary>
    public void Outdate() => _lastChange = Stopwatch.GetTimestamp();

    private async Task<(T Result, long Request)> Ask(CancellationToken token)
    {
        var request = _lastRequest = Stopwatch.GetTimestamp();
        var result = await ask(token);
        if (!result.IsSuccess || request < AsOf) return (result, request);
        if (request < _lastChange) return await Ask(token);

        AsOf = request;
        take(result);
        return (result, request);
    }

    private async Task CatchUp()
    {
        var request = 0L;
        try
        {
            var result = await Persistently.Ask(
                async () =>
                {
                    (var answer, request) = await Ask(CancellationToken.None);
                    return answer;
                },
                isWanted: () => request == _lastRequest);
            if (result.IsSuccess) CaughtUp?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception); // nobody awaits it
        }
    }
}
