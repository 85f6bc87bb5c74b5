/*
 * Loads a list in pages and hands its entries to the selector. DownloadInitialPage empties the
 * list and fetches a page around StartId; later pages come through the generic base, which calls
 * DownloadModelsInternal and then OnNextPageLoaded or OnFirstPageLoaded. All of them trim the
 * surplus item from both the page and Models, then call HandOver, which notes the positions under
 * Key and adds the entries to the selector. An initial load counts only while page size, start
 * item and number of resets are those it began with. Further pages are dropped by comparing
 * _interruptions.
 */
using Extensions;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>
/// Loads one list of a selector: first around a start item, then page by page in both directions. Each request asks for one item more
/// than it keeps, which tells whether the list goes on.
/// </summary>
public abstract class AssetSelectorPaginationLoader<T> : GenericPaginationLoader<T> where T : class, IEntity
{
    private readonly PaginationLoaderArgs _args;
    private int _defaultPageSize = 8;
    /// <summary>
    /// Part of CurrentRequest, so that a reset outdates an initial load on its way even if page
    /// size and start item stay the same.
    /// </summary>
    private int _resets;
    /// <summary>
    /// Concerns further pages only; initial loads call Request directly and are judged by
    /// IsCurrent.
    /// </summary>
    private int _interruptions;
    private InitialLoad? _initialLoad;

    protected AssetSelectorPaginationLoader(PaginationLoaderArgs args)
    {
        _args = args;
        Key = PaginationLoaderHelpers.LoaderTypeToString(args.Type, args.CategoryId, args.Filter);
        // Covers the case in which the generic base finds the end by itself.
        LastPageLoaded += () => EndOfScroll = true;
    }

    public event Action? NewPageInitialized;

    /// <summary>The list was emptied.</summary>
    public event Action? OnIndexReset;

    public event Action<ICollection<T>>? OnPageLoadedEvent;

    public PaginationLoaderType Type => _args.Type;

    /// <summary>Under this key the entries note their positions in this list.</summary>
    public string Key { get; }

    /// <summary>
    /// Gives 0 for a missing category; SearchInAllCategories tells that case from a real 0.
    /// </summary>
    public long CategoryId => _args.CategoryId ?? 0;

    public bool SearchInAllCategories => _args.CategoryId is null;

    public string? Filter => _args.Filter;

    public long? StartId { get; private set; }

    public bool StartOfScroll { get; private set; }

    public bool EndOfScroll { get; private set; }

    protected long? TaskId => _args.TaskId;

    protected long UniverseId => _args.UniverseId;

    /// <summary>
    /// While nothing is loaded, paging sets out from the start item.
    /// </summary>
    protected override long? LastLoadedItemId => base.LastLoadedItemId ?? StartId;

    protected override long? FirstLoadedItemId => base.FirstLoadedItemId ?? StartId;

    /// <summary>
    /// One more than is kept: with 8, a request asks for 9. If 9 come, the list goes on and 8 stay;
    /// if 8 or fewer come, it ends there.
    /// </summary>
    protected override int DefaultPageSize => _defaultPageSize + 1;

    /// <summary>
    /// False before the first load as well, because a missing load gives null, which is not equal
    /// to false.
    /// </summary>
    private bool IsLoadingInitialPageRunning => _initialLoad?.Ended.Task.IsCompleted == false;

    private InitialRequest CurrentRequest => new(_defaultPageSize, StartId, _resets);

    public void SetDefaultPageSize(int defaultPageSize) => _defaultPageSize = defaultPageSize;

    /// <summary>Empties a list that lacks the item, so that the next first page lies around it.</summary>
    public void SetStartingItem(long? startId)
    {
        // A running load for the same start item will bring it, and a reset would outdate that
        // load for nothing.
        var isAwaited = IsLoadingInitialPageRunning && startId == StartId;
        if (startId is not null && !isAwaited && !Models.Exists(model => model.Id == startId)) Reset();
        StartId = startId;
    }

    /// <summary>
    /// Keeps the loaded items. An initial load under way for another start item is outdated by this
    /// all the same, since StartId is part of CurrentRequest.
    /// </summary>
    public void SetStartingItemSilent(long? startId) => StartId = startId;

    /// <summary>Further pages that are on their way now are not taken.</summary>
    public void DropLatePages() => _interruptions++;

    public override void Reset()
    {
        // Raised first, so that handlers of OnIndexReset already find older loads outdated.
        _resets++;
        base.Reset();
        StartOfScroll = EndOfScroll = false;
        OnIndexReset?.Invoke();
    }

    /// <summary>Equal calls share one request; one that was cancelled or outdated on its way is sent again.</summary>
    public async Task DownloadInitialPage(bool force = false, CancellationToken token = default)
    {
        if (Models.Count > 0 && !force) return;

        while (!token.IsCancellationRequested)
        {
            // Joins a running load even if force is set. That load may hang on another caller's
            // token, hence the check that follows.
            await (IsLoadingInitialPageRunning ? _initialLoad!.Ended.Task : LoadInitialPage(token));
            // A load that failed but is still current ends the loop too, so errors are not retried
            // endlessly. If its start item changed meanwhile, the next round loads again.
            if (!IsLoadingInitialPageRunning && IsCurrent(_initialLoad!)) return;
        }
    }

    protected abstract Task<ArrayResult<T>>? GetAssetListAsync(
        long? targetId, int takeNext, int takePrevious, long? categoryId, string? filter, CancellationToken token);

    protected abstract IEnumerable<AssetSelectionItemModel> CreateItemModels(IEnumerable<T> page);

    protected Task<ArrayResult<T>>? RefuseType()
    {
        Log.Error($"Unknown pagination loader type: {Type}");
        return null;
    }

    protected sealed override async Task<T[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // Taken before the request; if DropLatePages runs during the wait, the numbers differ and
        // the page is dropped as null.
        var interruptions = _interruptions;
        var page = await Request(targetId, takeNext, takePrevious, token);
        return interruptions == _interruptions ? page : null;
    }

    protected override void OnNextPageLoaded(T[] page)
    {
        List<T> kept = [.. page];
        // Expects the base to have put the page at the end of Models, since the surplus item is
        // removed there too.
        TrimEnd(kept, goesOn: page.Length > _defaultPageSize);
        HandOver(kept, initial: false, append: true);
    }

    protected override void OnFirstPageLoaded(T[] page)
    {
        List<T> kept = [.. page];
        TrimStart(kept, goesOn: page.Length > _defaultPageSize);
        // The new items push the older ones back: with 8 kept, an entry at position 2 moves to 10.
        // This must precede HandOver, or the new entries would be shifted as well.
        foreach (var item in _args.SelectorModel()?.Models ?? [])
        {
            if (item.ItemIndices.ContainsKey(Key)) item.ItemIndices[Key] += kept.Count;
        }

        HandOver(kept, initial: false, append: false);
    }

    private bool IsCurrent(InitialLoad load) => load.Request == CurrentRequest && !load.Token.IsCancellationRequested;

    private async Task LoadInitialPage(CancellationToken token)
    {
        // Comes before CurrentRequest is read, because the reset raises the count and would
        // otherwise outdate this very load.
        Reset();
        AwaitingData = true;
        var load = _initialLoad = new InitialLoad(CurrentRequest, token);
        try
        {
            var page = await Request(StartId, DefaultPageSize, DefaultPageSize, load.Token);
            if (page is not null && IsCurrent(load)) TakeInitialPage([.. page]);
        }
        finally
        {
            // Cleared before Ended is set, since waiting callers may run on from there at once.
            // Both happen on failure too, or those callers would wait forever.
            AwaitingData = false;
            load.Ended.SetResult();
        }
    }

    private async Task<T[]?> Request(long? targetId, int takeNext, int takePrevious, CancellationToken token)
    {
        if (GetAssetListAsync(targetId, takeNext, takePrevious, _args.CategoryId, Filter, token) is not { } request) return null;

        var result = await request;
        if (!string.IsNullOrEmpty(result.ErrorMessage)) Log.Error(result.ErrorMessage);
        // An empty array is a valid page, whereas null stands for a refused or failed request.
        return result.IsSuccess ? [.. result.Models.OfType<T>()] : null;
    }

    private void TakeInitialPage(List<T> page)
    {
        Models.AddRange(page);
        // The start item counts with those after it. With 8 to keep and 18 items around index 9,
        // 18 - 9 = 9 and 9 before it both exceed 8, so one goes at each end and 16 remain.
        var start = StartId == 0 ? 0 : page.FindIndex(model => model.Id == StartId);
        TrimEnd(page, goesOn: page.Count - start > _defaultPageSize);
        TrimStart(page, goesOn: start > _defaultPageSize);
        HandOver(page, initial: true, append: true);
        NewPageInitialized?.Invoke();
    }

    private void TrimStart(List<T> page, bool goesOn)
    {
        StartOfScroll = !goesOn;
        if (!goesOn) return;

        // Models and page must lose the same item, or the positions looked up in HandOver would no
        // longer fit.
        Models.RemoveAt(0);
        page.RemoveAt(0);
    }

    private void TrimEnd(List<T> page, bool goesOn)
    {
        EndOfScroll = !goesOn;
        if (!goesOn) return;

        Models.RemoveAt(Models.Count - 1);
        page.RemoveAt(page.Count - 1);
    }

    private void HandOver(List<T> page, bool initial, bool append)
    {
        var items = CreateItemModels(page).ToArray();
        // Looked up after trimming, so the positions are those in the whole list and not in the
        // page.
        foreach (var item in items) item.ItemIndices[Key] = Models.IndexOf((T)item.RepresentedObject);
        _args.SelectorModel()?.AddItems(items, initial, append);
        OnPageLoadedEvent?.Invoke(page);
    }

    /// <summary>
    /// Compared by value in IsCurrent; a change in any one part outdates the load.
    /// </summary>
    private readonly record struct InitialRequest(int PageSize, long? StartId, int Resets);

    private sealed record InitialLoad(InitialRequest Request, CancellationToken Token)
    {
        public TaskCompletionSource Ended { get; } = new();
    }
}
