/*
 * Turns the caller's rows of the notices table into the JSON that the client lists. List reads the
 * newest rows, drops those that IsStillThere or IsOfPastSeason rules out, and passes the rest to
 * Describe, which builds a typed record and adds what the row itself knows. A SavedNotice holds
 * little more than ids, so names, pictures and comments are looked up while reading. The filters
 * have to come before the describing, because methods such as DescribeComment count on finding
 * what they look up.
 */
using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.NotificationServer;

namespace LocalServer.Notices;

/// <summary>
/// Shows the caller their notices, newest first, without those whose people or things are gone or hidden from them, and without the
/// likes of a season that is over.
/// </summary>
public class NoticeReader(
    VideoStore videos, VideoLists lists, VideoReader reader, PeopleStore people, Relations relations, Seasons seasons, Session session,
    Caller caller)
{
    /// <summary>
    /// Stands in when the client names no count, and goes through Page.Limit just as a count from
    /// the client does.
    /// </summary>
    private const int USUAL_COUNT = 100;

    private sealed record Row(long Id, SavedNotice Notice, DateTime At, bool HasRead);

    /// <summary>
    /// The limit works in the query, before the filters, so a page can be shorter than asked: of 20
    /// rows read with 3 filtered out, 17 are returned.
    /// </summary>
    public List<JObject> List(int? top) =>
    [
        .. session.Rows(
                $"select id, data, at, has_read from notices where person = {caller.Id} order by id desc limit {Page.Limit(top ?? USUAL_COUNT)}",
                row => new Row(
                    row.GetInt64(0), JsonConvert.DeserializeObject<SavedNotice>(row.GetString(1))!, row.GetTime(2), row.GetBoolean(3)))
            .Where(row => IsStillThere(row.Notice) && !IsOfPastSeason(row)).Select(Describe),
    ];

    /// <summary>
    /// An id that isn't set passes its check, so each notice is judged only by what it names. A
    /// VideoDeleted notice skips the check of its video, which the caller can't be expected to see
    /// any more. IsForCaller stands last, so its queries run only for notices that passed
    /// everything else.
    /// </summary>
    private bool IsStillThere(SavedNotice notice) =>
        (notice.ActorId is not { } actor || people.Find(actor) is not null && !relations.IsBlockBetween(caller.Id, actor))
        && (notice.VideoId is not { } video || notice.Type == NotificationType.VideoDeleted || lists.CanSee(video))
        && (notice.RemixId is not { } remix || lists.CanSee(remix))
        && (notice.CommentId is not { } comment || session.Value<bool>($"select exists (select 1 from comments where id = {comment} and not is_deleted)"))
        && (notice.CrewId is not { } crew || session.Value<bool>($"select exists (select 1 from crews where id = {crew})"))
        && IsForCaller(notice);

    /// <summary>
    /// Needs the whole row, since the time is a column and not part of the saved notice. A notice
    /// from the very moment the season began stays, as the comparison is strict.
    /// </summary>
    private bool IsOfPastSeason(Row row) =>
        row.Notice.Type == NotificationType.SeasonQuestAccomplished && row.At < seasons.Current.StartDate;

    /// <summary>
    /// The client leaves out who joined other crews, and a star creator's invitations. A newest notice that it doesn't show would be news
    /// to it each time it asks, and its list begin anew.
    /// </summary>
    private bool IsForCaller(SavedNotice notice) => notice.Type switch
    {
        NotificationType.FriendJoinedCrew => session.Value<bool>(
            $"select exists (select 1 from crew_members where person = {caller.Id} and crew = {notice.CrewId})"),
        NotificationType.InvitationAccepted => !people.Get(caller.Id).IsStarCreator,
        _ => true,
    };

    /// <summary>
    /// Joins the two halves of a notice: the saved data gives the typed record, the columns give
    /// id, time and whether it was read.
    /// </summary>
    private JObject Describe(Row row)
    {
        var record = Describe(row.Notice);
        record.Id = row.Id;
        record.Timestamp = row.At;
        record.HasRead = row.HasRead;
        // FromObject goes by the runtime type, so the members of the derived notification are
        // written too, although the variable has the base type.
        var json = JObject.FromObject(record);
        // The client tells the kinds apart by this member, written so.
        json.Remove(nameof(NotificationBase.NotificationType));
        json["notificationType"] = row.Notice.Type.ToString();
        return json;
    }

    /// <summary>
    /// Looks up the parts that several kinds share first, leaving null what the notice doesn't
    /// name, and then lets the type choose which of them go into the record.
    /// </summary>
    private NotificationBase Describe(SavedNotice notice)
    {
        var actor = notice.ActorId is { } id ? DescribePerson(id) : null;
        // VideoDeleted came through the filter without a check of its video, so that video must
        // not be looked up here.
        var video = notice.VideoId is { } videoId && notice.Type != NotificationType.VideoDeleted ? DescribeVideo(videoId) : null;
        var comment = notice.CommentId is { } commentId ? DescribeComment(commentId) : null;
        // The name isn't saved with the notice, so a renamed crew appears under its present name.
        var crew = notice.CrewId is { } crewId
            ? new CrewInfo { Id = crewId, Name = session.Value<string>($"select name from crews where id = {crewId}") }
            : null;
        // Both kinds of tag share one class; the client can still tell them apart, because the
        // calling Describe writes the saved type into the JSON. A type without an arm throws and
        // so ends the whole list, not just its own entry. A new type therefore needs an arm here
        // before anything sends it. The arms that read RemixId, QuestId or TaskId by Value
        // likewise need the sender to have set them.
        NotificationBase record = notice.Type switch
        {
            NotificationType.NewFollower => new NewFollowerNotification { FollowedBy = actor },
            NotificationType.NewLikeOnVideo => new NewLikeOnVideoNotification { LikedBy = actor, LikedVideo = video },
            NotificationType.YouTaggedOnVideo or NotificationType.NonCharacterTagOnVideo =>
                new YouTaggedOnVideoNotification { TaggedBy = actor, TaggedOnVideo = video },
            NotificationType.NewMentionOnVideo => new NewMentionOnVideoNotification { MentionedBy = actor, MentionedVideo = video },
            NotificationType.YourVideoRemixed =>
                new YourVideoRemixedNotification { RemixedBy = actor, RemixedFromVideo = video,
                    Remix = DescribeVideo(notice.RemixId!.Value) },
            NotificationType.NewFriendVideo => new NewFriendVideoNotification { PostedBy = actor, NewVideo = video },
            NotificationType.NewCommentOnVideo =>
                new NewCommentOnVideoNotification { CommentedBy = actor, CommentedVideo = video, Comment = comment },
            NotificationType.NewCommentOnVideoYouHaveCommented =>
                new NewCommentOnVideoYouHaveCommentedNotification { CommentedBy = actor, CommentedVideo = video, Comment = comment },
            NotificationType.NewMentionInCommentOnVideo =>
                new NewMentionInCommentOnVideo { CommentedBy = actor, CommentedVideo = video, Comment = comment },
            NotificationType.VideoDeleted => new VideoDeletedNotification(),
            NotificationType.SeasonQuestAccomplished =>
                new SeasonQuestAccomplishedNotification { SeasonQuestId = notice.QuestId!.Value, LikeCount = notice.LikeCount },
            NotificationType.InvitationAccepted =>
                new InvitationAcceptedNotification { AcceptedBy = actor, Reward = DescribeInvitation(notice) },
            NotificationType.BattleResultCompleted => new StyleBattleResultCompletedNotification { TaskId = notice.TaskId!.Value },
            NotificationType.CrewInvitationReceived => new CrewInvitationReceivedNotification { InvitedBy = actor, Crew = crew },
            NotificationType.CrewJoinRequestAccepted => new CrewJoinRequestAcceptedNotification { Crew = crew },
            NotificationType.CrewJoinRequestReceived =>
                new CrewJoinRequestReceivedNotification { RequestedBy = actor, Crew = crew, RequestId = notice.RequestId },
            NotificationType.FriendJoinedCrew => new FriendJoinedCrewNotification { Friend = actor, Crew = crew },
            NotificationType.VideoRatingCompleted => new RatedVideoNotification { RatedVideo = video },
            _ => throw new InvalidOperationException($"{notice.Type} is never sent."),
        };
        // Records built on VideoNotificationBase also carry a picture. The remix goes before the
        // video it came from: if video 5 was remixed as 9, the picture is that of 9. One of the
        // two ids must be set, or Value throws.
        if (record is VideoNotificationBase about)
        {
            var shown = notice.RemixId ?? notice.VideoId!.Value;
            about.Event = new EventInfo { Id = shown, Files = reader.PictureOf(shown) };
        }
        return record;
    }

    /// <summary>
    /// AreFriends is seen from the caller's side, so the same person can be described differently
    /// to two callers.
    /// </summary>
    private GroupInfo DescribePerson(long id) =>
        new() { Id = id, Nickname = people.Get(id).Nickname, AreFriends = relations.AreFriends(caller.Id, id) };

    private VideoInfo DescribeVideo(long id) => new() { Id = id, LevelId = videos.Get(id).LevelId, ThumbnailUrl = reader.ClipOf(id) };

    /// <summary>
    /// Calls itself for the comment that was answered, but only once: if 3 answers 2 and 2 answers
    /// 1, then 3 is shown with 2, and 2 without 1. The index at the end needs the row to exist; for
    /// the notice's own comment IsStillThere has made sure of that.
    /// </summary>
    private CommentInfo DescribeComment(long id, bool withAnswered = true) => session.Rows(
        $"select id, key, author, reply_to from comments where id = {id}",
        row => new CommentInfo
        {
            Id = row.GetInt64(0),
            Key = row.GetString(1),
            CommentedBy = DescribePerson(row.GetInt64(2)),
            ReplyTo = row.IsDBNull(3) || !withAnswered ? null : DescribeComment(row.GetInt64(3), withAnswered: false),
        })[0];

    /// <summary>
    /// Whether the coins were claimed isn't saved in the notice but found among the bookings, by
    /// the same reason that Invitations.ClaimAsInviter gives the ledger. Both must go on using
    /// ReasonOf, or a claimed reward would look open.
    /// </summary>
    private RewardInfo DescribeInvitation(SavedNotice notice) => new()
    {
        SoftCurrency = notice.SoftCurrency,
        IsClaimed = session.Value<bool>(
            $"select exists (select 1 from bookings where person = {caller.Id} and reason = {Invitations.ReasonOf(notice.ActorId)})"),
    };
}
