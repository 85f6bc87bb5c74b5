/*
 * Turns a tap on a challenge's name into a request for the full task, and the answer into a page,
 * a message or a popup. Initialize stores the id and name; the button runs OpenTask, which shows
 * an indicator, waits, and hands a successful result to Open. Closing the indicator cancels the
 * request. The attribute at the end decides whether a video gets this button, and initializes it
 * when it does.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Names the challenge that a video was made for, and leads there; after a style battle, to its result.</summary>
public sealed class VideoPartOfTaskButton : Component
{
    private static string PassedDeadlineMessage => Terms.Current.Get("CHALLENGE_DEADLINE_PASSED");

    [Expected] private Label _taskName = null!;
    [Expected] private Button _button = null!;

    [Inject] private ITasksRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private long _taskId;

    public void Initialize(Video video)
    {
        _button.ForgetWork();
        _taskId = video.TaskId;
        _taskName.Text = video.TaskName.Localized();
    }

    protected override void OnCreated() => _button.OnClick += () => _button.Run(OpenTask);

    /// <summary>Ends with the indicator, which goes when the user no longer waits or another page comes.</summary>
    private async Task OpenTask()
    {
        // The id is copied because Initialize may give the button another video during the wait,
        // and a failure has to name the task that was asked for.
        var (taskId, opening) = (_taskId, new LatestAttempt());
        var token = opening.Begin();
        var indicator = new LoadingIndicatorPopupConfiguration { OnClose = _ => opening.Cancel() };
        _popupManager.ShowPopup(indicator, onTop: true);
        var result = await _ravura.GetTaskFullInfoAsync(taskId, token);
        // The indicator has been closed by now, so neither an error nor a new page may follow.
        if (token.IsCancellationRequested) return;

        indicator.Hide();
        _snackBarHelper.ShowIfFailed(result, $"Failed to get task {taskId}: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (result.IsSuccess) Open(result.Model);
    }

    private void Open(TaskFullInfo task)
    {
        if (task.TaskType != TaskType.Voting)
        {
            _pageManager.MoveNext(new TaskVideosGridPageArgs(task.Id));
            return;
        }

        // One payout other than 0 is enough to go by the deadline: up to and including that moment
        // the details open, afterwards only a message shows. With both at 0, the time of the
        // battle's result decides instead.
        if (task.SoftCurrencyPayout != 0 || task.XpPayout != 0)
        {
            if (task.Deadline < Time.UtcNow) _snackBarHelper.ShowSuccessDarkSnackBar(PassedDeadlineMessage);
            else _pageManager.MoveNext(new TaskDetailsPageArgs(task));
            return;
        }

        if (task.BattleResultReadyAt <= Time.UtcNow) _pageManager.MoveNext(new VotingResultPageArgs(task.Id, task.Name));
        else _popupManager.ShowPopup(new WaitVotingResultPopupConfiguration());
    }
}

/// <summary>The video was made for a challenge that is no style battle.</summary>
public sealed class PartOfTheTaskVideoAttribute : VideoAttribute
{
    [Expected] private VideoPartOfTaskButton _taskButton = null!;

    protected override void OnBecomeVisible() => _taskButton.Initialize(Video);

    /// <summary>
    /// OpenedWithTask is 0 unless set, and a TaskId of 0 is already ruled out, so by default the
    /// last test hides nothing. Opened with task 12, a video of task 12 shows no chip, and one of
    /// task 15 does.
    /// </summary>
    protected override bool ShouldBeVisible() =>
        Video is { IsVotingTask: false, TaskId: not 0 } && Video.TaskId != ContextData!.OpenedWithTask;
}
