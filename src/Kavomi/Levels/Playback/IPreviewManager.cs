using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.Players;

public enum PlayingType
{
    SingleEvent = 0,
    MultipleEvents = 1,
}

/// <summary>Whose assets stay loaded when a playback has ended.</summary>
public enum PreviewCleanMode
{
    KeepAll = 0,
    KeepFirstEvent = 1,
    KeepLastEvent = 2,
    ReleaseAll = 3,
}

public enum MemoryConsumingMode
{
    /// <summary>A piece of the level holds the set location and the characters of one event at most.</summary>
    SafeMemory = 0,

    UseFullMemory = 1,
}

/// <summary>Plays one event in a play mode, or a whole level piece by piece.</summary>
public interface IPreviewManager
{
    /// <summary>An event of a level preview has begun, the first one too.</summary>
    event Action? PlayingEventSwitched;

    event Action? LevelPiecePlayingCompleted;

    event Action? NextLevelPiecePlayingStarted;

    /// <summary>A level preview has cancelled itself, as when a character could not be loaded. Its completion never comes.</summary>
    event Action? LevelPreviewFailed;

    PlayingType PlayingType { get; }

    PlayMode PlayMode { get; }

    void PlayLevelPreview(
        Level levelData, int firstEventIndex, MemoryConsumingMode mode, PreviewCleanMode cleanMode, RenderTexture? outputTexture,
        Action? onEventStarted = null, Action? onCompleted = null);

    void CancelLevelPreview(PreviewCleanMode cleanMode);

    void ChangePlayMode(PlayMode playMode);

    void PlayEvent(
        PlayMode mode, Event eventData, PreviewCleanMode cleanMode, Action? onEventLoaded = null, Action? onEventPlayed = null);

    /// <summary>Plays the event again in the mode that came before.</summary>
    void CancelTargetEventPreview();

    void PauseEventPlayMode();

    void ResumeEventPlayMode();

    void StopEventPlayMode();

    void PauseAudio();

    void PauseCaption(long captionId);

    void ResumeCaption(long captionId);

    void RefreshPlayers(Event ev, params DbModelType[] types);

    void CleanUp();

    /// <summary>Shows the event still, at a time in seconds. No kinds means all.</summary>
    void Simulate(float time, params DbModelType[]? assetsToSimulate);
}
