/*
 * Searches licensed tracks with a single request to the backend, which gets the search text and
 * the paging in the query.
 */
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Services._7Digital.Models;

namespace Ravura.ClientServer.Assets;

/// <summary>Licensed tracks by the backend's own search.</summary>
public interface IExternalTrackSearchService
{
    Task<ArrayResult<TrackInfo>> SearchExternalTracks(string? searchQuery, int takeNext, int skip, CancellationToken token = default);
}

public sealed class ExternalTrackSearchService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IExternalTrackSearchService
{
    /// <summary>
    /// A null query is sent as an empty one. Escaping keeps "rock &amp; roll" whole as
    /// "rock%20%26%20roll", where a bare &amp; would end the value of q.
    /// </summary>
    public Task<ArrayResult<TrackInfo>> SearchExternalTracks(
        string? searchQuery, int takeNext, int skip, CancellationToken token = default) =>
        SendRequestForListModels<TrackInfo>(
            ConcatUrl(Host, $"music/search?q={Uri.EscapeDataString(searchQuery ?? "")}&take={takeNext}&skip={skip}"), token);
}
