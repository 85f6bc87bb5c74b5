using Models;
using Ravura.Models.Common;
using Ravura.Results;

namespace Modules.VideoStreaming.Feed;

// The callbacks own the texture that they get. Without a picture they are not called.
public sealed partial class VideoManager
{
    public async void GetThumbnailForLevel(
        Level level, Resolution targetResolution, Action<Texture> onThumbnailDownloaded, CancellationToken token = default)
    {
        if (level.Event?.FirstOrDefault() is { } first)
        {
            GetThumbnailForEvent(first, targetResolution, onThumbnailDownloaded, token);
            return;
        }

        var info = await _ravura.GetLevelThumbnailInfo(level.Id, token);
        if (info.IsError) Log.Warning(info.ErrorMessage!);
        if (info.IsSuccess)
            Hand(await _ravura.GetThumbnailAsync(info.Model, targetResolution, cacheFile: true, token), onThumbnailDownloaded);
    }

    public async void GetThumbnailForEvent(
        IEventInfo eventInfo, Resolution resolution, Action<Texture> onThumbnailDownloaded, CancellationToken token = default)
    {
        if (eventInfo.Files is not [.., var last]) return;

        var file = eventInfo.Files.Find(each => each.Resolution == resolution) ?? last;
        Hand(await _ravura.GetEventThumbnailAsync(eventInfo.Id, file, cacheFile: true, token), onThumbnailDownloaded);
    }

    private static void Hand(GetAssetResult result, Action<Texture> onThumbnailDownloaded)
    {
        if (result.IsError) Log.Warning($"Failed to download a thumbnail. Reason: {result.ErrorMessage}");
        if (result is { IsSuccess: true, Object: Texture texture }) onThumbnailDownloaded(texture);
    }
}
