/*
 * Wraps a Dictionary and raises events for changes made through the wrapper. Writes end in the
 * typed indexer, Add, Remove and Clear, and the untyped IDictionary writes cast and call these, so
 * both routes notify. The inner dictionary is kept, not copied, so a change made to it directly
 * raises nothing. Each write alters the data first, then raises its own event, then OnChanged.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Tarnel.Rx.Dictionary;

/// <summary>A dictionary to watch; the events carry the key that changed.</summary>
public interface IReadOnlyReactiveDictionary<TKey, TValue> : IEnumerable<KeyValuePair<TKey, TValue>>, IReactive
{
    event Action<TKey> OnAdd;

    event Action<TKey> OnRemove;

    event Action<TKey> OnReplace;

    event Action OnCleared;

    int Count { get; }

    TValue this[TKey key] { get; }

    bool ContainsKey(TKey key);

    bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value);
}

public interface IReactiveDictionary<TKey, TValue> : IReadOnlyReactiveDictionary<TKey, TValue>, IDictionary<TKey, TValue>
{
    /// <summary>
    /// Hides the two inherited indexers, which would otherwise be ambiguous to callers.
    /// </summary>
    new TValue this[TKey key] { get; set; }
}

/// <summary>A dictionary that tells its listeners which key was added, removed or written again.</summary>
public class ReactiveDictionary<TKey, TValue>(Dictionary<TKey, TValue> inner) : IReactiveDictionary<TKey, TValue>, IDictionary
    where TKey : notnull
{
    public ReactiveDictionary() : this([])
    {
    }

    public ReactiveDictionary(IEqualityComparer<TKey> comparer) : this(new Dictionary<TKey, TValue>(comparer))
    {
    }

    public event Action<TKey>? OnAdd;

    public event Action<TKey>? OnRemove;

    public event Action<TKey>? OnReplace;

    public event Action? OnCleared;

    public event Action? OnChanged;

    public int Count => inner.Count;

    public ICollection<TKey> Keys => inner.Keys;

    public ICollection<TValue> Values => inner.Values;

    public bool IsReadOnly => Pairs.IsReadOnly;

    bool IDictionary.IsFixedSize => Untyped.IsFixedSize;

    bool ICollection.IsSynchronized => Untyped.IsSynchronized;

    object ICollection.SyncRoot => Untyped.SyncRoot;

    ICollection IDictionary.Keys => Untyped.Keys;

    ICollection IDictionary.Values => Untyped.Values;

    /// <summary>
    /// Dictionary implements some pair-based members explicitly, so they are reachable only through
    /// this interface.
    /// </summary>
    private ICollection<KeyValuePair<TKey, TValue>> Pairs => inner;

    /// <summary>
    /// The same goes for untyped members such as SyncRoot and the IDictionaryEnumerator.
    /// </summary>
    private IDictionary Untyped => inner;

    public TValue this[TKey key]
    {
        get => inner[key];
        set
        {
            // Asked before the write, since afterwards the key is there in either case. Writing a
            // new key twice raises OnAdd and then OnReplace, even when the value is equal.
            var isNew = !inner.ContainsKey(key);
            inner[key] = value;
            (isNew ? OnAdd : OnReplace)?.Invoke(key);
            OnChanged?.Invoke();
        }
    }

    object? IDictionary.this[object key]
    {
        // Goes through the typed indexer, so a missing key throws KeyNotFoundException, where
        // Dictionary's own untyped indexer would return null.
        get => this[(TKey)key];
        set => this[(TKey)key] = (TValue)value!;
    }

    public void Add(TKey key, TValue value)
    {
        // Throws on a key that exists, before any event is raised.
        inner.Add(key, value);
        OnAdd?.Invoke(key);
        OnChanged?.Invoke();
    }

    public void Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    void IDictionary.Add(object key, object? value) => Add((TKey)key, (TValue)value!);

    public bool Remove(TKey key)
    {
        // A key that is not there raises nothing.
        if (!inner.Remove(key)) return false;

        OnRemove?.Invoke(key);
        OnChanged?.Invoke();
        return true;
    }

    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> item) => throw new NotImplementedException();

    void IDictionary.Remove(object key) => Remove((TKey)key);

    public void Clear()
    {
        if (inner.Count == 0) return;

        inner.Clear();
        OnCleared?.Invoke();
        OnChanged?.Invoke();
    }

    public bool ContainsKey(TKey key) => inner.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => inner.TryGetValue(key, out value);

    public bool Contains(KeyValuePair<TKey, TValue> item) => Pairs.Contains(item);

    /// <summary>
    /// A key of another type gives false here, while the casts in the untyped Add and Remove throw.
    /// </summary>
    bool IDictionary.Contains(object key) => Untyped.Contains(key);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);

    void ICollection.CopyTo(Array array, int index) => Untyped.CopyTo(array, index);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => inner.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    IDictionaryEnumerator IDictionary.GetEnumerator() => Untyped.GetEnumerator();
}
