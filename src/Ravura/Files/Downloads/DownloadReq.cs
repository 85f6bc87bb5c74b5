using System.Net;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>One file of one entity, and what is to be done with it.</summary>
/// <param name="PrefetchOnly">Brings the file into the cache, and does not load it.</param>
/// <param name="CacheFile">Keeps a file that had to be downloaded.</param>
internal sealed record DownloadReq(
    IFilesAttachedEntity Model, FileInfo FileInfo, bool PrefetchOnly, StreamingType? StreamingType, bool CacheFile)
{
    /// <summary>The caller wants to find the file on disk, and will read it by himself.</summary>
    public bool IsForDisk => PrefetchOnly || StreamingType == Results.StreamingType.FromDisk;

    public FileResult Stored(string path) =>
        PrefetchOnly ? new FetchResult(path, StreamingType) : new GetAssetResult(null!, path, StreamingType, null);

    public FileResult Loaded(object content, string path) => new GetAssetResult(content, path, StreamingType, content as byte[]);

    public FileResult Failed(string reason, bool isLineDown = false) =>
        PrefetchOnly ? new FetchResult(reason) { IsLineDown = isLineDown } : new GetAssetResult(reason) { IsLineDown = isLineDown };

    public FileResult Failed(Exception reason) => Failed(
        reason.Message,
        reason is TimeoutException or HttpIOException or HttpRequestException { StatusCode: null or >= HttpStatusCode.InternalServerError });

    public FileResult Cancelled() => PrefetchOnly ? new CanceledFetchResult() : new CanceledGetAssetResult();
}
