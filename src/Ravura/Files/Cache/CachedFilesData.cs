using System.Collections.Concurrent;
using Engine;
using Engine.Files;
using Ravura.Modules.Serialization;

namespace Ravura.Files;

/// <summary>The index of the cached files. It lives in memory and is written only when told to.</summary>
internal sealed class CachedFilesData
{
    private readonly ConcurrentDictionary<string, FileData> _files = new();
    private readonly Lock _saving = new();
    private readonly string _path;
    private readonly ISerializer _serializer;

    /// <summary>A file that cannot be read counts as an empty index: what it named is downloaded again.</summary>
    public CachedFilesData(string path, ISerializer serializer)
    {
        (_path, _serializer) = (path, serializer);
        try
        {
            if (!File.Exists(path)) return;

            foreach (var file in serializer.DeserializeProtobuf<List<FileData>>(File.ReadAllBytes(path)) ?? []) _files.TryAdd(file.Path, file);
        }
        catch (Exception)
        {
            _files.Clear();
        }
    }

    public IEnumerable<FileData> FileDatas => _files.Select(file => file.Value);

    public FileData? GetFileData(string relativePath) => _files.GetValueOrDefault(relativePath);

    /// <summary>Notes a file that was just written. The one before it at the same place keeps only its count of uses.</summary>
    public void TrackFileData(string relativePath, string newVersionId, Type assetType, long assetId, System.IO.FileInfo file)
    {
        var data = _files.GetOrAdd(relativePath, static (path, asset) => new FileData
        {
            Path = path,
            AssetTypeName = Config.Settings[asset.Type].UnifiedAssetTypeName,
            AssetId = asset.Id,
        }, (Type: assetType, Id: assetId));
        data.DownloadedDateUTC = file.CreationTimeUtc;
        data.LastUsedDateUTC = file.LastAccessTimeUtc;
        data.SizeKb = file.Length / 1024;
        data.Version = newVersionId;
    }

    public void IncrementUsedCount(string relativePath)
    {
        if (GetFileData(relativePath) is { } file) file.UsingCount++;
        else Log.Warning("Trying to increment used count for not registered asset. Asset file path: " + relativePath);
    }

    public void ForgetFileData(FileData fileData)
    {
        if (!_files.TryRemove(fileData.Path, out _))
            Log.Warning($"Ravura: Failed to remove cache file data: {fileData.AssetTypeName}:{fileData.AssetId}");
    }

    public void Reset() => _files.Clear();

    public void Save()
    {
        lock (_saving) SafeFile.WriteAllBytes(_path, _serializer.SerializeProtobuf(FileDatas.ToArray()));
    }
}
