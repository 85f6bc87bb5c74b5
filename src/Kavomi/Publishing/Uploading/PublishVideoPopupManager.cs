using Common;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>The popups on the way from a level to a published video.</summary>
public interface IPublishVideoPopupManager
{
    void ShowVideoRenderingPopup(IVideoRenderingState videoRenderingState, bool isTaskVideo, Action? onCanceled);
    void ShowVideoUploadingPopup(float initialProgressValue);
    void HideLoadingOverlay();
    void HideVideoRenderingCountdown();
    void ShowRestartRenderingOptionPopup(Action onRestartRenderingClicked, Action onCancelClicked, Action onClose);
}

public sealed class PublishVideoPopupManager(PopupManager popupManager, ILevelManager levelManager, LoadingOverlayLocalization texts)
    : IPublishVideoPopupManager
{
    private static readonly string[] POSSIBLE_EXIT_SCENES = ["ProfileScene", "FeedScene", "CrewScene", "RatingFeedScene"];

    private VideoPublishingLoadingPagePopupConfiguration? _rendering;

    public void ShowVideoRenderingPopup(IVideoRenderingState videoRenderingState, bool isTaskVideo, Action? onCanceled)
    {
        ForgetRenderingPopup();
        var header = isTaskVideo ? texts.TaskVideoSubmittingHeader : texts.VideoPublishingHeader;
        _rendering = new(header, texts.SavingProgressMessage, videoRenderingState)
        {
            CancelActionRequested = onCanceled, LevelManager = levelManager,
        };
        _rendering.SetMaxProgressValue(Constants.RESERVED_PROGRESS_BAR_FOR_VIDEO_CAPTURING);
        _rendering.HideAfterSceneSwitch(POSSIBLE_EXIT_SCENES);
        videoRenderingState.ProgressUpdated += _rendering.UpdateProgress;
        popupManager.ClosePopupByType(_rendering.PopupType);
        popupManager.ShowPopup(_rendering);
    }

    public void ShowVideoUploadingPopup(float initialProgressValue) =>
        popupManager.ShowPopup(new VideoUploadingCountdownPopupConfiguration(initialProgressValue));

    public void HideLoadingOverlay()
    {
        _rendering?.Hide();
        ForgetRenderingPopup();
    }

    public void HideVideoRenderingCountdown() => popupManager.ClosePopupByType(PopupType.VideoRenderingCountdown);

    public void ShowRestartRenderingOptionPopup(Action onRestartRenderingClicked, Action onCancelClicked, Action onClose) =>
        popupManager.ShowPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheet,
            Description = Terms.Current.Get("CAPTURE_CANCELED"),
            Variants = [new(Terms.Current.Get("CAPTURE_RESTART"), onRestartRenderingClicked)],
            OnCancel = onCancelClicked,
            OnClose = _ => onClose(),
        });

    private void ForgetRenderingPopup()
    {
        if (_rendering is null) return;

        _rendering.VideoRenderingState.ProgressUpdated -= _rendering.UpdateProgress;
        _rendering.CleanUp();
        _rendering = null;
    }
}
