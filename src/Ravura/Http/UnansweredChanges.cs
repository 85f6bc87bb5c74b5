using System.Collections.Concurrent;

namespace Ravura.Http;

/// <summary>
/// Remembers by which key a change was sent whose answer never came. The user will ask for the same again, and must not pay twice. Who
/// asks for something else at the same address has gone on.
/// </summary>
internal sealed class UnansweredChanges(TimeProvider clock)
{
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<Uri, (string Change, string Key, DateTimeOffset Time)> _latest = [];

    public void Keep(Uri address, string change, string key) => _latest[address] = (change, key, clock.GetUtcNow());

    /// <returns>Null when the change is a new one.</returns>
    public string? Take(Uri address, string change) =>
        _latest.TryRemove(address, out var kept) && kept.Change == change && clock.GetUtcNow() - kept.Time < KEPT_FOR ? kept.Key : null;

    public void Forget(Uri address) => _latest.TryRemove(address, out _);
}
