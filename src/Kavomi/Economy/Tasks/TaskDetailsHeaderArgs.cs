using Ravura.Models.ClientServer.Tasks;
using UIManaging.Localization;

namespace UIManaging.Pages.Tasks;

/// <summary>What the header of a task says.</summary>
public sealed class TaskDetailsHeaderArgs
{
    public TaskDetailsHeaderArgs(TaskInfo task)
    {
        (TaskName, TaskDescription) = (task.Name.Localized(), task.Description.Localized());
        (TaskType, Deadline) = (task.TaskType, task.Deadline);
        (CreatorsCount, CoinReward, XpReward) = (task.CreatorsCount, task.SoftCurrencyPayout, task.XpPayout);
        BattleResultReadyAt = task.BattleResultReadyAt;
    }

    public TaskDetailsHeaderArgs(TaskFullInfo task, bool requireTaskInfoUpdate)
    {
        (TaskName, TaskDescription) = (task.Name.Localized(), task.Description.Localized());
        (TaskType, Deadline) = (task.TaskType, task.Deadline);
        (CreatorsCount, CoinReward, XpReward) = (task.CreatorsCount, task.SoftCurrencyPayout, task.XpPayout);
        (TaskFullInfo, RequireTaskInfoUpdate) = (task, requireTaskInfoUpdate);
    }

    public string TaskName { get; }

    public string TaskDescription { get; }

    /// <summary>In UTC.</summary>
    public DateTime Deadline { get; }

    /// <summary>Still to be earned by this user, as is <see cref="XpReward"/>.</summary>
    public int CoinReward { get; }

    public int XpReward { get; }

    /// <summary>Below 0 when nobody has counted.</summary>
    public int CreatorsCount { get; }

    public TaskType TaskType { get; }

    public DateTime? BattleResultReadyAt { get; }

    /// <summary>Without it the task cannot be joined from the header.</summary>
    public TaskFullInfo? TaskFullInfo { get; }

    /// <summary>The task is read again before the user joins.</summary>
    public bool RequireTaskInfoUpdate { get; }
}
