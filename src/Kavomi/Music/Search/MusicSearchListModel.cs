/*
 * Pages through the results of a search and tells the list that shows them when rows arrive, run
 * out or fail to load. SearchAsync starts a query afresh and SearchNextPageAsync adds one page at
 * a time; both the first and the later pages go through it. A subclass fetches the raw records in
 * LoadPage and turns them into row models in ProcessPage. The query, the page count and the
 * last-page flag together decide whether and what to request next, and one LatestAttempt keeps
 * requests from overlapping.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>What the search handler needs of a list model, whatever it finds.</summary>
public interface ISearchListModel
{
    /// <summary>Empty before the first search.</summary>
    string SearchQuery { get; }

    bool HasFailed { get; }

    /// <summary>Takes the place of the search before; an empty query changes nothing.</summary>
    Task SearchAsync(string? searchQuery);

    /// <summary>There is nothing to search for any more.</summary>
    void Forget();
}

/// <summary>The results of one kind of search, page by page. <typeparamref name="TRecord"/> is a hit as the server sends it.</summary>
public abstract class MusicSearchListModel<TModel, TRecord> : ISearchListModel, IPagedItems<TModel>
{
    protected const int PAGE_SIZE = 10;

    private readonly List<TModel> _models = [];
    private readonly LatestAttempt _request = new();
    /// <summary>
    /// Counts only pages that were added, and so gives the offset of the next request: after 2
    /// pages it skips 2 * 10 = 20 records. A failed page leaves it unchanged, so the next call asks
    /// for the same page again.
    /// </summary>
    private int _pagesLoaded;
    private bool _isLastPageLoaded;

    public event Action? ItemsReplaced;

    public event Action? NewPageAppended;

    public event Action? LastPageLoaded;

    public event Action? LoadingFailed;

    public IReadOnlyList<TModel> Items => _models;

    public string SearchQuery { get; private set; } = "";

    public bool AwaitingData => _request.IsUnderWay;

    public bool HasFailed { get; private set; }

    public Task SearchAsync(string? searchQuery)
    {
        if (string.IsNullOrEmpty(searchQuery)) return Task.CompletedTask;

        // The request of the former query has to end first, or AwaitingData would make
        // SearchNextPageAsync return at once.
        Cancel();
        (SearchQuery, _pagesLoaded, _isLastPageLoaded) = (searchQuery, 0, false);
        _models.Clear();
        ItemsReplaced?.Invoke();
        return SearchNextPageAsync();
    }

    public async Task SearchNextPageAsync()
    {
        if (AwaitingData || _isLastPageLoaded || SearchQuery.Length == 0) return;

        HasFailed = false;
        var token = _request.Begin();
        var result = await LoadPage(SearchQuery, PAGE_SIZE, _pagesLoaded * PAGE_SIZE, token);
        var records = result.Models ?? [];
        var models = result.IsSuccess ? await ProcessPage(records, token) : null;
        // A search that was replaced or forgotten during either await must not add its rows to the
        // new list or report a failure.
        if (token.IsCancellationRequested) return;

        // Ends the attempt before the page is added, because AddPage may call SearchNextPageAsync
        // again and AwaitingData would stop it there.
        Cancel();
        if (models is not null)
        {
            await AddPage(records.Length, models);
            return;
        }

        // A null from ProcessPage also leads here, but then the result is no error and nothing is
        // logged at this point. HasFailed is set before the event so that handlers can read it.
        if (result.IsError && _pagesLoaded > 0) Log.Error($"[{GetType().Name}] Failed to perform search # {result.ErrorMessage}");
        HasFailed = true;
        LoadingFailed?.Invoke();
    }

    public void Forget()
    {
        // The rows and the page count stay until the next SearchAsync; the empty query alone keeps
        // further pages from loading.
        Cancel();
        SearchQuery = "";
    }

    async void IPagedItems<TModel>.DownloadFirstPage() => await SearchNextPageAsync();

    async void IPagedItems<TModel>.DownloadNextPage() => await SearchNextPageAsync();

    protected abstract Task<ArrayResult<TRecord>> LoadPage(string searchQuery, int takeNext, int skip, CancellationToken token);

    /// <summary>Null when it has failed.</summary>
    protected abstract Task<TModel[]?> ProcessPage(TRecord[] page, CancellationToken token);

    /// <summary>
    /// Counts the records sent, not the models made from them: 10 records may have more behind
    /// them, while 9 or fewer end the list.
    /// </summary>
    protected virtual bool IsLastPage(int records, int models) => records < PAGE_SIZE;

    private void Cancel() => _request.Cancel();

    private async Task AddPage(int records, TModel[] models)
    {
        _pagesLoaded++;
        _isLastPageLoaded = IsLastPage(records, models.Length);
        _models.AddRange(models);
        if (models.Length > 0) NewPageAppended?.Invoke();

        // Without new rows nothing would make the list ask again.
        if (_isLastPageLoaded) LastPageLoaded?.Invoke();
        else if (models.Length == 0) await SearchNextPageAsync();
    }
}

public sealed class SongSearchListModel(IMusicRavura ravura, bool commercialOnly) : MusicSearchListModel<PlayableSongModel, SongInfo>
{
    protected override Task<ArrayResult<SongInfo>> LoadPage(string searchQuery, int takeNext, int skip, CancellationToken token) =>
        ravura.GetSongsAsync(takeNext, skip, searchQuery, commercialOnly: commercialOnly, token: token);

    protected override Task<PlayableSongModel[]?> ProcessPage(SongInfo[] page, CancellationToken token) =>
        Task.FromResult<PlayableSongModel[]?>([.. page.Select(song => new PlayableSongModel(song))]);
}

public sealed class TrendingUserSoundsSearchListModel(IMusicRavura ravura)
    : MusicSearchListModel<PlayableTrendingUserSoundModel, TrendingUserSound>
{
    protected override Task<ArrayResult<TrendingUserSound>> LoadPage(string searchQuery, int takeNext, int skip, CancellationToken token) =>
        ravura.GetTrendingUserSoundsAsync(searchQuery, takeNext, skip, token);

    protected override Task<PlayableTrendingUserSoundModel[]?> ProcessPage(TrendingUserSound[] page, CancellationToken token) =>
        Task.FromResult<PlayableTrendingUserSoundModel[]?>([.. page.Select(sound => new PlayableTrendingUserSoundModel(new(sound)))]);
}
