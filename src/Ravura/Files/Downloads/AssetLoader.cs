using System.Collections.Concurrent;
using System.Net;
using Engine;
using Ravura.Http;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// Brings one file to the caller: from where it was changed on this device, from the cache when it is there and whole, else
/// from the server.
/// </summary>
internal sealed class AssetLoader(
    AssetsCache cache, AssetReaderProvider assetReaderProvider, IRequestHelper requestHelper, AssetUrlProvider assetUrlProvider)
{
    /// <summary>How often a server that is in trouble is asked.</summary>
    private const int RETRY_COUNT = 3;

    /// <summary>More at once would share the line so thinly that some seem to stand still.</summary>
    private const int PARALLEL_DOWNLOADS_LIMIT = 50;

    private readonly SemaphoreSlim _places = new(PARALLEL_DOWNLOADS_LIMIT);
    private readonly ConcurrentDictionary<string, Task> _beingCached = new();

    public async Task<FileResult> LoadAsync(DownloadReq req, CancellationToken token)
    {
        var (model, file) = (req.Model, req.FileInfo);

        // After a failed save the server knows no such model, whatever it has got of its files.
        var isLeftFromSave = file.State is FileState.Uploading or FileState.PreUploaded && File.Exists(file.FilePath);
        if (file.State == FileState.ModifiedLocally || isLeftFromSave) return await ReadLocalModifiedFile(req, token);

        await cache.Clearing;
        var path = cache.GetFilePath(model.GetType(), model.Id, file);
        if (_beingCached.TryGetValue(path, out var caching)) await caching;
        if (cache.GetFileData(model, file) is { } cached)
        {
            cached.LastUsedDateUTC = DateTime.UtcNow;
            var result = await ReadFileFromCache(req, cached, path, token);
            if (!result.IsError) return result;

            Log.Warning("Failed to read from cache: " + path);
        }

        var url = assetUrlProvider.GetUrl(model, file);
        return req.IsForDisk ? await FetchAsync(req, url, path, token) : await DownloadAndProvideAsset(req, url, path, token);
    }

    private async Task<FileResult> ReadLocalModifiedFile(DownloadReq req, CancellationToken token)
    {
        var path = req.FileInfo.FilePath;
        if (string.IsNullOrEmpty(path)) return req.Failed("Modified file must have path to modified file");
        if (req.IsForDisk) return req.Stored(path);

        return req.Loaded(await GetReader(Path.GetExtension(path)).Read(path, token), path);
    }

    private async Task<FileResult> ReadFileFromCache(DownloadReq req, FileData cached, string path, CancellationToken token)
    {
        if (req.IsForDisk) return File.Exists(path) ? req.Stored(path) : req.Failed("The file is gone");

        return await cache.GetFile(cached, req.FileInfo.Extension, req.StreamingType, token);
    }

    /// <summary>Writes the file into the cache as it arrives, however large it is.</summary>
    private async Task<FileResult> FetchAsync(DownloadReq req, string url, string path, CancellationToken token)
    {
        await cache.StoreAsync(req.Model.GetType(), req.Model.Id, req.FileInfo, async incoming =>
        {
            await using var target = File.Create(incoming);
            var response = await AskAsync(url, target, token);
            if (!response.IsSuccess) throw new HttpRequestException(StatusOf(response), inner: null, (HttpStatusCode)response.StatusCode);
        });
        return req.Stored(path);
    }

    private async Task<FileResult> DownloadAndProvideAsset(DownloadReq req, string url, string path, CancellationToken token)
    {
        if (req.FileInfo.Extension == FileExtension.Null) return req.Failed("File extension must not be null");

        var reader = GetReader(req.FileInfo.Extension.ToExtensionString());
        var response = await AskAsync(url, target: null, token);
        if (!response.IsSuccess)
            return req.Failed(response.Data is [] ? StatusOf(response) : response.DataAsText, isLineDown: response.StatusCode >= 500);

        try
        {
            var content = await reader.Decode(path, response.Data, token);
            if (req.CacheFile) ExecuteAssetCachingInBackground(req, path, response.Data);
            return req.Loaded(content, path);
        }
        catch (InvalidDataException) when (req.FileInfo.Extension is FileExtension.Png or FileExtension.Jpg or FileExtension.Jpeg)
        {
            // Callers show whatever picture came. It is not kept, so the next one who asks may see it.
            return req.Loaded(new Texture(1, 1), path);
        }
    }

    /// <summary>The caller does not wait for it, but whoever asks next does, and finds the file in the cache.</summary>
    private void ExecuteAssetCachingInBackground(DownloadReq req, string path, byte[] bytes) => _beingCached[path] = Task.Run(async () =>
    {
        try
        {
            await cache.StoreAsync(req.Model.GetType(), req.Model.Id, req.FileInfo, incoming => File.WriteAllBytesAsync(incoming, bytes));
        }
        catch (Exception e)
        {
            Log.Warning("A downloaded file cannot be cached: " + e.Message);
        }
        finally
        {
            _beingCached.TryRemove(path, out _);
        }
    });

    private async Task<HttpResponse> AskAsync(string url, Stream? target, CancellationToken token)
    {
        await _places.WaitAsync(token);
        try
        {
            for (var attempt = 1; ; attempt++)
            {
                var request = requestHelper.CreateRequest(url, HttpMethod.Get, addToken: true, protobuf: false);
                request.AnswerTarget = target;
                var response = await request.SendAsync(token);
                if (response.StatusCode < 500 || attempt == RETRY_COUNT) return response;
            }
        }
        finally
        {
            _places.Release();
        }
    }

    private static string StatusOf(HttpResponse response) => $"{response.StatusCode} {response.Message}";

    private AssetReader GetReader(string extension) =>
        assetReaderProvider.GetReader(extension) ?? throw new InvalidOperationException("Can't read file with extension: " + extension);
}
