using System.Diagnostics.CodeAnalysis;

namespace Common.Collections;

/// <summary>Keeps the entries that were added last, up to a number; safe across threads.</summary>
public class DictionaryCache<TKey, TValue>(int maxSize) where TKey : notnull
{
    private readonly Lock _lock = new();
    private readonly OrderedDictionary<TKey, TValue> _entries = [];

    /// <summary>A key that is present keeps its value.</summary>
    public void Add(TKey key, TValue value)
    {
        lock (_lock)
        {
            if (_entries.ContainsKey(key)) return;

            if (_entries.Count >= maxSize) _entries.Remove(_entries.First().Key);
            _entries.Add(key, value);
        }
    }

    public bool TryGet(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        lock (_lock) return _entries.TryGetValue(key, out value);
    }

    public bool Remove(TKey key)
    {
        lock (_lock) return _entries.Remove(key);
    }

    public void Clear()
    {
        lock (_lock) _entries.Clear();
    }
}
