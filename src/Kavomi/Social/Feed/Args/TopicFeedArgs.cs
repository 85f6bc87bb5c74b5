/*
 * Describes feeds gathered around one thing: a challenge, a template, a hashtag or a remixed
 * video. The base class calls DownloadVideosInternal and passes the result through
 * OnBeforeVideosCallback before the caller gets it. Three of the feeds keep the order of the
 * server there; the remix feed sorts by date and puts the original in front. The template feed
 * also depends on VideoModelIndex and VideoModelsCount, which have to be up to date before a
 * download.
 */
using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using CommentInfo = Ravura.NotificationServer.CommentInfo;

namespace Navigation.Args;

/// <summary>The videos of a challenge.</summary>
public sealed class TaskFeedArgs : BaseFeedArgs
{
    public TaskFeedArgs(VideoManager videoManager, long taskId) : base(videoManager) => TaskId = taskId;

    public TaskFeedArgs(VideoManager videoManager, long idOfFirstVideoToShow, long taskId, CommentInfo? commentInfo = null)
        : base(videoManager, idOfFirstVideoToShow, commentInfo) => TaskId = taskId;

    public override string Name => "Tasks";

    public override long TaskId { get; }

    /// <summary>
    /// Read by the base constructor before TaskId is set, so it must not depend on that.
    /// </summary>
    public override VideoListType VideoListType => VideoListType.Task;

    public override bool ShowViews => false;

    public override bool ShouldShowNavigationBar() => false;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetTaskVideos(TaskId, videoId, takeNextCount, takePreviousCount, onSuccess, onFail, token);

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}

/// <summary>The videos made from a template.</summary>
public class VideosBasedOnTemplateFeedArgs : BaseFeedArgs
{
    private readonly long _templateId;

    public VideosBasedOnTemplateFeedArgs(VideoManager videoManager, long templateId) : base(videoManager) => _templateId = templateId;

    /// <summary>
    /// The index tells where the chosen video stands in the list of the template, and the first
    /// download reckons its position from it.
    /// </summary>
    public VideosBasedOnTemplateFeedArgs(VideoManager videoManager, long idOfFirstVideoToShow, int indexOfFirstVideoToShow, long templateId)
        : base(videoManager, idOfFirstVideoToShow) => (_templateId, VideoModelIndex) = (templateId, indexOfFirstVideoToShow);

    public override string Name => "Based on Template";

    public override long? TemplateId => _templateId;

    public override bool ShouldShowNavigationBar() => false;

    public override bool ShouldShowUseBasedOnTemplateButton() => false;

    protected override async void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount, CancellationToken token)
    {
        // A request for earlier videos alone ends here, and neither callback is called.
        if (takeNextCount == 0) return;

        // With index 5, 3 previous and 10 next videos, the position is 2 while the count of videos
        // is still 0, and 13 are asked for. Once there is a count, 9 is added and it becomes 11.
        var position = VideoModelIndex - takePreviousCount;
        if (VideoModelIndex != 0 && VideoModelsCount != 0) position += takeNextCount - 1;
        // The position can fall below zero near the start: index 1 with 3 previous gives -2, which
        // is raised to 0.
        var response = await VideoManager.GetVideoForTemplate(
            _templateId, videoId, takePreviousCount + takeNextCount, Math.Max(position, 0), token);
        if (response.IsSuccess) onSuccess(response.Video!);
        else if (response.IsError) onFail(response.ErrorMessage);
    }

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}

public sealed class HashtagFeedArgs : BaseFeedArgs
{
    public HashtagFeedArgs(HashtagInfo hashtagInfo, VideoManager videoManager) : base(videoManager) => HashtagInfo = hashtagInfo;

    public HashtagFeedArgs(HashtagInfo hashtagInfo, VideoManager videoManager, long idOfFirstVideoToShow)
        : base(videoManager, idOfFirstVideoToShow) =>
        HashtagInfo = hashtagInfo;

    public override string Name => "Based on Template";

    /// <summary>
    /// Never null here, unlike in the base class, so the download can take its id without a check.
    /// </summary>
    public override HashtagInfo HashtagInfo { get; }

    public override bool ShouldShowNavigationBar() => false;

    public override bool ShouldShowUseBasedOnTemplateButton() => false;

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount, CancellationToken token)
    {
        // As with templates, a request without next videos loads nothing and calls neither
        // callback.
        if (takeNextCount > 0)
            VideoManager.GetHashtagVideos(HashtagInfo.Id, onSuccess, onFail, videoId, takeNextCount, takePreviousCount, token);
    }

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}

/// <summary>What others have made of a video, after the one that it was made of itself.</summary>
public sealed class RemixFeedArgs(
    long? remixedFromVideoId, long videoId, IVideoRavura ravura, VideoManager videoManager, long idOfFirstVideoToShow)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    /// <summary>
    /// Set during a download and read by OnBeforeVideosCallback; null when there is no original or
    /// it couldn't be loaded.
    /// </summary>
    private Video? _rootOriginalVideo;

    public override string Name => "Remix";

    public override bool CanUseVideosAsTemplate => true;

    public override bool ShouldShowNavigationBar() => false;

    /// <summary>
    /// The id of the place in the list is called targetVideoId, since videoId would hide the
    /// constructor's parameter, the video whose remixes are listed.
    /// </summary>
    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? targetVideoId, int takeNextCount, int takePreviousCount,
        CancellationToken token) =>
        VideoManager.GetRemixVideoListAsync(async videos =>
        {
            if (videos.Length > 0 && remixedFromVideoId is { } originalId)
            {
                // Awaited before onSuccess, because that call leads to OnBeforeVideosCallback,
                // which needs the original. If it can't be loaded, the remixes are still shown
                // without it.
                var answer = await ravura.GetVideoAsync(originalId, token);
                _rootOriginalVideo = answer.IsSuccess ? answer.ResultObject : null;
            }

            onSuccess(videos);
        }, onFail, videoId, targetVideoId, takeNextCount, takePreviousCount, token);

    protected override Video[] OnBeforeVideosCallback(Video[] videos)
    {
        var ordered = base.OnBeforeVideosCallback(videos);
        // The original is taken out of the list before it is put in front, so it doesn't appear
        // twice: with original 7, the order 9, 7, 5 becomes 7, 9, 5.
        return _rootOriginalVideo is { } original ? [original, .. ordered.Where(video => video.Id != original.Id)] : ordered;
    }
}
