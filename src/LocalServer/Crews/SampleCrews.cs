/*
 * Stores the crews listed in a world table and later lets their sample members win trophies as the
 * week goes on. Add passes over crews whose id is stored already, so it can run again and take up
 * those still missing. For a new crew the private Add stores the crew with its chat first, because
 * members, trophies, messages, requests and invitations all refer to its id. EarnTrophies reads
 * the same table and expects the part of the week that has passed, from 0 to 1.
 */
using LocalServer.Chats;
using LocalServer.Economy;
using LocalServer.Life;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.World;
using Ravura.Models.ClientServer.Chat;

namespace LocalServer.Crews;

/// <summary>The crews of the sample world, in the middle of a competition.</summary>
public class SampleCrews(
    WorldTables tables, CrewStore crews, ChatStore chats, SampleChats talks, PeopleStore people, SampleUsers samples, Seasons seasons,
    WorldClock clock, Session session) : ISamples
{
    private const string TABLE = "people/crews";

    /// <summary>Those of other chats are lower.</summary>
    private const long FIRST_MESSAGE = 300_000;

    private const int FIRST_JOINED_DAYS_AGO = 60;

    private static readonly TimeSpan WEEK = TimeSpan.FromDays(7);

    public void Add()
    {
        var known = session.Values<long>($"select id from crews");
        foreach (var crew in tables.All<Sample>(TABLE).Where(crew => !known.Contains(crew.Id))) Add(crew);
    }

    /// <summary>Gives the sample people in crews their share of the week's trophies, as far as the week has come.</summary>
    public void EarnTrophies(double partOfWeek)
    {
        var members = tables.All<Sample>(TABLE).SelectMany(crew => crew.Members).Where(member => samples.Acts(member.PersonId));
        foreach (var member in members)
        {
            // Rounded up, so whoever won anything last week has a first trophy as soon as the week
            // has begun: 10 last week give 3 after a quarter of this one.
            var earned = (int)Math.Ceiling(member.LastWeek * partOfWeek);
            // The crew is read from crew_members, so the trophies go to the crew the person is in
            // now, and someone without a crew gets no row. Keeping the larger count lets this run
            // repeatedly without adding anything twice.
            session.Run(
                $"""
                insert into trophies (person, crew, week, count)
                select person, crew, {seasons.Week}, {earned} from crew_members where person = {member.PersonId}
                on conflict do update set count = max(count, excluded.count)
                """);
            // Dates the latest trophy within the part of the week that has passed: the third of 10
            // falls 2 * 7 / 10 = 1.4 days in, when a quarter of the week is 1.75 days. With earned
            // above 0, LastWeek can't be the 0 that would break the division.
            if (earned > 0) SeeAt(member.PersonId, seasons.EndOf(seasons.Week - 1) + (earned - 1) * WEEK / member.LastWeek);
        }
    }

    /// <summary>Whoever has won a trophy was there.</summary>
    private void SeeAt(long person, DateTime time)
    {
        if (people.Get(person).LastSeenAt < time) people.Change(person, seen => seen.LastSeenAt = time);
    }

    private void Add(Sample sample)
    {
        // Users may have taken its name and its people meanwhile.
        var members = sample.Members.FindAll(member => IsFree(member.PersonId));
        // A crew left out here gets no row, so the next Add tries it again.
        if (!members.Exists(member => member.Role == CrewRole.Leader) || crews.IsTaken(sample.Name)) return;

        crews.Add(
            new SavedCrew
            {
                Id = sample.Id,
                Name = sample.Name,
                Description = sample.Description,
                MessageOfDay = sample.MessageOfDay,
                IsPublic = sample.IsPublic,
                LanguageId = sample.LanguageId,
            },
            chats.Create(ChatType.Crew, sample.Name, []));
        foreach (var (index, member) in members.Index())
        {
            crews.AddMember(sample.Id, member.PersonId, member.Role, notice: null);
            // The index counts the members who were still free: the first joined 60 days before
            // the world opened, the second 59.
            var joinedAt = member.Joined is { } joined ? clock.Read(joined) : clock.OpenedAt.AddDays(index - FIRST_JOINED_DAYS_AGO);
            session.Run($"update crew_members set joined_at = {joinedAt} where person = {member.PersonId}");
            session.Run($"insert into trophies values ({member.PersonId}, {sample.Id}, {seasons.Week}, {member.Trophies})");
            session.Run($"insert into trophies values ({member.PersonId}, {sample.Id}, {seasons.Week - 1}, {member.LastWeek})");
        }
        talks.AddMessages(crews.ChatOf(sample.Id), FIRST_MESSAGE + sample.Id * SampleChats.MESSAGES, sample.Messages);
        // Asked after the members have joined, so nobody who has just become a member also has a
        // request open.
        foreach (var request in sample.Requests.Where(request => IsFree(request.PersonId)))
            session.Run($"insert into crew_requests values ({session.NewId()}, {sample.Id}, {request.PersonId}, {request.Pitch})");
        foreach (var person in sample.Invites) session.Run($"insert into crew_invitations values ({sample.Id}, {person})");
    }

    private bool IsFree(long person) => !people.Get(person).IsDeleted && crews.MembershipOf(person) is null;

    private sealed record Sample(long Id, string Name, string Description, bool IsPublic, long LanguageId, string? MessageOfDay,
        List<Member> Members)
    {
        public List<Request> Requests { get; init; } = [];
        public List<long> Invites { get; init; } = [];
        public List<SampleMessage> Messages { get; init; } = [];
    }

    /// <summary>Those without a time of their own joined day after day, weeks ago.</summary>
    private sealed record Member(long PersonId, CrewRole Role, int Trophies, int LastWeek, string? Joined);

    private sealed record Request(long PersonId, string Pitch);
}
