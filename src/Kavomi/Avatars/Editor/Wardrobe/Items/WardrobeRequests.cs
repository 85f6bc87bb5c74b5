/*
 * Answers requests for general and owned wardrobe pages from three places in turn: the response
 * cache, an equal request that is still running, and the service. The two public list methods only
 * build the filter and the download call; GetWardrobes does the shared work. CancelRunningRequests
 * ends the current round of requests and renews Token, which callers keep and check after their
 * awaits.
 */
using Extensions;
using Filtering;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Fetches pages of wardrobe items. A page that is known or under way is not asked for again.</summary>
public sealed class WardrobeRequests(IWardrobeService ravura, WardrobesResponsesCache cache)
{
    /// <summary>
    /// The filter is built anew for each call, so joining a running request depends on filters
    /// comparing by content.
    /// </summary>
    private readonly Dictionary<IWardrobeFilter, Task<ArrayResult<WardrobeShortInfo>>> _runningRequests = [];
    private readonly LatestAttempt _listing = new();

    /// <summary>Cancelled together with the requests that run now.</summary>
    public CancellationToken Token { get; private set; }

    public Task<ArrayResult<WardrobeShortInfo>> GetWardrobeList(
        WardrobeListKey key, long? startId, int take, long? taskId, FilteringSetting filtering)
    {
        var filter = new WardrobeFilter
        {
            Target = startId,
            TakeNext = take,
            WardrobeCategoryId = key.CategoryId,
            WardrobeSubCategoryId = key.SubCategoryId,
            ThemeCollectionId = key.ThemeCollectionId,
            GenderId = key.GenderId,
            TaskId = taskId,
            Sorting = filtering.Sorting,
            PriceFilter = filtering.AssetPriceFilter,
        };
        return GetWardrobes(RequestType.General, filter, token => ravura.GetWardrobeList(filter, token));
    }

    public Task<ArrayResult<WardrobeShortInfo>> GetMyWardrobeList(WardrobeListKey key, long? startId, int takeNext, int takePrevious)
    {
        var filter = new MyWardrobeFilterModel
        {
            Target = startId,
            TakeNext = takeNext,
            TakePrevious = takePrevious,
            WardrobeCategoryId = key.CategoryId,
            WardrobeSubCategoryId = key.SubCategoryId,
            ThemeCollectionId = key.ThemeCollectionId,
            GenderId = key.GenderId,
        };
        return GetWardrobes(RequestType.My, filter, token => ravura.GetMyWardrobeList(filter, token));
    }

    public void CancelRunningRequests()
    {
        // Forgets the running tasks, so that the same filter afterwards starts a new download
        // instead of joining a cancelled one.
        _runningRequests.Clear();
        Token = _listing.Begin();
    }

    private async Task<ArrayResult<WardrobeShortInfo>> GetWardrobes(
        RequestType requestType, IWardrobeFilter filter, Func<CancellationToken, Task<ArrayResult<WardrobeShortInfo>>> download)
    {
        if (cache.TryGetFromCache(requestType, filter, out var known)) return known;
        if (_runningRequests.TryGetValue(filter, out var running)) return await running;

        var token = Token;
        try
        {
            var result = await (_runningRequests[filter] = download(token));
            // Only successes are kept, so a failed page is asked for again next time. A page that
            // succeeds in spite of cancellation is kept too.
            if (result.IsSuccess) cache.AddResponse(requestType, filter, result);
            return result;
        }
        finally
        {
            // After a cancellation the dictionary has already been emptied, and an entry under
            // this filter may belong to a newer request.
            if (!token.IsCancellationRequested) _runningRequests.Remove(filter);
        }
    }
}
