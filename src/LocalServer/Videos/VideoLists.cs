using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Videos;

/// <summary>The lists of videos, each in a fixed order and without what the caller may not see.</summary>
public class VideoLists(Session session, Caller caller, ForYouOrders forYou, TimeProvider clock)
{
    private static readonly FormattableString NEWEST = $"v.created_at";
    private static readonly FormattableString MOST_LIKED = $"v.likes";

    private FormattableString IsVisible => $"{IsOpenTo(caller.Id)} and {HasNoBlockWith(caller.Id)}";

    private FormattableString IFollowOwner => $"exists (select 1 from follows where follower = {caller.Id} and followed = v.owner)";

    public void RequireVisible(long video)
    {
        if (!CanSee(video)) throw Refusal.NotFound("This video");
    }

    public bool CanSee(long video) => CanSee(caller.Id, video);

    /// <summary>What its owner sent to a chat of theirs can be seen there, whatever its access; it comes into no list by that.</summary>
    public bool CanSee(long person, long video) => session.Value<bool>(
        $"""
        select exists (select 1 from videos v
            where v.id = {video} and v.is_shown and {IsWithinReachOf(person)})
        """);

    /// <summary>Nobody passes on what is closed to themselves. A film can be sent while it is still being converted.</summary>
    public void RequireSendable(long video)
    {
        if (!session.Value<bool>(
            $"select exists (select 1 from videos v where v.id = {video} and not v.is_deleted and {IsWithinReachOf(caller.Id)})"))
            throw new Refusal(StatusCodes.Status404NotFound, "VideoNotFound", "This video isn't there any more.");
    }

    /// <summary>The newest video of a level among those that the caller can see.</summary>
    public long? FindOfLevel(long level) => session.Value<long?>(
        $"select v.id from videos v where v.level = {level} and v.is_shown and {IsWithinReachOf(caller.Id)} order by v.id desc");

    /// <param name="ids">Selects them.</param>
    public bool CanSeeAnyOf(FormattableString ids) => IsWithinReach($"v.id in ({ids}) and v.is_shown");

    /// <summary>
    /// Whether the caller can see one of these videos, or could until it was deleted: others may have gone on from it.
    /// </summary>
    /// <param name="ids">Selects them.</param>
    public bool CouldSeeAnyOf(FormattableString ids) => IsWithinReach($"v.id in ({ids}) and (v.is_shown or v.is_deleted)");

    private bool IsWithinReach(FormattableString video) =>
        session.Value<bool>($"select exists (select 1 from videos v where {video} and {IsWithinReachOf(caller.Id)})");

    private static FormattableString IsWithinReachOf(long person) =>
        $"({IsOpenTo(person)} or {WasSentTo(person)}) and {HasNoBlockWith(person)}";

    /// <summary>The access of a video message says nothing: it is for those to whom it is sent.</summary>
    internal static FormattableString IsOpenTo(long person) => $"""
        (v.owner = {person} or not v.is_message and (v.access = 0
            or v.access in (1, 2) and exists (select 1 from follows where follower = {person} and followed = v.owner)
                and (v.access = 2 or exists (select 1 from follows where follower = v.owner and followed = {person}))
            or v.access = 4 and exists (select 1 from video_people where video = v.id and person = {person})))
        """;

    /// <summary>By its owner; a video message can be passed on by whoever got it.</summary>
    private static FormattableString WasSentTo(long person) => $"""
        exists (select 1 from messages m join chat_members c on c.chat = m.chat and c.person = {person} and c.is_member
            where m.video = v.id and (m.author = v.owner or v.is_message) and not m.is_deleted)
        """;

    private static FormattableString HasNoBlockWith(long person) => Relations.HasNoBlockWith(person, $"v.owner");

    public List<long> Own(Page page) => Take(page, $"v.owner = {caller.Id} and v.task is null", NEWEST);

    public List<long> Of(long owner, Page page) => Take(page, $"v.owner = {owner}", NEWEST);

    public List<long> OfTasksOf(long owner, Page page) => Take(page, $"v.owner = {owner} and v.task is not null", NEWEST);

    /// <summary>With what else was made of the video's own original, where the caller may know that. The video itself is among them.</summary>
    public List<long> RemixesOf(long video, Page page)
    {
        var original = session.Value<long?>($"select remixed_from from videos where id = {video}");
        return original is { } from && CouldSeeAnyOf($"select {from}")
            ? Take(page, $"v.remixed_from in ({video}, {from})", NEWEST)
            : Take(page, $"v.remixed_from = {video}", NEWEST);
    }

    public List<long> With(long person, Page page) => Take(page, Shows(person), NEWEST);

    // How many videos the caller finds in those of the lists that a profile has.
    public int CountOf(long owner) => Count($"v.owner = {owner}");

    public int CountOfTasksOf(long owner) => Count($"v.owner = {owner} and v.task is not null");

    public int CountWith(long person) => Count(Shows(person));

    public int CountWithSound(long sound, SoundType type) => Count(HasSound(sound, type));

    /// <summary>How many videos the caller finds of template t, for the query that lists templates.</summary>
    public FormattableString UsesOfTemplate => Counting($"v.template = t.id");

    public List<long> New(Page page) => Take(page, $"true", NEWEST);

    public List<long> Trending(Page page) => Take(page, $"v.access = 0", MOST_LIKED);

    public List<long> Featured(Page page) =>
        Take(page, $"v.access = 0 and exists (select 1 from people where id = v.owner and data ->> '$.IsStarCreator')", NEWEST);

    public List<long> OfFollowed(Page page) => Take(page, $"{IFollowOwner}", NEWEST);

    public List<long> OfFriends(Page page) =>
        Take(page, $"{IFollowOwner} and exists (select 1 from follows where follower = v.owner and followed = {caller.Id})", NEWEST);

    /// <summary>The caller's own come first: lists of tasks show one video of each.</summary>
    public List<long> OfTask(long task, Page page) => Take(page, $"v.task = {task}", $"(v.owner = {caller.Id}) || {NEWEST}");

    public List<long> OfTemplate(long template, Page page) => Take(page, $"v.template = {template}", NEWEST);

    public List<long> OfHashtag(long hashtag, Page page) =>
        Take(page, $"v.id in (select video from video_hashtags where hashtag = {hashtag})", NEWEST);

    public List<long> OfSound(long sound, SoundType type, Page page) => Take(page, HasSound(sound, type), NEWEST);

    /// <summary>
    /// New and much liked videos mixed, in an order that holds until the list is begun anew; what is published since comes first.
    /// </summary>
    public List<long> ForYou(Page page)
    {
        var ranked = (page.Target is null ? null : forYou.Find(caller.Id)) ?? RankForYou(page.Target);
        var since = session.Values<long>($"select id from videos where id > {ranked.NewestId} order by id desc");
        return page.Of([.. since, .. ranked.Ids], IsForYou);
    }

    /// <param name="latest">The last one that the caller got before the server started anew. What is new to him follows it.</param>
    private ForYouOrders.Order RankForYou(long? latest)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        // The index holds the dates, which else are read out of each video's data.
        var videos = session.Rows(
            $"""
            select id, likes, julianday({now.ToString("s")}) - julianday(created_at),
                coalesce((select max(cast(view as integer)) from views where video = v.id and person = {caller.Id}), 0)
            from videos v indexed by videos_by_time order by id
            """,
            row => new ForYouOrders.Candidate(
                row.GetInt64(0), row.GetInt64(1), row.GetDouble(2), LastSeen: row.GetInt64(0) == latest ? -1 : row.GetInt64(3)));
        return forYou.Make(caller.Id, DateOnly.FromDateTime(now), videos);
    }

    private int Count(FormattableString condition) => session.Value<int>($"select {Counting(condition)}");

    private FormattableString Counting(FormattableString condition) =>
        $"(select count(*) from videos v where v.is_shown and not v.is_message and {condition} and {IsVisible})";

    private static FormattableString Shows(long person) =>
        $"""
        v.owner <> {person} and v.id in (select video from video_people where person = {person})
            and {Relations.HasNoBlockWith(person, $"v.owner")}
        """;

    private static FormattableString HasSound(long sound, SoundType type) =>
        $"v.id in (select video from video_sounds where type = {type} and sound = {sound})";

    private bool IsForYou(long video) => session.Value<bool>(
        $"""
        select exists (select 1 from videos v
            where v.id = {video} and v.is_shown and not v.is_message and (v.access = 0 or {IFollowOwner}) and {IsVisible})
        """);

    /// <summary>Reads no more of a list than the page needs. The highest key comes first, and what was deleted keeps its place.</summary>
    private List<long> Take(Page page, FormattableString condition, FormattableString key)
    {
        FormattableString listed = $"not v.is_message and ({condition}) and {IsVisible}";
        if (!session.Value<bool>($"select exists (select 1 from videos v where v.id = {page.Target} and {listed})"))
            return Read($"true", $"desc", page.Next);
        if (page is { Next: 0, Previous: 0 }) return Read($"v.id = {page.Target}", $"desc", 1);

        FormattableString target = $"((select {key} from videos v where v.id = {page.Target}), {page.Target})";
        var before = Read($"({key}, v.id) > {target}", $"asc", page.Previous);
        before.Reverse();
        return [.. before, .. Read($"({key}, v.id) <= {target}", $"desc", page.Next)];

        List<long> Read(FormattableString part, FormattableString way, int count) => session.Values<long>(
            $"select v.id from videos v where v.is_shown and {listed} and {part} order by {key} {way}, v.id {way} limit {count}");
    }
}
