/*
 * Starts, pauses and stops the playing of events and level previews. Starting and cancelling go to
 * player, while pausing, resuming, audio and captions go straight to previewManager. Several
 * methods are only PlayEvent with a fixed mode or a renamed callback, so a change to PlayEvent
 * reaches them too.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Events and previews that play.
internal sealed partial class LevelManager
{
    public event Action? EventStarted;
    public event Action? EventPreviewStarted;
    public event Action? EventPreviewCompleted;
    public event Action? LevelPreviewStarted;
    public event Action? LevelPreviewCompleted;
    public event Action? PlayingEventSwitched;
    public event Action? NextLevelPiecePlayingStarted;
    public event Action? LevelPiecePlayingCompleted;
    public event Action? PreviewCancelled;

    public PlayMode CurrentPlayMode => player.Mode;

    public PlayingType CurrentPlayingType => previewManager.PlayingType;

    public bool IsRunningLevelPreview => player.IsRunningLevelPreview;

    /// <summary>
    /// A null targetEvent is handed on as it is, and RefreshTargetEventAssets and
    /// PutEventOnFirstFrame count on that.
    /// </summary>
    public void PlayEvent(PlayMode mode, Event? targetEvent = null, Action? onStartPlay = null, Action? onEventPlayed = null) =>
        player.PlayEvent(mode, targetEvent, onStartPlay, onEventPlayed);

    /// <summary>
    /// The target is set by playing the event, so onEventLoaded is passed as onStartPlay and runs
    /// when play starts, not when it ends.
    /// </summary>
    public void SetTargetEvent(Event @event, Action? onEventLoaded, PlayMode playMode) => PlayEvent(playMode, @event, onEventLoaded);

    /// <summary>
    /// Plays in StayOnFirstFrame without naming an event or a callback; the refresh is a side
    /// effect of starting that play.
    /// </summary>
    public void RefreshTargetEventAssets() => PlayEvent(PlayMode.StayOnFirstFrame);

    public void PutEventOnFirstFrame(Action? onCompleted = null) => PlayEvent(PlayMode.StayOnFirstFrame, onStartPlay: onCompleted);

    /// <summary>
    /// With a null event nothing plays and neither callback is called, so a caller must not wait
    /// for onCompleted in that case.
    /// </summary>
    public void PlayEventPreview(Event? targetEvent, Action? onStarted = null, Action? onCompleted = null)
    {
        if (targetEvent is not null) player.PlayEventPreview(targetEvent, onStarted, onCompleted);
    }

    /// <summary>
    /// Starts at index 0, the first event; the overload below takes the index from the caller.
    /// </summary>
    public void PlayLevelPreview(MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null) =>
        player.PlayLevelPreview(0, previewMode, cleanMode, renderTexture);

    public void PlayLevelPreview(
        int firstEventIndex, MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null) =>
        player.PlayLevelPreview(firstEventIndex, previewMode, cleanMode, renderTexture);

    public void PlayLevelPreviewForRendering(bool isLandscape) => player.PlayLevelPreviewForRendering(isLandscape);

    public void Simulate(float time, PlayMode? playMode = null, params DbModelType[] assetsToSimulate) =>
        player.Simulate(time, playMode, assetsToSimulate);

    public void CancelPreview(PreviewCleanMode cleanMode = PreviewCleanMode.KeepAll) => player.CancelPreview(cleanMode);

    public void StopCurrentPlayMode() => player.StopCurrentPlayMode();

    public void PauseEventPlayMode() => previewManager.PauseEventPlayMode();

    public void ResumeEventPlayMode() => previewManager.ResumeEventPlayMode();

    /// <summary>
    /// Pauses the audio in previewManager, despite the name.
    /// </summary>
    public void StopAudio() => previewManager.PauseAudio();

    public void PauseCaption(long captionId) => previewManager.PauseCaption(captionId);

    public void ResumeCaption(long captionId) => previewManager.ResumeCaption(captionId);
}
