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

    /// <summary>The same list for the life of the loader.</summary>
    public List<TModel> Models { get; } = [];

    public bool AwaitingData => _cancellationTokenSource is not null;

    IReadOnlyList<TModel> IPagedItems<TModel>.Items => Models;

    protected abstract int DefaultPageSize { get; }

    /// <summary>The last item comes back as the first of the next page.</summary>
    private int PageSize => Models.Count == 0 ? DefaultPageSize : DefaultPageSize + 1;

    public virtual async void DownloadNextPage()
    {
        if (AwaitingData) return;

        var page = await Load((target, token) => DownloadModelsInternal(target, PageSize, 0, token), Models.LastOrDefault());
        if (page is null) return;

        if (Models.Count > 0) page = [.. page.Skip(1)];
        if (page.Length == 0)
        {
            LastPageLoaded?.Invoke();
            return;
        }

        Models.AddRange(page);
        OnNextPageLoaded(page);
        NewPageAppended?.Invoke();
    }

    public async void DownloadFirstPage()
    {
        if (Models.Count == 0)
        {
            DownloadNextPage();
            return;
        }

        var page = await Load((target, token) => DownloadModelsInternal(target, 0, DefaultPageSize, token), Models[0]);
        if (page is not { Length: > 0 }) return;

        page = [.. page.Where(model => model.Id != Models[0].Id)];
        Models.InsertRange(0, page);
        OnFirstPageLoaded(page);
        NewPagePrepended?.Invoke();
    }

    /// <summary>Forgets everything; what is still on its way counts no more.</summary>
    public virtual void Reset()
    {
        _cancellationTokenSource.CancelAndDispose();
        _cancellationTokenSource = null;
        Models.Clear();
    }

    /// <summary>
    /// Brings up to so many items from the target on, itself included, or up to so many before it. Without a target it begins at the
    /// start. Null means that the request failed.
    /// </summary>
    protected abstract Task<TModel[]?> DownloadModelsInternal(long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default);

    protected virtual void OnNextPageLoaded(TModel[] page) { }

    protected virtual void OnFirstPageLoaded(TModel[] page) { }

    /// <summary>Null also when a newer load or a reset has come in between.</summary>
    private async Task<TModel[]?> Load(Func<long?, CancellationToken, Task<TModel[]?>> download, TModel? target)
    {
        _cancellationTokenSource.CancelAndDispose();
        var loading = _cancellationTokenSource = new CancellationTokenSource();
        TModel[]? page = null;
        try
        {
            page = await download(target?.Id, loading.Token);
        }
        finally
        {
            if (_cancellationTokenSource != loading) page = null;
            else
            {
                _cancellationTokenSource = null;
                if (page is null) LoadingFailed?.Invoke();
            }
        }

        return page;
    }
}
