using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// A loading overlay for work that tells no progress. It can be cancelled after some seconds, and after half a minute it admits that
/// this takes long.
/// </summary>
public sealed class SimulatedPageLoadingPopup : BasePageLoadingPopup<SimulatedPageLoadingPopupConfiguration>
{
    private const float DEFAULT_TIMEOUT = 30f;

    [Expected] private ProgressSimulator _progressSimulator = null!;

    private Routine? _timeout;
    private Routine? _patience;

    protected override void OnFadeInAnimationStarted()
    {
        _progressSimulator.StartSimulation();
        _timeout = RoutineSource.Instance.ExecuteWithRealtimeDelay(DEFAULT_TIMEOUT, AdmitDelay);
        _patience = RoutineSource.Instance.ExecuteWithRealtimeDelay(
            WayOut.PATIENCE_SECONDS, () => CancelButton.SceneObject.SetActive(true));
    }

    protected override void CleanUp()
    {
        _progressSimulator.StopSimulation();
        _patience?.Stop();
        _timeout?.Stop();
    }

    private void AdmitDelay() =>
        PopupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
}
