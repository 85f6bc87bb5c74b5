/*
 * Fills the header of a voting task and keeps its remaining wait current. Initialize stores the
 * ready time and shows it at once, and the routine started on enabling reads the same field again
 * every second. Until Initialize has run that field is null, which keeps the wait hidden.
 */
using System.Collections;
using Extensions;
using UIManaging.Localization;

namespace UIManaging.Pages.Tasks;

/// <summary>A style battle that the user is in, with the time until its result.</summary>
public sealed class VotingTaskDetailsHeader : TaskDetailsBase
{
    private const double CLOCK_PERIOD = 1;

    [Expected] private Label _taskName = null!;
    [Expected] private Label _participantsAmount = null!;
    [Expected] private SceneObject _timeToWaitContainer = null!;
    [Expected] private Label _timeToWait = null!;
    [Expected] private TaskHeaderBackground _background = null!;

    private DateTime? _resultReadyAt;

    public override void Initialize(TaskDetailsHeaderArgs args)
    {
        _resultReadyAt = args.BattleResultReadyAt;
        _taskName.Text = args.TaskName;
        _participantsAmount.Text = string.Format(Terms.Current.Get("TASK_JOINED_FORMAT"), args.CreatorsCount.ToShortenedString());
        ShowTimeToWait();
        _background.Setup(args.TaskType, isActive: true);
    }

    protected override void OnEnabled() => StartRoutine(CountDown());

    private IEnumerator CountDown()
    {
        while (true)
        {
            ShowTimeToWait();
            yield return Wait.RealSeconds(CLOCK_PERIOD);
        }
    }

    private void ShowTimeToWait()
    {
        // Without a ready time the subtraction gives null and the wait becomes zero, while a time
        // already past gives a negative wait; both hide the container.
        var wait = _resultReadyAt - Time.UtcNow ?? TimeSpan.Zero;
        _timeToWaitContainer.SetActive(wait > TimeSpan.Zero);
        // Days counts whole days only: 30 hours give 1, 23 hours give 0.
        var term = wait.Days > 0 ? "TASK_WAIT_DAYS_FOR_VOTES_FORMAT" : "TASK_WAIT_FOR_VOTES_FORMAT";
        _timeToWait.Text = string.Format(Terms.Current.Get(term), wait, wait);
    }
}
