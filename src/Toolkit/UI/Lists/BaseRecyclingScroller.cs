namespace UIManaging.Common;

/// <summary>Plain items for a list view. The list is held, not copied: its owner may let it grow and then resize the view.</summary>
public class BaseRecyclingScroller<T>(IList<T> items) : IPagedItems<T>
{
    private Action? _lastPageLoaded;

    public event Action? OnItemsChangedEvent;

    event Action IPagedItems<T>.ItemsReplaced { add => OnItemsChangedEvent += value; remove => OnItemsChangedEvent -= value; }
    event Action IPagedItems<T>.LastPageLoaded { add => _lastPageLoaded += value; remove => _lastPageLoaded -= value; }
    event Action IPagedItems<T>.NewPageAppended { add { } remove { } }
    event Action IPagedItems<T>.LoadingFailed { add { } remove { } }

    public IList<T> Items { get; private set; } = items;

    IReadOnlyList<T> IPagedItems<T>.Items => Items as IReadOnlyList<T> ?? Items.AsReadOnly();

    bool IPagedItems<T>.AwaitingData => false;

    public void SetItems(IList<T> items)
    {
        Items = items;
        OnItemsChangedEvent?.Invoke();
        _lastPageLoaded?.Invoke();
    }

    void IPagedItems<T>.DownloadFirstPage() => _lastPageLoaded?.Invoke();

    void IPagedItems<T>.DownloadNextPage() => _lastPageLoaded?.Invoke();
}
