/*
 * Decides what a tap on the feed button does, by where the user is. On the feed, it asks for
 * videos after the last seen one and opens the feed anew; with a general feed in the history it
 * goes back to that; otherwise it opens a new one. RefreshFeed hands its outcome to Open through
 * callbacks, so the page is checked again there.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;

namespace Navigation.Bar;

/// <summary>Leads back to the feed where the user has left it; on the feed it brings new videos.</summary>
public sealed class NavBarFeedButton : NavBarButtonBase
{
    private const int VIDEOS_TO_LOOK_AHEAD = 2;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private VideoViewTracker _videoViewTracker = null!;

    protected override void OnButtonClicked()
    {
        if (PageManager.IsChangingPage) return;

        if (PageManager.IsCurrentPage(PageId.Feed) && PageManager.CurrentPage!.GetBackToPageArgs() is BaseFeedArgs shown)
            RefreshFeed(shown.VideoListType);
        else if (PageManager.HistoryContains(PageId.Feed) && PageManager.GetLastArgsForPage(PageId.Feed) is GeneralFeedArgs)
            PageManager.MoveBackTo(PageId.Feed);
        else PageManager.MoveNext(new GeneralFeedArgs(_videoManager));
    }

    private void RefreshFeed(VideoListType type)
    {
        var lastSeen = _videoViewTracker.GetLastSeenVideoId(type, ignoreRepeatableViews: true);
        // The feed opens at the last video received: if 11, 12 and 13 come, at 13. An empty list
        // gives null, as a failure does, and the feed then opens with no first video named.
        _videoManager.GetFeedVideos(
            videos => Open(type, videos.LastOrDefault()?.Id), OnFailed, type, lastSeen, VIDEOS_TO_LOOK_AHEAD, 0, default);

        void OnFailed(string? reason)
        {
            Log.Error($"Failed to get next videos: {type}. Reason: {reason}");
            Open(type, firstVideo: null);
        }
    }

    private void Open(VideoListType type, long? firstVideo)
    {
        // The user may have gone elsewhere while the videos were asked for.
        if (PageManager.IsChangingPage || !PageManager.IsCurrentPage(PageId.Feed)) return;

        var args = new GeneralFeedArgs(_videoManager);
        args.SetVideoListType(type);
        args.SetIdOfFirstVideoToShow(firstVideo);
        PageManager.MoveNext(args);
    }
}
