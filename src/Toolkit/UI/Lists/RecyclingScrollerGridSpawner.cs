/*
 * Feeds a recycled list from a model's items, either as one row that holds them all and scrolls by
 * itself, or as rows of a fixed number of items. The list asks back through the ICellSource
 * methods for the number, size and content of its rows, so this object must be its Source. The
 * model's events drive the updates: replaced items reload the whole list, while added ones take a
 * path that depends on the layout and the end they join.
 */
namespace UIManaging.Common;

/// <summary>Shows its items either as one strip that scrolls sideways, or as rows below each other.</summary>
public abstract class RecyclingScrollerGridSpawner<Cell, Row, Model>
    : BaseContextDataView<RecyclingScrollerGridSpawnerModel<Model>>, ICellSource
    where Cell : BaseContextDataView<Model>
    where Row : RecyclingScrollerOptimizedItemsRow<Cell, Model>
{
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private CellView _rowPrototype = null!;
    [Optional] private int _itemsPerRow = 4;

    /// <summary>True for the strip.</summary>
    [Optional] private bool _areRowsScrollable = true;

    /// <summary>
    /// Kept between fills, since GetCellView scrolls the strip here each time it sets it up.
    /// </summary>
    private float _firstRowScrollPosition;

    /// <summary>Raised whenever a row has got its items, be it new or used before.</summary>
    public event Action<Row>? OnRowCreated;

    [Optional] public float RowSize { get; set; } = 250;

    /// <summary>The list that holds the rows. Setting it reloads nothing.</summary>
    public RecyclingScroller RecyclingScroller
    {
        get => _recyclingScroller;
        set
        {
            // The former list is released only if it still asks this object, so a source that was
            // set there since stays.
            if (_recyclingScroller != value && ReferenceEquals(_recyclingScroller?.Source, this)) _recyclingScroller.Source = null;
            _recyclingScroller = value;
            value.Source = this;
        }
    }

    private Row? FirstRow => _recyclingScroller.GetComponentInChildren<Row>();

    public void SetRowPrototype(CellView rowPrototype) => _rowPrototype = rowPrototype;

    public RecyclingScroller? GetFirstRowRecyclingScroller() => FirstRow?.RecyclingScroller;

    /// <summary>Rows that are filled from now on begin at this item.</summary>
    public void SetFirstRowScrollPosition(int itemIndex, bool refreshForCurrentRows = false)
    {
        // The position is worked out from a live row, so without one the call changes nothing.
        if (FirstRow is not { } row) return;

        var list = row.RecyclingScroller;
        // A negative position counts as 0 before the offset is added. A position of 500, an offset
        // of 0.5 and cells of 250 give 625.
        _firstRowScrollPosition = Math.Max(list.GetPositionOf(itemIndex), 0) + list.SnapCellCenterOffset * row.CellSize;
        if (refreshForCurrentRows) ScrollTo(list, _firstRowScrollPosition);
    }

    /// <param name="itemIndex">Counts rows.</param>
    public void SetScrollPosition(int itemIndex) => ScrollTo(_recyclingScroller, _recyclingScroller.GetPositionOf(itemIndex));

    public void SetGridScrollable(bool value) => _recyclingScroller.View.Enabled = value;

    /// <summary>Chooses the strip or the rows; it shows with the next items.</summary>
    public void SetRowsScrollable(bool value)
    {
        _areRowsScrollable = value;
        // Rows already there only have their own scrolling switched; their number and items stay
        // until the list is filled again.
        foreach (var row in _recyclingScroller.GetComponentsInChildren<Row>()) row.SetScrollable(value);
    }

    /// <summary>
    /// The amount must be above zero, because the row count is divided by it.
    /// </summary>
    public void SetAmountOfItemsPerRowSilent(int amount) => _itemsPerRow = amount;

    public void SetAmountOfItemsPerRow(int amount)
    {
        SetAmountOfItemsPerRowSilent(amount);
        ReloadData();
    }

    public int GetNumberOfCells(RecyclingScroller scroller)
    {
        if (ContextData is null) return 0;

        // Rounds up so that a last, partly filled row counts: 9 items at 4 per row give (9 + 3) /
        // 4 = 3.
        return _areRowsScrollable ? 1 : (ContextData.Items.Count + _itemsPerRow - 1) / _itemsPerRow;
    }

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => RowSize;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_rowPrototype);
        var row = cell.GetComponent<Row>()!;
        var items = ContextData!.Items;
        row.SetScrollable(_areRowsScrollable);
        row.Setup(_areRowsScrollable ? [.. items] : [.. items.Skip(dataIndex * _itemsPerRow).Take(_itemsPerRow)]);
        // Comes after Setup, because ScrollTo clamps to the scroll size, which depends on the
        // items.
        if (_areRowsScrollable) ScrollTo(row.RecyclingScroller, _firstRowScrollPosition);
        OnRowCreated?.Invoke(row);
        return cell;
    }

    protected override void OnCreated() => _recyclingScroller.Source = this;

    protected override void OnInitialized()
    {
        ContextData!.OnItemsChangedEvent += OnItemsChanged;
        ContextData.OnItemsAddedEvent += OnItemsAdded;
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        model.OnItemsChangedEvent -= OnItemsChanged;
        model.OnItemsAddedEvent -= OnItemsAdded;
        if (_recyclingScroller != null) _recyclingScroller.ClearAll();
    }

    protected void ReloadData() => _recyclingScroller.ReloadData();

    private static void ScrollTo(RecyclingScroller list, float position)
    {
        list.View.Stop();
        list.ScrollPosition = Math.Clamp(position, 0, list.ScrollSize);
    }

    private void OnItemsChanged(List<Model> items) => ReloadData();

    private void OnItemsAdded(List<Model> added, bool append)
    {
        if (added.Count == 0) return;

        // The model has inserted the items before it raises the event, so they are subtracted
        // again. With 10 former items at 4 per row, appending reloads from row 2, the one that was
        // half full.
        var formerCount = ContextData!.Items.Count - added.Count;
        if (formerCount == 0) ReloadData();
        else if (_areRowsScrollable) AddToStrip(added, append);
        else if (append) _recyclingScroller.ReloadFrom(formerCount / _itemsPerRow);
        else ShowPrependedRows();
    }

    private void AddToStrip(List<Model> added, bool append)
    {
        // The strip keeps its own copy of the items and must be handed the new ones; a reload
        // takes them all from the model.
        if (_recyclingScroller.GetCellViewAt(0) is { } strip) strip.GetComponent<Row>()!.AddItems(added, append);
        else ReloadData();
    }

    /// <summary>Every item may have moved to another row, so all in view are filled again.</summary>
    private void ShowPrependedRows()
    {
        _recyclingScroller.RecycleAll();
        // Only whole new rows count: 3 items put before 8 at 4 per row make 3 rows out of 2, so 1.
        _recyclingScroller.ResizeAfterPrepend(GetNumberOfCells(_recyclingScroller) - _recyclingScroller.NumberOfCells);
    }
}
