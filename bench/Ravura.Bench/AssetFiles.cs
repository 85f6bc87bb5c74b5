using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using Engine;
using Ravura.Files;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;
using Ravura.Tests.Files;
using Ravura.Tests.Http;

namespace Ravura.Bench;

/// <summary>
/// The cached thumbnails of a page through the file service; may take 1.5 times as long as reading and decoding their files.
/// GIF files are not decoded: there the way to another thread and back counts, which may take 20 μs for each.
/// </summary>
[MemoryDiagnoser]
public class CachedThumbnails
{
    private const int COUNT = 30;

    private readonly FileService _service = new();
    private WardrobeFullInfo[] _assets = [];
    private string[] _paths = [];

    /// <summary>GIF files are given as they are, PNG files as textures.</summary>
    [Params(FileExtension.Gif, FileExtension.Png)]
    public FileExtension Extension { get; set; }

    [GlobalSetup]
    public async Task SetUp()
    {
        var texture = new Texture(128, 128);
        var pixels = new byte[128 * 128 * 4];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = (byte)(i * i / 977);
        texture.SetPixels(pixels);

        _assets = [.. Enumerable.Range(0, COUNT).Select(id => FileService.Wardrobe(id, extension: Extension))];
        foreach (var asset in _assets)
        {
            asset.Files[0].FileRawData = texture.EncodePng();
            await _service.Cache.SaveToCacheAsync(asset, asset.Files[0]);
        }
        _paths = [.. _assets.Select(asset => _service.Cache.GetFilePath(asset.GetType(), asset.Id, asset.Files[0]))];
    }

    [GlobalCleanup]
    public void CleanUp() => _service.Dispose();

    [Benchmark(Baseline = true, OperationsPerInvoke = COUNT)]
    public void ReadAllBytes()
    {
        foreach (var path in _paths)
        {
            var bytes = File.ReadAllBytes(path);
            if (Extension == FileExtension.Gif) continue;

            var texture = Texture.Decode(bytes)!;
            texture.MakeUnreadable();
            texture.DestroyNow();
        }
    }

    [Benchmark(OperationsPerInvoke = COUNT)]
    public async Task ThroughTheService()
    {
        foreach (var asset in _assets)
        {
            var result = await _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default);
            (result.Object as Texture)?.DestroyNow();
        }
    }
}

/// <summary>
/// Reading the index of 20,000 cached files in a program that has just started, and has laid out its records while the user was
/// being signed in; may take 200 ms.
/// </summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
public class CacheIndexAtStart
{
    private const int COUNT = 20_000;

    /// <summary>The values come from the process that starts the measured ones, so that those have written nothing before.</summary>
    [ParamsSource(nameof(WriteIndex))]
    public string Path { get; set; } = "";

    public static IEnumerable<string> WriteIndex()
    {
        var path = System.IO.Path.Combine(System.IO.Path.GetTempPath(), "Ravura.Bench.Cache.data");
        var index = new CachedFilesData(path, new Serializer());
        var file = new System.IO.FileInfo(typeof(CacheIndexAtStart).Assembly.Location);
        for (var id = 0; id < COUNT; id++)
            index.TrackFileData(
                $"Production/Wardrobe/{id}/Thumbnail_128x128.png", Guid.NewGuid().ToString(), typeof(WardrobeFullInfo), id, file);
        index.Save();
        yield return path;
    }

    [GlobalSetup]
    public Task SetUp() => ProtobufConvert.RegisterAllRecordsAsync();

    [Benchmark]
    public int Read() => new CachedFilesData(Path, new Serializer()).FileDatas.Count();
}

/// <summary>1,000 files that two callers each want at the same time; every file may travel once only.</summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 1, iterationCount: 5)]
public class SharedDownloads
{
    private const int FILE_COUNT = 1000;

    private FileService _service = null!;

    [IterationSetup]
    public void SetUp() => _service = new FileService(_ => new Reply { Bytes = FileService.Picture() });

    [IterationCleanup]
    public void CleanUp() => _service.Dispose();

    [Benchmark]
    public async Task<FetchResult[]> AskTwice()
    {
        var assets = Enumerable.Range(0, FILE_COUNT).Select(id => FileService.Wardrobe(id)).ToArray();
        var results = await Task.WhenAll(assets.Concat(assets).Select(asset => _service.Files.Fetch(asset, asset.Files[0], default)));
        if (_service.Server.Requests.Length != FILE_COUNT)
            throw new InvalidOperationException($"{_service.Server.Requests.Length} downloads");
        return results;
    }
}
