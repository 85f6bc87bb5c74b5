/*
 * Leads out of the editor in three ways, which all close it through Leave before the flow's
 * callback runs. GoBack asks first where that is wanted, and then hands over the current level or
 * a copy of the original. Saving a draft and moving forward both go through Save, and leave only
 * once the level has been saved. RememberOpeningState has to run on opening, since the comparison,
 * the erasing and the face recording setting rely on it.
 */
using Common;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The ways out of the post-record editor: back to recording, into the drafts, and on to publishing.</summary>
public sealed class PostRecordEditorExit(
    PostRecordEditorPageModel pageModel,
    ILevelManager levelManager,
    EditedLevelSaver levelSaver,
    UnfinishedVideos unfinishedVideos,
    SelectedEventPlayer player,
    LoadingOverlay loadingOverlay,
    EditingPageLoading pageLoading,
    PopupManagerHelper popupManagerHelper,
    SnackBarHelper snackBarHelper)
{
    private bool _originalIsFaceRecordingEnabled;
    private bool _isComparing;

    private LevelHistory History => pageModel.History;

    /// <summary>
    /// Takes a copy for the page model, so that edits to the current level do not reach it.
    /// </summary>
    public void RememberOpeningState()
    {
        var level = levelManager.GetRequiredLevel();
        if (History.HasUnkeptChanges) Keep(level);
        History.BeginEditing(level);
        pageModel.OriginalPostRecordLevel = level.Clone();
        _originalIsFaceRecordingEnabled = levelManager.IsFaceRecordingEnabled;
    }

    /// <summary>
    /// The flow's own question comes first and replaces the check for changes. Without it the popup
    /// opens only if the check is wanted and finds a change; otherwise the editor is left at once.
    /// </summary>
    public async Task GoBack()
    {
        // A second wish would clean up what the recording editor has set up by then.
        if (_isComparing) return;

        // The level is read when the given action runs, so it is the one current at that moment.
        if (pageModel.AskBeforeMovingBack is { } ask) ask(() => GoBackToLevelEditor(levelManager.GetRequiredLevel()));
        else if (pageModel.CheckIfLevelWasModifiedBeforeExit && await IsLevelModified())
            popupManagerHelper.OpenLeavePostRecordEditorPopup(EraseChanges, OnSaveDraft);
        else GoBackToLevelEditor(levelManager.GetRequiredLevel());
    }

    public void MoveForward() => Save(saved =>
    {
        levelManager.CurrentLevel = saved;
        unfinishedVideos.Forget(); // its files stay: who comes back can still undo his edits
        Leave();
        pageModel.OnMovingForward?.Invoke();
    });

    private async Task<bool> IsLevelModified()
    {
        var (original, level) = (History.Original!, levelManager.GetRequiredLevel());
        if (original.Id != level.Id || History.UndoesEarlierRun) return true; // it has become a draft since, or was kept

        // Set until the comparison ends, also if it throws; left set, it would block each later
        // GoBack.
        _isComparing = true;
        pageModel.ShowLoadingOverlay("", onLeft: null); // compares on this device
        try
        {
            return await levelManager.IsLevelModified(original, level);
        }
        finally
        {
            pageModel.HideLoadingOverlay();
            _isComparing = false;
        }
    }

    /// <summary>
    /// The camera animation is checked first, while the edited level is still the current one. A
    /// clone is handed on, so that later edits leave the history's original as it was.
    /// </summary>
    private void EraseChanges()
    {
        UnloadCameraAnimationIfWasChanged();
        var original = History.Original!.Clone();
        History.GoBackTo(original, levelManager.GetRequiredLevel());
        Keep(original);
        if (History.IsSent) levelSaver.TakeBack(History, original);
        GoBackToLevelEditor(original);
    }

    /// <summary>A move that was simulated anew keeps its id, and would pass for the original one.</summary>
    private void UnloadCameraAnimationIfWasChanged()
    {
        if (levelManager.GetCurrentCameraAnimationAsset() is not { } asset) return;

        var original = History.Original!.Event.Select(ev => ev.GetCameraAnimation()).FirstOrDefault(move => move?.Id == asset.Id);
        // With the same id and the same file the asset stays loaded. With the same id but another
        // file, or an id that the original lacks, it is unloaded.
        if (original?.Files[0].FilePath != asset.RepresentedModel.Files[0].FilePath) levelManager.UnloadAsset(asset);
    }

    /// <summary>
    /// Closing comes before the clean-up, so the editor's handlers are detached by then.
    /// </summary>
    private void GoBackToLevelEditor(Level level)
    {
        Leave();
        levelManager.CleanUp();
        if (levelManager.IsFaceRecordingEnabled != _originalIsFaceRecordingEnabled)
            levelManager.SetFaceRecording(_originalIsFaceRecordingEnabled);
        pageModel.OnMovingBack?.Invoke(new MovingBackData { LevelData = level, OriginalLevelData = History.Original });
    }

    /// <summary>
    /// Runs after the popup's choice. If saving fails, nothing here happens and the editor stays
    /// open.
    /// </summary>
    private void OnSaveDraft() => Save(saved =>
    {
        Leave();
        levelManager.ClearTempFiles();
        levelManager.CleanUp();
        levelManager.UnloadAllAssets();
        pageModel.OnMovingBack?.Invoke(
            new MovingBackData { LevelData = saved, OriginalLevelData = History.Original, SavedAsDraft = true });
    });

    private void Save(Action<Level> onSaved)
    {
        // A second request during a running save is dropped, together with its onSaved.
        if (levelSaver.IsAwaited) return;

        player.StopPreview();
        // Who leaves the overlay stops waiting for the save.
        loadingOverlay.Show(withCounter: true, "", onLeft: levelSaver.StopWaiting);
        levelSaver.Save(History, saved =>
        {
            loadingOverlay.Hide();
            onSaved(saved);
        }, error =>
        {
            loadingOverlay.Hide();
            snackBarHelper.ShowSavingFailed(error);
        });
    }

    /// <summary>In case the program ends before the next edit.</summary>
    private void Keep(Level level) => Guarded.Run(() => unfinishedVideos.Keep(level));

    private void Leave()
    {
        pageModel.ClosePostRecordEditor();
        pageLoading.ShowDarkOverlay();
    }
}
