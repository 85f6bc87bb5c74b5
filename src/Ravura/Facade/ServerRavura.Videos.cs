/*
 * Forwards video work to two services through Ask: reports and their reasons go to the report
 * service, and everything else, from uploads and feeds to comments, likes and sharing, goes to the
 * video server. BuildVideoServices creates both on the same video host and gives the video server
 * a fresh KnownVideos along with the long-lived LostUploads. The public methods pass their
 * arguments on unchanged and hold no state of their own. Calls that change something take no
 * cancellation token, while most reads do.
 */
using Ravura.Authorization;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;

namespace Ravura;

/// <summary>Videos, what people do with them, and how they get published.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Being readonly, this one object is handed to each video server that BuildVideoServices
    /// creates, so what it holds outlives a rebuild, unlike _knownVideos.
    /// </summary>
    private readonly LostUploads _lostUploads;

    /// <summary>
    /// Shared by reference with the current _videoServer and replaced together with it. Code that
    /// reads it should go through the field and not keep an older instance.
    /// </summary>
    private KnownVideos? _knownVideos;
    private IVideoServer? _videoServer;
    private IVideoReportService? _videoReportService;

    /// <summary>
    /// The request goes to the video server without a token, so the caller has no way to cancel the
    /// upload from here.
    /// </summary>
    public Task<VideoUploadResult> UploadLevelVideoAsync(DeployLevelVideoReq req) =>
        Ask(_videoServer, service => service.UploadLevelVideoAsync(req));

    public Task<VideoUploadResult> UploadNonLevelVideoAsync(DeployNonLevelVideoReq req) =>
        Ask(_videoServer, service => service.UploadNonLevelVideoAsync(req));

    public Task<Result> TransformVideoStyle(long videoId, StyleTransformRequest styleTransformRequest) =>
        Ask(_videoServer, service => service.TransformVideoStyle(videoId, styleTransformRequest));

    public Task<Result> SwapFaceOnVideo(long videoId, List<byte[]> photos) =>
        Ask(_videoServer, service => service.SwapFaceOnVideo(videoId, photos));

    /// <summary>
    /// Pages around a numeric video id and can reach both ways, with separate counts for next and
    /// previous. The feed methods below use a string key instead and mostly go forward only, so a
    /// position from one kind of list does not fit the other.
    /// </summary>
    public Task<EntitiesResult<Video>> GetMyVideoListAsync(
        long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetMyVideoListAsync(targetVideo, takeNextCount, takePreviousCount, token), token);

    /// <summary>
    /// The key is nullable and is passed on as it is, so a caller without a position yet can hand
    /// in null.
    /// </summary>
    public Task<EntitiesResult<Video>> GetFeedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetFeedVideoListAsync(targetVideoKey, takeNextCount, token), token);

    public Task<VideoIdResult> GetNewestFeedVideoIdAsync(CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetNewestFeedVideoIdAsync(token), token);

    public Task<SingleEntityResult<Video>> GetVideoAsync(long videoId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoAsync(videoId, token), token);

    public Task<EntitiesResult<Video>> GetVideoToRateListAsync(long levelId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoToRateListAsync(levelId, token), token);

    public Task<EntitiesResult<Video>> GetTrendingVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetTrendingVideoListAsync(targetVideoKey, takeNextCount, token), token);

    public Task<EntitiesResult<Video>> GetFeaturedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetFeaturedVideoListAsync(targetVideoKey, takeNextCount, token), token);

    public Task<EntitiesResult<Video>> GetMyFollowingVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetMyFollowingVideoListAsync(targetVideoKey, takeNextCount, token), token);

    public Task<EntitiesResult<Video>> GetMyFriendsVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetMyFriendsVideoListAsync(targetVideoKey, takeNextCount, token), token);

    public Task<EntitiesResult<Video>> GetForYouFeedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetForYouFeedVideoListAsync(targetVideoKey, takeNextCount, token), token);

    /// <summary>
    /// Unlike the other feeds, this one passes request headers on. The parameter has no default, so
    /// each caller must decide on them, though null is accepted.
    /// </summary>
    public Task<EntitiesResult<Video>> GetForYouFeedMLVideoListAsync(
        string? targetVideoKey, int takeNextCount, IDictionary<string, string>? headers, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetForYouFeedMLVideoListAsync(targetVideoKey, takeNextCount, headers, token), token);

    public Task<EntitiesResult<Video>> GetTaskVideoListAsync(
        long taskId, string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetTaskVideoListAsync(taskId, targetVideoKey, takeNextCount, token), token);

    /// <summary>
    /// Combines a string key with counts in both directions, whereas GetTaskVideoListAsync takes
    /// only a next count. The first argument is a user group id, not a task id.
    /// </summary>
    public Task<EntitiesResult<Video>> GetUserTasksVideoListAsync(
        long userGroupId, string? targetVideoKey, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetUserTasksVideoListAsync(
            userGroupId, targetVideoKey, takeNextCount, takePreviousCount, token), token);

    /// <summary>
    /// Here videoId names the video whose remixes are listed, and targetVideo is the position
    /// within that list. A plain long fits both parameters, so the compiler will not catch a swap.
    /// </summary>
    public Task<EntitiesResult<Video>> GetRemixVideoListAsync(
        long videoId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetRemixVideoListAsync(
            videoId, targetVideo, takeNextCount, takePreviousCount, token), token);

    public Task<EntitiesResult<Video>> GetUserTaggedVideoListAsync(
        long userGroup, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetUserTaggedVideoListAsync(
            userGroup, targetVideo, takeNextCount, takePreviousCount, token), token);

    public Task<EntitiesResult<Video>> GetPublicVideoForAccount(
        long groupId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetPublicVideoForAccount(
            groupId, targetVideo, takeNextCount, takePreviousCount, token), token);

    public Task<EntitiesResult<Video>> GetHashtagVideoListAsync(
        long hashtagId, string? targetVideoKey, int takeNext, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetHashtagVideoListAsync(hashtagId, targetVideoKey, takeNext, token), token);

    /// <summary>
    /// The sound id travels together with soundType, and both have to describe the same sound.
    /// </summary>
    public Task<EntitiesResult<Video>> GetVideoListBySoundAsync(
        SoundType soundType, long soundId, string? targetVideoKey, int takeNext, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoListBySoundAsync(soundType, soundId, targetVideoKey, takeNext, token), token);

    /// <summary>
    /// Take comes before skip here, as in GetVideoComments, but GetHashtags has skip first. These
    /// are all ints, so mixing up the order compiles and silently asks for the wrong page: 20, 0
    /// means twenty from the start here, but in GetHashtags it skips twenty and takes none.
    /// </summary>
    public Task<EntitiesResult<TemplateChallenge>> GetTrendingTemplateChallenges(
        int take, int skip, int videoPerTemplate, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetTrendingTemplateChallenges(take, skip, videoPerTemplate, token), token);

    public Task<EntitiesResult<Video>> GetVideoForTemplate(
        long templateId, string? videoKey, int takeNext, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoForTemplate(templateId, videoKey, takeNext, token), token);

    public Task<VideoUrlResult> GetSharingUlr(long videoId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetSharingUlr(videoId, token), token);

    /// <summary>
    /// Returns the same result type as GetSharingUlr, so only the method name tells the two URLs
    /// apart at the call site.
    /// </summary>
    public Task<VideoUrlResult> GetVideoFileUlr(long videoId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoFileUlr(videoId, token), token);

    /// <summary>
    /// Looks a video up by its string guid. GetVideoSharingInfo, despite the similar name, takes
    /// the numeric id and returns a different model.
    /// </summary>
    public Task<Result<VideoShareInfo>> GetVideoShareInfo(string videoGuid, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoShareInfo(videoGuid, token), token);

    public Task<Result> LikeVideoAsync(long videoId) => Ask(_videoServer, service => service.LikeVideoAsync(videoId));

    public Task<Result> UnlikeVideoAsync(long videoId) => Ask(_videoServer, service => service.UnlikeVideoAsync(videoId));

    public Task<Result> DeleteVideo(long videoId) => Ask(_videoServer, service => service.DeleteVideo(videoId));

    /// <summary>
    /// Expects the id of a level, while DeleteVideo expects that of a video. Both are longs, so a
    /// mix-up compiles and would address the deletion to the wrong thing.
    /// </summary>
    public Task<Result> DeleteVideoByLevelId(long levelId) => Ask(_videoServer, service => service.DeleteVideoByLevelId(levelId));

    public Task<Result> ChangePrivacyAsync(long videoId, UpdateVideoAccessRequest model) =>
        Ask(_videoServer, service => service.ChangePrivacyAsync(videoId, model));

    public Task<Result> RateVideoList(RateVideoRequest requestModel) => Ask(_videoServer, service => service.RateVideoList(requestModel));

    public Task<ArrayResult<CommentInfo>> GetVideoComments(long videoId, int take, int skip, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoComments(videoId, take, skip, token), token);

    public Task<SingleEntityResult<CommentInfo>> GetVideoComment(long videoId, long commentId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoComment(videoId, commentId, token), token);

    /// <summary>
    /// Pages by comment key in both directions, with the older count before the newer one. The
    /// video lists put their next count first, so check the order when copying a call.
    /// </summary>
    public Task<ArrayResult<CommentInfo>> GetVideoRootComments(
        long videoId, string? key, int takeOlder, int takeNewer, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoRootComments(videoId, key, takeOlder, takeNewer, token), token);

    /// <summary>
    /// The root key is required because it picks the thread; the reply key, which may be null, is
    /// the position inside that thread.
    /// </summary>
    public Task<ArrayResult<CommentInfo>> GetVideoThreadComments(
        long videoId, string rootCommentKey, string? replyCommentKey, int takeOlder, int takeNewer, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoThreadComments(
            videoId, rootCommentKey, replyCommentKey, takeOlder, takeNewer, token), token);

    public Task<SingleObjectResult<VideoCommentAuthorsInfo>> GetWhoCommentedTheVideo(long videoId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetWhoCommentedTheVideo(videoId, token), token);

    public Task<Result> LikeCommentAsync(long videoId, long commentId) =>
        Ask(_videoServer, service => service.LikeCommentAsync(videoId, commentId));

    public Task<Result> UnlikeCommentAsync(long videoId, long commentId) =>
        Ask(_videoServer, service => service.UnlikeCommentAsync(videoId, commentId));

    public Task<SingleEntityResult<CommentInfo>> AddComment(long videoId, AddCommentRequest request) =>
        Ask(_videoServer, service => service.AddComment(videoId, request));

    /// <summary>
    /// Takes a whole collection, so a caller can gather several views and send them in one call.
    /// </summary>
    public Task<Result> SendViewsData(ICollection<VideoView> views) => Ask(_videoServer, service => service.SendViewsData(views));

    public Task<ArrayResult<HashtagInfo>> GetHashtags(string? filter, int skip, int take, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetHashtags(filter, skip, take, token), token);

    public Task<Result<TemplateInfo>> GenerateTemplate(long videoId, string templateName) =>
        Ask(_videoServer, service => service.GenerateTemplate(videoId, templateName));

    /// <summary>
    /// The model is a nullable long, so a null value alone does not show that the call failed;
    /// check the state of the result first.
    /// </summary>
    public Task<Result<long?>> CheckTemplateName(string templateName) =>
        Ask(_videoServer, service => service.CheckTemplateName(templateName));

    public Task<Result<VideoSharingInfo>> GetVideoSharingInfo(long videoId, CancellationToken token = default) =>
        Ask(_videoServer, service => service.GetVideoSharingInfo(videoId, token), token);

    /// <summary>
    /// Takes the string guid, like GetVideoShareInfo, and not the numeric video id that most calls
    /// here use.
    /// </summary>
    public Task<Result> ClaimVideoShareReward(string videoGuid) => Ask(_videoServer, service => service.ClaimVideoShareReward(videoGuid));

    public Task<EntitiesResult<TransformationStyle>> GetVideoAiTransformationStyles() =>
        Ask(_videoServer, service => service.GetVideoAiTransformationStyles());

    /// <summary>
    /// Goes to the report service, which is a separate object on the same host as the video server.
    /// GetReportReasons uses it too, and the reasons it lists come from there.
    /// </summary>
    public Task<VideoReportResult> Report(long videoId, ReportData reportData) =>
        Ask(_videoReportService, service => service.Report(videoId, reportData));

    public Task<ArrayResult<VideoReportReason>> GetReportReasons() => Ask(_videoReportService, service => service.GetReportReasons());

    private void BuildVideoServices(IHostProvider hosts)
    {
        // Has to come before the video server, whose constructor receives this object; in the
        // reverse order the server would get the previous instance, or null on the first run.
        // Starting with an empty object on each build also keeps one host's videos from being
        // carried over to the next.
        _knownVideos = new KnownVideos();
        // The clock comes from the options and not from the system directly, so whoever sets the
        // options controls the time the video server sees.
        _videoServer = new VideoServerRavura(
            hosts.VideoServerHost, _requestHelper, _serializer, _knownVideos, _lostUploads, _options.Clock);
        _videoReportService = new VideoReportService(hosts.VideoServerHost, _requestHelper, _serializer);
    }
}
