/*
 * Manages the files kept on the device: looking them up, measuring and clearing caches, and
 * encrypting or decrypting by path. Most cache access goes through SetupAssetsCache, which reuses
 * the current cache or creates one for the present environment, so lookups work before
 * BuildFileServices has run. That method creates the asset service and uploader that other Build
 * methods depend on. Clearing starts at once, and HoldLoadsUntil records its task on the cache.
 * CloseAssetsCache saves the cache's data and lets go of it.
 */
using Engine;
using Ravura.Authorization;
using Ravura.Encryption;
using Ravura.Files;
using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura;

/// <summary>What lies on this device: the caches, and the services of a login that fill them.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// These three readonly fields do not depend on BuildFileServices, so encryption and temp file
    /// removal work without it.
    /// </summary>
    private readonly EncryptionService _encryptionService;
    private readonly AssetReaderProvider _assetReaderProvider;
    private readonly TempFileCache _tempFileCache;

    private AssetsCache? _assetsCache;
    private SavingVersionFilesTrigger? _savingVersionFilesTrigger;
    private StorageFileCache? _storageFileCache;
    private IAssetService? _assetService;

    /// <summary>Shared by all services that save records with files.</summary>
    private ModelsFileUploader? _filesUploader;

    /// <summary>
    /// Reading this property can create the cache, because it goes through SetupAssetsCache.
    /// </summary>
    public bool IsCacheEmpty => !SetupAssetsCache().FilesData.Any();

    public bool EncryptionEnabled => _encryptionService.EncryptionEnabled;

    public string TargetExtension => _encryptionService.TargetExtension;

    public Task<Result> ClearCacheAsync(
        bool deleteUserLoginData, QMEnvironment? targetEnvironment = null, params CacheType[] cachesToClear) =>
        HoldLoadsUntil(ClearInTurnAsync(deleteUserLoginData, targetEnvironment, cachesToClear));

    public Task<Result> ClearAssetBundleAsync() => HoldLoadsUntil(ClearBundlesAsync());

    /// <summary>Answers that may be used again count always, as they are always cleared.</summary>
    public Task<long> GetCacheSizeKb(params CacheType[] cachesToCount)
    {
        // Fetched before Task.Run, so a cache that has to be created is assigned on the calling
        // thread and only the summing runs on the pool.
        var assets = SetupAssetsCache();
        // Integer division drops the remainder: 2047 bytes count as 1 KB.
        return Task.Run(() => (_transport.Cache?.SizeInBytes ?? 0) / 1024
            + (Counts(CacheType.AssetFiles) ? assets.GetCacheSizeKb() : 0)
            + (Counts(CacheType.FilesStoredByKey) ? _storageFileCache?.GetSizeKb() ?? 0 : 0));

        // An empty list means all caches, the same convention as in ClearInTurnAsync.
        bool Counts(CacheType cache) => cachesToCount is [] || cachesToCount.Contains(cache);
    }

    public Task<FileData?> GetCachedFileDataAsync(IFilesAttachedEntity target, FileInfo fileInfo)
    {
        var assets = SetupAssetsCache();
        return Task.Run(() => assets.GetFileData(target, fileInfo));
    }

    public FileData? GetCachedFileData(IFilesAttachedEntity target, FileInfo fileInfo) => SetupAssetsCache().GetFileData(target, fileInfo);

    public IEnumerable<FileData> GetCachedFilesData() => SetupAssetsCache().FilesData;

    public IEnumerable<FileData> GetCachedFilesData<T>() where T : IFilesAttachedEntity
    {
        // Looked up as soon as the method is called, so a type without settings fails here and not
        // during enumeration. The filter below is lazy and runs when the caller enumerates.
        var name = Config.Settings[typeof(T)].UnifiedAssetTypeName;
        return GetCachedFilesData().Where(file => file.AssetTypeName == name);
    }

    public string GetFilePath(IFilesAttachedEntity target, FileInfo fileInfo)
    {
        // Tries the entity's own file first, then the file it is to be copied from, and throws
        // when neither is cached. An entity not yet holding its own copy can thus still be shown
        // from the source.
        var file = GetCachedFileData(target, fileInfo) ?? FindSourceOf(target, fileInfo)
            ?? throw new FileNotFoundException($"Cache couldn't find file for {target.GetType().Name} {target.Id} {fileInfo.FileType}");
        return GetCachedFileFullPath(file);
    }

    public string? GetAssetTypeUnifiedName(IFilesAttachedEntity entity) => GetAssetTypeUnifiedName(entity.GetType());

    /// <summary>
    /// Gives null for a type without settings, where GetCachedFilesData&lt;T&gt; throws.
    /// </summary>
    public string? GetAssetTypeUnifiedName(Type entityType) => Config.Settings.GetValueOrDefault(entityType)?.UnifiedAssetTypeName;

    public string GetCachedFileFullPath(FileData fileData) => SetupAssetsCache().GetCachedFileFullPath(fileData);

    /// <summary>
    /// The spread copies the matches into a collection first, so deleting does not alter the
    /// sequence being enumerated.
    /// </summary>
    public Task DeleteAllFromCache<T>() where T : IFilesAttachedEntity => DeleteFromCache([.. GetCachedFilesData<T>()]);

    public Task DeleteFromCache(IReadOnlyCollection<FileData> filesData) => SetupAssetsCache().Delete(filesData);

    public Task DeleteFromCache(FileData fileData) => SetupAssetsCache().Delete(fileData);

    public void DeleteTempFiles() => _tempFileCache.Clear();

    public Task DecryptFileAsync(string filePath, CancellationToken token = default) =>
        _encryptionService.GetPartialEncryptedFileReader().DecryptFileAsync(filePath, token);

    public Task<byte[]> DecryptFileToMemoryAsync(string filePath, CancellationToken token = default) =>
        _encryptionService.GetPartialEncryptedFileReader().DecryptFileToMemoryAsync(filePath, token);

    public Task<MemoryStream> DecryptFileToMemoryStreamAsync(string filePath, CancellationToken token = default) =>
        _encryptionService.GetPartialEncryptedFileReader().DecryptFileToMemoryStreamAsync(filePath, token);

    public Task EncryptFileAsync(string filePath, CancellationToken token = default) =>
        _encryptionService.GetPartialEncryptedFileWriter().EncryptFileAsync(filePath, token);

    /// <summary>Who asks for a file from now on must not be sent to one that is about to go.</summary>
    private Task<Result> HoldLoadsUntil(Task<Result> clearing)
    {
        // Joined with the earlier task rather than replacing it, so two overlapping clearings both
        // have to end. The caller gets back its own clearing alone. Both clearing methods turn
        // exceptions into an ErrorResult, so neither makes the joined task fail.
        if (_assetsCache is { } cache) cache.Clearing = Task.WhenAll(cache.Clearing, clearing);
        return clearing;
    }

    private async Task<Result> ClearInTurnAsync(bool deleteUserLoginData, QMEnvironment? targetEnvironment, CacheType[] cachesToClear)
    {
        try
        {
            if (deleteUserLoginData) _userDataStorage.Clear();
            // An empty list selects each CacheType value, including any added later.
            var caches = cachesToClear is [] ? Enum.GetValues<CacheType>() : cachesToClear;
            // One after another; the first failure ends the loop and becomes an ErrorResult, while
            // caches cleared before it stay cleared.
            foreach (var cache in caches) await ClearAsync(cache, targetEnvironment);
            // Started but not awaited, so the success returned below says nothing about whether
            // this has finished.
            _ = Task.Run(() => _transport.Cache?.Clear());
            return new SuccessResult();
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }

    private async Task<Result> ClearBundlesAsync()
    {
        try
        {
            await SetupAssetsCache().ClearAssetBundles();
            return new SuccessResult();
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }

    /// <summary>
    /// The environment matters for asset files alone; the other two cases ignore it.
    /// </summary>
    private async Task ClearAsync(CacheType cache, QMEnvironment? environment)
    {
        switch (cache)
        {
            case CacheType.AssetFiles:
                var assets = SetupAssetsCache();
                var result = await Task.Run(() => assets.Clear(environment));
                // Turns an error result into an exception so that the loop in ClearInTurnAsync
                // stops.
                if (result.IsError) throw new IOException("Failed to clear cache. Reason: " + result.ErrorMessage);
                break;
            case CacheType.FilesStoredByKey:
                _storageFileCache?.ClearCache();
                break;
            case CacheType.TranscodingFiles:
                if (_transcoder is not null) await _transcoder.CleanCacheFromConvertedFilesAsync();
                break;
            // A new CacheType value needs its own case: clearing with an empty list passes all
            // values through here, and this throw would make the whole call return an error.
            default:
                throw new ArgumentOutOfRangeException(nameof(cache), cache, null);
        }
    }

    /// <summary>The file of another entity that the server will copy for this one.</summary>
    private FileData? FindSourceOf(IFilesAttachedEntity target, FileInfo fileInfo) => fileInfo.Source?.CopyFrom is { } source
        ? GetCachedFilesData().FirstOrDefault(file =>
            file.AssetId == source.Id && file.Version == source.Version && file.AssetTypeName == GetAssetTypeUnifiedName(target))
        : null;

    /// <summary>
    /// The order matters: the asset service takes the storage cache, and the uploader takes the
    /// asset service. Character, chat and entity services read these fields when built, so they
    /// come later.
    /// </summary>
    private void BuildFileServices(IHostProvider hosts)
    {
        var cache = SetupAssetsCache();
        // Stops the trigger of an earlier build before its reference is overwritten; afterwards
        // nothing here could reach it.
        _savingVersionFilesTrigger?.Stop();
        _savingVersionFilesTrigger = new SavingVersionFilesTrigger(cache);
        _savingVersionFilesTrigger.Run();
        _storageFileCache = new StorageFileCache(CacheFolder, Environment);
        _assetService = new AssetService(
            hosts, _requestHelper, _serializer, _assetReaderProvider, cache, _storageFileCache, FILES_PLATFORM);
        _filesUploader = new ModelsFileUploader(_assetService);
    }

    private void CloseAssetsCache()
    {
        // Stopped before the final save below, and cleared so that a later build starts with a new
        // trigger.
        _savingVersionFilesTrigger?.Stop();
        _savingVersionFilesTrigger = null;
        // Somebody who leaves is not to be kept by a full disk.
        if (_assetsCache is { } cache) Guarded.Run(cache.SaveCacheDataToFile);
        _assetsCache = null;
    }

    /// <summary>
    /// Compares environments on each call, so after a switch the next access replaces the cache
    /// instead of serving files of the previous environment.
    /// </summary>
    private AssetsCache SetupAssetsCache() => _assetsCache is { } cache && cache.Environment == Environment
        ? cache
        : _assetsCache = new AssetsCache(CacheFolder, Environment, _assetReaderProvider, _serializer, _encryptionService);
}
