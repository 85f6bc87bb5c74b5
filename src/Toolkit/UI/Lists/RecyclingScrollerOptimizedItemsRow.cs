namespace UIManaging.Common;

/// <summary>A row that is a recycled list itself, so that it can hold any number of items.</summary>
public abstract class RecyclingScrollerOptimizedItemsRow<V, M> : Component, ICellSource, IRecyclingScrollerRowItem<M>
    where V : BaseContextDataView<M>
{
    private const float NEXT_PAGE_SCROLL_POSITION_THRESHOLD = 0.1f;

    /// <summary>Switched off, the size of the cell's template counts.</summary>
    [Optional] private bool _overrideCellSize = true;

    private List<M> _items = [];

    /// <summary>Raised at every step of scrolling near the lower or left end.</summary>
    public event Action? ScrolledToBottom;

    [Expected] public RecyclingScroller RecyclingScroller { get; private set; } = null!;

    [Optional] public float CellSize { get; set; } = 250;

    public IReadOnlyList<M> Items => _items;

    [Expected] protected CellView CellViewPrototype { get; private set; } = null!;

    public void Setup(M[]? itemsModels)
    {
        _items = [.. itemsModels ?? []];
        RecyclingScroller.ReloadData();
    }

    /// <summary>What is in view stays where it is.</summary>
    public void AddItems(IEnumerable<M> itemsModels, bool append)
    {
        var formerCount = _items.Count;
        _items.InsertRange(append ? formerCount : 0, itemsModels);
        if (append || formerCount == 0) RecyclingScroller.Resize();
        else RecyclingScroller.ResizeAfterPrepend(_items.Count - formerCount);
    }

    public void SetScrollable(bool value) => RecyclingScroller.View.Enabled = value;

    public int GetNumberOfCells(RecyclingScroller scroller) => _items.Count;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex)
    {
        if (_overrideCellSize) return CellSize;

        return scroller.IsVertical ? CellViewPrototype.Rect.Height : CellViewPrototype.Rect.Width;
    }

    public virtual CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(CellViewPrototype);
        cell.GetComponent<V>()!.Initialize(_items[dataIndex]);
        return cell;
    }

    protected override void OnCreated()
    {
        RecyclingScroller.Source = this;
        RecyclingScroller.ScrollerScrolled += (_, normalized, _) =>
        {
            if (normalized <= NEXT_PAGE_SCROLL_POSITION_THRESHOLD) ScrolledToBottom?.Invoke();
        };
    }
}
