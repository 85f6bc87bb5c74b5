using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Work;
using LocalServer.World;

namespace LocalServer.Life;

public record WorldToStir;

/// <summary>A few times an hour, sends somebody of the sample world to a person who is here.</summary>
public class SampleActivityScheduler(SampleUsers samples, ServerSettings settings, SampleRandom chance, WorkQueue work, Session session,
    TimeProvider clock) : IWork<WorldToStir>
{
    private const int FIRST_FOLLOWERS = 2;
    private static readonly TimeSpan PRESENT_FOR = TimeSpan.FromMinutes(10);

    /// <summary>There is one such task at any time.</summary>
    public void Begin()
    {
        session.Run($"delete from tasks_to_do where kind = {nameof(WorldToStir)}");
        if (settings.SampleUsers.Active) work.Add(new WorldToStir(), chance.Between(60, 300));
    }

    public void Finish(WorldToStir task)
    {
        foreach (var person in session.Records<Person>(
            $"select p.data from people p join accounts a on a.id = p.id where p.id = {WorldSeed.SAMPLE_USER} or p.id >= 1000000"))
        {
            if (clock.GetUtcNow().UtcDateTime - person.LastSeenAt < PRESENT_FOR) Visit(person.Id);
        }
        work.Add(new WorldToStir(), chance.Between(300, 900));
    }

    /// <summary>Newcomers first get followers and a word of welcome, then whatever comes.</summary>
    private void Visit(long person)
    {
        var visitor = samples.PickPeople(1)[0];
        var followers = session.Value<int>($"select count(*) from follows where followed = {person}");
        var hasChat = session.Value<bool>($"select exists (select 1 from chat_members where person = {person})");
        var video = session.Value<long?>($"select id from videos where owner = {person} and is_shown and access = 0 and not is_message order by id desc");
        var action = chance.Below(4) switch
        {
            _ when followers < FIRST_FOLLOWERS => new SampleAction(visitor, SampleDeed.Follow, person),
            _ when !hasChat => new SampleAction(visitor, SampleDeed.Greet, person),
            0 when video is { } latest => new SampleAction(visitor, SampleDeed.Watch, latest),
            1 when session.Value<long?>($"select person from crew_members where role = 1 and person > {WorldSeed.SAMPLE_USER} and person < 1000000 order by random()") is { } leader =>
                new SampleAction(leader, SampleDeed.InviteToCrew, person),
            2 => new SampleAction(visitor, SampleDeed.Follow, person),
            _ => new SampleAction(visitor, SampleDeed.PostVideo, 0),
        };
        samples.Plan(action, 0, 60);
    }
}
