using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;

namespace LocalServer.Economy;

/// <summary>Tasks whose videos are compared two by two: everybody votes on a few pairs, and the best ones win coins.</summary>
public class StyleBattles(TaskBook tasks, VideoReader reader, VideoLists lists, VideoScores scores, PeopleStore people, Profiles profiles,
    EconomyRules rules, Session session, Caller caller, TimeProvider clock)
{
    private const int PAIRS = 3;

    /// <summary>Everybody gets one set of pairs for a battle; these are the ones that the caller has not voted on.</summary>
    public List<Battle> GetPairs(long taskId)
    {
        var task = GetUndecided(taskId);
        if (!session.Value<bool>($"select exists (select 1 from battles where task = {task.Id} and person = {caller.Id})"))
            MakePairs(task.Id);
        return
        [
            .. session.Rows(
                $"select id, first, second from battles where task = {task.Id} and person = {caller.Id} and voted is null order by id",
                row => (Id: row.GetInt64(0), First: row.GetInt64(1), Second: row.GetInt64(2)))
                .Where(pair => lists.CanSee(pair.First) && lists.CanSee(pair.Second))
                .Select(pair => new Battle { Id = pair.Id, Videos = [Describe(pair.First), Describe(pair.Second)] }),
        ];
    }

    public void Vote(long taskId, List<BattleVoteModel> votes)
    {
        GetUndecided(taskId);
        foreach (var vote in votes)
        {
            session.Run(
                $"""
                update battles set voted = {vote.VotedVideoId}
                where id = {vote.BattleId} and task = {taskId} and person = {caller.Id} and voted is null and {vote.VotedVideoId} in (first, second)
                """);
        }
    }

    /// <summary>Compares an entry with any other one.</summary>
    public void VoteAsVisitor(long taskId, long video, bool likesIt)
    {
        if (tasks.Find(taskId) is not { Plan.TaskType: TaskType.Voting } task || IsDecided(task)) return;

        session.Run(
            $"""
            insert into battles select {session.NewId()}, {taskId}, {caller.Id}, {video}, id, iif({likesIt}, {video}, id)
            from videos where task = {taskId} and id <> {video} and is_shown order by random() limit 1
            """);
    }

    /// <summary>
    /// All entries, best first; there once the voting is over. One that the caller may not see keeps its place, but shows no video.
    /// </summary>
    public List<BattleResult> GetResults(long taskId)
    {
        var task = GetBattle(taskId);
        if (!IsDecided(task)) throw Refusal.Invalid("ResultNotReady", "The votes are still coming in.");

        return
        [
            .. scores.Rank(taskId).Select((entry, index) => new BattleResult
            {
                Video = lists.CanSee(entry.Video) ? reader.Read(entry.Video) : null,
                Score = (float)entry.Score,
                SoftCurrency = CoinsFor(task, index),
                Group = profiles.DescribeShortly(people.Get(entry.Owner)),
            }),
        ];
    }

    /// <summary>What the caller's place is worth; null when they are not in the battle, or it isn't decided.</summary>
    public int? FindPrize(long taskId)
    {
        var task = GetBattle(taskId);
        if (!IsDecided(task)) return null;

        var place = scores.Rank(taskId).FindIndex(entry => entry.Owner == caller.Id);
        return place < 0 ? null : CoinsFor(task, place);
    }

    private bool IsDecided(TaskRound task) => task.ResultAt <= clock.GetUtcNow().UtcDateTime;

    private TaskRound GetUndecided(long id) =>
        GetBattle(id) is var task && !IsDecided(task) ? task : throw Refusal.Invalid("BattleOver", "This style battle is over.");

    private TaskRound GetBattle(long id) =>
        tasks.Get(id) is { Plan.TaskType: TaskType.Voting } task ? task : throw Refusal.NotFound("This style battle");

    private int CoinsFor(TaskRound task, int place) =>
        place < task.Plan.BattleRewards.Count ? task.Plan.BattleRewards[place] : rules.BattleSoftCurrency;

    private void MakePairs(long task)
    {
        var others = session.Values<long>(
            $"select id from videos where task = {task} and owner <> {caller.Id} and is_shown and access = 0 order by random()");
        long[] entries = [.. others.Where(id => lists.CanSee(id)).Take(PAIRS * 2)];
        // Each entry stands in one pair if there are enough, else some of them again beside another.
        var pairs = from first in Enumerable.Range(0, entries.Length)
                    from second in Enumerable.Range(first + 1, entries.Length - first - 1)
                    orderby second - first, first % 2
                    select (entries[first], entries[second]);
        foreach (var (one, other) in pairs.Take(PAIRS))
            session.Run($"insert into battles values ({session.NewId()}, {task}, {caller.Id}, {one}, {other}, null)");
    }

    private BattleVideo Describe(long id)
    {
        var score = (int)Math.Round(scores.StarsOf(id) * 100);
        return new BattleVideo { Video = reader.Read([id])[0], WinScore = score, LossScore = score, FileUrl = reader.StreamOf(id) };
    }
}
