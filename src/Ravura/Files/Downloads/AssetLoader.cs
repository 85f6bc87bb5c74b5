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

    public async Task<FileResult> LoadAsync(DownloadReq req, CancellationToken token)
    {
        var (model, file) = (req.Model, req.FileInfo);
        if (file.State == FileState.ModifiedLocally) return await ReadLocalModifiedFile(req, token);

        if (cache.GetFileData(model, file) is { } cached)
        {
            var result = await ReadFileFromCache(req, cached, token);
            if (!result.IsError) return result;

            Log.Warning("Failed to read from cache: " + cache.GetCachedFileFullPath(cached));
        }

        var url = assetUrlProvider.GetUrl(model, file);
        var path = cache.GetFilePath(model.GetType(), model.Id, file);
        return req.IsForDisk ? await FetchAsync(req, url, path, token) : await DownloadAndProvideAsset(req, url, path, token);
    }

    private async Task<FileResult> ReadLocalModifiedFile(DownloadReq req, CancellationToken token)
    {
        var path = req.FileInfo.FilePath;
        if (string.IsNullOrEmpty(path)) return req.Failed("Modified file must have path to modified file");
        if (req.IsForDisk) return req.Stored(path);

        return req.Loaded(await GetReader(Path.GetExtension(path)).Read(path, token), path);
    }

    private async Task<FileResult> ReadFileFromCache(DownloadReq req, FileData cached, CancellationToken token)
    {
        if (!req.IsForDisk) return await cache.GetFile(cached, req.FileInfo.Extension, req.StreamingType, token);

        var path = cache.GetCachedFileFullPath(cached);
        return File.Exists(path) ? req.Stored(path) : req.Failed("The file is gone");
    }

    /// <summary>Writes the file into the cache as it arrives, however large it is.</summary>
    private async Task<FileResult> FetchAsync(DownloadReq req, string url, string path, CancellationToken token)
    {
        await cache.StoreAsync(req.Model.GetType(), req.Model.Id, req.FileInfo, async incoming =>
        {
            await using var target = File.Create(incoming);
            var response = await AskAsync(url, target, token);
            if (!response.IsSuccess) throw new HttpRequestException($"{response.StatusCode} {response.Message}");
        });
        return req.Stored(path);
    }

    private async Task<FileResult> DownloadAndProvideAsset(DownloadReq req, string url, string path, CancellationToken token)
    {
        if (req.FileInfo.Extension == FileExtension.Null) return req.Failed("File extension must not be null");

        var reader = GetReader(req.FileInfo.Extension.ToExtensionString());
        var response = await AskAsync(url, target: null, token);
        if (!response.IsSuccess) return req.Failed(response.DataAsText);

        try
        {
            var content = await reader.Decode(path, response.Data, token);
            if (req.CacheFile) _ = ExecuteAssetCachingInBackground(req, response.Data);
            return req.Loaded(content, path);
        }
        catch (InvalidDataException) when (req.FileInfo.Extension is FileExtension.Png or FileExtension.Jpg or FileExtension.Jpeg)
        {
            // Callers show whatever picture came. It is not kept, so the next one who asks may see it.
            return req.Loaded(new Texture(1, 1), path);
        }
    }

    /// <summary>The caller does not wait for it: without it, the file is downloaded again next time.</summary>
    private async Task ExecuteAssetCachingInBackground(DownloadReq req, byte[] bytes)
    {
        try
        {
            await Task.Run(() => cache.StoreAsync(req.Model.GetType(), req.Model.Id, req.FileInfo, path => File.WriteAllBytesAsync(path, bytes)));
        }
        catch (Exception e)
        {
            Log.Warning("A downloaded file cannot be cached: " + e.Message);
        }
    }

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

    private AssetReader GetReader(string extension) =>
        assetReaderProvider.GetReader(extension) ?? throw new InvalidOperationException("Can't read file with extension: " + extension);
}
