using Extensions;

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
        _participantsAmount.Text = $"{args.CreatorsCount.ToShortenedString()} joined";
        var wait = args.BattleResultReadyAt - DateTime.UtcNow ?? TimeSpan.MinValue;
        _timeToWaitContainer.SetActive(wait >= TimeSpan.Zero);
        _timeToWait.Text = string.Format("{0:%h}h{1:%m}m · Waiting for votes", wait, wait);
        _background.Setup(args.TaskType, isActive: true);
    }
}
