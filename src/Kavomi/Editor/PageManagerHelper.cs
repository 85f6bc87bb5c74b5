using Navigation.Args;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Navigation.Core;

/// <summary>Opens the editors behind a loading overlay, which each of them takes away when it is ready.</summary>
public sealed class PageManagerHelper(PageManager pageManager, PopupManager popupManager, LoadingOverlayLocalization localization)
{
    private static readonly TimeSpan POLL = TimeSpan.FromMilliseconds(25);

    public void MoveToLevelEditor(LevelEditorArgs levelEditorArgs, bool savePrevPageToHistory = true)
    {
        var overlay = CreateOverlay(
            localization.LevelEditorHeader, levelEditorArgs.CancelLoadingAction, levelEditorArgs, savePrevPageToHistory);
        levelEditorArgs.HideLoadingPopupRequested += overlay.Hide;
        popupManager.ShowPopup(overlay, onTop: true);
    }

    public void MoveToUmaEditor(UmaEditorArgs umaEditorArgs)
    {
        var overlay = CreateOverlay(
            localization.WardrobeHeader, umaEditorArgs.OnCancelLoadingRequested, umaEditorArgs, savePrevPageToHistory: true);
        umaEditorArgs.HideLoadingPopup += overlay.Hide;
        popupManager.ShowPopup(overlay, onTop: true);
    }

    public void MoveToPiP(PostRecordEditorArgs pipArgs, bool savePrevPageToHistory = true)
    {
        var overlay = CreateOverlay(localization.LevelEditorHeader, pipArgs.CancelLoadingAction, pipArgs, savePrevPageToHistory);
        pipArgs.RequestHideLoadingPopup += overlay.Hide;
        popupManager.ShowPopup(overlay, onTop: true);
    }

    /// <summary>The page opens once the overlay covers the one before, unless the user has cancelled by then.</summary>
    private SimulatedPageLoadingPopupConfiguration CreateOverlay(string header, Action onCancel, PageArgs args, bool savePrevPageToHistory)
    {
        var isCancelled = false;
        return new(header, localization.LoadingProgressMessage) { FadeInCompleted = Open, CancelActionRequested = Cancel };

        async void Open()
        {
            // A move that is asked for meanwhile would be dropped, and the overlay stay.
            while (pageManager.IsChangingPage && !isCancelled) await Task.Delay(POLL);
            if (!isCancelled) pageManager.MoveNext(args, savePrevPageToHistory);
        }

        void Cancel()
        {
            isCancelled = true;
            pageManager.StopWaitingFor(args);
            onCancel();
        }
    }
}
