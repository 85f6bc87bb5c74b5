/*
 * Enters sample people in open tasks that began after the world did, and updates the sample crews'
 * trophies. CatchUp can run again and again: Enter counts earlier sample entrants and adds only
 * those still missing. It switches the shared Caller to each person before posting and voting.
 */
using LocalServer.Crews;
using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Tasks;

namespace LocalServer.Life;

/// <summary>Keeps the competitions alive after their first round: sample people enter each new task, and earn trophies each week.</summary>
public class SampleCompetitors(
    TaskBook tasks, SamplePublisher publisher, SampleCrews crews, Seasons seasons, SampleRandom random, StyleBattles battles,
    WorldClock world, Session session, Caller caller, TimeProvider clock)
{
    private const int ENTRIES_OF_A_BATTLE = 6;
    private const int ENTRIES_OF_A_TASK = 3;

    public void CatchUp()
    {
        foreach (var task in tasks.Open.Where(task => task.Opens > world.OpenedAt).ToArray()) Enter(task);

        var restOfWeek = seasons.EndOf(seasons.Week) - clock.GetUtcNow().UtcDateTime;
        // Passes the share of the week gone by: with 3.5 days left, 1 - 0.5 = 0.5. The world's
        // first week is left out.
        if (seasons.Week > seasons.WeekOf(world.OpenedAt)) crews.EarnTrophies(1 - restOfWeek / TimeSpan.FromDays(7));
    }

    private void Enter(TaskRound task)
    {
        var entered = session.Values<long>($"select distinct owner from videos where task = {task.Id}").FindAll(SampleUsers.IsSample);
        var wanted = task.Plan.TaskType == TaskType.Voting ? ENTRIES_OF_A_BATTLE : ENTRIES_OF_A_TASK;
        var others = publisher.FindPeopleWithFilms(task).Except(entered).OrderBy(_ => random.Below(int.MaxValue));
        // Take yields nothing once enough have entered.
        foreach (var person in others.Take(wanted - entered.Count).ToArray())
        {
            caller.Id = person;
            if (publisher.Post(remixOf: null, task) is { } video) battles.VoteAsVisitor(task.Id, video, likesIt: random.Is(0.5));
        }
    }
}
