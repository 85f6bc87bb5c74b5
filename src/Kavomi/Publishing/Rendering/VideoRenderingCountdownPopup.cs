using System.Collections;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A rendering's progress as a percentage. It has no back button, so the back key does nothing meanwhile.</summary>
public sealed class VideoRenderingCountdownPopup : BasePopup<VideoRenderingCountdownPopupConfiguration>
{
    [Expected] private Label _title = null!;
    [Expected] private Label _counter = null!;
    [Expected] private ProgressButton _cancelButton = null!;

    protected override void OnCreated() => _cancelButton.OnClick += () => StartRoutine(CancelWhenPossible());

    protected override void OnConfigure(VideoRenderingCountdownPopupConfiguration configuration)
    {
        (_title.Text, _counter.Text, _cancelButton.IsBusy) = (configuration.StartCaptureTitle, "0%", false);
        configuration.VideoRenderingState.ProgressUpdated += OnProgressUpdated;
    }

    /// <summary>All renderings share one state, so a cancel that still waits must not hit the next one.</summary>
    protected override void OnHidden()
    {
        Config!.VideoRenderingState.ProgressUpdated -= OnProgressUpdated;
        StopAllRoutines();
    }

    private void OnProgressUpdated(float progress)
    {
        _title.Text = Config!.RenderingVideoTitle;
        _counter.Text = $"{Config.FillProgressBarForVideoCapturing * progress * 100:F0}%";
    }

    private IEnumerator CancelWhenPossible()
    {
        _cancelButton.IsBusy = true;
        while (!Config!.VideoRenderingState.IsRendering) yield return null;

        _cancelButton.IsBusy = false;
        Config.OnCancelClicked();
    }
}

public sealed class VideoRenderingCountdownPopupConfiguration(
    IVideoRenderingState renderingState, float fillProgressBarForVideoCapturing, string startCaptureTitle, string renderingVideoTitle,
    Action onCancelClicked) : PopupConfiguration(PopupType.VideoRenderingCountdown, null, null)
{
    public IVideoRenderingState VideoRenderingState => renderingState;

    /// <summary>The share of the shown progress that the rendering fills.</summary>
    public float FillProgressBarForVideoCapturing => fillProgressBarForVideoCapturing;

    public string StartCaptureTitle => startCaptureTitle;

    public string RenderingVideoTitle => renderingVideoTitle;

    public Action OnCancelClicked => onCancelClicked;
}
