/*
 * Paged lists of tasks, each with its own request to the server. The base class turns each loaded
 * page of TaskInfo into TaskModels through CreateModel and keeps them in one list, which the views
 * read. Subclasses supply the request and the kind of model. TaskListModel also finds out when new
 * battles are due, which TaskListView shows as a countdown.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Core;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Tasks;

/// <summary>Tasks that come page by page.</summary>
public interface ITaskListModel : IPagedItems<TaskModel>
{
    /// <summary>Null when nobody knows, or no others are to come.</summary>
    TimeSpan? TimeToNewTasks { get; }
}

public abstract class TaskListModelBase(int defaultPageSize) : GenericPaginationLoader<TaskInfo>, ITaskListModel
{
    /// <summary>
    /// Holds the models of the pages loaded so far, in order of arrival. Reset empties this same
    /// list, so whoever holds Tasks sees it change.
    /// </summary>
    private readonly List<TaskModel> _tasks = [];

    public IReadOnlyList<TaskModel> Tasks => _tasks;

    public virtual TimeSpan? TimeToNewTasks => null;

    IReadOnlyList<TaskModel> IPagedItems<TaskModel>.Items => _tasks;

    protected override int DefaultPageSize => defaultPageSize;

    /// <summary>Begins again with the first page.</summary>
    public void ReloadData()
    {
        // Without the Reset the first page would be added behind the tasks that are already there.
        Reset();
        DownloadFirstPage();
    }

    public override void Reset()
    {
        _tasks.Clear();
        base.Reset();
    }

    protected abstract TaskModel CreateModel(TaskInfo task);

    protected override void OnNextPageLoaded(TaskInfo[] page) => _tasks.AddRange(page.Select(CreateModel));

    /// <summary>
    /// Turns a failed request into null, with the message as the prefix of its error.
    /// </summary>
    protected static async Task<TaskInfo[]?> Read(Task<ArrayResult<TaskInfo>> request) =>
        (await request).ModelsOrNull("Error loading task videos: ");
}

/// <summary>The style battles that can be joined.</summary>
public sealed class TaskListModel(IRavura ravura, VideoManager videoManager, PageManager pageManager, int defaultPageSize)
    : TaskListModelBase(defaultPageSize)
{
    private DateTime? _moreTasksTime;

    public override TimeSpan? TimeToNewTasks => _moreTasksTime - Time.UtcNow ?? TimeSpan.Zero;

    protected override TaskModel CreateModel(TaskInfo task) => new(videoManager, pageManager, ravura, task);

    protected override async Task<TaskInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // Begun before the page is requested and awaited after it, so the two requests overlap.
        // Once the time is known, later pages skip it; after a failure it is still null, and the
        // next page tries again.
        var releaseTime = _moreTasksTime is null ? ReadReleaseTime() : Task.CompletedTask;
        var page = await Read(ravura.GetTasksAsync(targetId, takeNext, 0, filter: null, TaskType.Voting, token));
        await releaseTime;
        return page;
    }

    private async Task ReadReleaseTime()
    {
        var result = await ravura.GetNextTaskReleaseDate();
        // A result that is neither an error nor a success leaves the time unknown without a log
        // entry.
        if (result.IsError) Log.Error("Failed to get the time until next style battles, reason: " + result.ErrorMessage);
        else if (result.IsSuccess) _moreTasksTime = result.DateTime;
    }
}

/// <summary>The style battles that the user is in.</summary>
public sealed class InVotingTaskListModel(
    IRavura ravura, VideoManager videoManager, PageManager pageManager, PopupManager popupManager, int defaultPageSize)
    : TaskListModelBase(defaultPageSize)
{
    protected override TaskModel CreateModel(TaskInfo task) => new VotingTaskModel(videoManager, pageManager, ravura, task, popupManager);

    protected override Task<TaskInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(ravura.GetJoinedVotingTasks(targetId, takeNext, 0, token));
}
