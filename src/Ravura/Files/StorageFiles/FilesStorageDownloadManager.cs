using Engine;
using Ravura.Authorization;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// Brings pictures that the backend keeps under a name of its own. Only the server knows the current version of each, so it is
/// asked every time; the picture itself travels once.
/// </summary>
internal sealed class FilesStorageDownloadManager(
    IHostProvider hostProvider, IRequestHelper requestHelper, ISerializer serializer, StorageFileCache storageFileCache)
{
    private const string END_POINT = "StorageFile";

    private readonly Dictionary<StorageFileInfo, Task<Result<Picture>>> _runningRequests = [];

    public async Task<Result<Texture>> DownloadImageAsync(string key, bool cache, CancellationToken token)
    {
        var latest = await GetLatestFileVersion(key, token);
        if (latest.IsError) return Result<Texture>.Error(latest.ErrorMessage);

        var file = latest.Model;
        if (storageFileCache.HasInCache(file))
        {
            if (await Pictures.DecodeAsync(await storageFileCache.GetRawDataAsync(file, token)) is { } known) return Result<Texture>.Success(known);

            storageFileCache.DeleteAllVersions(key);
        }

        var download = await DownloadOnce(file, cache, token);
        return download.IsError
            ? Result<Texture>.Error(download.ErrorMessage)
            : Result<Texture>.Success(await download.Model.TakeAsync());
    }

    /// <summary>Sees to it that the current version is on this device.</summary>
    public async Task<Result> FetchImageAsync(string key, CancellationToken token)
    {
        var latest = await GetLatestFileVersion(key, token);
        if (latest.IsError || storageFileCache.HasInCache(latest.Model)) return latest;

        var download = await DownloadOnce(latest.Model, cache: true, token);
        if (!download.IsSuccess || storageFileCache.HasInCache(latest.Model)) return download;

        var reason = download.Model.CanBeShown ? "The picture cannot be stored" : "The server sent no picture";
        return new ErrorResult($"{reason}. File key: {key}");
    }

    public bool HasImageCached(string key) => storageFileCache.HasInCache(key);

    /// <summary>Whatever version is on this device, without asking the server.</summary>
    public Result<Texture> GetImageFromCache(string key)
    {
        if (HasImageCached(key))
        {
            if (Pictures.Decode(storageFileCache.GetImageBytesFromCache(key)) is { } picture) return Result<Texture>.Success(picture);

            storageFileCache.DeleteAllVersions(key);
        }
        return Result<Texture>.Error("Requested file is not cached. File key: " + key);
    }

    private async Task<Result<StorageFileInfo>> GetLatestFileVersion(string key, CancellationToken token)
    {
        var url = Extensions.CombineUrls(hostProvider.ClientServerHost, END_POINT);
        var request = requestHelper.CreateRequest(url, HttpMethod.Post, addToken: true, protobuf: false);
        request.AddJsonContent(serializer.SerializeToJson(new { Key = key }));
        request.MayFindNothing = true;
        var response = await request.SendAsync(token);
        return response.IsSuccess
            ? Result<StorageFileInfo>.Success(serializer.DeserializeJson<StorageFileInfo>(response.DataAsText) with { Key = key })
            : Result<StorageFileInfo>.Error(response.DataAsText);
    }

    /// <summary>All who want the same version at the same time share one download, which goes on when one of them gives up.</summary>
    private async Task<Result<Picture>> DownloadOnce(StorageFileInfo file, bool cache, CancellationToken token)
    {
        Task<Result<Picture>>? download;
        bool isShared;
        lock (_runningRequests)
        {
            isShared = _runningRequests.TryGetValue(file, out download);
            if (!isShared) _runningRequests.Add(file, download = DownloadAsync(file));
        }

        try
        {
            var result = await download!.WaitAsync(token);
            if (cache && result is { IsSuccess: true, Model.CanBeShown: true }) await TryToKeepAsync(file, result.Model.Data);
            return result;
        }
        finally
        {
            // Only now will others find the picture in the cache.
            if (!isShared)
                lock (_runningRequests) _runningRequests.Remove(file);
        }
    }

    /// <summary>A picture that doesn't fit onto the disk can be shown all the same.</summary>
    private async Task TryToKeepAsync(StorageFileInfo file, byte[] picture)
    {
        try
        {
            await storageFileCache.SaveToCacheAsync(file, picture);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("A downloaded picture cannot be cached: " + e.Message);
        }
    }

    private async Task<Result<Picture>> DownloadAsync(StorageFileInfo file)
    {
        try
        {
            var url = Extensions.CombineUrls(hostProvider.AssetSeverHost, $"Cdn/StorageFile/{file.Version}/{file.Key}");
            var response = await requestHelper.CreateRequest(url, HttpMethod.Get, addToken: true, protobuf: false).SendAsync();
            return response.IsSuccess
                ? Result<Picture>.Success(new Picture(response.Data, await Pictures.DecodeAsync(response.Data)))
                : Result<Picture>.Error(response.DataAsText);
        }
        catch (Exception e)
        {
            return Result<Picture>.Error(e.Message);
        }
    }

    /// <summary>What the server sent, and what could be made of it.</summary>
    private sealed class Picture(byte[] data, Texture? texture)
    {
        private Texture? _texture = texture;

        public byte[] Data => data;

        public bool CanBeShown { get; } = texture is not null;

        /// <summary>Each gets a texture of his own, since every view destroys the one that it shows.</summary>
        public async Task<Texture> TakeAsync() =>
            Interlocked.Exchange(ref _texture, null) ?? await Pictures.DecodeAsync(data) ?? new Texture(1, 1);
    }
}
