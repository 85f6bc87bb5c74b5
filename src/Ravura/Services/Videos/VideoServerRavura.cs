/*
 * Reads single videos, their addresses and their sharing data, and holds the helpers on which the
 * other requests of this client rest. BuildUrl makes full addresses, while GetEntityAsync and
 * GetEntitiesAsync send a request and repack the answer into the result types that callers expect.
 * These two do not touch known, so whoever reads videos through them must note the time first and
 * call known.Update afterwards, as GetVideoAsync does. The constructor's known, lostUploads and
 * clock are shared by the whole class.
 */
using System.Globalization;
using Ravura.Http;
using Ravura.Models.VideoServer;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.VideoServer;

/// <summary>The client of the video server, parted into files by what is asked of it.</summary>
public sealed partial class VideoServerRavura(
    string hostUrl, IRequestHelper requestHelper, ISerializer serializer, KnownVideos known, LostUploads lostUploads, TimeProvider clock)
    : ServiceBase(hostUrl, requestHelper, serializer), IVideoServer
{
    public async Task<SingleEntityResult<Video>> GetVideoAsync(long videoId, CancellationToken token = default)
    {
        // Taken before the request, so that a change made while the answer is under way is later
        // than this time.
        var askedAt = known.Now;
        var answer = await GetEntityAsync<Video>($"video/{videoId}", token);
        return answer.IsSuccess ? new SingleEntityResult<Video>(known.Update(answer.ResultObject, askedAt)) : answer;
    }

    public async Task<VideoIdResult> GetNewestFeedVideoIdAsync(CancellationToken token = default)
    {
        var response = await SendAsync(HttpMethod.Get, BuildUrl("video/feed/newestId"), token: token);
        // The body is a bare number, read the same way whatever the culture of the device. A
        // success with any other text throws instead of giving an error result.
        return response.IsSuccess
            ? new VideoIdResult(long.Parse(response.DataAsText, CultureInfo.InvariantCulture))
            : new VideoIdResult(response.DataAsText);
    }

    public Task<VideoUrlResult> GetSharingUlr(long videoId, CancellationToken token = default) =>
        GetVideoUrlAsync($"video/{videoId}/player-url", token);

    /// <summary>The file has an address once the server has processed it; who publishes a video asks until then.</summary>
    public Task<VideoUrlResult> GetVideoFileUlr(long videoId, CancellationToken token = default) =>
        GetVideoUrlAsync($"video/{videoId}/file-url", token, mayBeMissing: true);

    public Task<Result<VideoShareInfo>> GetVideoShareInfo(string videoGuid, CancellationToken token = default) =>
        SendRequestForSingleModel<VideoShareInfo>(BuildUrl("video/watch/" + Uri.EscapeDataString(videoGuid)), token, useProtobuf: false);

    public Task<Result<VideoSharingInfo>> GetVideoSharingInfo(long videoId, CancellationToken token = default) =>
        SendRequestForSingleModel<VideoSharingInfo>(BuildUrl($"video/{videoId}/sharing-info"), token, useProtobuf: false);

    public Task<EntitiesResult<TransformationStyle>> GetVideoAiTransformationStyles() =>
        GetEntitiesAsync<TransformationStyle>("style-transformation/style");

    private async Task<VideoUrlResult> GetVideoUrlAsync(string path, CancellationToken token, bool mayBeMissing = false)
    {
        var request = RequestHelper.CreateRequest(BuildUrl(path), HttpMethod.Get, addToken: true, protobuf: false);
        // Must be set before sending. It does not alter the result: a missing file still comes
        // back as an Error with its status, by which a caller who keeps asking can tell it from
        // other failures.
        request.MayFindNothing = mayBeMissing;
        var response = await request.SendAsync(token);
        return response.IsSuccess
            ? VideoUrlResult.Success(response.DataAsText)
            : VideoUrlResult.Error(response.DataAsText, response.StatusCode);
    }

    private async Task<SingleEntityResult<T>> GetEntityAsync<T>(string path, CancellationToken token = default)
    {
        var answer = await SendRequestForSingleModel<T>(BuildUrl(path), token);
        return answer.IsSuccess
            ? new SingleEntityResult<T>(answer.Model)
            : new SingleEntityResult<T>(answer.ErrorMessage, answer.HttpStatusCode);
    }

    /// <summary>
    /// Takes a path relative to the host, query included, and headers only where a list needs them.
    /// A failure carries the error text and the status but no models.
    /// </summary>
    private async Task<EntitiesResult<T>> GetEntitiesAsync<T>(
        string path, CancellationToken token = default, IDictionary<string, string>? headers = null)
    {
        var answer = await SendRequestForListModels<T>(BuildUrl(path), token, headers: headers);
        return answer.IsSuccess
            ? new EntitiesResult<T>(answer.Models)
            : new EntitiesResult<T>(answer.ErrorMessage, answer.HttpStatusCode);
    }

    /// <summary>
    /// Paths arrive with their query attached, so text values in them have to be escaped
    /// beforehand; a slash in a key would otherwise look like part of the path.
    /// </summary>
    private string BuildUrl(string path) => ConcatUrl(Host, path).FixUrlSlashes();
}
