/*
 * Lets the caller change, delete and share videos. Changes and deletion go through GetOwn, which
 * gives the same refusal for a video that is gone and for one of somebody else. Shares are counted
 * by person and day, and both the reward in Share and the numbers in GetSharing come from that
 * count.
 */
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura;
using Ravura.Models.VideoServer;
using Ravura.VideoServer;

namespace LocalServer.Videos;

/// <summary>Changes of videos that are already there: who may see them, whether they stay, and how often they are shared.</summary>
public class VideoEditor(
    VideoStore videos, LevelStore levels, LevelSaver saver, VideoLists lists, VideoReader reader, PeopleStore people, Profiles profiles,
    Ledger ledger, EconomyRules rules, VideoAnnouncer announcer, RecordFiles files, ServerSettings settings, Session session, Caller caller,
    TimeProvider clock)
{
    public void ChangeAccess(long id, UpdateVideoAccessRequest request)
    {
        var video = GetOwn(id);
        // Any change to an access other than public counts as a restriction, without comparing how
        // wide the two are.
        var isRestricted = request.Access != video.Access && request.Access != VideoAccess.Public;
        // With access by tag, a new list can shut somebody out though the access itself stays the
        // same.
        var mayLoseTagged = request is { Access: VideoAccess.ForTaggedGroups, TaggedFriendIds: not null };
        if (isRestricted || mayLoseTagged)
        {
            // Move returns the film's new name, which has to be in the video before it is saved
            // below.
            video.VideoFile = video.VideoFile is { } film ? files.Move(film) : null;
            video.ClipFile = video.ClipFile is { } clip ? files.Move(clip) : null;
        }
        video.Access = request.Access;
        videos.Save(video);
        if (request.TaggedFriendIds is { } tagged)
        {
            // A missing list leaves the tags alone, and an empty one removes them. Tags that come
            // from a character in the video stay in both cases.
            session.Run($"delete from video_people where video = {id} and not has_character");
            foreach (var person in tagged) if (people.Find(person) is not null) videos.TagPerson(id, person, hasCharacter: false);
        }

        // Comes last, because it reads the saved access and tags to find who can see the video
        // now.
        announcer.TellTagged(video);
    }

    /// <summary>Its template goes with it, and its scene is a draft again, unless it was a message.</summary>
    public void Delete(long id)
    {
        var video = GetOwn(id);
        if (video.GeneratedTemplateId is { } template) levels.DeleteTemplate(template);
        // The video can be the caller's while its level belongs to the official account; such a
        // level is copied to the drafts.
        if (video is { IsMessage: false, LevelId: { } sample } && levels.OwnerOf(sample) == PeopleLists.OFFICIAL)
            saver.CopyToDrafts(sample);
        videos.Hide(id);
        if (video is { IsMessage: false, LevelId: { } level }) levels.ReturnToDrafts(level, video.OwnerId);
    }

    public void DeleteOfLevel(long level)
    {
        foreach (var id in session.Values<long>($"select id from videos where level = {level} and owner = {caller.Id} and not is_deleted"))
            Delete(id);
    }

    /// <summary>An error until the video can be played, which is how the client learns when it can.</summary>
    public string GetFileAddress(long id)
    {
        lists.RequireVisible(id);
        return reader.StreamOf(id);
    }

    public string GetPlayerAddress(long id)
    {
        lists.RequireVisible(id);
        return $"https://{settings.WebHost}/video/v_{videos.Get(id).ShareKey}";
    }

    /// <summary>
    /// The count is capped for display: with 3 rewarded shares a day, the fifth share still shows
    /// 3. GetPlayerAddress refuses a video that the caller can't see.
    /// </summary>
    public VideoSharingInfo GetSharing(long id) => new()
    {
        SharedPlayerUrl = GetPlayerAddress(id),
        RewardedShareCount = rules.SharesRewardedADay,
        CurrentShareCount = Math.Min(rules.SharesRewardedADay, SharesToday()),
        SoftCurrency = rules.ShareSoftCurrency,
    };

    public VideoShareInfo FindShared(string key)
    {
        var id = Find(key);
        var video = reader.Read(id);
        return new VideoShareInfo
        {
            VideoId = id,
            GroupNickName = video.Owner.Nickname,
            CreatedTime = video.CreatedTime,
            VideoFileUrl = video.RedirectUrl,
            OwnerMainCharacterId = video.Owner.MainCharacterId ?? 0,
            OwnerMainCharacterThumbnail = profiles.PortraitOf(people.Get(video.GroupId)),
            Views = video.KPI.Views,
        };
    }

    /// <summary>The first shares of a day bring coins; the client goes on asking after them.</summary>
    public void Share(string key)
    {
        var id = Find(key);
        lists.RequireVisible(id);
        session.Run($"update videos set shares = shares + 1 where id = {id}");
        session.Run($"insert into shares values ({caller.Id}, {Today}, 1) on conflict do update set count = count + 1");
        var count = SharesToday();
        // The count already includes this share, so with a limit of 3 the third still pays and the
        // fourth doesn't. It runs over all videos the caller shares that day. Day and count give
        // each paid share a text of its own.
        if (count <= rules.SharesRewardedADay) ledger.Book(caller.Id, $"share {Today} {count}", new Money(rules.ShareSoftCurrency));
    }

    /// <summary>
    /// Whole days since 1 January 1970 in UTC, the fraction cut off: noon on 2 January 1970 is 1.5
    /// and gives 1. A new day of rewards thus begins at midnight UTC.
    /// </summary>
    private int Today => (int)(clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalDays;

    private int SharesToday() => session.Value<int>($"select count from shares where person = {caller.Id} and day = {Today}");

    private long Find(string key) =>
        session.Value<long?>($"select id from videos where share_key = {key} and is_shown") ?? throw Refusal.NotFound("This video");

    public SavedVideo GetOwn(long id) =>
        videos.IsKept(id) && videos.Get(id) is { } video && video.OwnerId == caller.Id ? video : throw Refusal.NotFound("This video");
}
