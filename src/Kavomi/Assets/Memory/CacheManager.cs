/*
 * Frees disk space by deleting cached files by the age of their last use. Each call first removes
 * what was unused for four days, however much space is free, and then, while 250 MB or less is
 * free, goes on with ever shorter ages. Files of assetsToKeep and watermarks are spared in each
 * pass.
 */
using Common.Exceptions;
using Engine.Device;
using Modules.Amplitude;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Modules.MemoryManaging;

public interface ICacheManager
{
    /// <summary>Deletes downloaded files that were not used for days, and younger ones too while the disk is short of room.</summary>
    void ClearCacheIfNeeded(ICollection<IFilesAttachedEntity>? assetsToKeep);
}

public sealed class CacheManager(IRavuraCache ravuraCache, AmplitudeManager amplitudeManager) : ICacheManager
{
    private const int CLEAN_CACHE_SPACE_THRESHOLD_MB = 250;
    private const int FREE_DISK_SPACE_MIN = 150;

    private static readonly TimeSpan FORCE_DELETE_LAST_TIME_USAGE_THRESHOLD = TimeSpan.FromDays(4);

    /// <summary>
    /// Ordered from long to short, so that the files used most recently go last.
    /// </summary>
    private static readonly TimeSpan[] FILES_GENERATION_BASED_ON_LAST_TIME_USAGE =
        [TimeSpan.FromDays(1), TimeSpan.FromHours(6), TimeSpan.FromHours(1)];

    /// <summary>
    /// Keeps a second call from starting the stepwise passes while one is under way; its four-day
    /// pass still runs.
    /// </summary>
    private bool _cleaning;

    private static long AvailableDiskSpace => DeviceInfo.Current.FreeDiskInMegabytes;

    private static bool HasEnoughDiskSpace => AvailableDiskSpace > CLEAN_CACHE_SPACE_THRESHOLD_MB;

    public async void ClearCacheIfNeeded(ICollection<IFilesAttachedEntity>? assetsToKeep)
    {
        // Type and id together form the key, as an id alone could match a file of another type.
        var kept = (assetsToKeep ?? []).Select(asset => (ravuraCache.GetAssetTypeUnifiedName(asset), asset.Id)).ToHashSet();
        await DeleteFiles(kept, FORCE_DELETE_LAST_TIME_USAGE_THRESHOLD);
        if (HasEnoughDiskSpace || _cleaning) return;

        _cleaning = true;
        try
        {
            // With 200 MB free, files unused for a day go first; if that brings 260 MB, the
            // six-hour and one-hour passes are skipped.
            foreach (var window in FILES_GENERATION_BASED_ON_LAST_TIME_USAGE)
            {
                await DeleteFiles(kept, window);
                if (HasEnoughDiskSpace) return;
            }

            // Ending with 151 to 250 MB free is accepted without an error.
            if (AvailableDiskSpace <= FREE_DISK_SPACE_MIN) Log.Error(ErrorConstants.LOW_DISK_SPACE_ERROR_MESSAGE);
        }
        finally
        {
            _cleaning = false;
        }
    }

    private async Task DeleteFiles(HashSet<(string? TypeName, long Id)> kept, TimeSpan lastUsageThreshold)
    {
        var oldestKept = Time.UtcNow - lastUsageThreshold;
        var watermarks = ravuraCache.GetAssetTypeUnifiedName(typeof(Watermark));
        var files = ravuraCache.GetCachedFilesData()
            .Where(file => file.LastUsedDateUTC < oldestKept)
            .Where(file => file.AssetTypeName != watermarks && !kept.Contains((file.AssetTypeName, file.AssetId)))
            .ToArray();
        if (files.Length == 0) return;

        amplitudeManager.LogEventWithEventProperties("auto_clear_cache", new Dictionary<string, object>
        {
            ["Time Range"] = lastUsageThreshold.TotalMinutes,
            ["Disk Free Space"] = (int)AvailableDiskSpace,
        });
        await ravuraCache.DeleteFromCache(files);
    }
}
