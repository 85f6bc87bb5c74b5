/*
 * Builds a short list of suggestions for the caller: videos of friends, people to follow, a
 * template and a battle. List first loads the numbers of finished actions into _finished, then
 * runs All, which yields one card or null for each kind. The lookups behind All test candidates
 * against _finished through IsOpen, so the loading has to come first. Finish stores a number made
 * by Number, which is how a card stays away from later lists.
 */
using LocalServer.Economy;
using LocalServer.Levels;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.Tasks;

namespace LocalServer.People;

/// <summary>Things that the caller may like to do next, one of each kind. What they did or waved away does not come again.</summary>
public class SocialActions(PeopleLists lists, PeopleStore people, Profiles profiles, VideoReader videos, TaskBook tasks,
    TemplateAccess templates, Session session, Caller caller, TimeProvider clock)
{
    /// <summary>The number of an action says what it is about.</summary>
    private const long KIND = 10_000_000_000;

    /// <summary>The cards say that something has just happened.</summary>
    private static readonly TimeSpan RECENT = TimeSpan.FromDays(1);

    /// <summary>
    /// A person finished on one of these cards is left out of the others too, since IsOpen for a
    /// person asks about each type here.
    /// </summary>
    private static readonly SocialActionType[] ABOUT_PEOPLE =
        [SocialActionType.FollowBack, SocialActionType.LikelyFriend, SocialActionType.PopularAccount];

    /// <summary>
    /// Holds numbers as made by Number, not ids of people or videos. List replaces the set on each
    /// call.
    /// </summary>
    private HashSet<long> _finished = [];

    /// <summary>
    /// ToList runs All to its end before the ids are set. Left lazy, the loop would mark one set of
    /// objects and the caller would receive another. The cards of one answer share a
    /// RecommendationId, and kinds without a candidate are dropped as nulls.
    /// </summary>
    public List<SocialActionFullInfo> List()
    {
        _finished = [.. session.Values<long>($"select action from finished_actions where person = {caller.Id}")];
        var actions = All().OfType<SocialActionFullInfo>().ToList();
        var recommendation = Guid.NewGuid();
        foreach (var action in actions) action.RecommendationId = recommendation;
        return actions;
    }

    /// <summary>
    /// Expects the ActionId of a card as List gave it, because a bare id of a person or video would
    /// match nothing in IsOpen.
    /// </summary>
    public void Finish(long action) => session.Run($"insert or ignore into finished_actions values ({caller.Id}, {action})");

    /// <summary>
    /// Refers to the alias v, so a query that embeds this must name its videos table v.
    /// </summary>
    private FormattableString IsFriendsVideo => Relations.IsFriendOf(caller.Id, $"v.owner");

    private IEnumerable<SocialActionFullInfo?> All()
    {
        // Nobody is on two cards: who is followed on one would stay on the other.
        var follower = lists.RecommendedToFollowBack().Find(one => IsOpen(one.Group.Id))?.Group.Id;
        // With no follower to offer, the comparison with null holds for everybody and only IsOpen
        // filters.
        var suggested = lists.Recommended().FindAll(one => one.Group.Id != follower && IsOpen(one.Group.Id));
        // The first suggestion with a friend in common wins, in the order that Recommended gives.
        var likely = suggested.Find(one => one.CommonFriends.Count > 0)?.Group.Id;
        // The cast to long? lets MaxBy answer null for an empty list, where plain numbers would
        // throw. If the only suggestion is already the likely friend, there is no popular account.
        // On equal counts the earlier suggestion stays.
        var popular = suggested.Select(one => one.Group.Id).Where(id => id != likely).Cast<long?>().MaxBy(CountFollowers);
        // Takes the newest remixable level video with two characters by a friend, where either
        // side has followed the other within the last day. The owner must be a star creator or
        // have characters that are not private.
        yield return OfVideo(SocialActionType.MutualVideo,
            $"""
            select id from videos v where is_shown and not is_message and access = 0 and level is not null and {IsFriendsVideo}
                and data ->> '$.CharactersCount' = 2 and data ->> '$.AllowRemix'
                and exists (select 1 from people p where p.id = v.owner
                    and (p.data ->> '$.IsStarCreator' or p.data ->> '$.CharacterAccess' <> {CharacterAccess.Private}))
                and exists (select 1 from follows where at > {clock.GetUtcNow() - RECENT}
                    and (follower = {caller.Id} and followed = v.owner or follower = v.owner and followed = {caller.Id}))
            order by id desc
            """);
        yield return popular is null ? null : OfPerson(SocialActionType.PopularAccount, popular.Value);
        yield return likely is null ? null : OfPerson(SocialActionType.LikelyFriend, likely.Value);
        // Both times go through julianday to be compared as moments, not as text. The format "s"
        // writes no offset, hence the conversion to UTC before it.
        yield return OfVideo(SocialActionType.LikeVideo,
            $"""
            select id from videos v where is_shown and not is_message and access = 0 and task is null and {IsFriendsVideo}
                and julianday(created_at) > julianday({(clock.GetUtcNow() - RECENT).UtcDateTime.ToString("s")})
                and not exists (select 1 from likes where video = v.id and person = {caller.Id}) order by id desc
            """);
        yield return follower is null ? null : OfPerson(SocialActionType.FollowBack, follower.Value);
        // Templates with the most videos come first and the lower id wins a tie. Once the top one
        // is finished, the next in this order takes its place.
        if (FindOpen(SocialActionType.TrendingTemplate,
            $"""
            select id from templates t where {templates.IsShown}
            order by (select count(*) from videos where template = t.id) desc, id
            """) is { } template)
            yield return new SocialActionFullInfo { ActionType = SocialActionType.TrendingTemplate,
                ActionId = Number(SocialActionType.TrendingTemplate, template), TargetTemplateId = template };
        yield return FindBattle();
    }

    private int CountFollowers(long? person) => session.Value<int>($"select count(*) from follows where followed = {person}");

    /// <summary>
    /// Packs kind and target into one number: a type of value 2 and target 57 give 3 *
    /// 10,000,000,000 + 57 = 30,000,000,057. Adding 1 keeps a type of value 0 apart from bare ids.
    /// Targets must stay below KIND, or they would run into the next type's range.
    /// </summary>
    private static long Number(SocialActionType type, long target) => ((long)type + 1) * KIND + target;

    private bool IsOpen(SocialActionType type, long target) => !_finished.Contains(Number(type, target));

    private bool IsOpen(long person) => ABOUT_PEOPLE.All(type => IsOpen(type, person));

    /// <summary>
    /// The order of the query decides, as the first id not finished wins. Without the cast to
    /// long?, finding none would give 0 instead of null.
    /// </summary>
    private long? FindOpen(SocialActionType type, FormattableString query) =>
        session.Values<long>(query).Where(id => IsOpen(type, id)).Cast<long?>().FirstOrDefault();

    /// <summary>
    /// Starts from the card of the video's owner, then puts the video's number in place of the
    /// owner's. Otherwise finishing the card would record the person, and the same video would come
    /// again.
    /// </summary>
    private SocialActionFullInfo? OfVideo(SocialActionType type, FormattableString query)
    {
        if (FindOpen(type, query) is not { } id) return null;

        var action = OfPerson(type, session.Value<long>($"select owner from videos where id = {id}"));
        action.ActionId = Number(type, id);
        action.TargetVideo = new SocialActionVideoInfoShort { Id = id, ThumbnailUrl = videos.ClipOf(id) };
        return action;
    }

    /// <summary>
    /// The ActionId made here is right only for cards about the person; OfVideo and FindBattle
    /// overwrite it with the number of their own target.
    /// </summary>
    private SocialActionFullInfo OfPerson(SocialActionType type, long id)
    {
        var person = people.Get(id);
        return new SocialActionFullInfo
        {
            ActionType = type,
            ActionId = Number(type, id),
            TargetGroup = new SocialActionGroupInfoShort
            {
                Id = id,
                Nickname = person.Nickname,
                MainCharacterId = person.MainCharacterId,
                MainCharacterFiles = profiles.PortraitOf(person),
            },
            Reason = "",
            ReasonGroups = [],
        };
    }

    /// <summary>A battle that a friend is in, and the caller not yet.</summary>
    private SocialActionFullInfo? FindBattle()
    {
        // Goes through the voting tasks in the order given and stops at the first that is open and
        // has a friend's shown video.
        foreach (var task in tasks.GetOpen(new TaskQuery(null, 20, 0, null, TaskType.Voting)))
        {
            if (!IsOpen(SocialActionType.StyleBattle, task.Id)) continue;

            // The last condition does not depend on v: one video of the caller in this task
            // empties the whole result, and the loop moves on.
            var friend = session.Value<long?>(
                $"""
                select owner from videos v where task = {task.Id} and is_shown and {IsFriendsVideo}
                    and not exists (select 1 from videos where task = {task.Id} and owner = {caller.Id})
                """);
            if (friend is null) continue;

            var action = OfPerson(SocialActionType.StyleBattle, friend.Value);
            action.ActionId = Number(SocialActionType.StyleBattle, task.Id);
            action.TargetTaskId = task.Id;
            // Carries the friend's id as text, while ActionId and TargetTaskId name the battle.
            action.Reason = friend.Value.ToString();
            return action;
        }
        return null;
    }
}
