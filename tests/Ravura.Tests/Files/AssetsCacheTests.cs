/*
 * Checks the disk cache of asset files: which version the index keeps, what a restart brings back,
 * and what happens when stores, deletes and clears fail or overlap. xUnit builds a new instance of
 * the class for a test case, so one case's FileService and cached files do not leak into the next.
 * Most tests put a file in through Save and then compare the index (FilesData, GetFileData) with
 * the files under Root. Restart reads the index back from disk, so entries added after the last
 * SaveCacheDataToFile are expected to be lost.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Ravura.Tests.Files;

public sealed class AssetsCacheTests : IDisposable
{
    private readonly FileService _service = new();

    public void Dispose() => _service.Dispose();

    [Fact]
    public async Task A_newer_version_takes_the_place_of_the_older()
    {
        var (older, newer) = (FileService.Wardrobe(version: "v1", extension: FileExtension.Gif), FileService.Wardrobe(version: "v2", extension: FileExtension.Gif));
        await Save(older, new byte[1023]);
        // An extra use of the older version before it is replaced. The count of 1 asserted below
        // therefore shows that the newer entry starts afresh and inherits nothing from the older
        // one.
        await _service.Files.GetAssetAsync(older, older.Files[0], cacheFile: true, default);
        await Save(newer, new byte[1024]);

        var file = Assert.Single(_service.Cache.FilesData);
        // 1024 bytes make exactly 1 KB. The type name is WardrobeFullInfo without its ending, and
        // 7 is the id that Wardrobe() gives when none is passed.
        Assert.Equal(("v2", 1, 1, "Wardrobe", 7), (file.Version, file.SizeKb, file.UsingCount, file.AssetTypeName, file.AssetId));
        Assert.Null(_service.Cache.GetFileData(older, older.Files[0]));
    }

    [Fact]
    public async Task A_file_that_is_read_counts_as_used()
    {
        var asset = FileService.Wardrobe();
        await Save(asset, FileService.Picture());
        var file = Assert.Single(_service.Cache.FilesData);
        // Backdates the live index entry. The same object is checked after the read, so the cache
        // has to update this entry and not put a new one in its place.
        file.LastUsedDateUTC = DateTime.UtcNow.AddDays(-5);

        await _service.Files.GetAssetAsync(asset, asset.Files[0], cacheFile: true, default);

        Assert.True(file.LastUsedDateUTC > DateTime.UtcNow.AddDays(-1));
    }

    [Fact]
    public async Task The_index_survives_a_restart_once_it_was_saved()
    {
        await Save(FileService.Wardrobe(), FileService.Picture());
        _service.Cache.SaveCacheDataToFile();
        // Comes after the index was saved, so asset 8 is known only in memory and must be missing
        // after the restart, while 7 comes back.
        await Save(FileService.Wardrobe(id: 8), FileService.Picture());

        _service.Restart();

        Assert.Equal(7, Assert.Single(_service.Cache.FilesData).AssetId);
        Assert.True(_service.Files.GetImageFromCache(FileService.Wardrobe(), FileService.Wardrobe().Files[0]).IsSuccess);
    }

    [Fact]
    public async Task A_file_that_a_killed_app_has_deleted_is_not_cached()
    {
        var asset = FileService.Wardrobe();
        await Save(asset, FileService.Picture());
        // The order matters: the saved index still lists the file when the delete removes it from
        // disk. After the restart the entry must not be believed without its file.
        _service.Cache.SaveCacheDataToFile();
        await _service.Cache.Delete(_service.Cache.FilesData.ToArray());

        _service.Restart();

        Assert.Null(_service.Cache.GetFileData(asset, asset.Files[0]));
    }

    [Theory]
    [InlineData("no index at all")]
    [InlineData("")]
    public async Task A_damaged_index_counts_as_an_empty_one(string content)
    {
        await Save(FileService.Wardrobe(), FileService.Picture());
        _service.Cache.SaveCacheDataToFile();
        // Overwrites the saved index before the restart reads it, once with text that is no index
        // and once with an empty file. Both must give an empty cache that still accepts new files.
        File.WriteAllText(Path.Combine(_service.Root, "Test/Cache.data"), content);

        _service.Restart();

        Assert.Empty(_service.Cache.FilesData);
        await Save(FileService.Wardrobe(), FileService.Picture());
        Assert.Single(_service.Cache.FilesData);
    }

    [Fact]
    public async Task A_write_that_breaks_off_leaves_the_old_file_whole()
    {
        var asset = FileService.Wardrobe();
        await Save(asset, "old content"u8.ToArray());

        // StoreAsync hands the callback a path to write to. This one writes part of v2 and then
        // fails; the exception must reach the caller, and v1 must stay both on disk and in the
        // index.
        await Assert.ThrowsAsync<IOException>(() => _service.Cache.StoreAsync(asset.GetType(), asset.Id, FileService.Wardrobe(version: "v2").Files[0], path =>
        {
            File.WriteAllText(path, "new con");
            throw new IOException("No space left on device");
        }));

        Assert.Equal("old content", File.ReadAllText(_service.Cache.GetFilePath(asset.GetType(), asset.Id, asset.Files[0])));
        Assert.NotNull(_service.Cache.GetFileData(asset, asset.Files[0]));
        // Half-written files lie in Incoming until they are complete, so a failed write has to
        // remove its own leftover there.
        Assert.Empty(Directory.GetFiles(Path.Combine(_service.Root, "Test/Incoming")));
    }

    [Fact]
    public async Task Of_two_versions_that_arrive_at_once_the_index_names_the_one_that_stays()
    {
        // The clash of two writers depends on timing, so one round proves little; 300 rounds make
        // a wrong order likely to show.
        for (var round = 0; round < 300; round++)
        {
            await Task.WhenAll(Store("v1"), Store("v2"));

            var kept = Assert.Single(_service.Cache.FilesData);
            // Both writers use their version as the content, so the file itself tells which one
            // won, and the index must name that same version.
            Assert.Equal(kept.Version, File.ReadAllText(_service.Cache.GetCachedFileFullPath(kept)));
        }

        // Task.Run moves both stores to the thread pool, so that they really overlap instead of
        // running one after the other up to their first await.
        Task Store(string version) => Task.Run(() => _service.Cache.StoreAsync(
            typeof(WardrobeFullInfo), 7, FileService.Wardrobe(version: version).Files[0], path => File.WriteAllTextAsync(path, version)));
    }

    [Fact]
    public async Task What_a_killed_app_was_writing_is_gone_after_the_next_start()
    {
        var never = new TaskCompletionSource();
        var asset = FileService.Wardrobe();
        // The task is dropped on purpose: its callback waits for something that is not going to
        // happen, so awaiting it would hang the test.
        _ = _service.Cache.StoreAsync(asset.GetType(), asset.Id, asset.Files[0], path =>
        {
            File.WriteAllText(path, "half");
            return never.Task;
        });

        _service.Restart();

        Assert.Null(_service.Cache.GetFileData(asset, asset.Files[0]));
        Assert.Empty(Directory.GetFiles(_service.Root, "*", SearchOption.AllDirectories));
        // Storing the same file again must work although the earlier store of it has not ended.
        await Save(asset, FileService.Picture());
        Assert.NotNull(_service.Cache.GetFileData(asset, asset.Files[0]));
    }

    [Fact]
    public async Task A_file_that_the_server_copied_is_copied_here_too()
    {
        var original = FileService.Wardrobe(id: 1, version: "a");
        await Save(original, "content"u8.ToArray());
        var copy = new FileInfo(original, original.Files[0]) { Version = "b" };
        var staleCopy = new FileInfo(original, original.Files[0]) { Version = "c" };
        // The source named here has version "another", but the cache holds version "a" of asset 1.
        // Nothing may be copied for asset 3, which is why only 1 and 2 are expected below.
        staleCopy.Source.CopyFrom.Version = "another";

        await _service.Cache.SaveToCacheAsync(2, typeof(WardrobeFullInfo), copy);
        await _service.Cache.SaveToCacheAsync(3, typeof(WardrobeFullInfo), staleCopy);

        Assert.Equal("content", File.ReadAllText(_service.Cache.GetFilePath(typeof(WardrobeFullInfo), 2, copy)));
        Assert.Equal([1, 2], _service.Cache.FilesData.Select(file => file.AssetId).Order());
    }

    [Fact]
    public async Task Deleting_skips_files_that_are_gone_already()
    {
        for (var id = 1; id <= 3; id++) await Save(FileService.Wardrobe(id), [1]);
        var files = _service.Cache.FilesData.ToArray();
        // Removes one file behind the cache's back. Delete must pass over it and still remove the
        // rest, both from disk and from the index.
        File.Delete(_service.Cache.GetCachedFileFullPath(files[1]));

        await _service.Cache.Delete(files);

        Assert.Empty(_service.Cache.FilesData);
        Assert.Empty(Directory.GetFiles(_service.Root, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public async Task Clearing_touches_only_the_files_of_assets()
    {
        await Save(FileService.Wardrobe(), [1]);
        _service.Cache.SaveCacheDataToFile();
        var other = Path.Combine(_service.Root, "Test/StorageFiles/Background/3");
        Directory.CreateDirectory(Path.GetDirectoryName(other)!);
        File.WriteAllText(other, "picture");

        Assert.True(_service.Cache.Clear().IsSuccess);

        Assert.Empty(_service.Cache.FilesData);
        // The index file saved above must be gone as well, since the background picture, which the
        // index does not list, is the only file left.
        Assert.Equal([other], Directory.GetFiles(_service.Root, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_cache_without_files_can_be_cleared() => Assert.Null(_service.Cache.Clear().ErrorMessage);

    [Fact]
    public async Task Files_that_arrive_while_the_cache_is_cleared_are_there_or_unknown()
    {
        // Saves run in the background while the loop below clears again and again, so that the two
        // meet at many different points.
        var arriving = Task.Run(async () =>
        {
            for (var id = 0; id < 300; id++) await Save(FileService.Wardrobe(id), [1]);
        });

        while (!arriving.IsCompleted) Assert.Null(_service.Cache.Clear().ErrorMessage);
        // Brings up an exception from a save, which would otherwise go unnoticed.
        await arriving;

        // Checks one direction only: an entry in the index must have its file. A file without an
        // entry is allowed.
        Assert.All(_service.Cache.FilesData, file => Assert.True(File.Exists(_service.Cache.GetCachedFileFullPath(file))));
    }

    [Theory]
    [InlineData("../../../../outside")]
    [InlineData("/outside")]
    public async Task No_name_from_a_server_leads_out_of_the_cache(string tag)
    {
        var watermark = new Models.ClientServer.StartPack.Metadata.Watermark { Id = 1 };
        // A tag can become part of a watermark's file name. From Test/Watermark/1, "x/.." cancels
        // itself and the four further steps up already end above Root, so the store must be
        // refused.
        var file = new FileInfo(FileType.MainFile, "v1", FileExtension.Png, null) { Tags = ["x/../../../../../" + tag], FileRawData = [1] };

        await Assert.ThrowsAsync<InvalidDataException>(() => _service.Cache.SaveToCacheAsync(watermark, file));
    }

    private Task Save(WardrobeFullInfo asset, byte[] content)
    {
        // Sets the bytes on the caller's own asset, from which SaveToCacheAsync takes them.
        asset.Files[0].FileRawData = content;
        return _service.Cache.SaveToCacheAsync(asset, asset.Files[0]);
    }
}
