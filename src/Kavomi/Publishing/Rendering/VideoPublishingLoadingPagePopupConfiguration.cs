using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>The running render of a video, as popups see it.</summary>
public interface IVideoRenderingState
{
    event Action<float> ProgressUpdated;

    float Progress { get; }

    bool IsRendering { get; }

    bool IsFinished { get; }

    bool IsCanceled { get; }
}

/// <summary>The overlay shows a part of a longer way: from the initial value on, as far as the highest one adds to it.</summary>
public class VideoPublishingLoadingPagePopupConfiguration(
    string? header, string? progressBarText, IVideoRenderingState videoRenderingState, Action<object?>? onClose = null)
    : BasePageLoadingPopupConfiguration(header, progressBarText, onClose, PopupType.VideoPublishingLoadingPage)
{
    public event Action<float>? OnProgressUpdated;

    public float MaxValue { get; private set; } = 1f;

    public float InitialValue { get; set; }

    public IVideoRenderingState VideoRenderingState { get; } = videoRenderingState;

    /// <summary>Whose level the overlay shows while it is rendered.</summary>
    public ILevelManager? LevelManager { get; init; }

    public void SetMaxProgressValue(float value) => MaxValue = value;

    public void UpdateProgress(float value) => OnProgressUpdated?.Invoke(value);
}
