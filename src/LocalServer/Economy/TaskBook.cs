/*
 * Works out from the clock which round of each plan is running; rounds are not stored, only
 * computed from the plan and the day the server first opened. A task's id holds both its round and
 * its plan, so Find can rebuild any round that has begun from the id alone. The lists select
 * rounds, and Take cuts out a page and describes it. Videos tell who took part, and the ledger
 * tells whether the caller has been paid, in which case the payouts show as zero.
 */
using Extensions;
using LocalServer.People;
using LocalServer.StartUp;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.World;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.Common;
using Page = LocalServer.Web.Page;

namespace LocalServer.Economy;

/// <summary>
/// The tasks that are open now, and those that were. Each plan of the sample world opens again and again; every time it is a
/// task of its own.
/// </summary>
public class TaskBook(WorldTables tables, WorldFiles files, WorldClock world, Ledger ledger, Session session, Caller caller,
    Localization localization, TimeProvider clock)
{
    public const string TABLE = "economy/tasks";

    /// <summary>Ids of plans stay below; the rounds are counted above.</summary>
    public const long ROUND = 1000;

    /// <summary>
    /// Files belong to the plan, so all its rounds share them.
    /// </summary>
    private static readonly AssetKind KIND = AssetKind.Named("Task");

    public List<TaskInfo> GetOpen(TaskQuery query) => Take(query, Open.Where(task =>
        (query.Type is null || task.Plan.TaskType == query.Type) &&
        localization.TranslateCatalogueName(task.Plan.Name, caller.Language).HasPart(query.Filter)));

    /// <summary>
    /// Tasks with equally many creators are ordered by id, which keeps pages steady.
    /// </summary>
    public List<TaskInfo> GetTrending(TaskQuery query) =>
        Take(query, Open.OrderByDescending(task => CountCreators(task)).ThenBy(task => task.Id));

    public List<TaskInfo> GetDoneBy(long person, TaskQuery query) => Take(query, DoneBy(person));

    /// <summary>Style battles that the caller is in.</summary>
    public List<TaskInfo> GetBattles(TaskQuery query) => Take(query, Battles);

    public int CountBattles() => Battles.Count();

    /// <summary>When the next task opens.</summary>
    public DateTime GetNextOpening() => tables.All<TaskPlan>(TABLE).Min(plan => Round(plan, CurrentRound(plan) + 1).Opens);

    /// <summary>
    /// Id 2007 is round 2 of plan 7. It is null while round 1 is running, and stays available after
    /// it has closed. Round 0 can be found even before it opens, because CurrentRound never goes
    /// below 0.
    /// </summary>
    public TaskRound? Find(long id) =>
        tables.Find<TaskPlan>(TABLE, id % ROUND) is { } plan && id / ROUND <= CurrentRound(plan) ? Round(plan, (int)(id / ROUND)) : null;

    /// <summary>A video that comes too late is an ordinary one.</summary>
    public bool TakesEntries(long id) => Find(id) is { } task && Now < task.Closes;

    public TaskRound Get(long id) => Find(id) ?? throw Refusal.NotFound("This task");

    public TaskFullInfo GetFull(long id)
    {
        var task = Get(id);
        var plan = task.Plan;
        var isDone = HasPaid(task);
        return new TaskFullInfo
        {
            Id = id,
            Name = plan.Name,
            Description = plan.Description,
            LevelId = plan.LevelId,
            TemplateId = plan.TemplateId,
            XpPayout = isDone ? 0 : plan.XpPayout,
            SoftCurrencyPayout = isDone ? 0 : plan.SoftCurrencyPayout,
            CharacterCount = plan.CharacterCount,
            IsDressed = plan.IsDressed,
            DeletionAllowed = true,
            CreatorsCount = CountCreators(task),
            TaskType = plan.TaskType,
            Deadline = task.Closes,
            Files = files.Of(KIND, plan.Id),
            Tags = [],
            Pages = plan.Pages,
            BattleRewards = [.. plan.BattleRewards.Select((coins, index) =>
                new BattleReward { Id = index + 1, Place = index + 1, SoftCurrency = coins })],
            IsAvailableForVoting = plan.TaskType == TaskType.Voting,
            BattleResultReadyAt = task.ResultAt,
        };
    }

    public bool HasPaid(TaskRound task) => ledger.Has(caller.Id, ReasonOf(task));

    /// <summary>
    /// Whoever pays for a task must book it under this text, or HasPaid won't see it. The id
    /// includes the round, so each round can pay anew.
    /// </summary>
    public static string ReasonOf(TaskRound task) => $"task {task.Id}";

    private DateTime Now => clock.GetUtcNow().UtcDateTime;

    /// <summary>
    /// The test of Opens matters for plans whose first round is still to come, as CurrentRound
    /// gives 0 for them too. The closing moment itself no longer counts as open.
    /// </summary>
    public IEnumerable<TaskRound> Open =>
        tables.All<TaskPlan>(TABLE).Select(plan => Round(plan, CurrentRound(plan))).Where(task => task.Opens <= Now && Now < task.Closes)
            .OrderBy(task => task.Plan.SortOrder);

    private IEnumerable<TaskRound> Battles => DoneBy(caller.Id).Where(task => task.Plan.TaskType == TaskType.Voting);

    /// <summary>
    /// One entry for each task, the one with the newest video first. Videos that the caller may not
    /// see don't count, and tasks that Find no longer knows are dropped.
    /// </summary>
    private IEnumerable<TaskRound> DoneBy(long person) => session.Values<long>(
        $"""
        select v.task from videos v where v.owner = {person} and v.task is not null and not v.is_deleted
            and {VideoLists.IsOpenTo(caller.Id)} and {Relations.HasNoBlockWith(caller.Id, $"v.owner")}
        group by v.task order by max(v.id) desc
        """).Select(Find).OfType<TaskRound>();

    /// <summary>
    /// With a round every 7 days, 15.5 days after the first opening give 2.2, so round 2. Three
    /// days before it the floor is -1, which is raised to 0.
    /// </summary>
    private int CurrentRound(TaskPlan plan) => Math.Max(0, (int)Math.Floor((Now - FirstOpening(plan)).TotalDays / plan.EveryDays));

    /// <summary>
    /// Cuts off the time of day, so rounds open at midnight however late the server was first
    /// started.
    /// </summary>
    private DateTime FirstOpening(TaskPlan plan) => world.OpenedAt.Date.AddDays(plan.OpensOnDay);

    private TaskRound Round(TaskPlan plan, int round)
    {
        // For plan 7 with OpensOnDay 1, EveryDays 7 and OpenForDays 1, round 2 opens on day 15 and
        // closes on day 16. As a battle it is decided on day 17.
        var opens = FirstOpening(plan).AddDays(round * plan.EveryDays);
        var closes = opens.AddDays(plan.OpenForDays);
        DateTime? voted = plan.TaskType == TaskType.Voting ? closes.AddDays(TaskPlan.DAYS_TO_VOTE) : null;
        return new TaskRound(round * ROUND + plan.Id, plan, opens, closes, voted);
    }

    /// <summary>
    /// Somebody with several videos in the task counts once.
    /// </summary>
    private int CountCreators(TaskRound task) =>
        session.Value<int>($"select count(distinct owner) from videos where task = {task.Id} and is_shown");

    private List<TaskInfo> Take(TaskQuery query, IEnumerable<TaskRound> tasks)
    {
        // Ids must differ, or this throws; Open gives one round for each plan, and DoneBy groups
        // by task.
        var all = tasks.ToDictionary(task => task.Id);
        var page = new Page(query.Target, query.TakeNext, query.TakePrevious);
        // Only the tasks on the page are described, which spares the others their queries for
        // payment and creators.
        return [.. page.Of([.. all.Keys.Select(id => new ListedId(id, IsShown: true))]).Select(id => Describe(all[id]))];
    }

    private TaskInfo Describe(TaskRound task)
    {
        var isDone = HasPaid(task);
        return new TaskInfo
        {
            Id = task.Id,
            Name = task.Plan.Name,
            Description = task.Plan.Description,
            XpPayout = isDone ? 0 : task.Plan.XpPayout,
            SoftCurrencyPayout = isDone ? 0 : task.Plan.SoftCurrencyPayout,
            SortOrder = task.Plan.SortOrder,
            CreatorsCount = CountCreators(task),
            TaskType = task.Plan.TaskType,
            Deadline = task.Closes,
            Files = files.Of(KIND, task.Plan.Id),
            BattleResultReadyAt = task.ResultAt,
        };
    }
}

/// <summary>One opening of a task.</summary>
public record TaskRound(long Id, TaskPlan Plan, DateTime Opens, DateTime Closes, DateTime? ResultAt);

/// <summary>What a task asks for, when it opens, and what it pays.</summary>
public class TaskPlan : IEntity
{
    /// <summary>
    /// Round and IsDecidedAtStart both build on this, so they agree on when a battle ends.
    /// </summary>
    public const int DAYS_TO_VOTE = 1;

    public long Id { get; set; }
    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public TaskType TaskType { get; set; }
    public int SortOrder { get; set; }

    /// <summary>Counted from the server's first start.</summary>
    public int OpensOnDay { get; set; }
    public int OpenForDays { get; set; } = 1;
    /// <summary>
    /// Must be above zero, since IsOpenOn divides by it.
    /// </summary>
    public int EveryDays { get; set; } = 7;
    public long? LevelId { get; set; }
    public long? TemplateId { get; set; }

    /// <summary>Whoever takes the task chooses who plays in it.</summary>
    public bool HasOpenCharacter { get; set; }
    public int CharacterCount { get; set; } = 1;
    public bool IsDressed { get; set; }
    public int XpPayout { get; set; }
    public int SoftCurrencyPayout { get; set; }
    public List<Ravura.Models.ClientServer.Tasks.Page> Pages { get; set; } = [];

    /// <summary>Where the editors differ from those of an ordinary video.</summary>
    public JObject? EditorSettings { get; set; }

    /// <summary>Coins for the first places of a style battle.</summary>
    public List<int> BattleRewards { get; set; } = [];

    public bool IsBattle => TaskType == TaskType.Voting;
    public bool IsOpenAtStart => IsOpenOn(0);
    /// <summary>
    /// True when the first round's votes end by day 0: opening on day -3 for 2 days, plus 1 to
    /// vote, gives exactly 0.
    /// </summary>
    public bool IsDecidedAtStart => IsBattle && OpensOnDay + OpenForDays + DAYS_TO_VOTE <= 0;

    /// <summary>
    /// Opening on day -1 for 2 days of every 7, it is open on day 0 (remainder 1), shut on day 1
    /// (2) and open again on day 6 (0). Days before the first opening need their own test, as their
    /// remainder can be negative and would pass.
    /// </summary>
    public bool IsOpenOn(int day) => day >= OpensOnDay && (day - OpensOnDay) % EveryDays < OpenForDays;
}

/// <summary>
/// GetOpen reads Filter and Type; the other lists here use only the three values for paging.
/// </summary>
public record TaskQuery(long? Target, int? TakeNext, int? TakePrevious, string? Filter, TaskType? Type);
