using Common;
using Modules.VideoStreaming.Feed;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using CommentInfo = Ravura.NotificationServer.CommentInfo;

namespace Navigation.Args;

/// <summary>Which videos the feed shows, where it starts, and what stands around them.</summary>
public abstract class BaseFeedArgs : PageArgs
{
    private readonly Dictionary<VideoListType, long?> _lastShownVideosTypes = [];

    protected BaseFeedArgs(VideoManager videoManager) => VideoManager = videoManager;

    protected BaseFeedArgs(VideoManager videoManager, long? idOfFirstVideoToShow, CommentInfo? commentInfo = null) : this(videoManager)
    {
        SetIdOfFirstVideoToShow(idOfFirstVideoToShow);
        CommentInfo = commentInfo;
    }

    public override PageId TargetPage => PageId.Feed;

    /// <summary>By which the server and the analytics know this feed.</summary>
    public abstract string Name { get; }

    public virtual VideoListType VideoListType { get; private set; } = VideoListType.ForMe;

    /// <summary>Where the pager stands, and among how many videos.</summary>
    public int VideoModelIndex { get; set; }

    public int VideoModelsCount { get; set; }

    public Action? FirstVideoLoaded { get; init; }

    public Action? PageLoaded { get; init; }

    public long? IdOfFirstVideoToShow { get; private set; }

    /// <summary>Starts at a video that can be remixed, if there is one.</summary>
    public bool FindVideoWithRemix { get; init; }

    /// <summary>The comment that brought the user here, until he has closed the comments.</summary>
    public CommentInfo? CommentInfo { get; set; }

    public virtual HashtagInfo? HashtagInfo => null;

    /// <summary>The template that these videos were made from.</summary>
    public virtual long? TemplateId => null;

    /// <summary>The challenge whose videos these are; 0 for none.</summary>
    public virtual long TaskId => 0;

    /// <summary>The sound that these videos share.</summary>
    public virtual IPlayableMusic? Sound => null;

    /// <summary>The user is looking for a video to remix.</summary>
    public virtual bool CanUseVideosAsTemplate => false;

    public virtual bool BlockScrolling => false;

    public virtual bool ShowActionsBar => true;

    public virtual bool ShowBackButton => true;

    public virtual bool ShowQuestsButton => true;

    public virtual bool ShowVideoDescription => true;

    public virtual ScaleMode ScaleMode => ScaleMode.Crop;

    /// <summary>When a video was posted and how often it was watched.</summary>
    public virtual bool ShowViews => true;

    protected VideoManager VideoManager { get; }

    public virtual bool ShouldShowTabs() => false;

    public virtual bool ShouldShowNavigationBar() => true;

    public virtual bool ShouldShowUseBasedOnTemplateButton() => true;

    public virtual bool ShouldRefreshOnVideoDeleted() => true;

    public virtual void OnVideoDeleted() { }

    public void SetVideoListType(VideoListType type) => VideoListType = type;

    public void SetIdOfFirstVideoToShow(long? idOfFirstVideoToShow)
    {
        IdOfFirstVideoToShow = idOfFirstVideoToShow;
        SetLastShownForVideoListType(VideoListType, idOfFirstVideoToShow);
    }

    public void SetLastShownForVideoListType(VideoListType type, long? videoId) => _lastShownVideosTypes[type] = videoId;

    /// <summary>Where the user left a list.</summary>
    public long? GetLastShownVideoListType(VideoListType type) => _lastShownVideosTypes.GetValueOrDefault(type);

    public void DownloadVideos(
        Action<Video[]>? onSuccess, Action<string?>? onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        DownloadVideosInternal(
            videos => onSuccess?.Invoke(OnBeforeVideosCallback(videos)), message => onFail?.Invoke(message),
            videoId, takeNextCount, takePreviousCount, token);

    /// <summary>The first page: it begins with the video that the user has chosen even if the list doesn't hold it.</summary>
    public void DownloadFirstVideos(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token)
    {
        DownloadVideos(OnListDownloaded, onFail, videoId, takeNextCount, takePreviousCount, token);

        void OnListDownloaded(Video[] videos)
        {
            if (videoId is { } chosen && !Array.Exists(videos, video => video.Id == chosen))
                VideoManager.GetVideoForUser(chosen, message => OnVideoMissing(videos, message), video => onSuccess([video, .. videos]), token);
            else onSuccess(videos);
        }

        void OnVideoMissing(Video[] videos, string? message)
        {
            var isGone = ServerError.ReadCode(message) is not null;
            if (isGone && videos is not []) onSuccess(videos);
            else onFail(message);
        }
    }

    protected abstract void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token);

    /// <summary>Puts the videos in the order in which they are shown: the newest first.</summary>
    protected virtual Video[] OnBeforeVideosCallback(Video[] videos) => [.. videos.OrderByDescending(video => video.CreatedTime)];
}
