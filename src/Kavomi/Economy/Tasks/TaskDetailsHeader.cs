/*
 * Fills the labels of a task's header, counts down to its deadline and starts the task when the
 * user joins. Initialize may be called again for another task, so it sets every part anew and ends
 * a join that is still under way. While the header is enabled, a routine rewrites the time left
 * each second from the stored deadline. Join may read the task again, lets the user choose a
 * universe and then hands over to the scenario manager, whose events end the join through the
 * shared _joining.
 */
using System.Collections;
using Common.TimeManaging;
using Extensions;
using Modules.Amplitude;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Localization;

namespace UIManaging.Pages.Tasks;

/// <summary>A task with its countdown and rewards. With the whole record it can be joined, too.</summary>
public sealed class TaskDetailsHeader : TaskDetailsBase
{
    private const double CLOCK_PERIOD = 1;

    [Expected] private TaskHeaderBackground _background = null!;
    [Expected] private Label _taskName = null!;
    [Optional] private Label? _taskDescription;
    [Optional] private Button? _joinChallengeButton;
    [Optional] private Label? _joinLabel;
    [Expected] private SceneObject _timeContainer = null!;
    [Expected] private Label _timeLeftText = null!;
    [Optional] private Label? _usersJoinedText;
    [Expected] private SceneObject _coinRewardContainer = null!;
    [Expected] private Label _coinRewardAmount = null!;
    [Expected] private SceneObject _xpRewardContainer = null!;
    [Expected] private Label _xpRewardAmount = null!;
    [Optional] private SceneObject? _completedContainer;

    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private IClientServerRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private IUniverseManager _universeManager = null!;

    private readonly LatestAttempt _joining = new();
    /// <summary>
    /// The label's own text, kept at the first Initialize, before CHALLENGE_AGAIN can take its
    /// place. A later task that isn't completed gets it back.
    /// </summary>
    private string? _firstJoinText;
    private DateTime _deadline;
    private TaskFullInfo? _taskFullInfo;
    private bool _requireTaskInfoUpdate;

    public override void Initialize(TaskDetailsHeaderArgs args)
    {
        (_taskFullInfo, _requireTaskInfoUpdate, _deadline) = (args.TaskFullInfo, args.RequireTaskInfoUpdate, args.Deadline);
        _taskName.Text = args.TaskName;
        _taskDescription?.Text = args.TaskDescription;
        // If the former task is still being read, Join finds its token cancelled and doesn't open
        // that task.
        _joining.Cancel();
        _joinChallengeButton?.ForgetWork();

        // Rewards are what the user can still earn, so an open task without them counts as
        // completed. With 0 coins and 50 XP before the deadline, the background is bright, the
        // coins are hidden and 50 XP are shown. With 0 and 0 the completed mark appears and the
        // button offers another try. After the deadline the rewards, the time and the button are
        // hidden.
        var isOpen = args.Deadline > Time.UtcNow;
        var hasRewards = args.CoinReward > 0 || args.XpReward > 0;
        var isOnboarding = args.TaskType == TaskType.Onboarding;
        _background.Setup(args.TaskType, isOpen && hasRewards);
        _timeContainer.SetActive(isOpen && !isOnboarding);
        ShowTimeLeft();
        // A count of 0 is shown; one below 0 means that it is unknown.
        _usersJoinedText?.SceneObject.SetActive(args.CreatorsCount >= 0 && !isOnboarding);
        _usersJoinedText?.Text = string.Format(Terms.Current.Get("TASK_JOINED_FORMAT"), args.CreatorsCount.ToShortenedString());
        ShowReward(_coinRewardContainer, _coinRewardAmount, isOpen ? args.CoinReward : 0);
        ShowReward(_xpRewardContainer, _xpRewardAmount, isOpen ? args.XpReward : 0);

        _firstJoinText ??= _joinLabel?.Text;
        var isCompleted = isOpen && !hasRewards;
        _completedContainer?.SetActive(isCompleted);
        _joinLabel?.Text = isCompleted ? Terms.Current.Get("CHALLENGE_AGAIN") : _firstJoinText!;
        _joinChallengeButton?.SceneObject.SetActive(isOpen);
    }

    protected override void OnCreated() => _joinChallengeButton?.OnClick += () => _joinChallengeButton.Run(Join);

    protected override void OnEnabled()
    {
        // May run before Initialize: the deadline is then the default date, long past, and
        // ShowTimeLeft leaves the text alone.
        StartRoutine(CountDown());
        _scenarioManager.StateRun += OnFlowBegun;
        _scenarioManager.StartFailed += _joining.Cancel;
    }

    protected override void OnDisabled()
    {
        _scenarioManager.StartFailed -= _joining.Cancel;
        _scenarioManager.StateRun -= OnFlowBegun;
        _joining.Cancel();
    }

    private static void ShowReward(SceneObject container, Label amount, int reward)
    {
        container.SetActive(reward > 0);
        amount.Text = reward.ToString();
    }

    private IEnumerator CountDown()
    {
        while (true)
        {
            ShowTimeLeft();
            yield return Wait.RealSeconds(CLOCK_PERIOD);
        }
    }

    private void ShowTimeLeft()
    {
        // Once the deadline has passed the last text stays, so no negative time is shown.
        var left = _deadline - Time.UtcNow;
        if (left > TimeSpan.Zero) _timeLeftText.Text = string.Format(Terms.Current.Get("TASK_TIME_LEFT_FORMAT"), left.ToFormattedString());
    }

    private async Task Join()
    {
        // A header made from a TaskInfo has no whole record, and a tap does nothing.
        if (_taskFullInfo is not { } task) return;

        // The token does two jobs. It stops the join if the header is disabled or initialized anew
        // during the read, and it ends the endless delay below. WhenAny lets that delay be
        // cancelled without an exception.
        var token = _joining.Begin();
        if (_requireTaskInfoUpdate) task = await ReadAgain(task);
        if (token.IsCancellationRequested) return;

        // Kept for the next join, which starts from the newer record.
        _taskFullInfo = task;
        _amplitudeManager.LogEventWithEventProperties("task_joined", new Dictionary<string, object> { ["Task Id"] = task.Id });
        _universeManager.SelectUniverse(universe =>
        {
            if (task.TaskType == TaskType.Voting) _scenarioManager.ExecuteVotingFeed(universe, task);
            else _scenarioManager.ExecuteTask(universe, task);
        }, userCancelled: _joining.Cancel);

        // The button shows that it works until the first page or popup comes, or none will.
        await Task.WhenAny(Task.Delay(Timeout.Infinite, token));
    }

    /// <summary>The first step may be a popup above this page, which can be left again.</summary>
    private void OnFlowBegun(ScenarioState firstState) => _joining.Cancel();

    private async Task<TaskFullInfo> ReadAgain(TaskFullInfo task)
    {
        var result = await _ravura.GetTaskFullInfoAsync(task.Id);
        // A failed read doesn't stop the join: it goes on with the record at hand.
        return result.ModelOrNull("Failed to update task full info, reason: ") ?? task;
    }
}
