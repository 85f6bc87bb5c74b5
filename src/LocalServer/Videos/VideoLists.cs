using System.Collections.Concurrent;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer.Videos;

/// <summary>The lists of videos, each in a fixed order and without what the caller may not see.</summary>
public class VideoLists(Session session, Caller caller, ForYouOrders forYou, TimeProvider clock)
{
    private static readonly FormattableString NEWEST = $"v.created_at desc, v.id desc";

    private FormattableString IsVisible => IsVisibleTo(caller.Id);

    private FormattableString IFollowOwner => $"exists (select 1 from follows where follower = {caller.Id} and followed = v.owner)";

    public bool CanSee(long video) => CanSee(caller.Id, video);

    public bool CanSee(long person, long video) =>
        session.Value<bool>($"select exists (select 1 from videos v where v.id = {video} and v.is_shown and {IsVisibleTo(person)})");

    /// <summary>Whether somebody may see "v": by its access, or because its owner sent it to a chat of theirs; never with a block between the two.</summary>
    private static FormattableString IsVisibleTo(long person) => $"""
        (v.owner = {person} or v.access = 0
            or v.access in (1, 2) and exists (select 1 from follows where follower = {person} and followed = v.owner)
                and (v.access = 2 or exists (select 1 from follows where follower = v.owner and followed = {person}))
            or v.access = 4 and exists (select 1 from video_people where video = v.id and person = {person})
            or exists (select 1 from messages m join chat_members c on c.chat = m.chat where m.video = v.id and m.author = v.owner and c.person = {person}))
        and not exists (select 1 from blocks where owner = {person} and blocked = v.owner or owner = v.owner and blocked = {person})
        """;

    public List<long> Own(Page page) => Take(page, $"v.owner = {caller.Id} and v.task is null", $"v.id desc");

    public List<long> Of(long owner, Page page) => Take(page, $"v.owner = {owner}", $"v.id desc");

    public List<long> OfTasksOf(long owner, Page page) => Take(page, $"v.owner = {owner} and v.task is not null", NEWEST);

    public List<long> RemixesOf(long video, Page page) => Take(page, $"v.remixed_from = {video}", $"v.id desc");

    public List<long> With(long person, Page page) => Take(page, Shows(person), $"v.id desc");

    /// <summary>How many videos the list above has.</summary>
    public int CountWith(long person) =>
        session.Value<int>($"select count(*) from videos v where v.is_shown and not v.is_message and {Shows(person)} and {IsVisible}");

    public List<long> New(Page page) => Take(page, $"true", NEWEST);

    public List<long> Trending(Page page) => Take(page, $"v.access = 0", $"v.likes desc, v.id desc");

    public List<long> Featured(Page page) =>
        Take(page, $"v.access = 0 and exists (select 1 from people where id = v.owner and data ->> '$.IsStarCreator')", NEWEST);

    public List<long> OfFollowed(Page page) => Take(page, $"{IFollowOwner}", NEWEST);

    public List<long> OfFriends(Page page) =>
        Take(page, $"{IFollowOwner} and exists (select 1 from follows where follower = v.owner and followed = {caller.Id})", NEWEST);

    public List<long> OfTask(long task, Page page) => Take(page, $"v.task = {task}", NEWEST);

    public List<long> OfTemplate(long template, Page page) => Take(page, $"v.template = {template}", NEWEST);

    public List<long> OfHashtag(long hashtag, Page page) =>
        Take(page, $"exists (select 1 from video_hashtags where video = v.id and hashtag = {hashtag})", NEWEST);

    public List<long> OfSound(long sound, int type, Page page) =>
        Take(page, $"exists (select 1 from video_sounds where video = v.id and type = {type} and sound = {sound})", NEWEST);

    /// <summary>New and much liked videos mixed, in an order that holds for the day; what is published since comes first.</summary>
    public List<long> ForYou(Page page)
    {
        var visible = Ids($"v.access = 0 or {IFollowOwner}", NEWEST);
        var order = forYou.Of(caller.Id, DateOnly.FromDateTime(clock.GetUtcNow().UtcDateTime), () => session.Rows(
            $"select id, likes, julianday('now') - julianday(created_at) from videos",
            row => (row.GetInt64(0), row.GetInt64(1), row.GetDouble(2))));
        return page.Of([.. visible.OrderBy(item => order.GetValueOrDefault(item.Id, int.MinValue))]);
    }

    private static FormattableString Shows(long person) =>
        $"v.owner <> {person} and exists (select 1 from video_people where video = v.id and person = {person})";

    private List<long> Take(Page page, FormattableString condition, FormattableString order) => page.Of(Ids(condition, order));

    private List<ListedId> Ids(FormattableString condition, FormattableString order) => session.Rows(
        $"select v.id, v.is_shown from videos v where not v.is_message and ({condition}) and {IsVisible} order by {order}",
        row => new ListedId(row.GetInt64(0), row.GetBoolean(1)));
}

/// <summary>Remembers in which order somebody gets their videos today.</summary>
public class ForYouOrders
{
    private readonly ConcurrentDictionary<long, (DateOnly Day, Dictionary<long, int> Places)> _orders = new();

    public Dictionary<long, int> Of(long person, DateOnly day, Func<List<(long Id, long Likes, double Age)>> read)
    {
        if (_orders.TryGetValue(person, out var known) && known.Day == day) return known.Places;

        var chance = new Random((int)person * 397 ^ day.DayNumber);
        var places = read()
            .OrderByDescending(video => Math.Log2(1 + video.Likes) - video.Age + chance.NextDouble() * 6)
            .Select((video, place) => (video.Id, place))
            .ToDictionary(item => item.Id, item => item.place);
        _orders[person] = (day, places);
        return places;
    }
}
