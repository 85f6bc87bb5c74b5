using System.Globalization;
using Modules.Amplitude;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;

namespace Modules.VideoStreaming.Feed;

/// <summary>A video that has begun to play.</summary>
public readonly record struct VideoViewData(long VideoId, DateTime Timestamp);

/// <summary>Tells the analytics what was watched on one tab of a feed.</summary>
public sealed class VideoViewsAmplitudeEvent : BaseAmplitudeEvent
{
    private const string TIME_FORMAT = "yyyy-MM-dd HH:mm:ss.ffffff";

    public VideoViewsAmplitudeEvent(IReadOnlyCollection<VideoViewData> views, string feedType, VideoListType feedTab)
    {
        Properties["Video ID"] = views.Select(view => view.VideoId).ToList();
        Properties["Timestamp"] = views.Select(view => view.Timestamp.ToString(TIME_FORMAT, CultureInfo.InvariantCulture)).ToList();
        Properties["Feed Type"] = feedType;
        Properties["Feed Tab"] = feedTab.ToString();
    }

    [JsonConstructor]
    private VideoViewsAmplitudeEvent(Dictionary<string, object>? eventProperties)
    {
        foreach (var (name, value) in eventProperties ?? []) Properties[name] = value;
    }

    public override string Name => "video_views";
}

/// <summary>Keeps the views of a feed on which the program was ended.</summary>
public sealed class VideoViewsAmplitudeEventFileHandler(TempFileManager files)
    : UnsentDataFileHandler<VideoViewsAmplitudeEvent>(files, "UnsentVideoViewsAmplitudeEvent.txt");
