/*
 * Sets the button up for a challenge, with a text and an action that depend on the kind of task,
 * its payout, whether it is over and where the button stands. A tap is logged, the music of the
 * task's level is checked, and then the task is begun or a page about voting is opened.
 * DescribeChallenge and CheckAndJoin each decide from these facts on their own, so a change in one
 * has to be matched in the other.
 */
using Extensions;
using Modules.Amplitude;
using Navigation.Args;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common;

/// <content>The way into the challenge that a video was made for.</content>
public sealed partial class UseTemplateButton
{
    private static string VotingInProgressMessage => Terms.Current.Get("CHALLENGE_VOTING_IN_PROGRESS");

    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    /// <param name="task">The challenge.</param>
    /// <param name="isYourVideo">The button stands at a video of the user's own.</param>
    /// <param name="isTaskFeed">All videos around it are of this challenge.</param>
    public void Setup(TaskFullInfo task, bool isYourVideo, bool isTaskFeed) =>
        Setup(DescribeChallenge(task, isYourVideo, isTaskFeed), () => JoinChallenge(task, isYourVideo, isTaskFeed));

    /// <summary>
    /// Nothing is paid once the task is over, whatever amounts it names; before that, one of the
    /// two amounts is enough.
    /// </summary>
    private static bool HasPayout(TaskFullInfo task) => !task.IsOver() && (task.XpPayout != 0 || task.SoftCurrencyPayout != 0);

    /// <summary>
    /// The &amp;&amp; binds before the ||, so a task that isn't for voting gets the join text
    /// everywhere, even when over. A voting task that is over gets the results text at the user's
    /// own video and the explore text elsewhere.
    /// </summary>
    private string DescribeChallenge(TaskFullInfo task, bool isYourVideo, bool isTaskFeed) =>
        isTaskFeed && !task.IsOver() || task.TaskType != TaskType.Voting ? _feedLocalization.JoinChallengeButton
        : HasPayout(task) ? _feedLocalization.JoinStyleChallengeButton
        : isYourVideo ? _feedLocalization.ChallengeResultsButton
        : _feedLocalization.ExploreChallengesButton;

    private void JoinChallenge(TaskFullInfo task, bool isYourVideo, bool isTaskFeed)
    {
        _amplitudeManager.LogEventWithEventProperties("task_joined", new Dictionary<string, object> { ["Task Id"] = task.Id });
        Run(() => CheckAndJoin(task, isYourVideo, isTaskFeed));
    }

    private async Task CheckAndJoin(TaskFullInfo task, bool isYourVideo, bool isTaskFeed)
    {
        var action = _action;
        // A task without a level has no music to check and counts as playable.
        var isPlayable = task.LevelId is not { } levelId || await _musicDownloadHelper.CheckIfMusicAvailableForLevelAsync(levelId);
        if (!isPlayable || !IsAwaited(action) || Manager.IsChangingPage) return;

        if (task.TaskType != TaskType.Voting)
        {
            _universeManager.SelectUniverse(universe =>
            {
                // Disabled only after a universe is selected; AllowTap goes along for the case
                // that the user cancels.
                Interactable = false;
                ScenarioManager.ExecuteTask(universe, task, onCancelled: AllowTap);
            });
        }
        else if (isYourVideo && !HasPayout(task)) ShowResults(task);
        else if (isTaskFeed && HasPayout(task)) Manager.MoveNext(new TaskDetailsPageArgs(task));
        else Manager.MoveNext(new TasksPageArgs());
    }

    private void ShowResults(TaskFullInfo task)
    {
        // The comparison is strict: at the very moment the results are due, the user is still told
        // that voting is in progress.
        if (task.BattleResultReadyAt < Time.UtcNow) Manager.MoveNext(new VotingResultPageArgs(task.Id, task.Name));
        else _snackBarHelper.ShowSuccessDarkSnackBar(VotingInProgressMessage);
    }
}
