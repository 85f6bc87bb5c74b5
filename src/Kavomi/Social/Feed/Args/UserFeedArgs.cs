/*
 * Supplies FeedPage with the videos of one user in four variants: their own, a remote user's,
 * those that tag somebody, and those made for tasks. The page works with BaseFeedArgs, whose
 * download step each variant fills in by forwarding the paging values, callbacks and token to its
 * own VideoManager method. All four hide the navigation bar, so FeedPage puts FeedBottomPanel
 * below the videos instead.
 */
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using CommentInfo = Ravura.NotificationServer.CommentInfo;

namespace Navigation.Args;

/// <summary>The user's own videos.</summary>
public sealed class LocalUserFeedArgs(VideoManager videoManager, long idOfFirstVideoToShow)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    public override string Name => "LocalUser";

    /// <summary>
    /// FeedPage hands this type to VideoManager on a refresh, so that the previous videos of this
    /// list are forgotten. It also differs from Task, which sends the challenge button to the
    /// description.
    /// </summary>
    public override VideoListType VideoListType => VideoListType.Profile;

    public override bool ShouldShowNavigationBar() => false;

    /// <summary>
    /// No group goes along: the manager's method is itself for the local user, unlike the two
    /// below.
    /// </summary>
    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetVideosForLocalUser(onSuccess, onFail, videoId, takeNextCount, takePreviousCount, token);
}

/// <summary>What somebody else shows to everyone.</summary>
public sealed class RemoteUserFeedArgs(VideoManager videoManager, long userGroupId, long idOfFirstVideoToShow)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    public override string Name => "RemoteUser";

    public override bool ShouldShowNavigationBar() => false;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetVideosForRemoteUser(onSuccess, onFail, userGroupId, videoId, takeNextCount, takePreviousCount, token);
}

/// <summary>Videos in which somebody is tagged.</summary>
public sealed class TaggedUserFeedArgs(VideoManager videoManager, long userGroupId, long idOfFirstVideoToShow)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    public override string Name => "TaggedUser";

    public override bool ShouldShowNavigationBar() => false;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetVideosForTaggedUser(onSuccess, onFail, userGroupId, videoId, takeNextCount, takePreviousCount, token);
}

/// <summary>What somebody has made for challenges.</summary>
public sealed class UserTaskFeedArgs(
    long userGroupId, VideoManager videoManager, long idOfFirstVideoToShow, CommentInfo? commentInfo = null)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow, commentInfo)
{
    public override string Name => "UserTask";

    public override bool ShouldShowNavigationBar() => false;

    /// <summary>
    /// Here the video comes before the group and the callbacks last, unlike in the calls above. The
    /// returned value is dropped, so the outcome reaches the page through onSuccess or onFail.
    /// </summary>
    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        _ = VideoManager.GetUserVideoForTasks(videoId, userGroupId, takeNextCount, takePreviousCount, token, onSuccess, onFail);
}
