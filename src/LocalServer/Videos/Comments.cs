/*
 * Lists, adds and likes the comments of a video, all within the request's Session. The listing
 * methods first require that the video is visible to the caller, then select ids through
 * IsVisible, and Describe turns each id into the full answer with queries of its own. A thread has
 * one root however deep its answers go: the column root names the top comment, reply_to the one
 * answered, and key the whole path. The counts in videos.comments and comments.likes are kept
 * beside the rows they count, so both have to change in the same transaction.
 */
using LocalServer.Economy;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.NotificationServer;
using Ravura.VideoServer;
using CommentInfo = Ravura.VideoServer.CommentInfo;

namespace LocalServer.Videos;

/// <summary>
/// What people write below videos. A comment's key is its id, and the key of what it answers before it, so that the first piece
/// names the thread.
/// </summary>
public class Comments(
    VideoStore videos, VideoLists lists, PeopleStore people, Profiles profiles, ProgressBook progress,
    NoticeBoard notices, Moderation moderation, Session session, Caller caller, TimeProvider clock)
{
    private const int LONGEST = 500;

    /// <summary>
    /// Root and ReplyTo are both null for a comment that answers nobody; for a direct answer to
    /// such a comment they are equal.
    /// </summary>
    private sealed record Row(long Id, long VideoId, long Author, string Text, string Key, long? Root, long? ReplyTo, DateTime At,
        long Likes);

    /// <summary>Those that answer nobody, newest first.</summary>
    public List<CommentInfo> GetRoots(long video, string? key, int newer, int older) =>
        Take(video, new Page(IdOf(key), older, newer), $"root is null", newestFirst: true);

    /// <summary>All answers below one comment, oldest first.</summary>
    public List<CommentInfo> GetThread(long video, string root, string? key, int newer, int older) =>
        Take(video, new Page(IdOf(key), newer, older), $"root = {IdOf(root)}", newestFirst: false);

    public List<CommentInfo> GetAll(long video, int top, int skip)
    {
        lists.RequireVisible(video);
        // The ids are read to the end before Describe starts, which runs several queries for each,
        // so the cost grows with top.
        return [.. session.Values<long>(
            $"select id from comments where video = {video} and {IsVisible} order by id desc {Page.Rows(top, skip)}").Select(Describe)];
    }

    public CommentInfo Get(long video, long id)
    {
        lists.RequireVisible(video);
        // A comment that is deleted, blocked or below another video gets the same refusal as one
        // that doesn't exist.
        return IsShown(video, id) ? Describe(id) : throw Refusal.NotFound("This comment");
    }

    public VideoCommentAuthorsInfo GetAuthors(long video)
    {
        lists.RequireVisible(video);
        var authors = session.Values<long>($"select distinct author from comments where video = {video} and {IsVisible}");
        return new VideoCommentAuthorsInfo { GroupIds = [.. authors] };
    }

    public CommentInfo Add(long videoId, AddCommentRequest request)
    {
        lists.RequireVisible(videoId);
        var video = videos.Get(videoId);
        if (!video.AllowComment) throw Refusal.NotAllowed("Comments are off for this video.");
        if (string.IsNullOrWhiteSpace(request.Text) || !TextLength.Fits(request.Text, LONGEST))
            throw Refusal.Invalid("CommentInvalid", $"Write 1 to {LONGEST} characters.");
        if (!moderation.Passes(request.Text)) throw Refusal.Invalid("ModerationFailed", "This comment is inappropriate.");

        // IsShown comes first because Find looks at neither the video nor IsVisible. What fails it
        // leaves null here, and the next line refuses the request instead of turning the answer
        // into a root.
        var answered = request.ReplyToCommentId is { } id && IsShown(videoId, id) ? Find(id) : null;
        if (request.ReplyToCommentId is not null && answered is null) throw Refusal.NotFound("This comment");

        var commentId = session.NewId();
        // If 5 is a root, 8 answers 5 and 9 answers 8, the keys are "5", "5.8" and "5.8.9". The
        // last has root 5, taken over from 8, and reply_to 8; for 8 itself root falls back to the
        // id of 5, whose own root is null.
        var key = answered is null ? commentId.ToString() : $"{answered.Key}.{commentId}";
        session.Run(
            $"""
            insert into comments (id, video, author, text, key, root, reply_to, at)
            values ({commentId}, {videoId}, {caller.Id}, {request.Text}, {key}, {answered?.Root ?? answered?.Id}, {answered?.Id}, {clock.GetUtcNow()})
            """);
        // Roots and answers count alike here, whereas ReplyCount in Describe is counted from the
        // rows each time.
        session.Run($"update videos set comments = comments + 1 where id = {videoId}");
        Notify(video, commentId, request.Text);
        return Describe(commentId);
    }

    public void Like(long video, long id)
    {
        lists.RequireVisible(video);
        // Run answers 0 when the comment isn't below this video or the like is ignored as one
        // already there, and only a new row raises the count. Liking twice therefore adds 1.
        if (session.Run($"insert or ignore into comment_likes select id, {caller.Id} from comments where id = {id} and video = {video}") > 0)
            session.Run($"update comments set likes = likes + 1 where id = {id}");
    }

    public void Unlike(long id)
    {
        // The count falls only if a like was really deleted, so repeating the call changes
        // nothing.
        if (session.Run($"delete from comment_likes where comment = {id} and person = {caller.Id}") > 0)
            session.Run($"update comments set likes = likes - 1 where id = {id}");
    }

    /// <summary>
    /// Takes what follows the last dot: "5.8.9" gives 9, and "5" gives 5, since LastIndexOf answers
    /// -1 and the cut begins at 0. A missing or unreadable key gives null; as a thread's root that
    /// matches no row, because nothing equals null in SQL.
    /// </summary>
    private static long? IdOf(string? key) => long.TryParse(key?[(key.LastIndexOf('.') + 1)..], out var id) ? id : null;

    /// <summary>
    /// GetRoots and GetThread hand their newer and older counts to Page in opposite order, in
    /// keeping with newestFirst. The condition is a FormattableString so that Session binds its
    /// values when it is put into the larger statement.
    /// </summary>
    private List<CommentInfo> Take(long video, Page page, FormattableString condition, bool newestFirst)
    {
        lists.RequireVisible(video);
        return [.. page.Of(session, $"comments where video = {video} and {condition}", IsVisible, newestFirst).Select(Describe)];
    }

    /// <summary>
    /// Holds for the caller of this request, and names its columns without a table, so it fits only
    /// where is_deleted and author mean those of comments.
    /// </summary>
    private FormattableString IsVisible => $"not is_deleted and {Relations.HasNoBlockWith(caller.Id, $"author")}";

    private bool IsShown(long video, long id) =>
        session.Value<bool>($"select exists (select 1 from comments where id = {id} and video = {video} and {IsVisible})");

    /// <summary>
    /// The reader goes by position, so the selected columns and the arguments of Row must stay in
    /// the same order. Deleted comments are found too.
    /// </summary>
    private Row? Find(long id) => session.Rows(
        $"select id, video, author, text, key, root, reply_to, at, likes from comments where id = {id}",
        row => new Row(
            row.GetInt64(0), row.GetInt64(1), row.GetInt64(2), row.GetString(3), row.GetString(4), row.FindNumber(5), row.FindNumber(6),
            row.GetTime(7), row.GetInt64(8))).FirstOrDefault();

    private CommentInfo Describe(long id)
    {
        // The id must exist: callers pass one just selected, checked or inserted.
        var comment = Find(id)!;
        return new CommentInfo
        {
            Id = id,
            VideoId = comment.VideoId,
            GroupId = comment.Author,
            GroupNickname = people.Get(comment.Author).Nickname,
            GroupCreatorScoreBadge = progress.BadgeOf(comment.Author),
            Time = comment.At,
            Text = comment.Text,
            Key = comment.Key,
            Mentions = [.. VideoStore.MentionedIn(comment.Text).Select(people.Find).OfType<Person>()
                .Select(person => (person.Id, Name: profiles.NameInText(person)))
                .Select(person => new Mention { GroupId = person.Id, Name = person.Name, Nickname = person.Name })],
            ReplyCount = session.Value<int>(
                $"select count(*) from comments where video = {comment.VideoId} and root = {id} and {IsVisible}"),
            ReplyToComment = comment.ReplyTo is { } answered && Find(answered) is { } other && people.Get(other.Author) is { } author
                ? new CommentGroupInfo { CommentId = other.Id, GroupId = author.Id, GroupNickname = profiles.NameInText(author),
                    CreatorScoreBadge = progress.BadgeOf(author.Id) }
                : null,
            LikeCount = comment.Likes,
            IsLikedByCurrentUser = session.Value<bool>(
                $"select exists (select 1 from comment_likes where comment = {id} and person = {caller.Id})"),
        };
    }

    /// <summary>Each person hears of a comment once: as mentioned, as the owner, or as one who wrote there too.</summary>
    private void Notify(SavedVideo video, long comment, string text)
    {
        // The order of the calls below picks the reason. An owner who is also mentioned gets the
        // mention only, as Add answers false when his turn as the owner comes.
        var told = new HashSet<long>();
        foreach (var id in VideoStore.MentionedIn(text).Where(id => people.Find(id) is not null && lists.CanSee(id, video.Id)))
            Tell(id, NotificationType.NewMentionInCommentOnVideo);
        Tell(video.OwnerId, NotificationType.NewCommentOnVideo);
        foreach (var id in session.Values<long>($"select distinct author from comments where video = {video.Id} and not is_deleted"))
            Tell(id, NotificationType.NewCommentOnVideoYouHaveCommented);

        void Tell(long person, NotificationType type)
        {
            if (told.Add(person)) notices.Send(person,
                new SavedNotice { Type = type, ActorId = caller.Id, VideoId = video.Id, CommentId = comment });
        }
    }
}
