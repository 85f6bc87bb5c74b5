using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Videos;

/// <summary>Likes and views, and what they bring to both sides.</summary>
public class Reactions(VideoStore videos, VideoLists lists, ProgressBook progress, EconomyRules rules, Session session, Caller caller, TimeProvider clock)
{
    public void Like(long id)
    {
        if (!lists.CanSee(id)) throw Refusal.NotFound("This video");
        if (session.Run($"insert or ignore into likes values ({id}, {caller.Id}, {clock.GetUtcNow()})") == 0) return;

        session.Run($"update videos set likes = likes + 1 where id = {id}");
        var owner = videos.Get(id).OwnerId;
        progress.Change(caller.Id, mine =>
        {
            mine.CountQuest("like_video");
            if (mine.LikesGivenToday++ < rules.LikesRewardedADay) mine.Add(rules.LikeGiven);
        });
        if (owner == caller.Id) return;

        progress.Change(owner, theirs =>
        {
            theirs.LikesToday++;
            theirs.LikesThisSeason++;
            theirs.Add(rules.LikeReceived);
        });
    }

    public void Unlike(long id)
    {
        if (session.Run($"delete from likes where video = {id} and person = {caller.Id}") == 0) return;

        session.Run($"update videos set likes = likes - 1 where id = {id}");
        var owner = videos.Get(id).OwnerId;
        if (owner == caller.Id) return;

        progress.Change(owner, theirs =>
        {
            theirs.LikesToday = Math.Max(0, theirs.LikesToday - 1);
            theirs.LikesThisSeason = Math.Max(0, theirs.LikesThisSeason - 1);
            theirs.Take(rules.LikeReceived);
        });
    }

    /// <summary>The same view counts once, though it may be sent again.</summary>
    public void View(IEnumerable<VideoView> views)
    {
        var seen = 0;
        foreach (var view in views.Where(view => lists.CanSee(view.VideoId)))
        {
            if (session.Run($"insert or ignore into views values ({view.VideoId}, {caller.Id}, {view.ViewDate})") == 0) continue;
            session.Run($"update videos set views = views + 1 where id = {view.VideoId}");
            seen++;
        }
        if (seen > 0) progress.Change(caller.Id, mine => mine.CountQuest("feed_swipe", seen));
    }
}

/// <summary>One look at a video, as the client reports it.</summary>
public record VideoView(long VideoId, string ViewDate);
