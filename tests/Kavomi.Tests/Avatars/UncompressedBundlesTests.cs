using Common.ApplicationCore;
using Engine.Device;
using Engine.Tests;
using Modules.AssetsManaging.UncompressedBundles;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Tests.Avatars;

public sealed class UncompressedBundlesTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly Session _session = new();
    private readonly StandIn<IRavura> _backend = StandIn<IRavura>.Create();

    public UncompressedBundlesTests()
    {
        var source = Path.Combine(World.Current.Settings.DataFolder, "downloaded");
        Directory.CreateDirectory(World.Current.Settings.DataFolder);
        File.WriteAllBytes(source, AssetBundleWriter.Write([new("races/some.xml", "<asset />"u8.ToArray())]));
        _backend.OnGet(nameof(IRavura.EncryptionEnabled), () => false).OnGet(nameof(IRavura.TargetExtension), () => ".bin")
            .On(nameof(IRavura.GetCachedFileDataAsync), _ => Task.FromResult<FileData?>(new FileData()))
            .On(nameof(IRavura.GetCachedFileFullPath), _ => source);
    }

    /// <summary>
    /// The last part follows from the environment that Session reports.
    /// </summary>
    private static string Folder => Path.Combine(World.Current.Settings.DataFolder, "DecompressedBundles/Production");

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_newer_version_takes_the_place_of_the_older()
    {
        var store = OpenStore();

        Decompress(store, "first");
        Decompress(store, "second");

        var path = store.GetUnpackedBundlePath(Bundle("second"))!;
        // The folder of bundle 7 holds a single file, so the copy of "first" went when "second"
        // was made.
        Assert.Equal([path], Directory.GetFiles(Path.GetDirectoryName(path)!));
        Assert.EndsWith("UmaBundle/7/second", path);
        Assert.NotEmpty(AssetBundle.Open(path).Names);
    }

    [Fact]
    public void The_next_run_finds_the_copies_but_not_after_a_crash()
    {
        Decompress(OpenStore(), "first");
        // Plays the user leaving the program; the index has to be on disk before another store can
        // find the copy.
        World.Current.SetFocus(false);
        Assert.NotNull(OpenStore().GetUnpackedBundlePath(Bundle("first")));

        _session.PreviousSessionCrashed = true;
        Assert.Null(OpenStore().GetUnpackedBundlePath(Bundle("first")));
        // After a crash the copies may be half written, so the whole folder goes and not just the
        // index.
        Assert.False(Directory.Exists(Folder));
    }

    [Fact]
    public void An_index_that_cannot_be_read_counts_as_empty()
    {
        Decompress(OpenStore(), "first");
        World.Current.SetFocus(false);
        var path = Path.Combine(Folder, "UncompressedBundlesData.json");
        // Held open without sharing until the test ends, so the new store cannot read the index
        // and has to start empty instead of failing.
        using var index = File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);

        Assert.Null(OpenStore().GetUnpackedBundlePath(Bundle("first")));
    }

    [Fact]
    public async Task A_damaged_copy_is_made_anew()
    {
        var store = OpenStore();
        Decompress(store, "first");
        var path = store.GetUnpackedBundlePath(Bundle("first"))!;
        // The index still lists the copy, but five bytes are no bundle. Opening it must return
        // null and also forget it, or the next Decompress would find nothing to do.
        File.WriteAllBytes(path, new byte[5]);

        var opening = store.GetUncompressedBundleIfExists(Bundle("first"));
        while (!opening.IsCompleted) _world.Step();
        Assert.Null(await opening);

        Decompress(store, "first");
        Assert.NotEmpty(AssetBundle.Open(path).Names);
    }

    /// <summary>By whoever stops waiting for an editor, while another one still unpacks.</summary>
    [Fact]
    public void A_download_that_was_cleared_meanwhile_gets_no_copy()
    {
        var store = OpenStore();
        File.Delete(Path.Combine(World.Current.Settings.DataFolder, "downloaded"));

        // Decompress rethrows what the task threw, so this also shows that a missing download is
        // no error.
        Decompress(store, "first");

        Assert.Null(store.GetUnpackedBundlePath(Bundle("first")));
    }

    [Fact]
    public async Task A_copy_is_opened_only_for_the_version_that_it_was_made_of()
    {
        var store = OpenStore();
        Decompress(store, "first");

        Assert.Null(await store.GetUncompressedBundleIfExists(Bundle("second")));
    }

    /// <summary>
    /// The first index is valid JSON of the wrong shape. The second names types and versions that
    /// climb out of the folder with "..", and they must not become paths.
    /// </summary>
    [Theory]
    [InlineData("{\"not\": \"a list\"}")]
    [InlineData("""[{"ModelTypeName":"../..","ModelId":7,"FileVersion":"first"},{"ModelTypeName":"UmaBundle","ModelId":7,"FileVersion":"../../../x"}]""")]
    public void A_damaged_or_dangerous_index_counts_as_empty(string index)
    {
        Directory.CreateDirectory(Folder);
        File.WriteAllText(Path.Combine(Folder, "UncompressedBundlesData.json"), index);

        var store = OpenStore();

        Assert.Null(store.GetUnpackedBundlePath(Bundle("first")));
        // A version from the caller is held to the same rule, but here it throws, since there is
        // no index to take as empty.
        Assert.Throws<InvalidDataException>(() => store.DecompressBundle(Bundle("../../../../x")).GetAwaiter().GetResult());
    }

    [Fact]
    public void What_was_used_last_stays_until_the_disk_is_full()
    {
        var storage = new DecompressedBundlesStorage(_session, _backend.Object);
        storage.LoadMetadata();
        var disk = new Disk { FreeMegabytes = 10_000 };
        World.Current.Set<DeviceInfo>(disk);
        // Bundles 0, 1 and 2 were used 90, 20 and 10 minutes ago and take 250 MB each.
        UnpackedBundleInfo[] bundles = [.. new[] { 90, 20, 10 }.Select((minutes, id) => new UnpackedBundleInfo
        {
            ModelTypeName = "UmaBundle", ModelId = id, FileVersion = "v", FileSizeMb = 250,
            LastUsedTime = DateTime.Now.AddMinutes(-minutes),
        })];

        foreach (var bundle in bundles) storage.Add(bundle);
        // Of 750 MB only 500 stay: bundle 0, unused for longest, has gone.
        Assert.Equal(500, storage.StorageUsageMbs);
        Assert.Null(storage.GetData("UmaBundle", 0));

        storage.Add(new UnpackedBundleInfo { ModelTypeName = "UmaBundle", ModelId = 3, FileVersion = "v", FileSizeMb = 250, LastUsedTime = DateTime.Now });
        // Now 750 MB may stay, because the three bundles left were all used within the last 20
        // minutes and the disk has room.
        Assert.Equal(750, storage.StorageUsageMbs);

        disk.FreeMegabytes = 100;
        storage.Add(new UnpackedBundleInfo { ModelTypeName = "UmaBundle", ModelId = 4, FileVersion = "v", FileSizeMb = 1, LastUsedTime = DateTime.Now });
        // With 100 MB free, recent use no longer protects a copy: one of 250 MB is left beside the
        // new one of 1 MB.
        Assert.Equal(251, storage.StorageUsageMbs);
        Assert.NotNull(storage.GetData("UmaBundle", 4));
    }

    /// <summary>
    /// The id is the same each time, so two versions compete for the same place.
    /// </summary>
    private static UmaBundleFullInfo Bundle(string version) =>
        new() { Id = 7, Files = [new FileInfo(FileType.MainFile, version) { Platform = Platform.Android }] };

    private UncompressedBundlesManager OpenStore() => new(_backend.Object, _session, _backend.Object);

    private void Decompress(UncompressedBundlesManager store, string version)
    {
        // The task may need the world to move on, so it is stepped until done; blocking on it at
        // once could wait forever.
        var task = store.DecompressBundle(Bundle(version));
        while (!task.IsCompleted) _world.Step();
        task.GetAwaiter().GetResult();
    }

    private sealed class Session : ISessionInfo
    {
        public bool PreviousSessionCrashed { get; set; }

        public QMEnvironment Environment => QMEnvironment.Production;
    }

    private sealed class Disk : DeviceInfo
    {
        /// <summary>
        /// Can be set between two calls, so that the disk fills up in the middle of a test.
        /// </summary>
        public long FreeMegabytes { get; set; }

        public override long FreeDiskInMegabytes => FreeMegabytes;
    }
}
