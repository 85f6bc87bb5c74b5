using Extensions;
using UIManaging.Localization;

namespace UIManaging.Pages.Tasks;

/// <summary>A style battle that the user is in, with the time until its result.</summary>
public sealed class VotingTaskDetailsHeader : TaskDetailsBase
{
    [Expected] private Label _taskName = null!;
    [Expected] private Label _participantsAmount = null!;
    [Expected] private SceneObject _timeToWaitContainer = null!;
    [Expected] private Label _timeToWait = null!;
    [Expected] private TaskHeaderBackground _background = null!;

    public override void Initialize(TaskDetailsHeaderArgs args)
    {
        _taskName.Text = args.TaskName;
        _participantsAmount.Text = string.Format(Terms.Current.Get("TASK_JOINED_FORMAT"), args.CreatorsCount.ToShortenedString());
        var wait = args.BattleResultReadyAt - Time.UtcNow ?? TimeSpan.MinValue;
        _timeToWaitContainer.SetActive(wait >= TimeSpan.Zero);
        var term = wait.Days > 0 ? "TASK_WAIT_DAYS_FOR_VOTES_FORMAT" : "TASK_WAIT_FOR_VOTES_FORMAT";
        _timeToWait.Text = string.Format(Terms.Current.Get(term), wait, wait);
        _background.Setup(args.TaskType, isActive: true);
    }
}
