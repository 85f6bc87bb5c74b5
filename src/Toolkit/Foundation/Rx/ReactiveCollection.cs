/*
 * Builds a watchable list on Collection, whose changing methods end in the four protected
 * overrides here, so Add, Insert, Remove and the indexer need no code of their own. Each override
 * changes the list first, then raises its own event, then OnChanged, so listeners see the new
 * contents.
 */
using System.Collections.ObjectModel;

namespace Tarnel.Rx;

/// <summary>A list to watch; the events carry the position that changed.</summary>
public interface IReadonlyReactiveCollection<out T> : IEnumerable<T>, IReactive
{
    event Action<int> OnAdd;

    event Action<int> OnRemove;

    event Action<int> OnReplace;

    event Action OnCleared;

    int Count { get; }

    T this[int index] { get; }
}

public interface IReactiveCollection<T> : IList<T>, IReadonlyReactiveCollection<T>
{
    new int Count { get; }

    new T this[int index] { get; set; }
}

/// <summary>A list that tells its listeners what was added, removed or replaced, and where.</summary>
public class ReactiveCollection<T> : Collection<T>, IReactiveCollection<T>
{
    public ReactiveCollection()
    {
    }

    public ReactiveCollection(IEnumerable<T> collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        // Copies the items; the base constructor that takes a list would wrap it instead.
        foreach (var item in collection) Add(item);
    }

    public event Action? OnChanged;

    public event Action<int>? OnAdd;

    public event Action<int>? OnRemove;

    public event Action<int>? OnReplace;

    public event Action? OnCleared;

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        OnAdd?.Invoke(index);
        OnChanged?.Invoke();
    }

    protected override void RemoveItem(int index)
    {
        base.RemoveItem(index);
        // The item is gone by now: after removing index 1 from a, b, c, position 1 holds c.
        OnRemove?.Invoke(index);
        OnChanged?.Invoke();
    }

    protected override void SetItem(int index, T item)
    {
        // An equal item raises nothing, and the old instance stays in the list.
        if (EqualityComparer<T>.Default.Equals(this[index], item)) return;

        base.SetItem(index, item);
        OnReplace?.Invoke(index);
        OnChanged?.Invoke();
    }

    protected override void ClearItems()
    {
        if (Count == 0) return;

        base.ClearItems();
        OnCleared?.Invoke();
        OnChanged?.Invoke();
    }
}
