/*
 * Builds the lists of people and the follow recommendations that the caller sees. Most lists give
 * List their own pieces of SQL (joins, condition, order), and it adds visibility, name search and
 * paging, then has Profiles describe the ids it finds. Lists that belong to a person pass through
 * ListOf, which first checks that this person may be seen. The recommendations run statements of
 * their own and share the conditions IsVisible and IsStranger. Those pieces count on the table
 * people having the alias p.
 */
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Services.UserProfile;

namespace LocalServer.People;

/// <summary>Lists of people as the caller sees them, without those with whom there is a block.</summary>
public class PeopleLists(Profiles profiles, PeopleStore people, Session session, Caller caller)
{
    public const long OFFICIAL = 1;

    /// <summary>
    /// The upper limit for Recommended, over its three reasons together, and for
    /// RecommendedToFollowBack.
    /// </summary>
    private const int RECOMMENDED = 30;

    /// <summary>Each reason leaves room for the others, also where there are few people.</summary>
    private const int WITH_COMMON_FRIENDS = 6, WITH_SAME_TASTE = 3;

    /// <summary>
    /// "is not true" also holds for null, so a record without IsDeleted counts as present. The
    /// column is passed as an interpolated string because HasNoBlockWith expects a piece of SQL
    /// there, not a value.
    /// </summary>
    private FormattableString IsVisible =>
        $"p.data ->> '$.IsDeleted' is not true and {Relations.HasNoBlockWith(caller.Id, $"p.id")}";

    /// <summary>
    /// Leaves out the caller, the official account and everybody whom the caller follows already.
    /// </summary>
    private FormattableString IsStranger =>
        $"p.id not in ({caller.Id}, {OFFICIAL}) and not exists (select 1 from follows where follower = {caller.Id} and followed = p.id)";

    /// <summary>
    /// The latest follow comes first. The id settles equal times, so that the order stays the same
    /// from page to page. The condition "true" adds no restriction.
    /// </summary>
    public List<Profile> Followers(long id, PeopleQuery query) =>
        ListOf(id, query, $"join follows f on f.followed = {id} and f.follower = p.id", $"true", $"f.at desc, p.id");

    public List<Profile> Followed(long id, PeopleQuery query) =>
        ListOf(id, query, $"join follows f on f.follower = {id} and f.followed = p.id", $"true", $"f.at desc, p.id");

    /// <summary>
    /// The first join finds whom the person follows, the second keeps those who follow back. Both
    /// filters let everybody through when they are absent: null "is not true" and null "is not
    /// false" both hold. Only StartChatOnly = true and WithCrewMembers = false narrow the list.
    /// </summary>
    public List<Profile> Friends(long id, PeopleQuery query) => ListOf(
        id, query, $"join follows f on f.follower = {id} and f.followed = p.id join follows b on b.follower = p.id and b.followed = {id}",
        $"""
        ({query.StartChatOnly} is not true or p.data ->> '$.ChatAvailableAfter' is null)
        and ({query.WithCrewMembers} is not false or not exists (select 1 from crew_members where person = p.id))
        """, $"p.nickname");

    /// <summary>
    /// Anything but exactly "ByLevel", also null, sorts by the number of followers. The cast gives
    /// the choice the type FormattableString; without it both branches would be plain strings,
    /// which List does not accept.
    /// </summary>
    public List<Profile> Top(PeopleQuery query) => List(
        query, $"", $"p.id <> {OFFICIAL}",
        query.Sorting == "ByLevel"
            ? (FormattableString)$"(select data ->> '$.CreatorScore' from progress where id = p.id) desc, p.id"
            : $"(select count(*) from follows where followed = p.id) desc, p.id");

    /// <summary>
    /// The JSON value serves as the condition: true reads as 1 and passes, while false (0) and a
    /// missing value (null) do not.
    /// </summary>
    public List<Profile> StarCreators() => List(new PeopleQuery { Take = 50 }, $"", $"p.data ->> '$.IsStarCreator'", $"p.id");

    /// <summary>
    /// Goes past List on purpose of its content: IsVisible would remove each person here, since the
    /// caller has blocked them all.
    /// </summary>
    public List<Profile> Blocked() =>
        profiles.Describe(session.Values<long>($"select blocked from blocks where owner = {caller.Id} order by at desc, blocked"));

    /// <summary>Whom friends follow first, then those who follow the same people, then those with many followers.</summary>
    public List<FollowRecommendation> Recommended()
    {
        // The rows of m and r together pick the caller's friends, and t whom those follow.
        // Grouping makes one row per candidate with the friends as a JSON array: if friends 5 and
        // 6 both follow 9, the row is 9 with [5,6], and it comes before a candidate whom one
        // friend follows.
        var common = session.Rows(
            $"""
            select p.id, json_group_array(m.followed) from people p
            join follows t on t.followed = p.id join follows m on m.followed = t.follower and m.follower = {caller.Id}
            join follows r on r.follower = m.followed and r.followed = {caller.Id}
            where {IsStranger} and {IsVisible} and m.followed <> {OFFICIAL} group by p.id order by count(*) desc, p.id limit {WITH_COMMON_FRIENDS}
            """,
            row => Recommend(row.GetInt64(0), RecommendationReason.CommonFriends,
                Newtonsoft.Json.JsonConvert.DeserializeObject<long[]>(row.GetString(1))!));
        // Here t is whom the candidate follows and m says that the caller follows the same one, so
        // count(*) is the number of shared choices. The official account doesn't count as one.
        // People found through common friends are left out, so nobody is recommended twice.
        var alike = session.Values<long>(
            $"""
            select p.id from people p
            join follows t on t.follower = p.id join follows m on m.followed = t.followed and m.follower = {caller.Id}
            where {IsStranger} and {IsVisible} and m.followed <> {OFFICIAL} and p.id not in (select value from json_each({IdsOf(common)}))
            group by p.id order by count(*) desc, p.id limit {WITH_SAME_TASTE}
            """);
        List<FollowRecommendation> known = [.. common, .. alike.Select(id => Recommend(id, RecommendationReason.Personalized, []))];
        // Fills the places left. The first two steps give at most 6 + 3 = 9 people, so at least 21
        // of the 30 remain for this one.
        var influential = session.Values<long>(
            $"""
            select p.id from people p where {IsStranger} and {IsVisible} and p.id not in (select value from json_each({IdsOf(known)}))
            order by (select count(*) from follows where followed = p.id) desc, p.id limit {RECOMMENDED - known.Count}
            """);
        return [.. known, .. influential.Select(id => Recommend(id, RecommendationReason.Influential, []))];
    }

    /// <summary>
    /// The ids go into the statement as one JSON array, which json_each takes apart again. An empty
    /// list excludes nobody.
    /// </summary>
    private static long[] IdsOf(List<FollowRecommendation> recommendations) => [.. recommendations.Select(item => item.Group.Id)];

    /// <summary>
    /// Those who follow the caller without being followed by them, the latest first; IsStranger
    /// takes out the ones already followed back.
    /// </summary>
    public List<FollowRecommendation> RecommendedToFollowBack() =>
    [
        .. session.Values<long>(
                $"""
                select p.id from people p join follows f on f.follower = p.id and f.followed = {caller.Id}
                where {IsStranger} and {IsVisible} order by f.at desc, p.id limit {RECOMMENDED}
                """)
            .Select(id => Recommend(id, RecommendationReason.FollowBack, [])),
    ];

    private List<Profile> ListOf(
        long id, PeopleQuery query, FormattableString joins, FormattableString condition, FormattableString order)
    {
        // Has to come before the query: for somebody who can't be seen the request is refused,
        // instead of showing their followers or an empty list.
        profiles.RequireVisible(id);
        return List(query, joins, condition, order);
    }

    /// <summary>
    /// Closeness to the searched name sorts first, and the list's own order decides between equals.
    /// Take wins over Count, and 0 is passed when both are absent. Describe keeps the order of the
    /// ids, so the sorting done here reaches the client.
    /// </summary>
    private List<Profile> List(PeopleQuery query, FormattableString joins, FormattableString condition, FormattableString order) =>
        profiles.Describe(session.Values<long>(
            $"""
            select p.id from people p {joins}
            where {condition} and {IsVisible} and {NameSearch.Has($"p.nickname", query.Nickname)}
            order by {NameSearch.Closeness($"p.nickname", query.Nickname)}, {order}
            {Page.Rows(query.Take ?? query.Count ?? 0, query.Skip ?? 0)}
            """));

    /// <summary>
    /// At most three of the common friends are described: with 5, 6, 7 and 8 in the array, 8 is
    /// dropped.
    /// </summary>
    private FollowRecommendation Recommend(long id, RecommendationReason reason, long[] commonFriends) => new()
    {
        Group = Describe(id),
        Reason = reason,
        CommonFriends = [.. commonFriends.Take(3).Select(Describe)],
    };

    private RecommendationGroupInfo Describe(long id)
    {
        var person = people.Get(id);
        return new RecommendationGroupInfo
        {
            Id = id,
            Nickname = person.Nickname,
            MainCharacterId = person.MainCharacterId,
            MainCharacterFiles = profiles.PortraitOf(person),
        };
    }
}

/// <summary>What lists of people can be asked with; each uses some of it.</summary>
public record PeopleQuery
{
    /// <summary>
    /// Used before Count when both are sent.
    /// </summary>
    public int? Take { get; init; }
    public int? Count { get; init; }
    public int? Skip { get; init; }
    public string? Nickname { get; init; }
    public string? Sorting { get; init; }
    public bool? StartChatOnly { get; init; }
    public bool? WithCrewMembers { get; init; }
}
