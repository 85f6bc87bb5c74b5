/*
 * Stores a banner as a file named after its song id, and answers from a set in memory, not from
 * the disk, whether a song has one. The constructor fills the set from the JSON list, Cache
 * extends it, Get relies on it and SaveMetadata writes it back. A banner cached after the last
 * SaveMetadata therefore counts as missing on the next start, though its picture is on disk.
 */
using Engine;
using Engine.Files;
using Ravura.Modules.Serialization;
using Ravura.Services.Advertising;

namespace Ravura.Files;

/// <summary>Keeps the banners of advertised songs, and a list of them that is written when the index of the cache is.</summary>
internal sealed class BannersCache
{
    private readonly string _cachedDataPath;
    private readonly string _bannersFolder;
    private readonly ISerializer _serializer;
    private readonly HashSet<SongAdData> _cached = [];

    public BannersCache(string mainFolder, ISerializer serializer)
    {
        _cachedDataPath = Path.Combine(mainFolder, "BannersCacheData");
        _bannersFolder = Path.Combine(mainFolder, "Banners/PromotedSongs");
        _serializer = serializer;
        // Comes last because it needs the path and the serializer set above.
        LoadCache();
    }

    public bool HasCached(SongAdData songData) => _cached.Contains(songData);

    public async Task<Texture> Get(SongAdData songData)
    {
        if (!HasCached(songData)) throw new InvalidOperationException("Failed attempt to get banner from the cache, when it is not cached");

        return await Pictures.DecodeAsync(await File.ReadAllBytesAsync(GetFilePath(songData)))
            ?? throw new InvalidDataException("The cached banner is damaged");
    }

    public async Task Cache(SongAdData songData, byte[] picture)
    {
        await Task.Run(() => SafeFile.WriteAllBytes(GetFilePath(songData), picture));
        // Listed only once the write has succeeded; a failed write throws and leaves the set as it
        // was.
        _cached.Add(songData);
    }

    public void SaveMetadata() => SafeFile.WriteAllText(_cachedDataPath, _serializer.SerializeToJson(_cached));

    public void Clear()
    {
        if (Directory.Exists(_bannersFolder)) Directory.Delete(_bannersFolder, recursive: true);
        _cached.Clear();
        // If the list stayed on disk, the next start would name songs whose pictures are gone, and
        // Get would fail on them.
        if (File.Exists(_cachedDataPath)) File.Delete(_cachedDataPath); // the folder may not be there yet
    }

    private string GetFilePath(SongAdData songData) => Path.Combine(_bannersFolder, songData.SongId.ToString());

    private void LoadCache()
    {
        try
        {
            if (File.Exists(_cachedDataPath))
                _cached.UnionWith(_serializer.DeserializeJson<SongAdData[]>(File.ReadAllText(_cachedDataPath)) ?? []);
        }
        catch (Exception)
        {
            // The banners will be downloaded again.
        }
    }
}
