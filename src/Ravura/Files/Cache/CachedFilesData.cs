using System.Collections.Concurrent;
using Engine;
using Engine.Files;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Files;

/// <summary>The index of the cached files. It lives in memory and is written only when told to.</summary>
internal sealed class CachedFilesData
{
    private readonly Lock _saving = new();
    private readonly string _path;
    private readonly ISerializer _serializer;
    private readonly Task<ConcurrentDictionary<string, FileData>> _reading;

    /// <summary>Reads the index on a worker, since it names many thousand files; whoever needs it earlier waits.</summary>
    public CachedFilesData(string path, ISerializer serializer)
    {
        (_path, _serializer) = (path, serializer);
        _reading = Task.Run(Read);
    }

    public IEnumerable<FileData> FileDatas => Files.Select(file => file.Value);

    public FileData? GetFileData(string relativePath) => Files.GetValueOrDefault(relativePath);

    /// <summary>Notes a file that was just written. The one before it at the same place keeps only its count of uses.</summary>
    public void TrackFileData(string relativePath, string newVersionId, Type assetType, long assetId, System.IO.FileInfo file)
    {
        var data = Files.GetOrAdd(relativePath, static (path, asset) => new FileData
        {
            Path = path,
            AssetTypeName = Config.Settings[asset.Type].UnifiedAssetTypeName,
            AssetId = asset.Id,
        }, (Type: assetType, Id: assetId));
        data.DownloadedDateUTC = file.CreationTimeUtc;
        data.LastUsedDateUTC = file.LastAccessTimeUtc;
        data.SizeKb = file.Length / 1024;
        data.Version = newVersionId;
        data.IsSeen = true;
    }

    public void ForgetFileData(FileData fileData)
    {
        if (!Files.TryRemove(fileData.Path, out _))
            Log.Warning($"Ravura: Failed to remove cache file data: {fileData.AssetTypeName}:{fileData.AssetId}");
    }

    public void Reset() => Files.Clear();

    public void Save()
    {
        lock (_saving) SafeFile.WriteAllBytes(_path, _serializer.SerializeProtobuf(FileDatas.ToArray()));
    }

    private ConcurrentDictionary<string, FileData> Files => _reading.GetAwaiter().GetResult();

    /// <summary>An index that cannot be read counts as an empty one: what it named is downloaded again.</summary>
    private ConcurrentDictionary<string, FileData> Read()
    {
        var files = new ConcurrentDictionary<string, FileData>();
        try
        {
            if (!File.Exists(_path)) return files;

            foreach (var file in _serializer.DeserializeProtobuf<FileData[]>(File.ReadAllBytes(_path)) ?? []) files.TryAdd(file.Path, file);
            return files;
        }
        catch (Exception e)
        {
            Log.Warning("The index of the cache cannot be read: " + e.Message);
            return new ConcurrentDictionary<string, FileData>();
        }
    }
}
