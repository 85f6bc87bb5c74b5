using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

/// <summary>The header of a task's page, and whether there is still something to earn.</summary>
public readonly record struct TaskVideosGridHeaderViewArgs(TaskDetailsHeaderArgs TaskDetailsHeaderArgs, bool TaskActive);

/// <summary>A task with the videos that were made for it. It knows where a tap on it leads.</summary>
public class TaskModel : BaseVideoListLoader
{
    private readonly bool _taskActive;
    private TaskFullInfo? _taskFullInfo;
    private bool _isOpening;

    public TaskModel(VideoManager videoManager, PageManager pageManager, IRavura ravura, TaskInfo task)
        : base(videoManager, pageManager, ravura)
    {
        (Task, TaskId) = (task, task.Id);
        _taskActive = IsActive(task.Deadline, task.SoftCurrencyPayout, task.XpPayout);
    }

    public TaskModel(VideoManager videoManager, PageManager pageManager, IRavura ravura, TaskFullInfo taskFullInfo)
        : base(videoManager, pageManager, ravura)
    {
        (_taskFullInfo, TaskId) = (taskFullInfo, taskFullInfo.Id);
        _taskActive = IsActive(taskFullInfo.Deadline, taskFullInfo.SoftCurrencyPayout, taskFullInfo.XpPayout);
    }

    public event Action? OpeningFailed;

    /// <summary>None for a model that was made from the whole record.</summary>
    public TaskInfo? Task { get; }

    public long TaskId { get; }

    protected override int DefaultPageSize => 9;

    /// <summary>For a model that was made from the whole record.</summary>
    public TaskVideosGridHeaderViewArgs CreateViewArgs(bool requireTaskInfoUpdate) =>
        new(new TaskDetailsHeaderArgs(_taskFullInfo!, requireTaskInfoUpdate), _taskActive);

    public override async void OnTaskClicked()
    {
        if (_isOpening) return;

        var isStillHere = PageManager.RememberPlace();
        _isOpening = true;
        try
        {
            _taskFullInfo ??= await ReadTask();
        }
        finally
        {
            _isOpening = false;
        }

        if (!isStillHere()) return;

        if (_taskFullInfo is not { } task) OpeningFailed?.Invoke();
        else if (task.TaskType == TaskType.Voting) PageManager.MoveNext(new TaskDetailsPageArgs(task));
        else PageManager.MoveNext(new TaskVideosGridPageArgs(task.Id));
    }

    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // There is nothing newer than the first video of a list in a fixed order.
        if (takeNext == 0) return [];

        return (await VideoManager.GetTaskGridVideo(TaskId, targetId, LastLoadedItemKey, takeNext, 0, token)).Video;
    }

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new TaskFeedArgs(VideoManager, firstVideo, TaskId);

    private static bool IsActive(DateTime deadline, int coins, int xp) => deadline > Time.UtcNow && (coins > 0 || xp > 0);

    private async Task<TaskFullInfo?> ReadTask() =>
        (await Ravura.GetTaskFullInfoAsync(TaskId)).ModelOrNull($"Failed to get task {TaskId}: ");
}
