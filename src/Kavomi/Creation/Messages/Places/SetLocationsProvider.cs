/*
 * Serves set locations in pages of 20, from a cache first and from the server for what the cache
 * lacks. GetFirstPage only rewinds the page index, so pages already loaded come back without a
 * request. AwaitingData makes callers wait for a running load before they read the cache.
 */
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Pages through the set locations that a video message can have. What has come stays for the life of the app.</summary>
public sealed class SetLocationsProvider(IClientServerRavura ravura)
{
    private const int PAGE_SIZE = 20;
    private const int RACE_ID = 1;
    private const int POLL_INTERVAL_MS = 25;

    private readonly List<SetLocationFullInfo> _cache = [];
    private int _currentPageIndex;

    public bool AwaitingData { get; set; }

    public Task<SetLocationFullInfo[]> GetFirstPage()
    {
        _currentPageIndex = 0;
        return GetNextPage();
    }

    public async Task<SetLocationFullInfo[]> GetNextPage()
    {
        while (AwaitingData) await Task.Delay(POLL_INTERVAL_MS);

        var known = _cache.Skip(_currentPageIndex * PAGE_SIZE).Take(PAGE_SIZE).ToArray();
        // With 30 places cached, the second page finds 10 known and asks the server for the other
        // 10.
        var page = known.Length == PAGE_SIZE ? known : [.. known, .. await LoadMore(PAGE_SIZE - known.Length)];
        _currentPageIndex++;
        return page;
    }

    private async Task<SetLocationFullInfo[]> LoadMore(int count)
    {
        AwaitingData = true;
        try
        {
            var anchor = _cache.LastOrDefault()?.Id;
            var result = await ravura.GetVideoMessageSetLocationListAsync(anchor, count, 0, RACE_ID);
            // A failed request looks like an empty page to the caller and leaves the cache as it
            // was.
            if (!result.IsSuccess) return [];

            // The anchor is already cached, so it is dropped if the answer repeats it.
            SetLocationFullInfo[] more = [.. result.Models.Where(place => place.Id != anchor)];
            _cache.AddRange(more);
            return more;
        }
        finally
        {
            AwaitingData = false;
        }
    }
}
