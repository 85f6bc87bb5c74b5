/*
 * Supplies the two lists about videos for Every_operation_is_answered: one that reads, likes and
 * comments on videos that exist from the start, and one that publishes new ones and works on them.
 * Entries run strictly in order and hand ids on through fields that Keep fills from successful
 * answers. Publishing also reads `_level`, so it has to run after whatever sets that field, and it
 * ends by deleting what it has worked on.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    /// <summary>
    /// The literal ids belong to the content that the server starts with, so a change there can
    /// break entries here. Only the success of an answer is checked, not what its list contains.
    /// The first comment is kept, and the reply, the thread and the likes after it refer to it.
    /// </summary>
    private Operations Videos => new()
    {
        () => _sunny.GetFeedVideoListAsync(null, 10),
        () => _sunny.GetForYouFeedVideoListAsync(null, 10),
        () => _sunny.GetForYouFeedMLVideoListAsync(null, 10, new Dictionary<string, string> { ["X-Kavomi-Experiments"] = "" }),
        () => _sunny.GetTrendingVideoListAsync(null, 10),
        () => _sunny.GetFeaturedVideoListAsync(null, 10),
        () => _sunny.GetMyFollowingVideoListAsync(null, 10),
        () => _sunny.GetMyFriendsVideoListAsync(null, 10),
        () => _sunny.GetMyVideoListAsync(null, 10, 0),
        () => _sunny.GetPublicVideoForAccount(4, null, 10, 0),
        () => _sunny.GetUserTaggedVideoListAsync(22, null, 10, 0),
        () => _sunny.GetUserTasksVideoListAsync(4, null, 10, 0),
        () => _sunny.GetTaskVideoListAsync(41, null, 10),
        () => _sunny.GetRemixVideoListAsync(5, null, 10, 0),
        () => _sunny.GetHashtagVideoListAsync(1, null, 10),
        () => _sunny.GetVideoListBySoundAsync(SoundType.Song, 1, null, 10),
        () => _sunny.GetVideoForTemplate(2, null, 10),
        () => _sunny.GetTrendingTemplateChallenges(10, 0, 3),
        () => _sunny.GetNewestFeedVideoIdAsync(),
        () => _sunny.GetVideoAsync(1),
        () => _sunny.GetHashtags(null, 0, 10),
        () => _sunny.GetReportReasons(),
        () => _sunny.Report(1, new ReportData { ReasonId = 1, Message = "No" }),
        () => _sunny.LikeVideoAsync(1),
        () => _sunny.UnlikeVideoAsync(1),
        () => _sunny.SendViewsData([new VideoView { VideoId = 1, ViewDate = new DateTime(2030, 5, 15), FeedTab = "new",
            FeedType = "new" }]),
        () => _sunny.AddComment(1, new AddCommentRequest { Text = "Hi" }).Keep(comment => _comment = comment.ResultObject),
        () => _sunny.AddComment(1, new AddCommentRequest { Text = "And hi again", ReplyToCommentId = _comment.Id }),
        () => _sunny.GetVideoThreadComments(1, _comment.Key, null, 0, 10),
        () => _sunny.GetVideoRootComments(1, null, 10, 0),
        () => _sunny.GetVideoComments(1, 10, 0),
        () => _sunny.GetVideoComment(1, _comment.Id),
        () => _sunny.GetWhoCommentedTheVideo(1),
        () => _sunny.LikeCommentAsync(1, _comment.Id),
        () => _sunny.UnlikeCommentAsync(1, _comment.Id),
        () => _sunny.GetCreatePageContent(""),
        () => _sunny.GetCreatePageRowVideo(1, null, 10),
        () => _sunny.GetCreatePageRowHashtags(2, null, 10),
        () => _sunny.GetCreatePageRowTemplates(3, null, 10),
        () => _sunny.GetCreatePageRowExternalSongs(4, null, 10),
    };

    /// <summary>
    /// Kept whole, as the thread is read by its Key and the other calls go by its Id.
    /// </summary>
    private CommentInfo _comment = null!;

    /// <summary>
    /// The upload comes first, and the request right after it must be refused, because the video
    /// has no file yet. The entry after that waits for the file, which the later ones depend on. An
    /// entry with a text in front passes only if the error message contains that text. The
    /// deletions stand last: the film, then the video by its level, then the level itself.
    /// </summary>
    private Operations Publishing => new()
    {
        () => _sunny.UploadLevelVideoAsync(new DeployLevelVideoReq
        {
            LocalPath = Film, LevelId = _level.Id, DurationSec = 1, IsPublic = true, VideoDescription = "My wave #hello", PublishTypeId = 1,
            AllowRemix = true, AllowComment = true, VideoOrientation = VideoOrientation.Portrait,
        }).Keep(upload => _video = upload.VideoId),
        { "isn't there", () => _sunny.GetVideoFileUlr(_video) },
        () => _server.WithWork(Task.Run(async () =>
        {
            while (await _sunny.GetVideoFileUlr(_video) is { IsSuccess: false }) await Task.Delay(50);
            // This answer is the one that the test judges. Those of the loop above only tell when
            // to stop: it asks every 50 ms and has no limit of its own, so it goes on for as long
            // as the file is refused.
            return await _sunny.GetVideoAsync(_video);
        })),
        // What a maker may do opens with the rewards for it.
        () => _sunny.ClaimCreatorScoreReward(1),
        () => _sunny.ClaimCreatorScoreReward(2),
        () => _sunny.ClaimCreatorScoreReward(3),
        () => _sunny.UploadNonLevelVideoAsync(new DeployNonLevelVideoReq(Film, 1, VideoAccess.Public, 1, "A film", [], []))
            .Keep(upload => _film = upload.VideoId),
        () => _sunny.GetVideoToRateListAsync(_level.Id).Keep(round => _rated = round.Models[0].Id),
        () => _sunny.RateVideoList(new RateVideoRequest { RaterLevelId = _level.Id, RatedVideoId = _rated, Rating = 4 }),
        () => _sunny.GetVideoSharingInfo(_video).Keep(info => _shareKey = info.Model.SharedPlayerUrl.Split('_')[^1]),
        () => _sunny.GetSharingUlr(_video),
        () => _sunny.GetVideoShareInfo(_shareKey),
        () => _sunny.ClaimVideoShareReward(_shareKey),
        () => _sunny.CheckTemplateName("A new wave"),
        () => _sunny.GenerateTemplate(_video, "A new wave").Keep(template => _template = template.Model.Id),
        () => _sunny.RenameTemplate(_template, "A newer wave"),
        () => _sunny.ChangePrivacyAsync(_video, new UpdateVideoAccessRequest { Access = VideoAccess.ForFriends }),
        () => _sunny.GetVideoAiTransformationStyles().Keep(styles => _style = styles.Models[0].Id),
        () => _sunny.TransformVideoStyle(_video, new StyleTransformRequest { StyleId = _style }),
        { "Faces can't be swapped here.", () => _sunny.SwapFaceOnVideo(_video, [Face()]) },
        () => _sunny.DeleteVideo(_film),
        () => _sunny.DeleteVideoByLevelId(_level.Id),
        () => _sunny.DeleteLevel(_level.Id),
    };

    /// <summary>
    /// Each is set by the Keep of one entry and is 0 until then: the video of the level, the film
    /// without a level, the first video of the rating round, the new template and the first style
    /// on offer.
    /// </summary>
    private long _video, _film, _rated, _template, _style;
    /// <summary>
    /// The part of the shared player's URL after its last underscore: one that ends in "play_er_k7"
    /// gives "k7". Without any underscore it would be the whole URL.
    /// </summary>
    private string _shareKey = "";
}
