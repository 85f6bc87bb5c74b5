namespace UIManaging.Common.SelectionPanel;

public interface ISelectionListModel<TItem> where TItem : ISelectionItemModel
{
    event Action<TItem> ItemSelectionChanged;

    int MaxSelected { get; }

    IReadOnlyList<TItem> Items { get; }

    /// <summary>In the order of choosing.</summary>
    IReadOnlyList<TItem> SelectedItems { get; }

    void AddItems(IEnumerable<TItem>? items);

    /// <summary>Lets go of the items; what was chosen stays known.</summary>
    void Clear();
}

/// <summary>Follows its items and knows which are chosen. A choice beyond the limit is taken back at once.</summary>
public class SelectionListModel<TItem> : ISelectionListModel<TItem> where TItem : ISelectionItemModel
{
    private readonly List<TItem> _items = [];
    private readonly List<TItem> _selectedItems = [];
    private readonly List<Action> _handlers = [];

    public SelectionListModel(
        int maxSelected, IEnumerable<TItem> defaultItems, IEnumerable<long>? selectedIds, IEnumerable<long>? lockedIds)
        : this(maxSelected)
    {
        AddItems(defaultItems);
        foreach (var item in _items)
        {
            if (selectedIds?.Contains(item.Id) == true) item.IsSelected = true;
            if (lockedIds?.Contains(item.Id) == true) item.IsLocked = true;
        }
    }

    protected SelectionListModel(int maxSelected) => MaxSelected = maxSelected;

    public event Action<TItem>? ItemSelectionChanged;

    public int MaxSelected { get; }

    public IReadOnlyList<TItem> Items => _items;

    public IReadOnlyList<TItem> SelectedItems => _selectedItems;

    /// <summary>Known ids are left out. Items that come chosen count as such, even beyond the limit, and nobody is told.</summary>
    public void AddItems(IEnumerable<TItem>? items)
    {
        var known = _items.Select(KeyOf).ToHashSet();
        foreach (var item in items?.Where(item => !known.Contains(KeyOf(item))).ToArray() ?? [])
        {
            var handler = () => OnSelectionChanged(item);
            item.SelectionChanged += handler;
            _items.Add(item);
            _handlers.Add(handler);
            if (item.IsSelected && !_selectedItems.Contains(item)) _selectedItems.Add(item);
        }
    }

    public virtual void Clear()
    {
        foreach (var (item, handler) in _items.Zip(_handlers)) item.SelectionChanged -= handler;
        _items.Clear();
        _handlers.Clear();
    }

    /// <summary>Items with equal keys are the same.</summary>
    protected virtual object KeyOf(TItem item) => item.Id;

    protected virtual void OnSelectionRefused() { }

    protected void RemoveListeners() => ItemSelectionChanged = null;

    private void OnSelectionChanged(TItem item)
    {
        if (item.IsSelected == _selectedItems.Contains(item)) return;

        if (item.IsSelected && _selectedItems.Count >= MaxSelected)
        {
            if (!item.IsLocked) item.IsSelected = false;
            OnSelectionRefused();
            return;
        }

        if (item.IsSelected) _selectedItems.Add(item);
        else _selectedItems.Remove(item);
        ItemSelectionChanged?.Invoke(item);
    }
}
