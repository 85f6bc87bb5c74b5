/*
 * Describes feeds of a single video, one fetched by its id for a notification and one already at
 * hand from a chat. Both answer every request with that same video, whatever id and counts are
 * asked for. Once it is deleted nothing is left to show, so they go back a page instead of
 * refreshing.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Core;
using Ravura.Models.VideoServer;
using CommentInfo = Ravura.NotificationServer.CommentInfo;

namespace Navigation.Args;

/// <summary>The video that a notification is about.</summary>
public sealed class NotificationFeedArgs(
    VideoManager videoManager, PageManager pageManager, long idOfFirstVideoToShow, CommentInfo? commentInfo)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow, commentInfo)
{
    /// <summary>
    /// Kept apart from IdOfFirstVideoToShow, which can be set anew later, while this feed must stay
    /// with its video.
    /// </summary>
    private readonly long _videoId = idOfFirstVideoToShow;

    public override string Name => "Notifications";

    public override bool ShouldShowNavigationBar() => false;

    public override bool ShouldRefreshOnVideoDeleted() => false;

    public override void OnVideoDeleted() => pageManager.MoveBack();

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetVideoForUser(_videoId, onFail, video => onSuccess([video]), token);
}

/// <summary>A video that was sent in a chat.</summary>
public sealed class ChatVideoFeedArgs(VideoManager videoManager, PageManager pageManager, Video video)
    : BaseFeedArgs(videoManager, video.Id)
{
    public override string Name => "ChatVideoFeed";

    public override bool BlockScrolling => true;

    /// <summary>
    /// A video published as a message is shown bare: no actions, no description, and fitted rather
    /// than cropped. Others look as in a usual feed.
    /// </summary>
    public override bool ShowActionsBar => !video.IsPublishedAsMessage();

    public override bool ShowVideoDescription => !video.IsPublishedAsMessage();

    public override ScaleMode ScaleMode => video.IsPublishedAsMessage() ? ScaleMode.Fit : ScaleMode.Crop;

    public override bool ShouldShowNavigationBar() => false;

    public override bool ShouldRefreshOnVideoDeleted() => false;

    public override void OnVideoDeleted() => pageManager.MoveBack();

    /// <summary>
    /// Nothing is fetched, so onSuccess runs before this call returns and onFail is never used.
    /// Callers must be ready for the answer by then.
    /// </summary>
    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        onSuccess([video]);
}
