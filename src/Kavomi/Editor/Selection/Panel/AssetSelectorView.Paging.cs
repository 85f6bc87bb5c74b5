/*
 * Fills the selector's list page by page and puts it back where it was left. Reload and
 * ScrollToSelection await an initial page and then show the model's items at the remembered place;
 * further pages are requested by a check in each late update and arrive through OnItemsAdded. Each
 * initial load carries a number and the token of the current showing, and its caller goes on only
 * while both are valid. As long as _isLoading is set, the late check and arriving items are
 * ignored, so that the initial load alone decides what is shown.
 */
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

// Which entries are shown, when further pages are asked for, and where each list was left.
public sealed partial class AssetSelectorView
{
    private const float PREV_PAGE_SCROLL_POSITION_THRESHOLD = 0.05f;
    private const float NEXT_PAGE_SCROLL_POSITION_THRESHOLD = 0.1f;
    private const float NEXT_PAGE_SCROLL_POSITION_THRESHOLD_EXPANDED = 0.2f;

    private readonly SelectionScrollData _selectionScrollData = new();
    private readonly DelayedRetry _nextPageRetry;

    /// <summary>Ends with the showing of the selector.</summary>
    private CancellationTokenSource? _loads;
    private bool _isLoading;
    private int _newestLoad;
    /// <summary>
    /// Consumed by the next Reload. If that one is forced, as after a change of form, the selection
    /// becomes the saved position of the form then shown.
    /// </summary>
    private bool _scrollsOtherFormToSelection;

    /// <summary>Where the list stood when it was last asked whether an end is near.</summary>
    private float? _checkedPosition;
    /// <summary>
    /// Cleared when items are shown. If it is still set once the model awaits nothing, the page did
    /// not arrive and a retry is scheduled.
    /// </summary>
    private bool _isFurtherPageAwaited;

    private RecyclingScroller? CurrentList => ShowsGrid ? _expandedScroller : _mainGridSpawner.GetFirstRowRecyclingScroller();

    private int ItemsPerCell => ShowsGrid ? ITEMS_PER_ROW : 1;

    private List<AssetSelectionItemModel> ShownItems => Model.GridSpawnerModel.Items;

    public void SetStartingItemToScrollPosition()
    {
        if (SearchText is null && _selectionScrollData.Get(Model, ShowsGrid) is { } itemId) Model.SetStartingItem(Model.CurrentTab, itemId);
    }

    public void ApplySavedScrollPosition()
    {
        var itemId = SearchText is null ? _selectionScrollData.Get(Model, ShowsGrid) : null;
        // An item that is not found gives -1, which becomes 0, the start. In the grid, item 10
        // lies in cell 10 / 4 = 2.
        var index = Math.Max(ShownItems.FindIndex(item => item.ItemId == itemId), 0) / ItemsPerCell;
        if (ShowsGrid) _mainGridSpawner.SetScrollPosition(index);
        else _mainGridSpawner.SetFirstRowScrollPosition(index, refreshForCurrentRows: true);
    }

    /// <summary>Also a list that is too short to be scrolled asks for more.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsInitialized || _isLoading || ShownItems.Count == 0 || Model.AwaitingData) return;
        if (_isFurtherPageAwaited) _nextPageRetry.Schedule(); // it has not come
        _isFurtherPageAwaited = false;
        // A position is checked once. Null, set after items are shown or by the retry, forces a
        // new check without any scrolling.
        if (CurrentList is not { } list || list.ScrollPosition == _checkedPosition) return;

        _checkedPosition = list.ScrollPosition;
        var nextThreshold = ShowsGrid ? NEXT_PAGE_SCROLL_POSITION_THRESHOLD_EXPANDED : NEXT_PAGE_SCROLL_POSITION_THRESHOLD;
        // With a scroll size of 1000, the strip asks from 900 on and the grid from 800 on. In a
        // list too short to scroll both ends are near, and the end is tried first.
        var isNearEnd = list.ScrollPosition >= list.ScrollSize * (1 - nextThreshold);
        var isNearStart = list.ScrollPosition <= list.ScrollSize * PREV_PAGE_SCROLL_POSITION_THRESHOLD;
        if (isNearEnd && !Model.IsEndOfScroll(Model.CurrentTab)) Model.DownloadNextPage(Model.CurrentTab);
        else if (isNearStart && !Model.IsStartOfScroll(Model.CurrentTab)) Model.DownloadFirstPage(Model.CurrentTab);
        _isFurtherPageAwaited = Model.AwaitingData;
    }

    private void RememberScrollPosition()
    {
        // Positions within search results are not kept, and an empty list must not overwrite a
        // saved one.
        if (SearchText is not null || CurrentList is not { NumberOfCells: > 0 } list) return;

        // Half a cell is added so that a cell scrolled out by more than half no longer counts as
        // first. With cells 100 apart, position 140 gives cell 1 and 160 gives cell 2.
        var halfCell = (list.GetPositionOf(1) - list.GetPositionOf(0)) / 2;
        if (ShownItems.ElementAtOrDefault(list.GetCellIndexAt(list.ScrollPosition + halfCell) * ItemsPerCell) is { } item)
            _selectionScrollData.Set(Model, ShowsGrid, item.ItemId);
    }

    private void OnSelectionChangedByCode() => ScrollToSelection(allowAutoSwitchToRecommended: false);

    private void OnItemsAdded(AssetSelectionItemModel[] items, bool append)
    {
        if (_isLoading) return;

        // Taken from the model again, so that the tab, the search and the hidden entries are
        // respected; entries already shown are skipped by their id.
        Model.GridSpawnerModel.AddItems(GetItemsToShow().ExceptBy(ShownItems.Select(item => item.ItemId), item => item.ItemId), append);
        OnItemsShown();
    }

    /// <summary>Fills the emptied list anew, after the form, the tab or the search text has changed.</summary>
    private async void Reload(bool force)
    {
        Model.GridSpawnerModel.SetItems([]);
        if (force && _scrollsOtherFormToSelection) RememberSelectionAsPosition();
        _scrollsOtherFormToSelection = false;
        SetStartingItemToScrollPosition();
        if (await LoadInitialPage(force)) ShowItems();
    }

    private async void ScrollToSelection(bool allowAutoSwitchToRecommended)
    {
        var model = Model;
        if (model.RequestScrollPositionUpdate)
        {
            model.SetTabToSelection(allowAutoSwitchToRecommended);
            model.UpdateTabs();
        }
        else
        {
            SetStartingItemToScrollPosition();
        }

        if (!await LoadInitialPage(force: true)) return;

        // Only now is it known whether the selection is among the recommended assets.
        var wasRecommended = model.IsRecommendedCategory;
        if (wasRecommended && model.RequestScrollPositionUpdate) model.SetTabToSelection(allowAutoSwitchToRecommended);
        model.RequestScrollPositionUpdate = false;
        if (wasRecommended != model.IsRecommendedCategory)
        {
            model.UpdateTabs();
            if (!await LoadInitialPage(force: true)) return;
        }

        // Must precede ShowItems, which scrolls to the saved position.
        _scrollsOtherFormToSelection = RememberSelectionAsPosition();
        RefreshRevertButton();
        ShowItems();
    }

    private bool RememberSelectionAsPosition()
    {
        var itemId = Model.GetSelectedItemIdInCategory();
        if (itemId >= 0) _selectionScrollData.Set(Model, ShowsGrid, itemId);
        return itemId >= 0;
    }

    /// <summary>False when the panel has closed meanwhile, or has asked for something else.</summary>
    private async Task<bool> LoadInitialPage(bool force)
    {
        // The token is taken before the wait, because Detach disposes of the source and clears the
        // field.
        var (token, load) = (_loads!.Token, ++_newestLoad);
        _isLoading = true;
        Show(ShownItems.Count == 0 ? ContentState.Loading : ContentState.Content);
        try
        {
            await Model.DownloadInitialPage(Model.CurrentTab, force, token);
        }
        finally
        {
            // If load 5 ends after load 6 has begun, the flag belongs to load 6 and stays set.
            if (!token.IsCancellationRequested && load == _newestLoad) _isLoading = false;
        }

        return !token.IsCancellationRequested && load == _newestLoad;
    }

    private List<AssetSelectionItemModel> GetItemsToShow()
    {
        var items = Model switch
        {
            _ when SearchText is { } text => Model.GetItemsToShow(PaginationLoaderType.Search, filter: text),
            { IsMyAssetsCategory: true } => Model.GetItemsToShow(PaginationLoaderType.MyAssets),
            { IsRecommendedCategory: true } => Model.GetItemsToShow(PaginationLoaderType.Recommended),
            _ => Model.GetItemsToShow(PaginationLoaderType.Category, Model.CurrentTab),
        };
        return items.FindAll(item => !item.HideOnInitialize);
    }

    private void ShowItems()
    {
        var items = GetItemsToShow();
        if (!items.SequenceEqual(ShownItems)) Model.GridSpawnerModel.SetItems(items);
        ApplySavedScrollPosition();
        OnItemsShown();
    }

    private void OnItemsShown()
    {
        _checkedPosition = null;
        _isFurtherPageAwaited = false;
        _nextPageRetry.Reset();

        // An empty list knows that it has ended; one whose request failed does not.
        Show(ShownItems.Count > 0 ? ContentState.Content
            : Model.IsEndOfScroll(Model.CurrentTab) ? ContentState.Empty
            : ContentState.Failed);
    }

    private void Show(ContentState state)
    {
        _states.Show(state);
        _animator.PlayNotFoundScreenState(state == ContentState.Empty, Model.NoAvailableAssetsMessage, instant: state == ContentState.Loading);
    }
}
