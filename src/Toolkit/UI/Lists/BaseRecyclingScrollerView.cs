namespace UIManaging.Common;

/// <summary>
/// A list or grid of any length. It shows what its model has, asks it for more before the end comes into view, and says so when
/// there is nothing at all. Pages that could not be had are asked for again.
/// </summary>
[Needs(typeof(ContentStates))]
public abstract class BaseRecyclingScrollerView<V, M> : BaseContextDataView<IPagedItems<M>>, ICellSource where V : BaseContextDataView<M>
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SceneObject _itemTemplate = null!;
    [Optional] private int _itemsInRow = 1;

    /// <summary>Between the items of a row.</summary>
    [Optional] private float _rowSpacing;

    /// <summary>Width by height of an item; without it the template's own size counts.</summary>
    [Optional] private float _aspectRatio;

    private readonly DelayedRetry _nextPageRetry;
    private ItemsRow _row = null!;
    private bool _isComplete;
    private int _knownItems;

    /// <summary>Where the list is to go, and how far it has come.</summary>
    private (float Goal, float Reached)? _way;

    protected BaseRecyclingScrollerView() => _nextPageRetry = new DelayedRetry(this, DownloadAhead);

    /// <summary>The first items, or the news that there are none, have come.</summary>
    public event Action? DataDownloaded;

    /// <summary>Raised at every step of scrolling while at most one screen is left; for owners that load pages themselves.</summary>
    public event Action? ScrolledToOneRectFromBottom;

    /// <summary>Raised once for each view, before it gets its first model.</summary>
    public event Action<V>? OnCellViewInstantiatedEvent;

    public event Action<V>? OnCellViewReusedEvent;

    public event Action<V>? OnCellViewRecycledEvent;

    /// <summary>
    /// How far the list is scrolled from its first item on. Set after a way back, it loads first what is missing for that.
    /// </summary>
    public float Place
    {
        get => _way?.Goal ?? _scroller.ScrollPosition - RoomBefore;
        set
        {
            _way = value > 0 ? (value, _scroller.ScrollPosition - RoomBefore) : null;
            GoOn();
        }
    }

    protected RecyclingScroller Scroller => _scroller;

    private float RoomBefore => _scroller.IsVertical ? _scroller.Padding.Top : _scroller.Padding.Left;

    private bool IsNearEnd => _scroller.ScrollSize - _scroller.ScrollPosition <= _scroller.VisibleLength;

    /// <summary>The items have grown in place. The position stays, and so does what full rows show.</summary>
    public void Resize()
    {
        var firstOpenRow = _knownItems / _itemsInRow;
        _knownItems = ContextData?.Items.Count ?? 0;
        if (_knownItems > 0) _states.Show(ContentState.Content);
        _scroller.ReloadFrom(Math.Min(firstOpenRow, _knownItems / _itemsInRow));
    }

    public virtual int GetNumberOfCells(RecyclingScroller scroller) =>
        (Math.Min(_knownItems, ContextData?.Items.Count ?? 0) + _itemsInRow - 1) / _itemsInRow;

    public virtual float GetCellViewSize(RecyclingScroller scroller, int dataIndex)
    {
        var item = _itemTemplate.Rect!.Size;
        if (_aspectRatio <= 0) return scroller.IsVertical ? item.Y : item.X;
        if (!scroller.IsVertical) return (scroller.Container.Height - scroller.Padding.Vertical) * _aspectRatio;

        var breadth = scroller.Container.Width - scroller.Padding.Horizontal - (_itemsInRow - 1) * _rowSpacing;
        return breadth / _itemsInRow / _aspectRatio;
    }

    public virtual CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = scroller.GetCellView(_row);
        row.Show<V, M>(ContextData!.Items.Skip(dataIndex * _itemsInRow).Take(_itemsInRow), OnItemShown);
        return row;
    }

    protected override void OnCreated()
    {
        // Inside the list, so that the items find the services of its scene.
        _row = ItemsRow.MakeTemplate(_itemTemplate, _scroller.Container, _itemsInRow, _rowSpacing);
        _scroller.Source = this;
        _scroller.ScrollerScrolled += (_, _, _) => OnScrolled();
        _scroller.CellViewInstantiated += (_, row) => Tell(OnCellViewInstantiatedEvent, row);
        _scroller.CellViewReused += (_, row) => Tell(OnCellViewReusedEvent, row);
        _scroller.CellViewWillRecycle += (_, row) => Tell(OnCellViewRecycledEvent, row);
        _states.RetryRequested += DownloadFirstItems;
    }

    protected override void OnInitialized()
    {
        var model = ContextData!;
        model.ItemsReplaced += OnItemsReplaced;
        model.NewPageAppended += OnNewPageAppended;
        model.NewPagePrepended += OnNewPagePrepended;
        model.LastPageLoaded += OnLastPageLoaded;
        model.LoadingFailed += OnLoadingFailed;
        OnItemsReplaced();
        if (model.Items.Count == 0) model.DownloadFirstPage();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        model.ItemsReplaced -= OnItemsReplaced;
        model.NewPageAppended -= OnNewPageAppended;
        model.NewPagePrepended -= OnNewPagePrepended;
        model.LastPageLoaded -= OnLastPageLoaded;
        model.LoadingFailed -= OnLoadingFailed;
        (_knownItems, _way) = (0, null);
        _nextPageRetry.Reset();
        if (IsDestroyed || _scroller == null) return;

        _states.Show(ContentState.Content);
        _scroller.ReloadData();
    }

    /// <summary>False for a list that shows no more than it has.</summary>
    protected virtual bool WantsMore(int knownItems) => true;

    /// <summary>An item has come into view with its model.</summary>
    protected virtual void OnItemShown(V view) { }

    /// <summary>The list has ended without a single item.</summary>
    protected virtual void OnEmpty() => _states.Show(ContentState.Empty);

    private static void Tell(Action<V>? listeners, CellView row)
    {
        if (listeners is null) return;

        foreach (var place in row.Transform.Children)
        {
            if (place.GetComponent<V>() is { } view) listeners(view);
        }
    }

    private void OnItemsReplaced()
    {
        (_isComplete, _knownItems) = (false, 0);
        if (ContextData!.Items.Count > 0)
        {
            OnFirstItems();
            return;
        }

        _scroller.ReloadData();
        _states.Show(ContentState.Loading);
    }

    private void DownloadFirstItems()
    {
        _states.Show(ContentState.Loading);
        ContextData!.DownloadFirstPage();
    }

    private void OnNewPageAppended()
    {
        _isComplete = false;
        _nextPageRetry.Reset();
        if (_knownItems == 0) OnFirstItems();
        else Resize();
        GoOn();
    }

    /// <summary>The user may have scrolled elsewhere while more was on its way.</summary>
    private void GoOn()
    {
        if (_way is not var (goal, reached) || _knownItems == 0) return;

        var next = Math.Min(goal, _scroller.ScrollSize - RoomBefore);
        var isFollowed = Math.Abs(_scroller.ScrollPosition - RoomBefore - reached) < 1;
        _way = isFollowed && next < goal ? (goal, next) : null;
        if (isFollowed) _scroller.ScrollPosition = next + RoomBefore;
    }

    private void OnFirstItems()
    {
        _states.Show(ContentState.Content);
        _knownItems = ContextData!.Items.Count;
        _scroller.ReloadData();
        DataDownloaded?.Invoke();
        DownloadAhead();
    }

    /// <summary>What one is looking at stays where it is.</summary>
    private void OnNewPagePrepended()
    {
        if (_knownItems == ContextData!.Items.Count) return;

        _knownItems = ContextData.Items.Count;
        var fromEnd = _scroller.ScrollSize - _scroller.ScrollPosition;
        _scroller.RecycleAll();
        _scroller.Resize();
        if (_scroller.ScrollPosition > 0) _scroller.ScrollPosition = _scroller.ScrollSize - fromEnd;
    }

    private void OnLastPageLoaded()
    {
        (_isComplete, _way) = (true, null);
        if (ContextData!.Items.Count > 0) return;

        OnEmpty();
        DataDownloaded?.Invoke();
    }

    private void OnScrolled()
    {
        DownloadAhead();
        if (_knownItems > 0 && IsNearEnd) ScrolledToOneRectFromBottom?.Invoke();
    }

    /// <summary>One screen before the end, so that the user never sees it.</summary>
    private void DownloadAhead()
    {
        if (_isComplete || _knownItems == 0 || ContextData is not { AwaitingData: false } model) return;

        if (IsNearEnd && WantsMore(_knownItems)) model.DownloadNextPage();
    }

    private void OnLoadingFailed()
    {
        if (ContextData!.Items.Count > 0) _nextPageRetry.Schedule();
        else _states.Show(ContentState.Failed);
    }
}
