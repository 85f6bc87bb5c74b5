/*
 * Describes the tabbed general feed and the trending feed, which both load through GetFeedVideos
 * and differ in the list they ask for. The general feed follows the list type set from outside,
 * while the trending feed is bound to one. Both keep the server's order instead of sorting by
 * date.
 */
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>The feed with its tabs, as it opens after the start.</summary>
public sealed class GeneralFeedArgs : BaseFeedArgs
{
    public GeneralFeedArgs(VideoManager videoManager) : base(videoManager) { }

    public GeneralFeedArgs(VideoManager videoManager, long idOfFirstVideoToShow) : base(videoManager, idOfFirstVideoToShow) { }

    public override string Name => "General";

    /// <summary>
    /// Follows the current list, so the answer changes when SetVideoListType does.
    /// </summary>
    public override bool ShowViews => VideoListType != VideoListType.ForMe;

    public override bool ShouldShowTabs() => true;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetFeedVideos(onSuccess, onFail, VideoListType, videoId, takeNextCount, takePreviousCount, token);

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}

public sealed class TrendingFeedArgs(VideoManager videoManager, long? idOfFirstVideoToShow)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    public override string Name => "Trending";

    /// <summary>
    /// The base constructor already reads this to note the starting video under its list. A
    /// constant answer is right even then, and SetVideoListType can't change it.
    /// </summary>
    public override VideoListType VideoListType => VideoListType.Trending;

    public override bool ShouldShowNavigationBar() => false;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetFeedVideos(onSuccess, onFail, VideoListType, videoId, takeNextCount, takePreviousCount, token);

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}
