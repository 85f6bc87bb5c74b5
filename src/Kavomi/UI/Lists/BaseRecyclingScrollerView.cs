using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>
/// A list or grid of any length. It shows what its model has, asks it for more before the end comes into view, and says so when
/// there is nothing at all.
/// </summary>
public abstract class BaseRecyclingScrollerView<V, M> : BaseContextDataView<IPagedItems<M>>, ICellSource where V : BaseContextDataView<M>
{
    private const double FADE_SECONDS = 0.12;

    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private SceneObject _itemTemplate = null!;
    [Optional] private int _itemsInRow = 1;

    /// <summary>Between the items of a row.</summary>
    [Optional] private float _rowSpacing;

    /// <summary>Width by height of an item; without it the template's own size counts.</summary>
    [Optional] private float _aspectRatio;
    [Optional] private CanvasGroup? _loadingPlaceholder;
    [Optional] private SceneObject? _noContentPlaceholder;
    [Optional] private SceneObject? _failurePlaceholder;
    [Optional] private Button? _retryButton;

    private ItemsRow _row = null!;
    private bool _isComplete;

    /// <summary>The first items, or the news that there are none, have come.</summary>
    public event Action? DataDownloaded;

    protected RecyclingScroller Scroller => _scroller;

    public virtual int GetNumberOfCells(RecyclingScroller scroller) =>
        ContextData is { } model ? (model.Items.Count + _itemsInRow - 1) / _itemsInRow : 0;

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
        _row = ItemsRow.MakeTemplate(_itemTemplate, _itemsInRow, _rowSpacing);
        _scroller.Source = this;
        _scroller.ScrollerScrolled += (_, _, _) => DownloadAhead();
        if (_retryButton != null) _retryButton.OnClick += DownloadFirstItems;
    }

    protected override void OnInitialized()
    {
        var model = ContextData!;
        _isComplete = false;
        model.NewPageAppended += OnNewPageAppended;
        model.NewPagePrepended += OnNewPagePrepended;
        model.LastPageLoaded += OnLastPageLoaded;
        model.LoadingFailed += OnLoadingFailed;
        _scroller.ReloadData();
        if (model.Items.Count > 0) OnFirstItems();
        else DownloadFirstItems();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        model.NewPageAppended -= OnNewPageAppended;
        model.NewPagePrepended -= OnNewPagePrepended;
        model.LastPageLoaded -= OnLastPageLoaded;
        model.LoadingFailed -= OnLoadingFailed;
        if (!IsDestroyed) _scroller.RecycleAll();
    }

    /// <summary>An item has come into view with its model.</summary>
    protected virtual void OnItemShown(V view) { }

    /// <summary>The list has ended without a single item.</summary>
    protected virtual void OnEmpty() => _noContentPlaceholder?.SetActive(true);

    private void DownloadFirstItems()
    {
        _noContentPlaceholder?.SetActive(false);
        _failurePlaceholder?.SetActive(false);
        if (_loadingPlaceholder != null)
        {
            MotionRunner.KillAllOf(_loadingPlaceholder);
            _loadingPlaceholder.Alpha = 1;
        }

        ContextData!.DownloadFirstPage();
    }

    private void OnNewPageAppended()
    {
        if (_scroller.NumberOfCells == 0) OnFirstItems();
        else _scroller.ReloadFrom(_scroller.NumberOfCells - (_itemsInRow > 1 ? 1 : 0));
    }

    private void OnFirstItems()
    {
        _noContentPlaceholder?.SetActive(false);
        _failurePlaceholder?.SetActive(false);
        _scroller.ReloadData();
        FadeLoadingPlaceholder();
        DataDownloaded?.Invoke();
        DownloadAhead();
    }

    /// <summary>What one is looking at stays where it is.</summary>
    private void OnNewPagePrepended()
    {
        var fromEnd = _scroller.ScrollSize - _scroller.ScrollPosition;
        _scroller.RecycleAll();
        _scroller.Resize();
        if (_scroller.ScrollPosition > 0) _scroller.ScrollPosition = _scroller.ScrollSize - fromEnd;
    }

    private void OnLastPageLoaded()
    {
        _isComplete = true;
        FadeLoadingPlaceholder();
        if (ContextData!.Items.Count > 0) return;

        OnEmpty();
        DataDownloaded?.Invoke();
    }

    /// <summary>One screen before the end, so that the user never sees it.</summary>
    private void DownloadAhead()
    {
        if (_isComplete || ContextData is not { AwaitingData: false } model) return;
        if (_scroller.ScrollSize - _scroller.ScrollPosition <= _scroller.VisibleLength) model.DownloadNextPage();
    }

    /// <summary>A list that has something already asks again when it is scrolled.</summary>
    private void OnLoadingFailed()
    {
        if (ContextData!.Items.Count > 0) return;

        FadeLoadingPlaceholder();
        _failurePlaceholder?.SetActive(true);
    }

    private void FadeLoadingPlaceholder() => _loadingPlaceholder?.FadeTo(0, FADE_SECONDS).Play();
}
