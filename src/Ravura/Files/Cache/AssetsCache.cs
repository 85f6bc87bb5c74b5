using Engine;
using Engine.Files;
using Ravura.Encryption;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Files;

/// <summary>
/// The files of assets that are kept on this device, for one environment. A file is written elsewhere and moved into its place
/// when it is whole; only then does the index name it.
/// </summary>
internal sealed class AssetsCache
{
    private const string CACHE_DATA_FILE_NAME = "Cache.data";
    private const string INCOMING_FOLDER = "Incoming";

    private readonly string _rootFolder;
    private readonly string _incomingFolder;
    private readonly AssetReaderProvider _assetReaderProvider;
    private readonly EncryptionService _encryptionService;
    private readonly LocalFilesPathProvider _pathProvider;
    private readonly IFileWriter _plainFileWriter = new FileWriter();
    private readonly CachedFilesData _index;

    /// <summary>Held while a file comes or goes, so that the index always names what lies there.</summary>
    private readonly Lock _changing = new();

    public AssetsCache(
        string rootFolder, QMEnvironment environment, AssetReaderProvider assetReaderProvider, ISerializer serializer,
        EncryptionService encryptionService)
    {
        Environment = environment;
        _rootFolder = rootFolder;
        _incomingFolder = Path.Combine(FolderOf(environment), INCOMING_FOLDER);
        _assetReaderProvider = assetReaderProvider;
        _encryptionService = encryptionService;
        _pathProvider = new LocalFilesPathProvider(environment);
        _index = new CachedFilesData(Path.Combine(FolderOf(environment), CACHE_DATA_FILE_NAME), serializer);
        Banners = new BannersCache(FolderOf(environment), serializer);
        Guarded.Run(() => DeleteFolder(_incomingFolder));
    }

    public QMEnvironment Environment { get; }

    public BannersCache Banners { get; }

    /// <summary>Ends without an error, also when files are left. One that is found before may be gone when it is read.</summary>
    public Task Clearing { get; set; } = Task.CompletedTask;

    public IEnumerable<FileData> FilesData => _index.FileDatas;

    /// <summary>What the index says of this version of a file; null when it is not cached.</summary>
    public FileData? GetFileData(IEntity model, FileInfo fileInfo) => FindFileData(model.GetType(), model.Id, fileInfo, fileInfo.Version);

    /// <summary>Where a file lies when it is cached.</summary>
    public string GetFilePath(Type assetType, long id, FileInfo fileInfo) => GetFullPath(_pathProvider.GetPath(assetType, id, fileInfo));

    public string GetCachedFileFullPath(FileData fileData) => GetFullPath(fileData.Path);

    public long GetCacheSizeKb() => FilesData.Sum(file => file.SizeKb);

    public Task SaveToCacheAsync(IEntity model, FileInfo fileInfo) => SaveToCacheAsync(model.Id, model.GetType(), fileInfo);

    /// <summary>Keeps a file that was saved on the server with this version, from wherever its content is on this device.</summary>
    public async Task SaveToCacheAsync(long entityId, Type entityType, FileInfo fileInfo)
    {
        if (string.IsNullOrEmpty(fileInfo.Version))
        {
            Log.Error($"Asset {entityType.Name} should not have version id NULL/Empty");
            return;
        }

        var writer = GetWriter(entityType, GetFilePath(entityType, entityId, fileInfo));
        if (fileInfo.FileRawData is { } bytes)
        {
            await StoreAsync(entityType, entityId, fileInfo, path => writer.WriteFileBytesAsync(path, bytes));
            fileInfo.ReleaseAssetRawDataFromRAM();
        }
        else if (fileInfo.Exists())
        {
            await StoreAsync(entityType, entityId, fileInfo, path => writer.CopyLocalFileAsync(path, fileInfo.FilePath));
        }
        else if (fileInfo.Source?.CopyFrom is { } copyFrom)
        {
            if (FindFileData(entityType, copyFrom.Id, fileInfo, copyFrom.Version) is not { } original) return;

            var source = GetCachedFileFullPath(original);
            if (File.Exists(source)) await StoreAsync(entityType, entityId, fileInfo, path => writer.CopyLocalFileAsync(path, source));
        }
        else
        {
            Log.Error("File info does not have local file or raw data byte[]");
        }
    }

    /// <summary>Keeps what the caller writes to the given path, unless that fails.</summary>
    public async Task StoreAsync(Type entityType, long entityId, FileInfo fileInfo, Func<string, Task> write)
    {
        var relativePath = _pathProvider.GetPath(entityType, entityId, fileInfo);
        var path = GetFullPath(relativePath);
        var incoming = Path.Combine(_incomingFolder, Guid.NewGuid().ToString("N"));
        Directory.CreateDirectory(_incomingFolder);
        try
        {
            await write(incoming);
            lock (_changing)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.Move(incoming, path, overwrite: true);
                _index.TrackFileData(relativePath, fileInfo.Version, entityType, entityId, new System.IO.FileInfo(path));
            }
        }
        catch
        {
            File.Delete(incoming);
            throw;
        }
    }

    /// <summary>Reads a cached file. One that cannot be read, or is gone, gives the error form.</summary>
    public async Task<GetAssetResult> GetFile(
        FileData cached, FileExtension fileExtension, StreamingType? streamingType, CancellationToken cancellationToken)
    {
        var path = GetCachedFileFullPath(cached);
        if (!_encryptionService.TryGetEncryptedExtension(path, out var extension)) extension = fileExtension.ToExtensionString();
        if (_assetReaderProvider.GetReader(extension) is not { } reader)
            return new GetAssetResult("Can't read file with extension: " + extension);

        try
        {
            var content = await reader.Read(path, cancellationToken);
            cached.UsingCount++;
            return new GetAssetResult(content, path, streamingType, content as byte[]);
        }
        catch (OperationCanceledException)
        {
            return new CanceledGetAssetResult();
        }
        catch (Exception e)
        {
            if (e is FileEncryptionException) Log.Error(FileEncryptionException.BuildErrorMessage(e.Message));
            return new GetAssetResult(e.Message);
        }
    }

    /// <summary>Forgets files and deletes them; those that are gone already are skipped.</summary>
    public Task Delete(params IReadOnlyCollection<FileData> filesData) => Task.Run(() =>
    {
        foreach (var file in filesData)
        {
            var path = GetCachedFileFullPath(file);
            lock (_changing)
            {
                _index.ForgetFileData(file);
                if (File.Exists(path)) File.Delete(path);
            }
        }
    });

    public Task ClearAssetBundles() => Delete(FilesData.Where(file => file.Path.Contains("AssetBundle")).ToArray());

    /// <summary>Deletes the cached files of an environment, or of all, and nothing else that lies beside them.</summary>
    public Result Clear(QMEnvironment? environment = null)
    {
        try
        {
            lock (_changing)
            {
                _index.Reset();
                foreach (var next in environment is { } one ? [one] : Enum.GetValues<QMEnvironment>()) ClearFolder(FolderOf(next));
            }
            Banners.Clear();
            return new SuccessResult();
        }
        catch (Exception e)
        {
            return new ErrorResult(e.Message);
        }
    }

    public void SaveCacheDataToFile()
    {
        _index.Save();
        Banners.SaveMetadata();
    }

    private static void ClearFolder(string folder)
    {
        if (!Directory.Exists(folder)) return;

        // The index goes first: without it, files that are left over count as not cached.
        File.Delete(Path.Combine(folder, CACHE_DATA_FILE_NAME));
        foreach (var assets in Directory.GetDirectories(folder))
        {
            if (LocalFilesPathProvider.IsAssetStorageFolder(Path.GetFileName(assets))) DeleteFolder(assets);
        }
    }

    private FileData? FindFileData(Type assetType, long id, FileInfo fileInfo, string version) =>
        _index.GetFileData(_pathProvider.GetPath(assetType, id, fileInfo)) is { } file && file.Version == version && IsIntact(file)
            ? file
            : null;

    /// <summary>
    /// Whether the file is still the one that the index means. An app that was killed may have replaced or deleted it after the
    /// index was last saved.
    /// </summary>
    private bool IsIntact(FileData fileData) =>
        fileData.IsSeen = fileData.IsSeen || File.GetCreationTimeUtc(GetCachedFileFullPath(fileData)) == fileData.DownloadedDateUTC;

    private IFileWriter GetWriter(Type entityType, string path)
    {
        if (!_encryptionService.TryGetEncryptedExtension(path, out _)) return _plainFileWriter;

        return _encryptionService.IsPartiallyEncrypted(entityType)
            ? _encryptionService.GetPartialEncryptedFileWriter()
            : _encryptionService.GetEncryptedFileWriter();
    }

    private string FolderOf(QMEnvironment environment) => Path.Combine(_rootFolder, environment.ToString());

    private string GetFullPath(string relativePath) => SafeFile.PathInside(_rootFolder, relativePath);

    private static void DeleteFolder(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
