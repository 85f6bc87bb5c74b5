using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// A loading overlay for work that tells no progress. After half a minute it admits that this takes long. What can be cancelled, can be
/// much earlier.
/// </summary>
public sealed class SimulatedPageLoadingPopup : BasePageLoadingPopup<SimulatedPageLoadingPopupConfiguration>
{
    private const float DEFAULT_TIMEOUT = 30f;
    private const float PATIENCE_SECONDS = 5f;

    [Expected] private ProgressSimulator _progressSimulator = null!;

    private Routine? _timeout;
    private Routine? _patience;

    protected override void OnFadeInAnimationStarted()
    {
        _progressSimulator.StartSimulation();
        _timeout = RoutineSource.Instance.ExecuteWithRealtimeDelay(DEFAULT_TIMEOUT, AdmitDelay);
        if (Config?.CancelActionRequested is not null)
            _patience = RoutineSource.Instance.ExecuteWithRealtimeDelay(PATIENCE_SECONDS, OfferWayOut);
    }

    protected override void CleanUp()
    {
        _progressSimulator.StopSimulation();
        _patience?.Stop();
        _timeout?.Stop();
    }

    private void AdmitDelay()
    {
        PopupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
        OfferWayOut();
    }

    private void OfferWayOut() => CancelButton.SceneObject.SetActive(true);
}
