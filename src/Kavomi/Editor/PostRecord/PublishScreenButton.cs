/*
 * Guards the way to publishing. The button's state is worked out anew on each update from the task
 * check list controller, and a tap either shows hints or leaves the editor.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>"Next": saves the level and leads on to publishing, once the changes that a task demands are made.</summary>
public sealed class PublishScreenButton : Component
{
    [Expected] private Button _button = null!;

    /// <summary>Also hears the taps that the switched-off button ignores.</summary>
    [Expected] private OnPointerClickHandler _nextButtonClickHandler = null!;
    [Expected] private TaskCheckList _taskCheckList = null!;

    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private PostRecordEditorExit _exit = null!;
    [Inject] private ILevelAssetsUnCompressingService _unCompressingService = null!;
    [Inject] private TaskCheckListController _taskCheckListController = null!;

    /// <summary>
    /// A level without a task has null or 0 here.
    /// </summary>
    private bool IsTask => _levelManager.CurrentLevel?.SchoolTaskId is not (null or 0);

    /// <summary>
    /// Until the controller's setup has succeeded, IsEnabled is false and nothing is held back.
    /// </summary>
    private bool IsHeldBack => IsTask && _taskCheckListController.IsEnabled && !_taskCheckListController.HasAllAssetsChanged();

    protected override void OnCreated()
    {
        _button.OnClick += MoveForward;
        _nextButtonClickHandler.Click += ShowWhatIsMissing;
    }

    protected override void OnUpdate() => _button.Interactable = !IsHeldBack;

    private void ShowWhatIsMissing()
    {
        if (IsHeldBack) _taskCheckList.ShowHints();
    }

    private async void MoveForward()
    {
        if (IsHeldBack) return;

        // Started before leaving, while the editor still has the level, but awaited afterwards so
        // that it does not delay the exit.
        var unCompressing = _unCompressingService.UnCompressHeavyBundles(_levelManager.GetRequiredLevel());
        _exit.MoveForward();
        await unCompressing;
    }
}
