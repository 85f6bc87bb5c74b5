/*
 * Takes a level from the publish page to a rendered video and on to the next state. A publish
 * request stores the settings in Context, notes the level, shows the popup and starts the
 * rendering, whose completion chooses the way on. A preview request stores the level and the
 * settings and leaves without rendering. The steps after SyncContext read the settings back from
 * Context, so it has to come first.
 */
using Models;
using Modules.Amplitude;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Renders the level with the settings of a publish page, then leaves by the way that suits its audience.</summary>
public abstract class PublishStateBase(
    IPublishVideoPopupManager popups, IPublishVideoController controller, AmplitudeManager amplitude, PublicationNote publicationNote)
    : LevelFlowState
{
    public ITransition? MoveNextChat { get; set; }
    public ITransition? MoveNextPublic { get; set; }
    public ITransition? MoveNextLimitedAccess { get; set; }
    public ITransition? PreviewRequested { get; set; }

    public override ITransition[] Transitions => Filled(MoveNextChat, MoveNextPublic, MoveNextLimitedAccess, PreviewRequested);

    private VideoUploadingSettings Settings => Context.PublishContext.VideoPublishSettings;

    protected void OnPublishRequested(VideoUploadingSettings settings)
    {
        // Checked before anything is stored, since OnRenderingCompleted reads the settings from
        // Context and a second press would change them under a running rendering.
        if (controller.IsSavingInProgress) return;

        SyncContext(settings);
        BeginRendering();
    }

    protected void OnPreviewRequested(Level level, VideoUploadingSettings settings)
    {
        Context.LevelData = level;
        SyncContext(settings);
        Follow(PreviewRequested);
    }

    private void SyncContext(VideoUploadingSettings settings)
    {
        Context.PublishContext.VideoPublishSettings = settings;
        Context.OnClearPrivacyData = settings.PublishInfo.OnClearPublishData;
    }

    private void BeginRendering()
    {
        var info = Settings.PublishInfo;
        // Noted by level id before the rendering starts; OnRenderingCancelled removes the note by
        // the same id.
        publicationNote.Add(new(Context.LevelData!.Id));
        popups.ShowVideoRenderingPopup(
            controller.CurrentVideoRenderingState, isTaskVideo: Context.TaskId is not null, Settings.PublishingType, OnRenderingCancelled);
        controller.RenderVideo(info.SaveToDevice, info.IsLandscapeMode, info.IsUltraHDMode, OnRenderingCompleted);
    }

    private void OnRenderingCompleted()
    {
        Context.PublishContext.PortraitVideoFilePath = controller.PortraitVideoFilePath;
        // The chat is decided first, and then Access is not looked at. Otherwise only Public leads
        // to MoveNextPublic, and every other access value to MoveNextLimitedAccess.
        if (ExitToChatPageStateHelper.GoesToChat(Context.OpenedFromChat, Settings)) Follow(MoveNextChat);
        else Follow(Settings.PublishInfo.Access == VideoAccess.Public ? MoveNextPublic : MoveNextLimitedAccess);
    }

    /// <summary>
    /// Follows no slot, so the flow stays in this state and the user can publish again. The
    /// settings in Context stay as they were sent.
    /// </summary>
    private void OnRenderingCancelled()
    {
        LogPress("cancel_publishing_button_pressed");
        publicationNote.Remove(new(Context.LevelData!.Id));
        popups.HideLoadingOverlay();
        popups.HideVideoRenderingCountdown();
        controller.Cancel();
    }

    private void LogPress(string eventName) =>
        amplitude.LogEventWithEventProperties(eventName, new Dictionary<string, object> { ["LevelId"] = Context.LevelData!.Id });
}
