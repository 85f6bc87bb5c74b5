/*
 * Shows a new user the reward for the first task, then a list of onboarding tasks whose videos
 * lead on. On display the page builds an OnboardingTaskListModel, which reads the tasks and wraps
 * each in an OnboardingTaskModel. A tap on a video travels back through the callback given to both
 * models and ends in the MoveNext of the page's args. The reward runs beside the list:
 * RewardCompleted is called at once if it was claimed before, otherwise when the flow ends.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.Tasks;

public sealed class OnboardingTasksPageArgs(
    Action<long, long>? moveNext, bool claimedFirstReward, Action? rewardCompleted, TaskFullInfo? openedWithTask) : PageArgs
{
    public override PageId TargetPage => PageId.OnboardingTasksPage;

    /// <summary>The user's first task, until its reward has been played.</summary>
    public TaskFullInfo? OpenedWithTask { get; set; } = openedWithTask;

    /// <summary>With the ids of a task and of the video that the user has tapped.</summary>
    public Action<long, long>? MoveNext => moveNext;

    public Action? RewardCompleted => rewardCompleted;

    public bool ClaimedFirstReward => claimedFirstReward;
}

/// <summary>A new user gets the reward for the first task, and chooses a video to begin the next one with.</summary>
public sealed class OnboardingTasksPage : GenericPage<OnboardingTasksPageArgs>
{
    private const int PAGE_SIZE = 5;

    [Expected] private TaskListView _taskListView = null!;
    [Expected] private SeasonLevelInfoView _userXpView = null!;
    [Expected] private SeasonRewardFlowManager _seasonRewardFlowManager = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IRavura _ravura = null!;

    private OnboardingTaskListModel? _taskListModel;

    public override PageId Id => PageId.OnboardingTasksPage;

    protected override void OnDisplayStart(OnboardingTasksPageArgs args)
    {
        base.OnDisplayStart(args);
        // MoveNext is looked up at the time of the tap, and without one the tap does nothing.
        _taskListModel = new OnboardingTaskListModel(
            _videoManager, Manager, _ravura, PAGE_SIZE, (task, video) => args.MoveNext?.Invoke(task, video));
        _taskListView.Initialize(_taskListModel);
        _userXpView.Initialize(new SeasonLevelInfoStaticModel(_localUser));
        if (args.ClaimedFirstReward) args.RewardCompleted?.Invoke();
        else PlayReward(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Cleared first, so that a flow which ends while the page is hiding no longer calls the
        // owner.
        _seasonRewardFlowManager.FlowCompleted = null;
        _taskListModel?.Reset();
        _taskListView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private void PlayReward(OnboardingTasksPageArgs args)
    {
        if (args.OpenedWithTask is not { } task)
        {
            Log.Error("First onboarding task not found");
            return;
        }

        // Taken out of the args before the flow runs, so that showing the page again with the same
        // args can't play this reward twice.
        args.OpenedWithTask = null;
        _seasonRewardFlowManager.Initialize();
        // Has to be set before Run, as the end of the flow is reported through it alone.
        _seasonRewardFlowManager.FlowCompleted = _ => args.RewardCompleted?.Invoke();
        _seasonRewardFlowManager.Run(task);
    }
}

/// <summary>Tasks for beginners. A tap on a video goes to the page's owner.</summary>
public sealed class OnboardingTaskListModel(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, int defaultPageSize, Action<long, long> onVideoClicked)
    : TaskListModelBase(defaultPageSize)
{
    protected override TaskModel CreateModel(TaskInfo task) =>
        new OnboardingTaskModel(videoManager, pageManager, ravura, task, onVideoClicked);

    protected override Task<TaskInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(ravura.GetTasksAsync(targetId, takeNext, 0, filter: null, TaskType.Onboarding, token));
}

public sealed class OnboardingTaskModel(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, TaskInfo task, Action<long, long> onVideoClicked)
    : TaskModel(videoManager, pageManager, ravura, task)
{
    /// <summary>
    /// A tap on the task counts as a tap on its first video. While no videos are loaded the list
    /// pattern doesn't match, and nothing happens.
    /// </summary>
    public override void OnTaskClicked()
    {
        if (LevelPreviewArgs is [{ Video: { } first }, ..]) onVideoClicked(TaskId, first.Id);
    }

    /// <summary>
    /// Replaces the usual way into the feed: the video's own id goes to the owner together with the
    /// id of the task.
    /// </summary>
    protected override BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) =>
        new LevelPreviewItemArgs(video, _ => onVideoClicked(TaskId, video.Id));
}
