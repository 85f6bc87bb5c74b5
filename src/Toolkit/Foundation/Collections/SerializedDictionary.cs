namespace Common.Collections;

/// <summary>A dictionary that a document fills: one item with a key and a value for each entry.</summary>
public abstract class SerializedDictionary<TKey, TValue> : Dictionary<TKey, TValue>, ILoadable where TKey : notnull
{
    private Entry[] _loaded = [];

    [Optional]
    private Entry[] Entries
    {
        get => [.. this.Select(pair => new Entry { Key = pair.Key, Value = pair.Value })];
        set => _loaded = value;
    }

    /// <summary>A key that stands twice keeps its later value.</summary>
    void ILoadable.OnLoaded()
    {
        Clear();
        foreach (var entry in _loaded) this[entry.Key] = entry.Value;
        _loaded = [];
    }

    private sealed class Entry
    {
        [Expected] public TKey Key { get; set; } = default!;

        [Expected] public TValue Value { get; set; } = default!;
    }
}
