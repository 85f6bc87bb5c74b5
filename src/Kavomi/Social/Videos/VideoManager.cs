/*
 * Fetches videos and carries out likes, deletions and changes of privacy. Lists that a
 * VideoLoadArgs describes come from VideoProvider, whose cache is also cleared and pruned from
 * here; those of a remote user, a tagged user and remixes are asked of the server directly and
 * answered through Report. An action waits for the server first, and changes local state and tells
 * listeners once it is known to have taken effect. Notifications about a video lead to a new
 * request for it.
 */
using Common;
using Common.Notifications;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.NotificationServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.VideoStreaming.Feed;

/// <summary>Where every part of the program gets lists of videos, and acts on single ones.</summary>
public sealed partial class VideoManager : IUserDataOwner
{
    private readonly IRavura _ravura;
    private readonly SnackBarHelper _snackBarHelper;
    private readonly VideoProvider _videoProvider;
    private readonly IVideoUploadingListener[] _uploadingListeners;
    private readonly IVideoPrivacyChangingListener[] _privacyListeners;
    private readonly FeedVideoLikesService _likesService;

    public VideoManager(
        IRavura ravura, SnackBarHelper snackBarHelper, VideoProvider videoProvider, IVideoUploadingListener[] uploadingListeners,
        IVideoPrivacyChangingListener[] privacyListeners, FeedVideoLikesService likesService, INotificationEventSource notifications)
    {
        (_ravura, _snackBarHelper, _videoProvider, _likesService) = (ravura, snackBarHelper, videoProvider, likesService);
        (_uploadingListeners, _privacyListeners) = (uploadingListeners, privacyListeners);
        notifications.NewNotificationReceived += OnNotificationReceived;
    }

    /// <summary>The user has liked a video, or no longer does: its id and its creator.</summary>
    public event Action<long, long>? LikeCountChanged;

    /// <summary>Others may watch a video than before. By now the user may be at another page than where he chose them.</summary>
    public event Action<Video>? OnPrivacyChangedEvent;

    /// <summary>The user has deleted one of his. He may be elsewhere by now, too.</summary>
    public event Action? VideoDeleted;

    /// <summary>
    /// Nobody can await this, so the outcome is known through the callbacks alone. Load calls
    /// neither of them when the request was cancelled.
    /// </summary>
    public async void GetFeedVideos(
        Action<Video[]>? onSuccess, Action<string?>? onFail, VideoListType videoType, long? videoId, int takeNextCount,
        int takePreviousCount, CancellationToken token = default) =>
        await Load(
            new VideoLoadArgs { VideoType = videoType }.Around(videoId, takeNextCount, takePreviousCount, token), onSuccess, onFail);

    /// <summary>
    /// There is no onSuccess here: the videos are the result of the task. It is null after a
    /// cancellation, of which onFail hears nothing.
    /// </summary>
    public Task<Video[]?> GetFeedVideosAsync(
        Action<string?>? onFail, VideoListType videoType, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        Load(new VideoLoadArgs { VideoType = videoType }.Around(videoId, takeNextCount, takePreviousCount, token), null, onFail);

    public void GetVideosForLocalUser(
        Action<Video[]>? onSuccess, Action<string?>? onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        GetFeedVideos(onSuccess, onFail, VideoListType.Profile, videoId, takeNextCount, takePreviousCount, token);

    /// <summary>
    /// Unlike the overload with callbacks, this hands over the bare response: nothing is logged or
    /// reported, and the caller has to look at IsSuccess before he uses Video. The same goes for
    /// the overloads for hashtags and sounds that return a FeedVideoResponse.
    /// </summary>
    public Task<FeedVideoResponse> GetVideosForLocalUser(
        long? videoId, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        _videoProvider.GetVideosAsync(
            new VideoLoadArgs { VideoType = VideoListType.Profile }.Around(videoId, takeNextCount, takePreviousCount, token));

    public async void GetVideoForUser(long videoId, Action<string?>? onFail, Action<Video>? onSuccess, CancellationToken token = default)
    {
        var answer = await _ravura.GetVideoAsync(videoId, token);
        // Done before the callbacks, so that a page which reads the lists again in onFail does not
        // find the video there. An answer that is neither an error nor a success calls nobody.
        if (answer.IsGone) _videoProvider.RemoveVideoInCache(videoId);
        if (answer.IsError) onFail?.Invoke(answer.ErrorMessage);
        else if (answer.IsSuccess) onSuccess?.Invoke(answer.ResultObject);
    }

    /// <summary>
    /// This goes past VideoProvider, so clearing or pruning its cache has no effect on what is
    /// returned here.
    /// </summary>
    public void GetVideosForRemoteUser(
        Action<Video[]>? onSuccess, Action<string?>? onFail, long groupId, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        Report(_ravura.GetPublicVideoForAccount(groupId, videoId, takeNextCount, takePreviousCount, token), onSuccess, onFail, token);

    public void GetVideosForTaggedUser(
        Action<Video[]>? onSuccess, Action<string?>? onFail, long groupId, long? targetVideo, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        Report(
            _ravura.GetUserTaggedVideoListAsync(groupId, targetVideo, takeNextCount, takePreviousCount, token), onSuccess, onFail, token);

    public void GetRemixVideoListAsync(
        Action<Video[]>? onSuccess, Action<string?>? onFail, long videoId, long? targetVideoId, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        Report(
            _ravura.GetRemixVideoListAsync(videoId, targetVideoId, takeNextCount, takePreviousCount, token), onSuccess, onFail,
            CancellationToken.None);

    public async void GetHashtagVideos(
        long hashtagId, Action<Video[]>? onSuccess, Action<string?>? onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken token = default) =>
        await Load(new HashtagVideoLoadArgs(hashtagId).Around(videoId, takeNextCount, takePreviousCount, token), onSuccess, onFail);

    public Task<FeedVideoResponse> GetHashtagVideos(
        long hashtagId, long? videoId, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        _videoProvider.GetVideosAsync(new HashtagVideoLoadArgs(hashtagId).Around(videoId, takeNextCount, takePreviousCount, token));

    public Task<FeedVideoResponse> GetVideoForTemplate(
        long templateId, long? videoId, int takeNextCount, int takePrevious, CancellationToken token = default) =>
        _videoProvider.GetVideosAsync(new TemplateVideoLoadArgs(templateId).Around(videoId, takeNextCount, takePrevious, token));

    /// <summary>
    /// The same request as for the grid, with no key of a target video.
    /// </summary>
    public Task<FeedVideoResponse> GetVideoForTask(
        long taskId, long? videoId, int takeNextCount, int takePrevious, CancellationToken token = default) =>
        GetTaskGridVideo(taskId, videoId, null, takeNextCount, takePrevious, token);

    public Task<FeedVideoResponse> GetTaskGridVideo(
        long taskId, long? videoId, string? targetVideoKey, int takeNextCount, int takePrevious, CancellationToken token = default) =>
        _videoProvider.GetVideosAsync(
            new TaskVideoLoaderArgs(taskId) { TargetVideoKey = targetVideoKey }.Around(videoId, takeNextCount, takePrevious, token));

    /// <summary>
    /// Despite its name, targetVideoKey is the id of a video and is passed on as videoId. The text
    /// key that GetTaskGridVideo can take stays null on this way.
    /// </summary>
    public async void GetTaskVideos(
        long taskId, long? targetVideoKey, int takeNextCount, int takePreviousCount, Action<Video[]>? onSuccess, Action<string?>? onFail,
        CancellationToken token = default)
    {
        var response = await GetVideoForTask(taskId, targetVideoKey, takeNextCount, takePreviousCount, token);
        if (response.IsSuccess)
        {
            onSuccess?.Invoke(response.Video!);
            return;
        }

        Log.Warning(response.ErrorMessage ?? "");
        onFail?.Invoke(response.ErrorMessage);
    }

    /// <summary>
    /// The videos arrive twice, through onSuccess and as the result, so a caller should handle them
    /// in one of the two places.
    /// </summary>
    public Task<Video[]?> GetUserVideoForTasks(
        long? videoId, long userGroupId, int takeNext, int takePrevious, CancellationToken token = default,
        Action<Video[]>? onSuccess = null, Action<string?>? onFail = null) =>
        Load(new UserTaskVideoLoaderArgs(userGroupId).Around(videoId, takeNext, takePrevious, token), onSuccess, onFail);

    public async void GetVideosForSound(
        SoundType soundType, long soundId, Action<Video[]>? onSuccess, Action<string?>? onFail, long? videoId, int takeNextCount,
        int takePreviousCount, CancellationToken token = default) =>
        await Load(
            new SoundVideoLoaderArgs(soundType, soundId).Around(videoId, takeNextCount, takePreviousCount, token), onSuccess, onFail);

    public Task<FeedVideoResponse> GetVideosForSound(
        SoundType soundType, long soundId, long? videoId, int takeNext, int takePrevious, CancellationToken token = default) =>
        _videoProvider.GetVideosAsync(new SoundVideoLoaderArgs(soundType, soundId).Around(videoId, takeNext, takePrevious, token));

    /// <summary>The lists start anew at their next opening; naming none means all.</summary>
    public void ClearUserData() => ForgetPreviousVideos();

    public void ForgetPreviousVideos(params VideoListType[] targets) => _videoProvider.ClearCache(targets);

    public void ClearAllVideosBefore(VideoListType target, long videoId, bool includingTarget) =>
        _videoProvider.ClearAllVideosBefore(target, videoId, includingTarget);

    /// <summary>
    /// The result goes back to the caller in each case, but an error has already been shown to the
    /// user by then. A cancelled request is passed over in silence by ShowVideoFailure.
    /// </summary>
    public async Task<Result> LikeVideo(long videoId, long groupId, bool like, Action? onSuccess = null)
    {
        var result = await (like ? _ravura.LikeVideoAsync(videoId) : _ravura.UnlikeVideoAsync(videoId));
        if (result.IsError) _snackBarHelper.ShowVideoFailure(result, Terms.Current.Get("VIDEO_GONE_CANNOT_LIKE"));
        if (!result.IsSuccess) return result;

        // Counted before the event is raised, so that a handler which asks IsFollowingRecommended
        // gets an answer with this like in it. The event itself does not tell a like from its
        // withdrawal.
        _likesService.AddLocalGivenLikesCount(groupId, like);
        LikeCountChanged?.Invoke(videoId, groupId);
        onSuccess?.Invoke();
        return result;
    }

    /// <summary>
    /// A failure is logged but not shown, so telling the user is left to the caller, who gets the
    /// result.
    /// </summary>
    public async Task<Result> DeleteVideo(long videoId)
    {
        var result = await _ravura.DeleteVideo(videoId);
        if (result.IsError) Log.Error($"Failed to delete Video with Id={videoId}. Reason: {result.ErrorMessage}");
        if (result.IsSuccess)
        {
            // The cache comes first: whoever reloads a list on VideoDeleted must not be given the
            // deleted video again.
            _videoProvider.RemoveVideoInCache(videoId);
            VideoDeleted?.Invoke();
        }

        return result;
    }

    public async void ChangeVideoPrivacy(Video video, VideoAccess access, List<long> taggedFriendIds, Action? onSuccess, Action? onFailure)
    {
        var result = await _ravura.ChangePrivacyAsync(
            video.Id, new UpdateVideoAccessRequest { Access = access, TaggedFriendIds = [.. taggedFriendIds] });
        // When the answer was lost, the change may have been made all the same. The video is
        // therefore asked for again, and what the server now says decides between success and
        // failure.
        var now = result.IsLost ? await _ravura.GetVideoAsync(video.Id) : null;
        // A cancellation of either request ends this without onSuccess or onFailure, and leaves
        // the video as it was.
        if (result.IsRequestCanceled || now is { IsRequestCanceled: true }) return;

        // The second half counts when the first answer was lost: the change is taken as made if
        // the video now has the wanted access and, where friends were chosen, the right ones.
        var isChanged = result.IsSuccess || now is { IsSuccess: true } && IsOpenTo(now.ResultObject, access, taggedFriendIds);
        if (!isChanged)
        {
            Log.Error($"Failed to changed privacy of Video with Id {video.Id}. Reason: {result.ErrorMessage}");
            onFailure?.Invoke();
            if (result.IsLost) _ = Persistently.Ask(() => _ravura.GetVideoAsync(video.Id)); // others may see it all the same
            return;
        }

        // Set before anybody is told, since the listeners, onSuccess and the event all work with
        // this same object. The refresh after it is not awaited, so they may run before its answer
        // is there.
        video.Access = access;
        RefreshVideoKPIInCache(video.Id); // its film has another address when fewer people may see it
        foreach (var listener in _privacyListeners) listener.OnVideoPrivacyChanged(video);
        onSuccess?.Invoke();
        OnPrivacyChangedEvent?.Invoke(video);
    }

    /// <summary>Brings a video up to date wherever it is listed, since it is one object in all lists.</summary>
    public void RefreshVideoKPIInCache(long videoId, Action<Video>? onComplete = null) => GetVideoForUser(videoId, null, onComplete);

    /// <summary>
    /// Uploads are passed on to the listeners in the order of their array; the cache is not touched
    /// here.
    /// </summary>
    public void OnNewVideoUploaded(Video video) => Array.ForEach(_uploadingListeners, listener => listener.OnVideoUploaded(video));

    /// <summary>
    /// Either the video itself carries the recommendation, or the likes counted locally for its
    /// creator have reached the limit; exactly the limit is enough.
    /// </summary>
    public bool IsFollowingRecommended(Video video) =>
        video.IsFollowRecommended
        || _likesService.GetLocalGivenLikesCount(video.GroupId) >= Constants.Feed.LIKES_GIVEN_TO_RECOMMEND_FOLLOWING;

    /// <summary>Those who act in it, such as its maker, may watch it whether chosen or not.</summary>
    private static bool IsOpenTo(Video video, VideoAccess access, List<long> friendIds)
    {
        var actors = (video.TaggedGroups ?? []).Select(tagged => tagged.GroupId);
        var others = (video.NonCharacterTaggedGroups ?? []).Select(tagged => tagged.GroupId);
        // Friends matter for ForTaggedGroups alone. If 1, 2 and 3 were chosen and 2 acts in the
        // video, the others must be exactly 1 and 3: a missing or an additional one makes this
        // false, while order and repetition do not count.
        return video.Access == access && (access != VideoAccess.ForTaggedGroups || others.ToHashSet().SetEquals(friendIds.Except(actors)));
    }

    /// <summary>
    /// Answers the callers that ask the server directly. Like Load it tells errors from
    /// cancellations, but it logs the errors too, and it gives onSuccess an empty array where the
    /// answer has no models.
    /// </summary>
    private static async void Report(
        Task<EntitiesResult<Video>> request, Action<Video[]>? onSuccess, Action<string?>? onFail, CancellationToken token)
    {
        var answer = await request;
        // Looked at after the wait, because the token may be cancelled while the answer is on its
        // way; a page that has been left is then not called back.
        if (token.IsCancellationRequested) return;

        if (answer.IsError)
        {
            Log.Error("Failed to get videos. Reason: " + answer.ErrorMessage);
            onFail?.Invoke(answer.ErrorMessage);
        }
        else if (answer.IsSuccess) onSuccess?.Invoke(answer.Models ?? []);
    }

    /// <summary>
    /// The common end of the lists that come from VideoProvider. At most one callback runs:
    /// onSuccess with the videos, or onFail when the response is neither a success nor cancelled.
    /// Errors are not logged here.
    /// </summary>
    private async Task<Video[]?> Load(VideoLoadArgs args, Action<Video[]>? onSuccess, Action<string?>? onFail)
    {
        var response = await _videoProvider.GetVideosAsync(args);
        // Even a successful response is dropped once the token is cancelled, and the caller gets
        // null as if there were none.
        if (args.CancellationToken.IsCancellationRequested) return null;

        if (response.IsSuccess) onSuccess?.Invoke(response.Video!);
        else if (!response.IsCanceled) onFail?.Invoke(response.ErrorMessage);
        return response.Video;
    }

    private void OnNotificationReceived(NotificationBase notification)
    {
        // Each of these kinds names its video by another property. For a remix it is the video
        // that was remixed, not the new one. Other kinds give null and cause no request.
        var video = notification switch
        {
            NewLikeOnVideoNotification like => like.LikedVideo,
            YourVideoRemixedNotification remix => remix.RemixedFromVideo,
            NewCommentOnVideoNotification comment => comment.CommentedVideo,
            NewMentionOnVideoNotification mention => mention.MentionedVideo,
            _ => null,
        };
        // No callback is passed, so a failed refresh goes unnoticed here; a video that turns out
        // to be gone still leaves the cache.
        if (video is not null) RefreshVideoKPIInCache(video.Id);
    }
}
