using Extensions;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>Loads entities page by page: each request names the one at the edge of what is there already.</summary>
public abstract class GenericPaginationLoader<TModel> : IPagedItems<TModel> where TModel : IEntity
{
    private CancellationTokenSource? _cancellationTokenSource;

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
    protected virtual long? LastLoadedItemId => Models.Count > 0 ? Models[^1].Id : null;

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
        _cancellationTokenSource.CancelAndDispose();
        _cancellationTokenSource = null;
        AwaitingData = false;
        Models.Clear();
        ItemsReplaced?.Invoke();
    }

    /// <summary>
    /// Brings up to so many items from the target on, itself included, or up to so many before it. Without a target it begins at the
    /// start. Null means that the request failed.
    /// </summary>
    protected abstract Task<TModel[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default);

    protected virtual void OnNextPageLoaded(TModel[] page) { }

    protected virtual void OnFirstPageLoaded(TModel[] page) { }

    protected void InvokeNewPageAppended() => NewPageAppended?.Invoke();

    protected void InvokeLastPageLoaded() => LastPageLoaded?.Invoke();

    protected void InvokeLoadingFailed() => LoadingFailed?.Invoke();

    private void Append(TModel[] page)
    {
        if (Models.Count > 0) page = [.. page.Skip(1)];
        if (page.Length == 0)
        {
            InvokeLastPageLoaded();
            return;
        }

        Models.AddRange(page);
        OnNextPageLoaded(page);
        InvokeNewPageAppended();
    }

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
        _cancellationTokenSource.CancelAndDispose();
        var loading = _cancellationTokenSource = new CancellationTokenSource();
        AwaitingData = true;
        TModel[]? page = null;
        try
        {
            page = await download(loading.Token);
        }
        finally
        {
            if (_cancellationTokenSource == loading)
            {
                (_cancellationTokenSource, AwaitingData) = (null, false);
                if (page is null) InvokeLoadingFailed();
                else take(page);
            }
        }
    }
}
