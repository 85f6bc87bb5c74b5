/*
 * Builds the crew lists, the ranking and the detailed view for the caller. Ids chooses and sorts
 * one page of crew ids in SQL, and List and Top then load crew by crew; List goes through the full
 * Describe and has Shorten cut the result down. The view depends on who asks: members who have a
 * block with the caller are left out, and the message of the day is shown to members only.
 */
using LocalServer.Economy;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Crews;

namespace LocalServer.Crews;

/// <summary>Shows crews to the caller.</summary>
public class CrewReader(
    CrewStore crews, TrophyHunt hunt, PeopleStore people, Profiles profiles, Relations relations, Seasons seasons, WorldFiles worldFiles,
    Session session, Caller caller, TimeProvider clock)
{
    private static readonly AssetKind KIND = AssetKind.Named("Crew");
    /// <summary>
    /// Seen less than this long ago counts as online; exactly six minutes is already offline.
    /// </summary>
    private static readonly TimeSpan ONLINE_FOR = TimeSpan.FromMinutes(6);

    public List<CrewShortInfo> List(string? filter, int take, int skip) =>
        [.. Ids(filter, take, skip, seasons.Week).Select(id => Shorten(Describe(id)))];

    /// <summary>By the trophies of this week, or of the one that ended with a date.</summary>
    public List<CrewTopInfo> Top(string? filter, int take, int skip, DateTime? date)
    {
        // Taking a tick from the smallest date would overflow, so it is refused here.
        if (date == DateTime.MinValue) throw Refusal.Invalid("DateInvalid", "No week ended then.");
        // The end of a week is also the start of the next. One tick earlier lies in the week that
        // ended: Monday 00:00 becomes the last tick of Sunday.
        var week = date is { } end ? seasons.WeekOf(end.AddTicks(-1)) : seasons.Week;
        return [.. Ids(filter, take, skip, week).Select(crews.Get)
            .Select(crew => new CrewTopInfo { Id = crew.Id, Name = crew.Name, Files = FilesOf(crew),
                TrophyScore = hunt.ScoreOf(crew.Id, week) })];
    }

    /// <summary>
    /// MembersCount counts everybody, Members leaves out blocked ones, so a crew of 10 may come
    /// with 9 listed.
    /// </summary>
    public CrewModel Describe(long id)
    {
        var crew = crews.Get(id);
        var isMember = crews.MembershipOf(caller.Id)?.CrewId == id;
        var isInvited = session.Value<bool>(
            $"select exists (select 1 from crew_invitations where crew = {id} and person = {caller.Id})");
        return new CrewModel
        {
            Id = id,
            Name = crew.Name,
            Description = crew.Description,
            ChatId = crews.ChatOf(id),
            MembersCount = crews.CountMembers(id),
            TotalMembersCount = CrewStore.MOST_MEMBERS,
            Members = GetMembers(id),
            Competition = hunt.Describe(id),
            Files = FilesOf(crew),
            MessageOfDay = isMember ? crew.MessageOfDay : null,
            IsPublic = crew.IsPublic,
            LanguageId = crew.LanguageId,
            IsInvited = isInvited,
            // The client would have the user wait for an answer, though an invitation can be accepted at once.
            IsJoinRequested = !isInvited && session.Value<bool>(
                $"select exists (select 1 from crew_requests where crew = {id} and person = {caller.Id})"),
        };
    }

    /// <summary>Without those with whom the caller has a block.</summary>
    public List<CrewMember> GetMembers(long id) =>
        [.. crews.MembersOf(id).Where(member => !relations.IsBlockBetween(caller.Id, member.PersonId)).Select(Describe)];

    /// <summary>
    /// The sort is stable, so members with equal trophies stay in the order of MembersOf: by role,
    /// then by time of joining.
    /// </summary>
    public List<CrewMember> GetTopMembers(long id) => [.. GetMembers(id).OrderByDescending(member => member.Trophies)];

    private static CrewShortInfo Shorten(CrewModel crew)
    {
        var info = crew.ToCrewShortInfo();
        info.LanguageId = crew.LanguageId;
        // Keeps as many members as the three counts add up to: 1, 2 and 0 leave the first 3. A sum
        // beyond the list's length keeps them all.
        info.Members = [.. info.Members.Take(info.FriendsCount + info.FollowingCount + info.FollowersCount)];
        return info;
    }

    private CrewMember Describe(CrewMembership member)
    {
        var person = people.Get(member.PersonId);
        // Friendship is following in both directions, so a friend is also marked as following and
        // as follower.
        var (follows, followsMe) = (relations.Follows(caller.Id, person.Id), relations.Follows(person.Id, caller.Id));
        return new CrewMember
        {
            Group = profiles.DescribeShortly(person.Id),
            RoleId = (long)member.Role,
            IsOnline = clock.GetUtcNow().UtcDateTime - person.LastSeenAt < ONLINE_FOR,
            Trophies = hunt.TrophiesOf(member.CrewId, person.Id),
            IsFriend = follows && followsMe,
            IsFollowing = follows,
            IsFollower = followsMe,
            JoinedCrewTime = session.Value<DateTime>($"select joined_at from crew_members where person = {person.Id}"),
            LastLoginTime = person.LastSeenAt,
        };
    }

    /// <summary>
    /// A crew without saved files of its own shows those of the sample world.
    /// </summary>
    private List<FileInfo> FilesOf(SavedCrew crew) => crew.Files ?? worldFiles.Of(KIND, crew.Id);

    /// <summary>
    /// Closeness to the filter outranks trophies. A crew without trophies that week counts as 0,
    /// and the id settles ties, so that pages don't overlap.
    /// </summary>
    private List<long> Ids(string? filter, int take, int skip, int week) => session.Values<long>(
        $"""
        select c.id from crews c where {NameSearch.Has($"c.name", filter)}
        order by {NameSearch.Closeness($"c.name", filter)},
            (select coalesce(sum(count), 0) from trophies where crew = c.id and week = {week}) desc, c.id
        {Page.Rows(take, skip)}
        """);
}
