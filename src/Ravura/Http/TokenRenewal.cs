namespace Ravura.Http;

/// <summary>
/// Changes a token that a server takes no more for a new one. However many requests meet the refusal, it is asked for once.
/// </summary>
/// <param name="ask">Null is the server's refusal, and stays so. After an exception the next request asks again.</param>
public sealed class TokenRenewal(Func<AuthToken, Task<AuthToken?>> ask)
{
    private readonly Lock _lock = new();
    private AuthToken? _refused;
    private Task<AuthToken?> _renewed = Task.FromResult<AuthToken?>(null);

    public Task<AuthToken?> Replace(AuthToken refused)
    {
        lock (_lock)
        {
            if (refused != _refused || _renewed.IsFaulted || _renewed.IsCanceled) (_refused, _renewed) = (refused, ask(refused));
            return _renewed;
        }
    }
}
