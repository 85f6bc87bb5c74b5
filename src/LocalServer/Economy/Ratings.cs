using LocalServer.Levels;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models.VideoServer;
using Ravura.NotificationServer;
using Ravura.VideoServer;

namespace LocalServer.Economy;

/// <summary>After publishing, people give stars to a few videos of others. A video with enough stars earns its owner coins.</summary>
public class Ratings(VideoReader reader, VideoLists lists, LevelStore levels, VideoScores scores, NoticeBoard notices, Session session,
    Caller caller)
{
    private const int VIDEOS_IN_ROUND = 4;

    /// <summary>From the caller. What few may see would wait for its other stars for ever.</summary>
    private FormattableString CanGetStars =>
        $"""
        v.is_shown and not v.is_message and v.access = 0 and v.owner <> {caller.Id} and {Relations.HasNoBlockWith(caller.Id, $"v.owner")}
        """;

    /// <summary>The videos to rate for a level of the caller; the same when asked again.</summary>
    public List<Video> GetRound(long level)
    {
        if (levels.OwnerOf(level) != caller.Id) throw Refusal.NotFound("This video's scene");

        session.Run(
            $"""
            insert or ignore into rating_rounds (level, person, videos)
            select {level}, {caller.Id}, json_group_array(id) from (
                select id from videos v where {CanGetStars}
                order by (select count(*) from ratings where video = v.id), random() limit {VIDEOS_IN_ROUND})
            """);
        if (IsClosed(level)) throw Refusal.Invalid("VideoAlreadyRated", "Video participated in rating");
        return reader.Read(VideosOf(level).Where(id => lists.CanSee(id)));
    }

    public void Rate(RateVideoRequest request)
    {
        if (levels.OwnerOf(request.RaterLevelId) != caller.Id || !VideosOf(request.RaterLevelId).Contains(request.RatedVideoId))
            throw Refusal.NotFound("This video");
        if (IsClosed(request.RaterLevelId)) throw Refusal.Invalid("ERROR_VIDEO_ALREADY_RATED", "You have rated this video already.");

        Record(request.RaterLevelId, request.RatedVideoId, request.Rating);
    }

    /// <summary>Stars from somebody who came by without a video of their own.</summary>
    public void RateAsVisitor(long video, int stars)
    {
        if (session.Value<bool>($"select exists (select 1 from videos v where v.id = {video} and {CanGetStars})"))
            Record(-caller.Id, video, stars);
    }

    /// <summary>Ends the round of a level when all its videos that can still be seen have their stars.</summary>
    public bool Close(long level)
    {
        var videos = VideosOf(level);
        var rated = session.Values<long>($"select video from ratings where level = {level}");
        if (levels.OwnerOf(level) != caller.Id || rated.Count == 0 || videos.Except(rated).Any(lists.CanSee)) return false;

        return session.Run($"update rating_rounds set is_closed = true where level = {level} and not is_closed") == 1;
    }

    private void Record(long rater, long video, int stars)
    {
        var before = scores.CountRatings(video);
        session.Run(
            $"insert into ratings values ({rater}, {video}, {Math.Clamp(stars, 1, 5)}) on conflict do update set rating = excluded.rating");
        if (before == VideoScores.ENOUGH_RATINGS - 1 && scores.CountRatings(video) == VideoScores.ENOUGH_RATINGS)
        {
            var owner = session.Value<long>($"select owner from videos where id = {video}");
            notices.Send(owner, new SavedNotice { Type = NotificationType.VideoRatingCompleted, VideoId = video });
        }
    }

    private List<long> VideosOf(long level) =>
        session.Values<long>($"select value from rating_rounds, json_each(videos) where level = {level}");

    private bool IsClosed(long level) => session.Value<bool>($"select is_closed from rating_rounds where level = {level}");
}
