/*
 * Lends items from a ready list and holds them in a busy list until they raise Used, which hides
 * them and makes them ready again. Add subscribes to that event and Clear unsubscribes, so an item
 * belongs to the pool between these two calls.
 */
namespace Common.Pools;

public interface IPool<T>
{
    T? Get(Func<T, bool>? predicate = null);

    void Add(T item, bool ready);

    void Reset();

    void Clear();
}

/// <summary>An item that tells its pool itself when it is free again.</summary>
public interface IPoolable<out T>
{
    event Action<T> Used;

    bool Visible { set; }

    void MarkAsUsed();
}

/// <summary>Lends out items of a scene and takes them back when they report that they were used.</summary>
public class ManualPool<T> : IPool<T> where T : class, IPoolable<T>
{
    private readonly Action<T> _destroy;
    private readonly List<T> _ready = [];
    private readonly List<T> _busy = [];

    public ManualPool(Action<T> destroy)
    {
        ArgumentNullException.ThrowIfNull(destroy);
        _destroy = destroy;
    }

    public T? Get(Func<T, bool>? predicate = null)
    {
        // Returned items join at the end, so without a predicate the one that has waited longest
        // is lent.
        var item = predicate is null ? _ready.FirstOrDefault() : _ready.FirstOrDefault(predicate);
        if (item is null) return null;

        _ready.Remove(item);
        _busy.Add(item);
        item.Visible = true;
        return item;
    }

    public void Add(T item, bool ready)
    {
        item.Used += OnUsed;
        item.Visible = !ready;
        (ready ? _ready : _busy).Add(item);
    }

    public void Reset()
    {
        foreach (var item in _busy) item.Visible = false;
        _ready.AddRange(_busy);
        _busy.Clear();
    }

    /// <summary>Destroys every item.</summary>
    public void Clear()
    {
        // Walks a copy, so the lists may change while items are destroyed.
        foreach (var item in _busy.Concat(_ready).ToArray())
        {
            item.Used -= OnUsed;
            _destroy(item);
        }

        _busy.Clear();
        _ready.Clear();
    }

    private void OnUsed(T item)
    {
        // An item that is already ready, for instance after Reset, is ignored and so not listed
        // twice.
        if (!_busy.Remove(item)) return;

        item.Visible = false;
        _ready.Add(item);
    }
}
