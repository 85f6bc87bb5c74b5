using Ravura.Authorization;
using Ravura.Encryption;
using Ravura.Files;

namespace Ravura;

/// <summary>The files of assets: the cache of the current environment and the services of a login that fill it.</summary>
public sealed partial class ServerRavura
{
    private readonly EncryptionService _encryptionService;
    private readonly AssetReaderProvider _assetReaderProvider;
    private readonly TempFileCache _tempFileCache;

    private AssetsCache? _assetsCache;
    private SavingVersionFilesTrigger? _savingVersionFilesTrigger;
    private StorageFileCache? _storageFileCache;
    private IAssetService? _assetService;

    /// <summary>Shared by all services that save records with files.</summary>
    private ModelsFileUploader? _filesUploader;

    private void BuildFileServices(IHostProvider hosts)
    {
        var cache = SetupAssetsCache();
        _savingVersionFilesTrigger?.Stop();
        _savingVersionFilesTrigger = new SavingVersionFilesTrigger(cache);
        _savingVersionFilesTrigger.Run();
        _storageFileCache = new StorageFileCache(CacheFolder, Environment);
        _assetService = new AssetService(hosts, _requestHelper, _serializer, _assetReaderProvider, cache, _storageFileCache, FILES_PLATFORM);
        _filesUploader = new ModelsFileUploader(_assetService);
    }

    private void CloseAssetsCache()
    {
        _savingVersionFilesTrigger?.Stop();
        _savingVersionFilesTrigger = null;
        _assetsCache?.SaveCacheDataToFile();
        _assetsCache = null;
    }

    private AssetsCache SetupAssetsCache() => _assetsCache is { } cache && cache.Environment == Environment
        ? cache
        : _assetsCache = new AssetsCache(CacheFolder, Environment, _assetReaderProvider, _serializer, _encryptionService);
}
