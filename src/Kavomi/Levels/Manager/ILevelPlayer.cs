using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Plays one event or the whole level.</summary>
public interface ILevelPlayer
{
    event Action EventStarted;
    event Action EventPreviewStarted;
    event Action EventSaved;
    event Action EventLoadingStarted;
    event Action EventLoadingCompleted;
    event Action PlayingEventSwitched;

    /// <summary>Also raised for the preview of a single event.</summary>
    event Action LevelPreviewStarted;
    event Action LevelPreviewCompleted;
    event Action EventPreviewCompleted;
    event Action NextLevelPiecePlayingStarted;
    event Action LevelPiecePlayingCompleted;
    event Action PreviewCancelled;

    PlayMode CurrentPlayMode { get; }
    PlayingType CurrentPlayingType { get; }
    float LevelDurationSec { get; }
    bool IsRunningLevelPreview { get; }

    /// <summary>Loads an event, makes it the target and plays it; without one, the target event.</summary>
    void PlayEvent(PlayMode mode, Event? targetEvent = null, Action? onStartPlay = null, Action? onEventPlayed = null);

    void PlayLevelPreview(MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null);

    void PlayLevelPreview(
        int firstEventIndex, MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null);

    void PlayEventPreview(Event? targetEvent, Action? onStarted = null, Action? onCompleted = null);

    /// <summary>The preview that is captured into a video: piece by piece, with the watermark.</summary>
    void PlayLevelPreviewForRendering(bool isLandscape);

    void PutEventOnFirstFrame(Action? onCompleted = null);

    /// <summary>Poses assets of the target event at a time, in seconds.</summary>
    void Simulate(float time, PlayMode? playMode = null, params DbModelType[] assetsToSimulate);

    void StopAudio();
    void PauseCaption(long captionId);
    void ResumeCaption(long captionId);
    void CancelPreview(PreviewCleanMode cleanMode = PreviewCleanMode.KeepAll);
    void PauseEventPlayMode();
    void ResumeEventPlayMode();
    void StopCurrentPlayMode();
}
