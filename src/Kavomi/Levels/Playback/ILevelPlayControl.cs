using Engine.Rendering;
using Models;

namespace Modules.LevelManaging.Editing.Players;

/// <summary>Plays a level event after event, in pieces whose assets fit into memory together.</summary>
public interface ILevelPlayControl
{
    event Action? LevelPreviewStarted;

    event Action? LevelPreviewEnded;

    /// <summary>A preview was cancelled while an event played, or has failed.</summary>
    event Action? LevelPreviewCancelled;

    /// <summary>Follows <see cref="LevelPreviewCancelled"/> when nobody asked for the end.</summary>
    event Action? LevelPreviewFailed;

    event Action? PlayingEventSwitched;

    event Action? LevelPiecePlayingCompleted;

    event Action? LevelPiecePlayingCancelled;

    event Action? NextLevelPiecePlayingStarted;

    event Action<Camera?>? CameraChanged;

    /// <summary>Once in every frame of an event, with the seconds of that frame.</summary>
    event Action<float>? Tick;

    Level? TargetLevel { get; }

    Camera? CurrentCamera { get; }

    /// <exception cref="InvalidOperationException">The level has no event at that index.</exception>
    void PlayLevelPreview(
        Level level, int firstEventIndex, MemoryConsumingMode memoryConsumingMode, RenderTexture? renderTexture,
        Action? onEventStarted, Action? onCompleted);

    void CancelLevelPreview();
}
