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

    /// <summary>A lost answer was made up for, when nobody waited for it any more.</summary>
    public event Action? CaughtUp;

    /// <summary>When the request was sent whose answer was taken over. Of two mirrors that hold the same, the later one is right.</summary>
    public long AsOf { get; private set; }

    /// <summary>Asks, and after a lost answer goes on asking in the background, until one comes or somebody else asks.</summary>
    public async Task<T> Refresh(CancellationToken token = default)
    {
        var (reading, request) = (Read(token), _lastRequest);
        var result = await reading;
        if (result.IsLost && request == _lastRequest) _ = CatchUp();
        return result;
    }

    /// <summary>Asks once.</summary>
    public async Task<T> Read(CancellationToken token = default)
    {
        var request = _lastRequest = Stopwatch.GetTimestamp();
        var result = await ask(token);
        if (!result.IsSuccess || request < AsOf) return result;

        AsOf = request;
        take(result);
        return result;
    }

    /// <summary>The server holds something else now: answers to earlier requests don't know it yet.</summary>
    public void Outdate() => AsOf = _lastRequest = Stopwatch.GetTimestamp();

    private async Task CatchUp()
    {
        var request = 0L;
        try
        {
            var result = await Persistently.Ask(
                () =>
                {
                    var reading = Read();
                    request = _lastRequest;
                    return reading;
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
