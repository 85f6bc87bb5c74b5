using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Work;
using LocalServer.World;
using Ravura.NotificationServer;

namespace LocalServer.Life;

/// <summary>
/// Lets the people of the sample world notice what others do, and plan an answer for a little later. So somebody who is alone
/// with this server still meets everything that a living community brings.
/// </summary>
public class SampleUsers(ServerSettings settings, SampleRandom random, WorkQueue work, Session session, TimeProvider clock)
{
    private const int WATCHERS = 6;

    /// <summary>A client in a minimised window tells nothing of itself for hours.</summary>
    private static readonly TimeSpan SIGNED_IN_FOR = TimeSpan.FromDays(1);

    /// <summary>Nobody writes in the name of a person who is signed in.</summary>
    private FormattableString ActsByThemselves =>
        $"""
        id > {WorldSeed.SAMPLE_USER} and id < {WorldSeed.FIRST_OWN_ID} and data ->> '$.IsDeleted' is not true
        and coalesce(data ->> '$.LastSignedInAt', '') < {(clock.GetUtcNow() - SIGNED_IN_FOR).UtcDateTime.ToString("s")}
        """;

    public static bool IsSample(long person) => person is > WorldSeed.SAMPLE_USER and < WorldSeed.FIRST_OWN_ID;

    public bool Acts(long person) =>
        session.Value<bool>($"select exists (select 1 from people where id = {person} and {ActsByThemselves})");

    public void Hear(long person, SavedNotice notice)
    {
        if (!Acts(person)) return;
        if (notice is { Type: NotificationType.NewFollower, ActorId: { } follower } && random.Is(0.8))
            Plan(new(person, SampleDeed.Follow, follower), 10, 60);
        if (notice is { Type: NotificationType.CrewInvitationReceived, CrewId: { } crew })
            Plan(new(person, SampleDeed.AcceptInvitation, crew), 20, 90);
    }

    /// <summary>One of the others in a chat answers, in larger ones only now and then.</summary>
    public void HearMessage(long chat, long author, IReadOnlyCollection<long> members)
    {
        var listeners = members.Where(member => member != author && Acts(member)).ToArray();
        if (listeners.Length > 0 && !Acts(author) && (members.Count == 2 || random.Is(0.5)))
            Plan(new(random.Pick(listeners), SampleDeed.Answer, chat), 5, 20);
    }

    public void SeeVideo(long video, long owner)
    {
        if (Acts(owner)) return;
        foreach (var person in PickPeople(WATCHERS)) Plan(new(person, SampleDeed.Watch, video), 15, 600);
        if (random.Is(0.3)) Plan(new(PickPeople(1)[0], SampleDeed.Remix, video), 600, 3600);
    }

    public void SeeCrew(long crew, long leader)
    {
        if (Acts(leader)) return;
        foreach (var person in session.Values<long>(
            $"""
            select id from people where {ActsByThemselves} and id not in (select person from crew_members)
            and {Relations.HasNoBlockWith(leader, $"people.id")} order by random() limit 3
            """))
            Plan(new(person, SampleDeed.JoinCrew, crew), 30, 300);
    }

    public List<long> PickPeople(int count)
    {
        var all = session.Values<long>($"select id from people where {ActsByThemselves} order by id");
        return [.. Enumerable.Range(0, count).Select(_ => random.Pick(all)).Distinct()];
    }

    public void Plan(SampleAction action, int seconds, int moreSeconds)
    {
        if (settings.SampleUsers.Active) work.Add(action, random.Between(seconds, moreSeconds));
    }
}
