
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

    /// <summary>The way out.</summary>
    public required Action CancelActionRequested { get; init; }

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
