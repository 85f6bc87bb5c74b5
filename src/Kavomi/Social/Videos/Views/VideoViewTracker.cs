using Ravura.VideoServer;

namespace Modules.VideoStreaming.Feed;

/// <summary>Remembers which videos the user has watched since he logged in, list by list.</summary>
public sealed class VideoViewTracker : IUserDataOwner
{
    private readonly Dictionary<VideoListType, List<VideoView>> _views = Enum.GetValues<VideoListType>().ToDictionary(
        type => type, _ => new List<VideoView>());

    public event Action? AddedVideoView;

    public void Add(long videoId, VideoListType feedTab, string feedType)
    {
        _views[feedTab].Add(
            new VideoView { VideoId = videoId, ViewDate = Time.UtcNow, FeedTab = feedTab.ToString(), FeedType = feedType });
        AddedVideoView?.Invoke();
    }

    /// <summary>Ignoring repeated views, this is the last video that was new to the user; null when there is none.</summary>
    public long? GetLastSeenVideoId(VideoListType feedType, bool ignoreRepeatableViews)
    {
        var views = _views[feedType];
        return (ignoreRepeatableViews ? views.DistinctBy(view => view.VideoId).LastOrDefault() : views.LastOrDefault())?.VideoId;
    }

    public VideoView[] GetVideosViewedAfter(DateTime date) =>
        [.. _views.Values.SelectMany(views => views).Where(view => view.ViewDate > date)];

    public void ClearUserData()
    {
        foreach (var views in _views.Values) views.Clear();
    }
}
