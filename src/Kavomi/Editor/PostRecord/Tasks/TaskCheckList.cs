/*
 * Presents the demands of a task. Initialize stores the task, ShowOverlay opens its popup, and
 * closing that popup brings up hints for what the controller still finds unchanged in the target
 * event. TaskHintsController passes them on to the asset buttons and the timeline.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Shows what a task asks for, and points at what is still unchanged.</summary>
public sealed class TaskCheckList : Component
{
    [Expected] private TaskHintsController _taskHintsController = null!;

    [Inject] private TaskCheckListController _taskCheckListController = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    private TaskFullInfo? _taskFullInfo;

    public event Action? Hidden;

    public void Initialize(TaskFullInfo taskInfo) => _taskFullInfo = taskInfo;

    /// <summary>
    /// Initialize must have run, as the task is taken to be present.
    /// </summary>
    public void ShowOverlay() => _popupManagerHelper.ShowTaskInfoPopup(_taskFullInfo!, Hide);

    public void ShowHints()
    {
        // No level of the task has been loaded, so there is nothing to compare with.
        if (_taskCheckListController.TaskLevel is not { } taskLevel) return;

        var unchanged = _taskCheckListController.GetUnchangedAssetInEvent(_levelManager.GetRequiredTargetEvent());
        // The timeline gets hints only if the task's level has several events.
        _taskHintsController.Show(unchanged, taskLevel.Event.Count > 1);
    }

    public void HideHints() => _taskHintsController.Hide();

    public void Hide()
    {
        // The popup may outlive this component and call back later.
        if (IsDestroyed) return;

        ShowHints();
        Hidden?.Invoke();
    }

    protected override void OnDestroyed() => _taskCheckListController.CleanUp();
}

public sealed class TaskCheckListInfoButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private TaskCheckList _taskCheckList = null!;

    protected override void OnCreated() => _button.OnClick += _taskCheckList.ShowOverlay;
}

/// <summary>Shows the hints of the asset buttons below it, and those of the timeline.</summary>
public sealed class TaskHintsController : Component
{
    [Expected] private EventTimelinePostRecordingView _eventsTimelineView = null!;

    /// <summary>
    /// Collected once, on first use, including hints that are still inactive.
    /// </summary>
    private TaskAssetHint[] AssetHints => field ??= [.. GetComponentsInChildren<TaskAssetHint>(includeInactive: true)];

    public void Show(DbModelType[] types, bool showEventHints)
    {
        // A type for which no hint exists is passed over.
        foreach (var type in types) Array.Find(AssetHints, hint => hint.Type == type)?.Show();
        if (showEventHints) _eventsTimelineView.ShowHints();
    }

    public void Hide()
    {
        foreach (var hint in AssetHints) hint.Hide();
        _eventsTimelineView.HideHints();
    }
}
