/*
 * Keeps one record per model, found by type name and id, of an unpacked copy of its downloaded
 * main file. DecompressBundle compares that record with the file's version and then encrypts,
 * replaces or creates the copy. GetUncompressedBundleIfExists, DropCopy and GetUnpackedBundlePath
 * start from the same record and do nothing without one. The constructor loads the records, and
 * they are saved when the app loses focus and on Dispose, so the manager has to be disposed at the
 * end.
 */
using Common.ApplicationCore;
using Extensions;
using Ravura.Encryption;
using Ravura.Models.Common;

namespace Modules.AssetsManaging.UncompressedBundles;

/// <summary>Keeps copies of downloaded bundles that open faster than the downloads.</summary>
public sealed class UncompressedBundlesManager : IDisposable
{
    private readonly IRavuraCache _ravuraCache;
    private readonly IEncryptionRavura _encryptionService;
    private readonly DecompressedBundlesStorage _storage;
    private readonly BundleDecompressor _decompressor;
    private readonly BundleFileLoader _bundleLoader;
    /// <summary>
    /// Holds the models whose DecompressBundle call is still running, so that two calls never write
    /// the same copy at once.
    /// </summary>
    private readonly List<IEntity> _decompressingNow = [];

    public UncompressedBundlesManager(IRavuraCache cache, ISessionInfo sessionInfo, IEncryptionRavura encryptionService)
    {
        _ravuraCache = cache;
        _encryptionService = encryptionService;
        _storage = new DecompressedBundlesStorage(sessionInfo, encryptionService);
        _decompressor = new BundleDecompressor(encryptionService);
        _bundleLoader = new BundleFileLoader(encryptionService);
        World.Current.FocusChanged += OnFocusChanged;
        _storage.LoadMetadata();
    }

    /// <summary>Makes the copy, unless there is one of the same version. What was not downloaded yet is left alone.</summary>
    public async Task DecompressBundle<T>(T model, CancellationToken token = default) where T : IMainFileContainable
    {
        // A second call for the same model returns at once and doesn't wait for the first, so its
        // end doesn't mean that the copy is there.
        if (IsDecompressingNow(model)) return;

        _decompressingNow.Add(model);
        try
        {
            var mainFile = GetPlatformBasedFileInfo(model.Files);
            var typeName = GetModelTypeName(model);
            var destinationPath = _storage.GetPath(typeName, model.Id, mainFile.Version);
            // With a record of version "a" and a file of version "a", the copy stays and is at
            // most encrypted. With a file of version "b", the old copy is deleted and a new one
            // made. Without a record, unpacking starts directly.
            if (_storage.GetData(typeName, model.Id) is { } stored)
            {
                if (stored.FileVersion == mainFile.Version)
                {
                    // The versions are equal here, so destinationPath is the path of the stored
                    // copy itself.
                    await EncryptStored(stored, destinationPath, token);
                    return;
                }

                await _storage.Delete(stored);
            }

            await Decompress(model, mainFile, typeName, destinationPath, token);
        }
        finally
        {
            // Runs after failure and cancellation too; otherwise the model would stay marked and
            // every later call would return early.
            _decompressingNow.Remove(model);
        }
    }

    /// <summary>
    /// Compares id and model type, not references: another instance of the same entity counts as
    /// running, while an equal id of another type doesn't.
    /// </summary>
    public bool IsDecompressingNow<T>(T entity) where T : IFilesAttachedEntity =>
        _decompressingNow.Exists(other => other.Id == entity.Id && other.GetModelType() == entity.GetModelType());

    /// <summary>Null when the store has no copy of this version that can be opened. One of an older version waits to be replaced.</summary>
    public async Task<AssetBundle?> GetUncompressedBundleIfExists<T>(T model, CancellationToken cancellationToken = default)
        where T : IMainFileContainable
    {
        if (_storage.GetData(GetModelTypeName(model), model.Id) is not { } stored) return null;
        // A match with any of the model's files will do. The outdated record stays, because
        // DecompressBundle needs it to find and delete the old copy.
        if (!model.Files.Exists(file => file.Version == stored.FileVersion)) return null;

        stored.LastUsedTime = Time.LocalNow;
        try
        {
            return await _bundleLoader.Load(_storage.GetPath(stored.ModelTypeName, stored.ModelId, stored.FileVersion), cancellationToken);
        }
        catch (InvalidDataException exception)
        {
            Log.Warning($"The unpacked copy of {stored.ModelTypeName} {stored.ModelId} is damaged: {exception.Message}");
            // Removes the record as well, so that the next DecompressBundle call unpacks again
            // instead of taking the damaged copy for a current one.
            await DropCopy(model);
            return null;
        }
    }

    /// <summary>For one that turns out to be damaged. The next copy is made from the download.</summary>
    /// <returns>False when there was none.</returns>
    public async Task<bool> DropCopy<T>(T model) where T : IMainFileContainable
    {
        if (_storage.GetData(GetModelTypeName(model), model.Id) is not { } stored) return false;

        Log.Warning($"The unpacked copy of {stored.ModelTypeName} {stored.ModelId} is dropped.");
        await _storage.Delete(stored);
        return true;
    }

    /// <summary>Null when the store has no copy.</summary>
    public string? GetUnpackedBundlePath<T>(T model) where T : IMainFileContainable =>
        _storage.GetData(GetModelTypeName(model), model.Id) is { } stored
            ? _storage.GetPath(stored.ModelTypeName, stored.ModelId, stored.FileVersion)
            : null;

    public float GetStorageUseMbs() => _storage.StorageUsageMbs;

    public void CleanCache() => _storage.CleanCache();

    public void Dispose()
    {
        // The event holds a reference to this manager until it is unsubscribed here.
        World.Current.FocusChanged -= OnFocusChanged;
        _storage.SaveMetadata();
    }

    private static string GetModelTypeName(IEntity entity) => entity.GetModelType().ToString();

    /// <summary>
    /// Takes the Android main file whatever device this runs on. Throws InvalidOperationException
    /// when the model has none.
    /// </summary>
    private static FileInfo GetPlatformBasedFileInfo(IEnumerable<FileInfo> files) =>
        files.First(file => file.FileType == FileType.MainFile && file.Platform == Platform.Android);

    /// <summary>
    /// Takes the full name because plain FileInfo is the model's type here. 3,145,728 bytes give 3.
    /// A missing file throws FileNotFoundException, which Decompress catches.
    /// </summary>
    private static float GetFileSizeMb(string filePath) => new System.IO.FileInfo(filePath).Length / 1024f / 1024f;

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus) _storage.SaveMetadata();
    }

    /// <summary>
    /// Catches up on a copy that was made while encryption was off. The flag is set only after
    /// success, so a failed attempt is logged and tried again with the next DecompressBundle call.
    /// </summary>
    private async Task EncryptStored(UnpackedBundleInfo stored, string path, CancellationToken token)
    {
        if (!_encryptionService.EncryptionEnabled || stored.Encrypted) return;

        try
        {
            await _decompressor.EncryptDecompressedFileAsync(path, token);
            stored.Encrypted = true;
        }
        catch (FileEncryptionException exception)
        {
            Log.Error(FileEncryptionException.BuildErrorMessage("Failed to encrypt decompressed bundle: " + exception.Message));
        }
    }

    private async Task Decompress<T>(T model, FileInfo mainFile, string typeName, string destinationPath, CancellationToken token)
        where T : IMainFileContainable
    {
        // Nothing is fetched here: without a cached download the method ends and no record is
        // added.
        if (await _ravuraCache.GetCachedFileDataAsync(model, mainFile) is not { } source)
        {
            Log.Warning($"Source bundle for decompressing does not exists. {typeName} {model.Id}");
            return;
        }

        try
        {
            await _decompressor.DecompressAsync(_ravuraCache.GetCachedFileFullPath(source), destinationPath, token);
            // Added only once the file is written, so a failed unpacking leaves no record. The
            // size is read from the finished file.
            _storage.Add(new UnpackedBundleInfo
            {
                ModelTypeName = typeName,
                ModelId = model.Id,
                FileVersion = mainFile.Version,
                FileSizeMb = GetFileSizeMb(destinationPath),
                LastUsedTime = Time.LocalNow,
                Encrypted = _encryptionService.EncryptionEnabled,
            });
        }
        catch (FileEncryptionException exception)
        {
            Log.Error(FileEncryptionException.BuildErrorMessage("Failed to decompress encrypted bundle: " + exception.Message));
        }
        catch (Exception exception) when (exception is FileNotFoundException or DirectoryNotFoundException)
        {
            Log.Warning($"The files were cleared while {typeName} {model.Id} was unpacked: {exception.Message}");
        }
    }
}
