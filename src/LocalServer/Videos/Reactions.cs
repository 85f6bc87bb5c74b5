/*
 * Keeps the caller's likes and views as rows, and the counters in the videos table in step with
 * them. An insert that is ignored changes no row, and that result of 0 is how a repeated like or
 * view is told from a new one. A new like goes on to quests and gains for the caller and, through
 * Thank, for the video's owner.
 */
using LocalServer.Economy;
using LocalServer.Notices;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.NotificationServer;
using Ravura.VideoServer;

namespace LocalServer.Videos;

/// <summary>Likes and views, and what they bring to both sides.</summary>
public class Reactions(VideoStore videos, VideoLists lists, ProgressBook progress, Seasons seasons, NoticeBoard notices,
    EconomyRules rules, Session session, Caller caller, TimeProvider clock)
{
    public void Like(long id)
    {
        lists.RequireVisible(id);
        if (session.Run($"insert or ignore into likes values ({id}, {caller.Id}, {clock.GetUtcNow()})") == 0) return;

        session.Run($"update videos set likes = likes + 1 where id = {id}");
        // A like that is taken back takes nothing from anybody, so one that comes again brings nothing.
        if (session.Run($"insert or ignore into rewarded_likes values ({id}, {caller.Id})") == 0) return;

        RewardCaller();
        var owner = videos.Get(id).OwnerId;
        if (owner != caller.Id) Thank(owner, id);
    }

    public void Unlike(long id)
    {
        if (session.Run($"delete from likes where video = {id} and person = {caller.Id}") > 0)
            session.Run($"update videos set likes = likes - 1 where id = {id}");
    }

    private void RewardCaller()
    {
        var isRewarded = false;
        progress.Change(caller.Id, mine =>
        {
            mine.CountQuest("like_video");
            // Compares before it counts: with a limit of 3, likes find 0, 1 and 2 and are
            // rewarded, and the fourth finds 3 and is not.
            isRewarded = mine.LikesGivenToday++ < rules.LikesRewardedADay;
        });
        if (isRewarded) progress.Gain(caller.Id, rules.LikeGiven);
    }

    private void Thank(long owner, long video)
    {
        var likes = 0;
        progress.Change(owner, theirs =>
        {
            theirs.LikesToday++;
            likes = ++theirs.LikesThisSeason;
        });
        progress.Gain(owner, rules.LikeReceived);
        notices.Send(owner, new SavedNotice { Type = NotificationType.NewLikeOnVideo, ActorId = caller.Id, VideoId = video });
        // The count includes this like and must equal the quest's value, so a quest for 10 is
        // announced at the tenth like and not again at the eleventh.
        if (seasons.Current.Quests.Find(quest => quest.Value == likes) is { } quest)
            notices.Send(owner, new SavedNotice { Type = NotificationType.SeasonQuestAccomplished, QuestId = quest.Id, LikeCount = likes });
    }

    /// <summary>The same view counts once, though it may be sent again. The quest counts videos, whether or not they are seen again.</summary>
    public void View(IEnumerable<VideoView> views)
    {
        var seen = 0;
        foreach (var view in views.Where(view => lists.CanSee(view.VideoId)))
        {
            // Has to be asked before the insert, whose own row would make the video known. Two new
            // views of one unseen video raise its counter by 2, but seen by 1.
            var isKnown = session.Value<bool>($"select exists (select 1 from views where video = {view.VideoId} and person = {caller.Id})");
            if (session.Run($"insert or ignore into views values ({view.VideoId}, {caller.Id}, {view.ViewDate})") == 0) continue;
            session.Run($"update videos set views = views + 1 where id = {view.VideoId}");
            if (!isKnown) seen++;
        }
        if (seen > 0) progress.Change(caller.Id, mine => mine.CountQuest("feed_swipe", seen));
    }
}
