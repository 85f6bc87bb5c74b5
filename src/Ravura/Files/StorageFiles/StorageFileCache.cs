using Engine.Files;

namespace Ravura.Files;

/// <summary>A version of a picture that the backend keeps under a name of its own.</summary>
public readonly record struct StorageFileInfo(string Key, string Version);

/// <summary>Keeps one version of each such picture: in the folder of the key, the file of the version.</summary>
internal sealed class StorageFileCache(string rootCacheDirectory, QMEnvironment environment)
{
    private const string STORAGE_FILES_FOLDER = "StorageFiles";

    private readonly Lock _saving = new();
    private readonly string _mainFolder = Path.Combine(rootCacheDirectory, environment.ToString(), STORAGE_FILES_FOLDER);

    public long GetSizeKb()
    {
        lock (_saving)
        {
            return Directory.Exists(_mainFolder)
                ? new DirectoryInfo(_mainFolder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) / 1024
                : 0;
        }
    }

    public bool HasInCache(StorageFileInfo storageFile) => File.Exists(GetPath(storageFile));

    public bool HasInCache(string key) => GetVersions(key).Any();

    public Task<byte[]> GetRawDataAsync(StorageFileInfo storageFile, CancellationToken token) =>
        File.ReadAllBytesAsync(GetPath(storageFile), token);

    public byte[] GetImageBytesFromCache(string key) => File.ReadAllBytes(GetVersions(key).First());

    /// <summary>Keeps this version in place of any other.</summary>
    public Task SaveToCacheAsync(StorageFileInfo storageFile, byte[] bytes) => Task.Run(() =>
    {
        lock (_saving)
        {
            var path = GetPath(storageFile);
            if (File.Exists(path)) return;

            SafeFile.WriteAllBytes(path, bytes);
            foreach (var other in Directory.GetFiles(GetFolder(storageFile.Key)))
                if (other != path) File.Delete(other);
        }
    });

    /// <summary>For a damaged picture: as long as it lies here, it counts as cached.</summary>
    public void DeleteAllVersions(string key)
    {
        lock (_saving)
            foreach (var file in GetVersions(key).ToArray()) File.Delete(file);
    }

    public void ClearCache()
    {
        lock (_saving)
            if (Directory.Exists(_mainFolder)) Directory.Delete(_mainFolder, recursive: true);
    }

    private string GetPath(StorageFileInfo storageFile) => SafeFile.PathInside(GetFolder(storageFile.Key), storageFile.Version);

    private IEnumerable<string> GetVersions(string key)
    {
        var folder = GetFolder(key);
        return Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Where(file => !SafeFile.IsLeftover(file)) : [];
    }

    private string GetFolder(string key) => SafeFile.PathInside(_mainFolder, key);
}
