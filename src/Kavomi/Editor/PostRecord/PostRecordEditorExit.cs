using Common;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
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
    SelectedEventPlayer player,
    LoadingOverlay loadingOverlay,
    EditingPageLoading pageLoading,
    PopupManagerHelper popupManagerHelper,
    SnackBarHelper snackBarHelper)
{
    private bool _originalIsFaceRecordingEnabled;
    private bool _isComparing;

    public void RememberOpeningState()
    {
        pageModel.OriginalPostRecordLevel = levelManager.GetRequiredLevel().Clone();
        _originalIsFaceRecordingEnabled = levelManager.IsFaceRecordingEnabled;
    }

    public async Task GoBack()
    {
        // A second wish would clean up what the recording editor has set up by then.
        if (_isComparing) return;

        if (pageModel.AskBeforeMovingBack is { } ask) ask(() => GoBackToLevelEditor(levelManager.GetRequiredLevel()));
        else if (pageModel.CheckIfLevelWasModifiedBeforeExit && await IsLevelModified())
            popupManagerHelper.OpenLeavePostRecordEditorPopup(EraseChanges, OnSaveDraft);
        else GoBackToLevelEditor(levelManager.GetRequiredLevel());
    }

    public void MoveForward() => Save(saved =>
    {
        levelManager.CurrentLevel = saved;
        levelManager.ClearTempFiles();
        Leave();
        pageModel.OnMovingForward?.Invoke();
    });

    private async Task<bool> IsLevelModified()
    {
        var (original, level) = (pageModel.OriginalLevelData ?? pageModel.OriginalPostRecordLevel, levelManager.GetRequiredLevel());
        if (original.Id != level.Id) return true; // saved for the first time, while the user no longer waited for that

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

    private void EraseChanges()
    {
        UnloadCameraAnimationIfWasChanged();
        levelSaver.GoOnWith(pageModel.OriginalPostRecordLevel);
        GoBackToLevelEditor(pageModel.OriginalPostRecordLevel);
    }

    /// <summary>A move that was simulated anew keeps its id, and would pass for the original one.</summary>
    private void UnloadCameraAnimationIfWasChanged()
    {
        if (levelManager.GetCurrentCameraAnimationAsset() is not { } asset) return;

        var original =
            pageModel.OriginalPostRecordLevel.Event.Select(ev => ev.GetCameraAnimation()).FirstOrDefault(move => move?.Id == asset.Id);
        if (original?.Files[0].FilePath != asset.RepresentedModel.Files[0].FilePath) levelManager.UnloadAsset(asset);
    }

    private void GoBackToLevelEditor(Level level)
    {
        Leave();
        levelManager.CleanUp();
        if (levelManager.IsFaceRecordingEnabled != _originalIsFaceRecordingEnabled)
            levelManager.SetFaceRecording(_originalIsFaceRecordingEnabled);
        pageModel.OnMovingBack?.Invoke(new MovingBackData { LevelData = level, OriginalLevelData = pageModel.OriginalPostRecordLevel });
    }

    private void OnSaveDraft() => Save(saved =>
    {
        Leave();
        levelManager.ClearTempFiles();
        levelManager.CleanUp();
        levelManager.UnloadAllAssets();
        pageModel.OnMovingBack?.Invoke(
            new MovingBackData { LevelData = saved, OriginalLevelData = pageModel.OriginalPostRecordLevel, SavedAsDraft = true });
    });

    private void Save(Action<Level> onSaved)
    {
        if (levelSaver.IsAwaited) return;

        player.StopPreview();
        loadingOverlay.Show(withCounter: true, "", onLeft: levelSaver.StopWaiting);
        levelSaver.Save(saved =>
        {
            loadingOverlay.Hide();
            onSaved(saved);
        }, error =>
        {
            loadingOverlay.Hide();
            snackBarHelper.ShowSavingFailed(error);
        });
    }

    private void Leave()
    {
        pageModel.ClosePostRecordEditor();
        pageLoading.ShowDarkOverlay();
    }
}
