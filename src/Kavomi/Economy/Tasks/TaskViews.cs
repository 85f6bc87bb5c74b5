/*
 * Views for the tasks in a list, all built on TaskViewBase, which fills the header, opens the task
 * on a tap and reports a failed opening. Subclasses add a strip of videos or a single thumbnail,
 * and must call the base methods to keep this wiring. Views are reused for other tasks, so what
 * OnInitialized attaches to a model, BeforeCleanup takes off again. The thumbnail loads the
 * model's first page itself unless videos are already there.
 */
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Tasks;

/// <summary>A task in a list.</summary>
public abstract class TaskViewBase : BaseContextDataView<TaskModel>
{
    [Expected] private TaskDetailsBase _taskDetailsHeader = null!;

    /// <summary>Opens the task.</summary>
    [Expected] private Button _joinButton = null!;

    [Inject] private SnackBarHelper _snackBarHelper = null!;

    /// <summary>
    /// Attached once per view; the task is looked up at the tap, so a reused view opens the one it
    /// shows now.
    /// </summary>
    protected override void OnCreated() => _joinButton.OnClick += () => ContextData?.OnTaskClicked();

    protected override void OnInitialized()
    {
        // Needs a model made from a TaskInfo: one made from the whole record has no Task.
        _taskDetailsHeader.Initialize(new TaskDetailsHeaderArgs(ContextData!.Task!));
        ContextData.OpeningFailed += TellOfFailure;
    }

    /// <summary>
    /// Runs while ContextData is still the old model. A handler left on it would make this view
    /// report failures of a task it no longer shows.
    /// </summary>
    protected override void BeforeCleanup() => ContextData?.OpeningFailed -= TellOfFailure;

    private void TellOfFailure() => _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("SCENARIO_START_FAILED"));
}

/// <summary>With a strip of the videos that were made for the task.</summary>
public sealed class TaskView : TaskViewBase
{
    [Expected] private VideoList _videoListView = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _videoListView.Initialize(ContextData!);
    }

    protected override void BeforeCleanup()
    {
        base.BeforeCleanup();
        _videoListView.CleanUp();
    }
}

/// <summary>With one video of the task.</summary>
public class TaskShortView : TaskViewBase
{
    [Expected] private TaskVideoThumbnail _taskVideoThumbnail = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _taskVideoThumbnail.Initialize(ContextData!);
    }

    protected override void BeforeCleanup()
    {
        base.BeforeCleanup();
        _taskVideoThumbnail.CleanUp();
    }
}

/// <summary>A style battle that the user is in; a mark says that its result is there.</summary>
public sealed class VotingTaskShortView : TaskShortView
{
    /// <summary>
    /// Checked at each update. Without a BattleResultReadyAt the comparison with null is false, and
    /// the mark stays hidden.
    /// </summary>
    [Expected] private SceneObject _viewResultsButtonView = null!;

    /// <summary>The result may come while the list is shown.</summary>
    protected override void OnUpdate() => _viewResultsButtonView.SetActive(ContextData?.Task?.BattleResultReadyAt <= Time.UtcNow);
}

/// <summary>The first video of a task.</summary>
public sealed class TaskVideoThumbnail : BaseContextDataView<TaskModel>
{
    [Expected] private VideoListItem _videoThumbnail = null!;

    private readonly DelayedRetry _retry;

    /// <summary>
    /// After a failed load, asks whichever task is shown by then for its first page again.
    /// </summary>
    public TaskVideoThumbnail() => _retry = new DelayedRetry(this, () => ContextData?.DownloadFirstPage());

    protected override void OnInitialized()
    {
        _videoThumbnail.SceneObject.SetActive(false);
        // The model keeps its videos when its view is reused, so they can be shown at once,
        // without a request or handlers.
        if (ContextData!.LevelPreviewArgs.Count > 0)
        {
            ShowFirst();
            return;
        }

        ContextData.NewPageAppended += ShowFirst;
        ContextData.LoadingFailed += _retry.Schedule;
        ContextData.DownloadFirstPage();
    }

    protected override void BeforeCleanup()
    {
        // Drops a planned retry, which would otherwise load for a view that has been cleaned up.
        // Removing handlers that were never added does no harm.
        _retry.Reset();
        if (ContextData is not { } task) return;

        task.NewPageAppended -= ShowFirst;
        task.LoadingFailed -= _retry.Schedule;
    }

    private void ShowFirst()
    {
        _videoThumbnail.SceneObject.SetActive(true);
        _videoThumbnail.Initialize(ContextData!.LevelPreviewArgs[0]);
    }
}
