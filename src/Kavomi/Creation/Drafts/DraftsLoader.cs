/*
 * Loads drafts page by page for the grid. DraftsSource asks the server and filters the answer;
 * DraftsLoader gathers the items and turns each outcome into an event. The number of items held is
 * the offset of the next request, and only one request runs at a time.
 */
using Common.RavuraAdapter;
using Models;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.PublishPage;

namespace UIManaging.Pages.DraftsPage;

/// <summary>Reads the user's drafts, without the one that is being published.</summary>
public sealed class DraftsSource(ILevelService levelService, IPublishVideoHelper publishVideoHelper)
{
    private const int TAKE_NEXT_COUNT = 21;

    /// <summary>Null when the request failed.</summary>
    public async Task<Level[]?> GetPage(int skip)
    {
        var result = await levelService.GetLevelDraftsAsync(TAKE_NEXT_COUNT, skip);
        if (result is { IsSuccess: false, IsCancelled: false })
            Log.Error("Failed to download level models. Reason: " + result.ErrorMessage);

        // Read after the request, so a publishing that began meanwhile counts. Null differs from
        // every id, so nothing is filtered when nothing is being published.
        var published = publishVideoHelper.IsPublishing ? publishVideoHelper.PublishedLevelId : null;
        return result.Levels?.Where(level => level.Id != published).ToArray();
    }
}

/// <summary>The drafts that the page shows. The server pages them by count, so one may come twice.</summary>
public sealed class DraftsLoader(DraftsSource source, Action<BaseLevelItemArgs> onClick) : IPagedItems<BaseLevelItemArgs>
{
    private readonly List<BaseLevelItemArgs> _items = [];
    /// <summary>
    /// Lets a request see whether drafts were removed while it was waiting.
    /// </summary>
    private int _removals;

    public event Action? NewPageAppended;
    public event Action? LastPageLoaded;
    public event Action? LoadingFailed;
    public event Action? ItemsReplaced;

    public IReadOnlyList<BaseLevelItemArgs> Items => _items;

    public bool AwaitingData { get; private set; }

    public void Add(IEnumerable<Level> drafts)
    {
        // The filter runs lazily, between the additions, so a draft that comes twice in the same
        // batch is also added once.
        foreach (var draft in drafts.Where(draft => !_items.Exists(item => item.Level!.Id == draft.Id)))
            _items.Add(new LevelDraftPreviewItemArgs(draft, onClick));
    }

    public void Remove(IReadOnlyCollection<long> levelIds)
    {
        _removals++;
        _items.RemoveAll(item => levelIds.Contains(item.Level!.Id));
        ItemsReplaced?.Invoke();
        // An empty grid cannot be scrolled to ask for more. If a request is already running, this
        // call returns at once and the changed count makes that one ask again.
        if (_items.Count == 0) DownloadNextPage();
    }

    public void DownloadFirstPage() => DownloadNextPage();

    public async void DownloadNextPage()
    {
        if (AwaitingData) return;

        AwaitingData = true;
        var removals = _removals;
        // With 21 items held and 2 removed, the next request skips 19, as the server's list has
        // become shorter too.
        var page = await source.GetPage(_items.Count);
        // Reset before the outcome is handled, or the repeated call below would be turned away.
        AwaitingData = false;
        if (removals != _removals) DownloadNextPage(); // the answer may hold deleted drafts, or skip others
        else if (page is null) LoadingFailed?.Invoke();
        else Append(page);
    }

    private void Append(Level[] page)
    {
        // A page that adds nothing new, be it empty or all known, counts as the end.
        var count = _items.Count;
        Add(page);
        (_items.Count > count ? NewPageAppended : LastPageLoaded)?.Invoke();
    }
}
