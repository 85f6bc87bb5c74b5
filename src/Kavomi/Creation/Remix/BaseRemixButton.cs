using Modules.Amplitude;
using Modules.UserScenarios.Common;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Begins a remix. It takes no second tap until its page is shown again, or the flow could not begin.</summary>
public abstract class BaseRemixButton : BaseContextDataButton<FeedVideoModel>
{
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public event Action? ButtonClicked;

    [Inject] protected RemixLevelSetup RemixSetup { get; private set; } = null!;

    protected override void OnInitialized()
    {
        _button.ForgetWork();
        AllowTap();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _scenarioManager.StartFailed += AllowTap;
        AllowTap();
    }

    protected override void OnDisabled()
    {
        _scenarioManager.StartFailed -= AllowTap;
        base.OnDisabled();
    }

    protected void AllowTap()
    {
        if (!IsDestroyed) _button.Interactable = true;
    }

    /// <summary>The user leaves for the remix now.</summary>
    protected void AnnounceStart(string analyticsEvent)
    {
        _amplitudeManager.LogEvent(analyticsEvent);
        _button.Interactable = false;
        ButtonClicked?.Invoke();
    }
}
