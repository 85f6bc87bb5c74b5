/*
 * Brings files of assets, stored images and song banners to the app, from the cache or the server,
 * and passes uploads on. Files that hang on an entity go through DownloadAsset to one download
 * manager, while images known by a key go to another with its own cache. The AssetsCache given at
 * construction is shared: the loader works with it, and the thumbnail and banner methods read it
 * directly. FetchAssets builds on Fetch, and GetMessageFiles on GetAssetAsync, so both get
 * failures as results that they can gather.
 */
using Engine;
using Newtonsoft.Json;
using Ravura.Authorization;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Services.Advertising;

namespace Ravura.Files;

internal sealed class AssetService : IAssetService
{
    /// <summary>By the exact class of the model.</summary>
    private static readonly Dictionary<Type, StreamingType> STREAMING_TYPES = new()
    {
        [typeof(Models.AsseManager.VideoClip)] = StreamingType.FromDisk,
        [typeof(VideoClipFullInfo)] = StreamingType.FromDisk,
        [typeof(Models.AsseManager.Template)] = StreamingType.FromRam,
    };

    private readonly EntityFileDownloadManager _entityFileDownloadManager;
    private readonly FilesStorageDownloadManager _filesStorageDownloadManager;
    private readonly AssetUrlProvider _assetUrlProvider;
    private readonly FileUploader _fileUploader;
    private readonly IRequestHelper _requestHelper;
    private readonly AssetsCache _cache;
    /// <summary>
    /// Joined to relative paths without a separator, as in InitConverting, so the host has to bring
    /// its own closing slash.
    /// </summary>
    private readonly string _serverUrl;
    /// <summary>
    /// Only FetchAssets chooses by it; the other methods are told by the caller which file to take.
    /// </summary>
    private readonly Platform _targetPlatform;

    public AssetService(
        IHostProvider hostProvider, IRequestHelper requestHelper, ISerializer serializer, AssetReaderProvider assetReaderProvider,
        AssetsCache assetsCache, StorageFileCache storageFileCache, Platform targetPlatform)
    {
        _serverUrl = hostProvider.AssetSeverHost;
        _requestHelper = requestHelper;
        _cache = assetsCache;
        _targetPlatform = targetPlatform;
        // Built before the loader, which takes the same instance, so GetUrl and the downloads
        // share one provider of addresses.
        _assetUrlProvider = new AssetUrlProvider(_serverUrl);
        _entityFileDownloadManager =
            new EntityFileDownloadManager(new AssetLoader(assetsCache, assetReaderProvider, requestHelper, _assetUrlProvider));
        _filesStorageDownloadManager = new FilesStorageDownloadManager(hostProvider, requestHelper, serializer, storageFileCache);
        _fileUploader = new FileUploader(_serverUrl, requestHelper);
    }

    /// <summary>
    /// The cast relies on PrefetchOnly: with false, the manager as well as the request's Cancelled
    /// and Failed must give a GetAssetResult. Any other kind would throw here, outside the catches
    /// of DownloadAsset.
    /// </summary>
    public async Task<GetAssetResult> GetAssetAsync(
        IFilesAttachedEntity target, FileInfo fileInfo, bool cacheFile, CancellationToken cancellationToken) =>
        (GetAssetResult)await DownloadAsset(
            new(target, fileInfo, PrefetchOnly: false, StreamingTypeOf(target), cacheFile), cancellationToken);

    /// <summary>
    /// The counterpart of GetAssetAsync: PrefetchOnly is true, so a FetchResult has to come back,
    /// and the file is always meant for the cache, since the caller gets no content.
    /// </summary>
    public async Task<FetchResult> Fetch(IFilesAttachedEntity target, FileInfo fileInfo, CancellationToken cancellationToken) =>
        (FetchResult)await DownloadAsset(
            new(target, fileInfo, PrefetchOnly: true, StreamingTypeOf(target), CacheFile: true), cancellationToken);

    /// <summary>
    /// Reaches only the downloads of entity files. Images asked for by key run in the other manager
    /// and end through their own tokens.
    /// </summary>
    public void CancelAllFileLoadingProcesses() => _entityFileDownloadManager.CancelAllLoadings();

    public async Task<Result<Texture>> GetImageAsync(string key, bool cache, CancellationToken cancellationToken)
    {
        try
        {
            // Awaited here and not handed on as a task, as otherwise a failure during the download
            // would pass by the catches below.
            return await _filesStorageDownloadManager.DownloadImageAsync(key, cache, cancellationToken);
        }
        catch (OperationCanceledException)
        {
            return Result<Texture>.Cancelled();
        }
        catch (Exception e)
        {
            return Result<Texture>.Error(e.Message);
        }
    }

    public async Task<Result> FetchImageAsync(string key, CancellationToken cancellationToken)
    {
        try
        {
            return await _filesStorageDownloadManager.FetchImageAsync(key, cancellationToken);
        }
        catch (OperationCanceledException)
        {
            return new CanceledResult();
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }

    public Result<Texture> GetImageFromCache(string key)
    {
        try
        {
            return _filesStorageDownloadManager.GetImageFromCache(key);
        }
        catch (Exception e)
        {
            // A newer version may take its place at this very moment.
            return Result<Texture>.Error(e.Message);
        }
    }

    public Result<Texture> GetImageFromCache(IThumbnailOwner thumbnailOwner, FileInfo targetImage)
    {
        // The lookup compares versions too: when version 2 is asked for and version 1 is cached,
        // this ends as not cached.
        if (_cache.GetFileData(thumbnailOwner, targetImage) is not { } file) return Result<Texture>.Error("File is not in the cache");

        try
        {
            return Pictures.Decode(File.ReadAllBytes(_cache.GetCachedFileFullPath(file))) is { } picture
                ? Result<Texture>.Success(picture)
                : Result<Texture>.Error("The cached picture is damaged");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file may be deleted between the lookup and the read; a missing file is an
            // IOException, so that ends here as well.
            return Result<Texture>.Error(e.Message);
        }
    }

    public bool HasImageCached(string key) => _filesStorageDownloadManager.HasImageCached(key);

    public Task<FileUploadResult[]> UploadFilesAsync(FileInfo[] fileInfos, CancellationToken cancellationToken = default) =>
        _fileUploader.UploadFilesAsync(fileInfos, cancellationToken);

    /// <summary>
    /// Catches nothing itself: what sending or parsing throws goes to the caller. Only an answer
    /// without success becomes a response, built from its body.
    /// </summary>
    public async Task<ConvertingUrlResponse> InitConverting(string fileExtension)
    {
        // Escaping keeps the extension within one segment of the path: "a/b" is sent as "a%2Fb".
        var url = _serverUrl + "File/PreConversionUrl/" + Uri.EscapeDataString(fileExtension);
        var response = await _requestHelper.CreateRequest(url, HttpMethod.Get, addToken: true, protobuf: false).SendAsync();
        if (!response.IsSuccess) return new ConvertingUrlResponse(response.DataAsText);

        var model = JsonConvert.DeserializeObject<InitConversionModel>(response.DataAsText)!;
        return new ConvertingUrlResponse(
            model.UploadUrl, model.CheckFileConvertedUrl, model.ConvertedFileUrl, model.TargetFileExtension, model.UploadId);
    }

    public string GetUrl(IEntity model, FileInfo fileInfo) => _assetUrlProvider.GetUrl(model, fileInfo);

    public async Task<BannerTextureResult> GetBanner(SongAdData songData, bool cache)
    {
        try
        {
            if (_cache.Banners.HasCached(songData)) return new BannerTextureResult(await _cache.Banners.Get(songData));

            // The address comes with the song's data and not from the server's host, and the
            // request goes without the login's token.
            var response = await _requestHelper.CreateRequest(songData.BannerUrl, HttpMethod.Get, addToken: false, protobuf: false)
                .SendAsync();
            if (!response.IsSuccess) return new BannerTextureResult(response.DataAsText);

            if (await Pictures.DecodeAsync(response.Data) is not { } banner) return new BannerTextureResult("The banner is no picture");

            // Stored only after decoding worked, so bytes that are no picture don't get into the
            // cache. The banner is returned without waiting for the write.
            if (cache) _ = _cache.Banners.Cache(songData, response.Data);
            return new BannerTextureResult(banner);
        }
        catch (Exception e)
        {
            return new BannerTextureResult(e.Message);
        }
    }

    public async Task<Result> FetchAssets(
        PreFetchPack pack, int maxConcurrentRequests, Action<float>? progressCallback, CancellationToken token = default)
    {
        try
        {
            var assets = CollectAssetsToPrefetch(pack);
            // Needs at least 1: with 0, the first asset would wait until the token is cancelled. A
            // negative number throws and ends as an error result.
            using var places = new SemaphoreSlim(maxConcurrentRequests);
            var progressLock = new Lock();
            var loadedCount = 0;
            // Results come in the order of the assets, whichever ends first, and the Zip below
            // depends on that. It also waits for all of them when one throws, so the semaphore
            // isn't disposed while others still use it.
            var results = await Task.WhenAll(assets.Select(FetchInTurn));

            var failures = assets.Zip(results).Where(fetch => fetch.Second.IsError).ToArray();
            if (failures.Length == 0) return new SuccessResult();

            var lines = failures.Select(failure =>
                $"Failed to load {failure.First.GetType().Name} Id {failure.First.Id}. Reason: {failure.Second.ErrorMessage}");
            return new ErrorResult(string.Join('\n', [$"Succeed loaded: {results.Count(result => result.IsSuccess)}", .. lines]));

            async Task<FetchResult> FetchInTurn(IFilesAttachedEntity asset)
            {
                // Stands before the try: a cancelled wait has taken no place, so the finally must
                // not give one back.
                await places.WaitAsync(token);
                try
                {
                    // Falls back to the first file when none is for the target platform. An asset
                    // with an empty list throws here, which makes the whole result an error,
                    // though the other assets still run to their end.
                    var file = asset.Files.Find(file => file.Platform == _targetPlatform) ?? asset.Files[0];
                    return await Fetch(asset, file, token);
                }
                finally
                {
                    // Told in turn, so that a bar never goes back.
                    lock (progressLock)
                    {
                        places.Release();
                        // Failed assets count too, so four assets tell 0.25, 0.5, 0.75 and 1. The
                        // callback runs inside the lock, so a slow one holds up the others.
                        progressCallback?.Invoke((float)++loadedCount / assets.Length);
                    }
                }
            }
        }
        catch (Exception e)
        {
            Log.Error(e.Message);
            return new ErrorResult(e.Message);
        }
    }

    /// <summary>
    /// Loads one file after the other, and a cancelled token drops what was loaded so far. A
    /// message without files gives success with no images.
    /// </summary>
    public async Task<ChatMessageFilesResult> GetMessageFiles(ChatMessage chatMessage, CancellationToken token = default)
    {
        var results = new List<GetAssetResult>();
        foreach (var file in chatMessage.Files ?? [])
        {
            results.Add(await GetAssetAsync(chatMessage, file, cacheFile: true, token));
            if (token.IsCancellationRequested) return ChatMessageFilesResult.Cancelled();
        }

        // Content that isn't a texture is left out without an error. If the second of three
        // pictures fails, the result is an error with that file's message and the other two
        // images.
        var images = results.Where(result => result.IsSuccess).Select(result => result.Object).OfType<Texture>().ToArray();
        return results.Find(result => result.IsError) is { } failure
            ? ChatMessageFilesResult.Error(failure.ErrorMessage, images)
            : ChatMessageFilesResult.Success(images);
    }

    private static StreamingType? StreamingTypeOf(IFilesAttachedEntity model) =>
        STREAMING_TYPES.TryGetValue(model.GetType(), out var type) ? type : null;

    /// <summary>Addresses and places in the cache go by class, so each asset takes the class under which it will be asked for.</summary>
    private static IFilesAttachedEntity[] CollectAssetsToPrefetch(PreFetchPack pack) =>
    [
        .. Convert<BodyAnimationInfo>(pack.BodyAnimations),
        .. Convert<VfxInfo>(pack.Vfxs),
        .. Convert<UmaBundleFullInfo>(pack.UmaBundles),
        .. Convert<CameraFilterVariantInfo>(pack.CameraFilterVariants),
        .. Convert<SetLocationBundleInfo>(pack.SetLocationBundles),
    ];

    /// <summary>
    /// Only the id and the files are filled in, so a download must not need anything else of the
    /// model. A missing list counts as empty.
    /// </summary>
    private static IEnumerable<IFilesAttachedEntity> Convert<T>(List<PreFetchEntityInfo>? entities) where T : IFilesAttachedEntity, new() =>
        (entities ?? []).Select(entity => (IFilesAttachedEntity)new T { Id = entity.Id, Files = entity.Files });

    /// <summary>
    /// The request itself makes the cancelled or failed result, since only it knows which of the
    /// two kinds its caller will cast to.
    /// </summary>
    private async Task<FileResult> DownloadAsset(DownloadReq req, CancellationToken token)
    {
        try
        {
            return await _entityFileDownloadManager.Download(req, token);
        }
        catch (OperationCanceledException)
        {
            return req.Cancelled();
        }
        catch (Exception e)
        {
            return req.Failed(e);
        }
    }

    /// <summary>
    /// Filled by property name from the server's JSON. A renamed property would raise no error but
    /// keep its initial value.
    /// </summary>
    private sealed class InitConversionModel
    {
        public string UploadUrl { get; set; } = "";
        public string UploadId { get; set; } = "";
        public string ConvertedFileUrl { get; set; } = "";
        public string CheckFileConvertedUrl { get; set; } = "";
        public string TargetFileExtension { get; set; } = "";
    }
}
