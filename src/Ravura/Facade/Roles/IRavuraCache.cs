using Ravura.Models.Common;
using Ravura.Results;

namespace Ravura;

/// <summary>The caches that can be cleared.</summary>
public enum CacheType
{
    AssetFiles = 0,
    FilesStoredByKey = 1,
    TranscodingFiles = 2,
}

/// <summary>What the backend client keeps on this device.</summary>
public interface IRavuraCache
{
    bool IsCacheEmpty { get; }

    /// <summary>Clears the named caches, or all of them; files of assets only of the given environment, or of all.</summary>
    Task<Result> ClearCacheAsync(bool deleteUserLoginData, QMEnvironment? targetEnvironment = null, params CacheType[] cachesToClear);

    Task<Result> ClearAssetBundleAsync();

    /// <summary>The size of the named caches, or of all of them.</summary>
    Task<long> GetCacheSizeKb(params CacheType[] cachesToCount);

    Task<FileData?> GetCachedFileDataAsync(IFilesAttachedEntity target, FileInfo fileInfo);
    FileData? GetCachedFileData(IFilesAttachedEntity target, FileInfo fileInfo);
    IEnumerable<FileData> GetCachedFilesData();
    IEnumerable<FileData> GetCachedFilesData<T>() where T : IFilesAttachedEntity;

    /// <summary>Where a cached file lies; for a copy that the server has yet to make, its source.</summary>
    /// <exception cref="FileNotFoundException">It is not cached.</exception>
    string GetFilePath(IFilesAttachedEntity target, FileInfo fileInfo);

    /// <summary>The name under which the cache keeps entities of this class; null when it keeps none.</summary>
    string? GetAssetTypeUnifiedName(IFilesAttachedEntity entity);

    string? GetAssetTypeUnifiedName(Type entityType);
    string GetCachedFileFullPath(FileData fileData);

    Task DeleteAllFromCache<T>() where T : IFilesAttachedEntity;
    Task DeleteFromCache(IReadOnlyCollection<FileData> filesData);
    Task DeleteFromCache(FileData fileData);
    void DeleteTempFiles();
}

/// <summary>Encrypts and decrypts cached files, of which only the beginning is encrypted.</summary>
public interface IEncryptionRavura
{
    /// <summary>Whether new files are written encrypted.</summary>
    bool EncryptionEnabled { get; }

    string TargetExtension { get; }

    /// <summary>In place.</summary>
    Task DecryptFileAsync(string filePath, CancellationToken token = default);

    Task<byte[]> DecryptFileToMemoryAsync(string filePath, CancellationToken token = default);
    Task<MemoryStream> DecryptFileToMemoryStreamAsync(string filePath, CancellationToken token = default);

    /// <summary>In place.</summary>
    Task EncryptFileAsync(string filePath, CancellationToken token = default);
}
