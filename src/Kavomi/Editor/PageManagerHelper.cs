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
        var overlay = CreateOverlay(localization.LevelEditorHeader, levelEditorArgs.CancelLoadingAction);
        levelEditorArgs.HideLoadingPopupRequested += overlay.Hide;
        MoveBehind(overlay, levelEditorArgs, savePrevPageToHistory);
    }

    public void MoveToUmaEditor(UmaEditorArgs umaEditorArgs)
    {
        var overlay = CreateOverlay(localization.WardrobeHeader, umaEditorArgs.OnCancelLoadingRequested);
        umaEditorArgs.HideLoadingPopup += overlay.Hide;
        MoveBehind(overlay, umaEditorArgs, savePrevPageToHistory: true);
    }

    public void MoveToPiP(PostRecordEditorArgs pipArgs, bool savePrevPageToHistory = true)
    {
        var overlay = CreateOverlay(localization.LevelEditorHeader, pipArgs.CancelLoadingAction);
        pipArgs.RequestHideLoadingPopup += overlay.Hide;
        MoveBehind(overlay, pipArgs, savePrevPageToHistory);
    }

    private SimulatedPageLoadingPopupConfiguration CreateOverlay(string header, Action onCancel) =>
        new(header, localization.LoadingProgressMessage) { CancelActionRequested = onCancel };

    private void MoveBehind(SimulatedPageLoadingPopupConfiguration overlay, PageArgs args, bool savePrevPageToHistory)
    {
        overlay.FadeInCompleted += async () =>
        {
            // A move that is asked for meanwhile would be dropped, and the overlay stay.
            while (pageManager.IsChangingPage) await Task.Delay(POLL);
            pageManager.MoveNext(args, savePrevPageToHistory);
        };
        popupManager.ShowPopup(overlay, onTop: true);
    }
}
