/*
 * Carries tasks in two sizes, a short entry for lists and a full record that adds the level, the
 * template, the editor pages and the battle rewards. The two classes share no base class, so a
 * field that both need, such as Deadline or TaskType, is declared twice and has to be changed in
 * both.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Tasks;

/// <summary>A task as an entry of a list.</summary>
public class TaskInfo : INamed, IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int XpPayout { get; set; }
    public int SoftCurrencyPayout { get; set; }
    public string Description { get; set; }
    public int SortOrder { get; set; }
    public int CreatorsCount { get; set; }
    public TaskType TaskType { get; set; }
    public DateTime Deadline { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Null means that no time is given, whereas Deadline is not nullable and reads as the first
    /// day of year 1 until it is set.
    /// </summary>
    public DateTime? BattleResultReadyAt { get; set; }
}

/// <summary>A task with all that is needed to start it.</summary>
public class TaskFullInfo : IEntity, ITaggable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Description { get; set; }
    public long? LevelId { get; set; }
    public long? TemplateId { get; set; }
    public int XpPayout { get; set; }
    public int BonusXp { get; set; }
    public int SoftCurrencyPayout { get; set; }
    public int BonusSoftCurrency { get; set; }
    public int CharacterCount { get; set; }
    public int? TotalTime { get; set; }
    public bool IsDressed { get; set; }
    public bool DeletionAllowed { get; set; }
    public int CreatorsCount { get; set; }
    public TaskType TaskType { get; set; }
    public DateTime Deadline { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<long> Tags { get; set; }
    public List<Page> Pages { get; set; }
    public List<BattleReward> BattleRewards { get; set; }
    public bool IsAvailableForVoting { get; set; }
    public DateTime? BattleResultReadyAt { get; set; }
}

/// <summary>What a place in a voting battle pays.</summary>
public class BattleReward
{
    public long Id { get; set; }
    public int Place { get; set; }
    public int SoftCurrency { get; set; }
}

/// <summary>
/// With the numbers written out, reordering the names leaves the values unchanged. Daily is 0, so a
/// TaskType that was never set reads as Daily.
/// </summary>
public enum TaskType
{
    Daily = 0,
    Weekly = 1,
    Season = 2,
    Onboarding = 3,
    Voting = 4,
}

/// <summary>A page of the editor that a task leads through.</summary>
public enum Page
{
    LevelEditor = 0,
    PostRecordEditor = 1,
    CharacterEditor = 2,
}
