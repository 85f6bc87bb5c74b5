using UIManaging.Common;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>A loading overlay for work that tells no progress. After half a minute it admits that this takes long.</summary>
public sealed class SimulatedPageLoadingPopup : BasePageLoadingPopup<SimulatedPageLoadingPopupConfiguration>
{
    private const float DEFAULT_TIMEOUT = 30f;

    [Expected] private ProgressSimulator _progressSimulator = null!;

    private Routine? _timeout;

    protected override void OnFadeInAnimationStarted()
    {
        _progressSimulator.StartSimulation();
        _timeout = RoutineSource.Instance.ExecuteWithRealtimeDelay(DEFAULT_TIMEOUT, OfferWayOut);
    }

    protected override void CleanUp()
    {
        _progressSimulator.StopSimulation();
        _timeout?.Stop();
    }

    private void OfferWayOut()
    {
        PopupManager.ShowPopup(new InformationPopupConfiguration { PopupType = PopupType.SlowConnection });
        CancelButton.SceneObject.SetActive(true);
    }
}
