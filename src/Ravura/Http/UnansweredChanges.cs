using System.Collections.Concurrent;

namespace Ravura.Http;

/// <summary>
/// Remembers by which key a change was sent whose answer never came. The user will ask for the same again, and must not pay twice.
/// </summary>
internal sealed class UnansweredChanges(TimeProvider clock)
{
    private static readonly TimeSpan KEPT_FOR = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<string, (string Key, DateTimeOffset Time)> _keys = [];

    public void Keep(string change, string key) => _keys[change] = (key, clock.GetUtcNow());

    /// <returns>Null when the change is a new one.</returns>
    public string? Take(string change) =>
        _keys.TryRemove(change, out var kept) && clock.GetUtcNow() - kept.Time < KEPT_FOR ? kept.Key : null;
}
