using Extensions;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>Loads entities page by page: each request names the one at the edge of what is there already.</summary>
public abstract class GenericPaginationLoader<TModel> : IPagedItems<TModel> where TModel : IEntity
{
    private const int MOST_LOST_ANCHORS = 3;

    private readonly LatestAttempt _loading = new();

    /// <summary>So many of the last items have left the server's list since they came.</summary>
    private int _lostAnchors;

    public event Action? NewPageAppended;
    public event Action? NewPagePrepended;
    public event Action? LastPageLoaded;
    public event Action? LoadingFailed;
    public event Action? ItemsReplaced;

    /// <summary>The same list for the life of the loader.</summary>
    public List<TModel> Models { get; } = [];

    public bool AwaitingData { get; protected set; }

    IReadOnlyList<TModel> IPagedItems<TModel>.Items => Models;

    /// <summary>Where the next page begins; null means the start of the list.</summary>
    protected virtual long? LastLoadedItemId => Anchor?.Id;

    /// <summary>The last item that the server still knows of.</summary>
    protected TModel? Anchor => Models.Count > _lostAnchors ? Models[^(1 + _lostAnchors)] : default;

    protected virtual long? FirstLoadedItemId => Models.Count > 0 ? Models[0].Id : null;

    /// <summary>Where newer items are put; behind those that are pinned.</summary>
    protected virtual int PrependDataIndex => 0;

    protected abstract int DefaultPageSize { get; }

    /// <summary>The last item comes back as the first of the next page.</summary>
    protected int PageSize => Models.Count == 0 ? DefaultPageSize : DefaultPageSize + 1;

    public virtual void DownloadNextPage()
    {
        if (!AwaitingData) Load(token => DownloadModelsInternal(LastLoadedItemId, PageSize, 0, token), Append);
    }

    public void DownloadFirstPage()
    {
        if (Models.Count == 0) DownloadNextPage();
        else Load(token => DownloadModelsInternal(FirstLoadedItemId, 0, DefaultPageSize, token), Prepend);
    }

    /// <summary>Forgets everything; what is still on its way counts no more.</summary>
    public virtual void Reset()
    {
        _loading.Cancel();
        (AwaitingData, _lostAnchors) = (false, 0);
        Models.Clear();
        ItemsReplaced?.Invoke();
    }

    /// <summary>
    /// Brings up to so many items from the target on, itself included, or up to so many before it. Without a target it begins at the
    /// start. Null means that the request failed.
    /// </summary>
    protected abstract Task<TModel[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default);

    /// <summary>By which an item that comes twice is recognized.</summary>
    protected virtual object KeyOf(TModel model) => model.Id;

    protected virtual void OnNextPageLoaded(TModel[] page) { }

    protected virtual void OnFirstPageLoaded(TModel[] page) { }

    protected void InvokeNewPageAppended() => NewPageAppended?.Invoke();

    protected void InvokeLastPageLoaded() => LastPageLoaded?.Invoke();

    protected void InvokeLoadingFailed() => LoadingFailed?.Invoke();

    private void Append(TModel[] page)
    {
        var known = Models.Select(KeyOf).ToHashSet();
        TModel[] added = [.. page.Where(model => known.Add(KeyOf(model)))];
        if (added.Length == 0 && IsAnchorLost(page))
        {
            _lostAnchors++;
            DownloadNextPage();
            return;
        }

        _lostAnchors = 0;
        if (added.Length == 0)
        {
            InvokeLastPageLoaded();
            return;
        }

        Models.AddRange(added);
        OnNextPageLoaded(added);
        InvokeNewPageAppended();
    }

    /// <summary>For an item that it doesn't find the server begins its list anew.</summary>
    private bool IsAnchorLost(TModel[] page) =>
        page.Length > 0 && _lostAnchors < Math.Min(MOST_LOST_ANCHORS, Models.Count - 1) && !Array.Exists(page, model => model.Id == Anchor!.Id);

    private void Prepend(TModel[] page)
    {
        if (page.Length == 0) return;

        if (Models.Count > 0) page = [.. page.Where(model => model.Id != Models[0].Id)];
        Models.InsertRange(Math.Min(PrependDataIndex, Models.Count), page);
        OnFirstPageLoaded(page);
        NewPagePrepended?.Invoke();
    }

    /// <summary>An answer counts only while no newer load and no reset has come in between.</summary>
    private async void Load(Func<CancellationToken, Task<TModel[]?>> download, Action<TModel[]> take)
    {
        var token = _loading.Begin();
        AwaitingData = true;
        TModel[]? page = null;
        try
        {
            page = await download(token);
        }
        finally
        {
            if (!token.IsCancellationRequested)
            {
                AwaitingData = false;
                if (page is null) InvokeLoadingFailed();
                else take(page);
            }
        }
    }
}
