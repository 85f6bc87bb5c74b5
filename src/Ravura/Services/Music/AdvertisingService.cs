/*
 * Fetches one page of promoted songs with a single list request to an address that the asset base
 * class builds; the paging lives in the query, so take 10 with skip 20 asks for songs 21 to 30.
 */
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Services.Advertising;

/// <summary>The songs that are shown first when music is chosen.</summary>
public interface IAdvertisingService
{
    Task<ArrayResult<PromotedSong>> GetPromotedSongs(int take, int skip, CancellationToken token = default);
}

public sealed class AdvertisingService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : AssetServiceBase(host, requestHelper, serializer), IAdvertisingService
{
    public Task<ArrayResult<PromotedSong>> GetPromotedSongs(int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<PromotedSong>(BuildUrl($"promoted-song?take={take}&skip={skip}"), token);
}
