/*
 * Shows and closes the popups that accompany a level's video while it is rendered and then
 * uploaded. The configuration of one rendering popup at a time is held in _rendering, from
 * ShowVideoRenderingPopup until HideLoadingOverlay or the next showing, and as long as it is held
 * it listens to the progress of its rendering state. The upload popup and the countdown are not
 * tracked: a fresh configuration opens the one, and the popup type closes the other.
 */
using Common;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

/// <summary>The popups on the way from a level to a published video.</summary>
public interface IPublishVideoPopupManager
{
    void ShowVideoRenderingPopup(IVideoRenderingState videoRenderingState, bool isTaskVideo, PublishingType type, Action onCanceled);
    void ShowVideoUploadingPopup(float initialProgressValue);
    void HideLoadingOverlay();
    void HideVideoRenderingCountdown();
}

public sealed class PublishVideoPopupManager(PopupManager popupManager, ILevelManager levelManager, LoadingOverlayLocalization texts)
    : IPublishVideoPopupManager
{
    private static readonly string[] POSSIBLE_EXIT_SCENES = ["ProfileScene", "FeedScene", "CrewScene", "RatingFeedScene"];

    private VideoPublishingLoadingPagePopupConfiguration? _rendering;

    public void ShowVideoRenderingPopup(
        IVideoRenderingState videoRenderingState, bool isTaskVideo, PublishingType type, Action onCanceled)
    {
        // Without this a second call would leave the former configuration subscribed to its
        // rendering state.
        ForgetRenderingPopup();
        var usualHeader = type == PublishingType.VideoMessage ? texts.MessageSendingHeader : texts.VideoPublishingHeader;
        // The task header wins even when the type is VideoMessage.
        var header = isTaskVideo ? texts.TaskVideoSubmittingHeader : usualHeader;
        _rendering = new(header, texts.SavingProgressMessage, videoRenderingState)
        {
            CancelActionRequested = onCanceled, LevelManager = levelManager,
        };
        _rendering.SetMaxProgressValue(Constants.RESERVED_PROGRESS_BAR_FOR_VIDEO_CAPTURING);
        _rendering.HideAfterSceneSwitch(POSSIBLE_EXIT_SCENES);
        videoRenderingState.ProgressUpdated += _rendering.UpdateProgress;
        // Closes what an earlier call may have left open under the same type, before the new popup
        // appears.
        popupManager.ClosePopupByType(_rendering.PopupType);
        popupManager.ShowPopup(_rendering);
    }

    public void ShowVideoUploadingPopup(float initialProgressValue) =>
        popupManager.ShowPopup(new VideoUploadingCountdownPopupConfiguration(initialProgressValue));

    public void HideLoadingOverlay()
    {
        // Hide has to come first, because ForgetRenderingPopup sets the field to null. With no
        // rendering popup both steps do nothing.
        _rendering?.Hide();
        ForgetRenderingPopup();
    }

    public void HideVideoRenderingCountdown() => popupManager.ClosePopupByType(PopupType.VideoRenderingCountdown);

    private void ForgetRenderingPopup()
    {
        if (_rendering is null) return;

        // Unsubscribing works only with the very instance that subscribed, so this precedes the
        // clearing of the field.
        _rendering.VideoRenderingState.ProgressUpdated -= _rendering.UpdateProgress;
        _rendering.CleanUp();
        _rendering = null;
    }
}
