using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Results;

namespace Ravura.VideoServer;

/// <summary>
/// Published videos. Pages of videos begin with the target, which is a video's <see cref="Video.Key"/> or its id; without one
/// they begin at the start.
/// </summary>
public interface IVideoServer
{
    Task<VideoUploadResult> UploadLevelVideoAsync(DeployLevelVideoReq req);
    Task<VideoUploadResult> UploadNonLevelVideoAsync(DeployNonLevelVideoReq req);
    Task<Result> TransformVideoStyle(long videoId, StyleTransformRequest styleTransformRequest);
    Task<Result> SwapFaceOnVideo(long videoId, List<byte[]> photos);

    Task<EntitiesResult<Video>> GetMyVideoListAsync(
        long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetFeedVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<VideoIdResult> GetNewestFeedVideoIdAsync(CancellationToken token = default);
    Task<SingleEntityResult<Video>> GetVideoAsync(long videoId, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetVideoToRateListAsync(long levelId, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetTrendingVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetFeaturedVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetMyFollowingVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetMyFriendsVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetForYouFeedVideoListAsync(string? targetVideoKey, int takeNextCount, CancellationToken token = default);

    /// <summary>The headers name the experiments that the user takes part in.</summary>
    Task<EntitiesResult<Video>> GetForYouFeedMLVideoListAsync(
        string? targetVideoKey, int takeNextCount, IDictionary<string, string>? headers, CancellationToken token = default);

    Task<EntitiesResult<Video>> GetTaskVideoListAsync(
        long taskId, string? targetVideoKey, int takeNextCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetUserTasksVideoListAsync(
        long userGroupId, string? targetVideoKey, int takeNextCount, int takePreviousCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetRemixVideoListAsync(
        long videoId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetUserTaggedVideoListAsync(
        long userGroup, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetPublicVideoForAccount(
        long groupId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetHashtagVideoListAsync(
        long hashtagId, string? targetVideoKey, int takeNext, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetVideoListBySoundAsync(
        SoundType soundType, long soundId, string? targetVideoKey, int takeNext, CancellationToken token = default);
    Task<EntitiesResult<TemplateChallenge>> GetTrendingTemplateChallenges(
        int take, int skip, int videoPerTemplate, CancellationToken token = default);
    Task<EntitiesResult<Video>> GetVideoForTemplate(long templateId, string? videoKey, int takeNext, CancellationToken token = default);

    /// <summary>The page on which a video can be watched outside the app.</summary>
    Task<VideoUrlResult> GetSharingUlr(long videoId, CancellationToken token = default);

    /// <summary>An error until the server has processed the video.</summary>
    Task<VideoUrlResult> GetVideoFileUlr(long videoId, CancellationToken token = default);

    /// <summary>The video behind the key of a shared link.</summary>
    Task<Result<VideoShareInfo>> GetVideoShareInfo(string videoGuid, CancellationToken token = default);

    Task<Result> LikeVideoAsync(long videoId);
    Task<Result> UnlikeVideoAsync(long videoId);
    Task<Result> DeleteVideo(long videoId);
    Task<Result> DeleteVideoByLevelId(long levelId);
    Task<Result> ChangePrivacyAsync(long videoId, UpdateVideoAccessRequest model);
    Task<Result> RateVideoList(RateVideoRequest requestModel);

    Task<ArrayResult<CommentInfo>> GetVideoComments(long videoId, int take, int skip, CancellationToken token = default);
    Task<SingleEntityResult<CommentInfo>> GetVideoComment(long videoId, long commentId, CancellationToken token = default);

    /// <summary>Newest first, around the comment with the given key.</summary>
    Task<ArrayResult<CommentInfo>> GetVideoRootComments(
        long videoId, string? key, int takeOlder, int takeNewer, CancellationToken token = default);

    /// <summary>Oldest first, around the reply with the given key.</summary>
    Task<ArrayResult<CommentInfo>> GetVideoThreadComments(
        long videoId, string rootCommentKey, string? replyCommentKey, int takeOlder, int takeNewer, CancellationToken token = default);

    Task<SingleObjectResult<VideoCommentAuthorsInfo>> GetWhoCommentedTheVideo(long videoId, CancellationToken token = default);
    Task<Result> LikeCommentAsync(long videoId, long commentId);
    Task<Result> UnlikeCommentAsync(long videoId, long commentId);
    Task<SingleEntityResult<CommentInfo>> AddComment(long videoId, AddCommentRequest request);

    Task<Result> SendViewsData(ICollection<VideoView> views);
    Task<ArrayResult<HashtagInfo>> GetHashtags(string? filter, int skip, int take, CancellationToken token = default);
    Task<Result<TemplateInfo>> GenerateTemplate(long videoId, string templateName);

    /// <summary>Any success means that the name is free.</summary>
    Task<Result<long?>> CheckTemplateName(string templateName);

    /// <summary>The link of one's own video, and how far the reward for sharing is.</summary>
    Task<Result<VideoSharingInfo>> GetVideoSharingInfo(long videoId, CancellationToken token = default);

    /// <summary>The key is the last part of the video's shared link.</summary>
    Task<Result> ClaimVideoShareReward(string videoGuid);

    Task<EntitiesResult<TransformationStyle>> GetVideoAiTransformationStyles();
}
