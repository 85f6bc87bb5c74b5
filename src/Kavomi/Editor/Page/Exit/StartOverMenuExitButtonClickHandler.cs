/*
 * Opens the start-over popup and turns each answer into a request to the page model. Saving a
 * draft is the long way: a loading popup covers the page while the saver works, and it ends in
 * success, failure or the user giving up waiting. The last two cancel the exit, so that the user
 * can go on editing.
 */
using Common;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Offers to leave, to start over, or to keep the takes as a draft.</summary>
public sealed class StartOverMenuExitButtonClickHandler(
    LevelEditorPageModel pageModel,
    ILevelManager levelManager,
    EditedLevelSaver levelSaver,
    PopupManager popupManager,
    PopupManagerHelper popupManagerHelper,
    SnackBarHelper snackBarHelper) : IExitButtonClickHandler
{
    public ExitButtonBehaviour ExitButtonBehaviour => ExitButtonBehaviour.StartOverMenu;

    public async Task HandleClickAsync()
    {
        // Compared once, before the popup opens; whether the level is empty is read only when the
        // user chooses to exit. Without changes there is no draft option.
        var hasChanges = await pageModel.HasUserChangedTheOriginalLevel();
        popupManagerHelper.OpenStartOverLevelEditorPopup(
            onExit: () => pageModel.RequestExit(savedToDraft: false, losesChanges: hasChanges || levelManager.IsLevelEmpty),
            onStartOver: StartOver,
            onSaveDraft: hasChanges ? SaveDraft : null,
            onCancel: pageModel.OnExitCancelled);
    }

    private void StartOver()
    {
        levelManager.CleanUp();
        pageModel.RequestStartOver();
    }

    private void SaveDraft()
    {
        popupManager.ShowPopup(
            new SimulatedPageLoadingPopupConfiguration(Terms.Current.Get("EDITOR_SAVING_TO_DRAFTS"), Terms.Current.Get("EDITOR_SAVING"))
            {
                CancelActionRequested = StopWaiting,
            });
        levelSaver.Save(pageModel.OpeningPageArgs.History, OnDraftSaved, OnDraftSaveFailed);
    }

    private void StopWaiting()
    {
        levelSaver.StopWaiting();
        pageModel.OnExitCancelled();
    }

    private void OnDraftSaved(Level level)
    {
        // The temporary files go only after the level is saved; a failed save leaves them for the
        // next try.
        levelManager.ClearTempFiles();
        pageModel.RequestExit(savedToDraft: true);
    }

    private void OnDraftSaveFailed(string error)
    {
        snackBarHelper.ShowSavingFailed(error);
        popupManagerHelper.HideLoadingOverlay();
        pageModel.OnExitCancelled();
    }
}
