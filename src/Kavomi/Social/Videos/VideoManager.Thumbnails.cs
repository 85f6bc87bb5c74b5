/*
 * Gets the picture of a level or an event from the server. A level with events is shown by the
 * first of them; one without needs two requests, for its thumbnail info and then for the picture.
 * Both ways end in Read, which turns an error into a logged warning and null.
 */
using Models;
using Ravura.Models.Common;
using Ravura.Results;

namespace Modules.VideoStreaming.Feed;

// Whoever gets a texture owns it. Null means that there is no picture, or that it could not be had.
public sealed partial class VideoManager
{
    public async Task<Texture?> GetThumbnailForLevel(Level level, Resolution targetResolution, CancellationToken token = default)
    {
        if (level.Event?.FirstOrDefault() is { } first) return await GetThumbnailForEvent(first, targetResolution, token);

        var info = await _ravura.GetLevelThumbnailInfo(level.Id, token);
        if (info.IsError) Log.Warning(info.ErrorMessage!);
        return info.IsSuccess ? Read(await _ravura.GetThumbnailAsync(info.Model, targetResolution, cacheFile: true, token)) : null;
    }

    public async Task<Texture?> GetThumbnailForEvent(IEventInfo eventInfo, Resolution resolution, CancellationToken token)
    {
        if (eventInfo.Files is not [.., var last]) return null;

        // With files of 256 and 128 in this order, a wish for 512 gets the last, 128, so the
        // picture may differ in size from what was asked.
        var file = eventInfo.Files.Find(each => each.Resolution == resolution) ?? last;
        return Read(await _ravura.GetEventThumbnailAsync(eventInfo.Id, file, cacheFile: true, token));
    }

    private static Texture? Read(GetAssetResult result)
    {
        if (result.IsError) Log.Warning($"Failed to download a thumbnail. Reason: {result.ErrorMessage}");
        return result.IsSuccess ? result.Object as Texture : null;
    }
}
