using LocalServer.Crews;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Work;
using LocalServer.World;

namespace LocalServer.Life;

/// <summary>Data folders hold tasks under this name.</summary>
/// <param name="IsStart">Whether the server has just begun: competitions go on, but nobody visits yet.</param>
public record WorldToStir(bool IsStart = false);

/// <summary>A few times an hour, sends somebody of the sample world to a person who is here.</summary>
public class SampleActivityScheduler(
    SampleUsers samples, SampleCompetitors competitors, ServerSettings settings, SampleRandom random, WorkQueue work, Session session,
    TimeProvider clock) : IWork<WorldToStir>
{
    private const int FIRST_FOLLOWERS = 2;
    private static readonly TimeSpan PRESENT_FOR = TimeSpan.FromMinutes(10);

    public void Finish(WorldToStir task)
    {
        if (!settings.SampleUsers.Active) return;

        competitors.CatchUp();
        if (task.IsStart)
        {
            work.Add(new WorldToStir(), random.Between(60, 300));
            return;
        }

        var users = session.Records<Person>($"select p.data from people p join accounts a on a.id = p.id");
        foreach (var user in users.Where(IsPresent)) samples.Plan(ChooseVisit(user.Id), 0, 60);
        work.Add(task, random.Between(300, 900));
    }

    private bool IsPresent(Person person) =>
        !samples.Acts(person.Id) && clock.GetUtcNow().UtcDateTime - person.LastSeenAt < PRESENT_FOR;

    /// <summary>Newcomers first get followers and a word of welcome, then whatever comes.</summary>
    private SampleAction ChooseVisit(long person)
    {
        var visitor = samples.PickPeople(1)[0];
        var followers = session.Value<int>($"select count(*) from follows where followed = {person}");
        var hasChat = session.Value<bool>($"select exists (select 1 from chat_members where person = {person})");
        return random.Below(4) switch
        {
            _ when followers < FIRST_FOLLOWERS => new SampleAction(visitor, SampleDeed.Follow, person),
            _ when !hasChat => new SampleAction(visitor, SampleDeed.Greet, person),
            0 when FindVideoToWatch(person) is { } video => new SampleAction(visitor, SampleDeed.Watch, video),
            1 when PickSampleLeader() is { } leader => new SampleAction(leader, SampleDeed.InviteToCrew, person),
            2 => new SampleAction(visitor, SampleDeed.Follow, person),
            _ => new SampleAction(visitor, SampleDeed.PostVideo, 0),
        };
    }

    /// <summary>The latest, unless one has got some stars already and would wait for the others for ever.</summary>
    private long? FindVideoToWatch(long person) => session.Value<long?>(
        $"""
        select id from videos v where owner = {person} and is_shown and access = 0 and not is_message
        order by (select count(*) from ratings where video = v.id) between 1 and {VideoScores.ENOUGH_RATINGS - 1} desc, id desc limit 1
        """);

    private long? PickSampleLeader()
    {
        var leaders = session.Values<long>($"select person from crew_members where role = {CrewRole.Leader}").FindAll(samples.Acts);
        return leaders.Count > 0 ? random.Pick(leaders) : null;
    }
}
