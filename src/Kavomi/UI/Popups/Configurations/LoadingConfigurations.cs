using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>What a loading overlay says. Through it the overlay is also told when to go.</summary>
public abstract class BasePageLoadingPopupConfiguration(
    string? header, string? progressBarText, Action<object?>? onClose, PopupType popupType)
    : PopupConfiguration(popupType, onClose, "")
{
    private const float SCENE_SETTLING_SECONDS = 0.5f;

    private IReadOnlyCollection<string> _sceneNames = [];

    public string Header { get; } = header ?? "";

    public string ProgressBarText { get; } = progressBarText ?? "";

    /// <summary>The page is covered; whatever is to happen behind the overlay can begin.</summary>
    public Action? FadeInCompleted { get; set; }

    public Action? HideActionRequested { get; set; }

    public Action? CancelActionRequested { get; set; }

    public void Hide() => HideActionRequested?.Invoke();

    /// <summary>Has the overlay go shortly after one of these scenes has been loaded.</summary>
    public void HideAfterSceneSwitch(IReadOnlyCollection<string> sceneNames)
    {
        CleanUp();
        _sceneNames = sceneNames;
        World.Current.Scenes.Loaded += OnSceneLoaded;
    }

    public void CleanUp() => World.Current.Scenes.Loaded -= OnSceneLoaded;

    private void OnSceneLoaded(Scene scene)
    {
        if (!_sceneNames.Contains(scene.Name)) return;

        CleanUp();
        RoutineSource.Instance.ExecuteWithRealtimeDelay(SCENE_SETTLING_SECONDS, Hide);
    }
}

public class SimulatedPageLoadingPopupConfiguration(string? header, string? progressBarText, Action<object?>? onClose = null)
    : BasePageLoadingPopupConfiguration(header, progressBarText, onClose, PopupType.SimulatedPageLoading);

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
