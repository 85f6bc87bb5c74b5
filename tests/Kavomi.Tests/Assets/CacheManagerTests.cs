using Engine.Device;
using Modules.Amplitude;
using Modules.MemoryManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Tests.Assets;

public sealed class CacheManagerTests
{
    /// <summary>
    /// From 251 the file of 100 hours goes regardless. From 249 the one of 30 hours goes too, which
    /// leaves 251 free. At 200 the space stays short, yet the file used just now, the song 500
    /// passed to the cleanup and the watermark remain.
    /// </summary>
    [Theory]
    [InlineData(251, new long[] { 100 })]
    [InlineData(249, new long[] { 100, 30 })]
    [InlineData(200, new long[] { 100, 30, 7, 2 })]
    public void Younger_files_go_only_while_the_disk_is_short_of_room(long freeMb, long[] hoursOfDeleted)
    {
        using var program = new OpenedProgram();
        var disk = new Disk { Free = freeMb };
        World.Current.Set<DeviceInfo>(disk);
        List<FileData> files = [Used(100), Used(30), Used(7), Used(2), Used(0), Used(500), Used(600, "Watermark")];
        var deleted = new List<long>();
        program.Backend.On(nameof(IRavura.GetCachedFilesData), _ => files)
            .On(nameof(IRavura.GetAssetTypeUnifiedName), arguments => arguments[0] is Type type ? type.Name : "Song")
            .On(nameof(IRavura.DeleteFromCache), arguments =>
            {
                var gone = (IReadOnlyCollection<FileData>)arguments[0]!;
                deleted.AddRange(gone.Select(file => file.AssetId));
                // RemoveAll returns the number of files removed, which is added to the free
                // megabytes. The list shrinks as well, so a deleted file is not offered again.
                disk.Free += files.RemoveAll(gone.Contains);
                return Task.CompletedTask;
            });

        new CacheManager(program.Backend.Object, program.Get<AmplitudeManager>()).ClearCacheIfNeeded([new SongInfo { Id = 500 }]);

        Assert.Equal(hoursOfDeleted, deleted);
    }

    /// <summary>
    /// The hours double as the id, so the list of deleted ids reads as a list of ages.
    /// </summary>
    private static FileData Used(long hoursAgo, string kind = "Song") =>
        new() { AssetId = hoursAgo, AssetTypeName = kind, LastUsedDateUTC = DateTime.UtcNow.AddHours(-hoursAgo) };

    private sealed class Disk : DeviceInfo
    {
        public long Free { get; set; }

        public override long FreeDiskInMegabytes => Free;
    }
}
