using Modules.Amplitude;
using Modules.UserScenarios.Common;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Begins a remix at once, for a user who has come to choose a video for it.</summary>
public sealed class UseForRemixButton : BaseContextDataButton<FeedVideoModel>
{
    [Inject] private RemixLevelSetup _remixSetup = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public event Action? ButtonClicked;

    protected override void OnInitialized() => AllowTap();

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

    protected override void OnUIInteracted()
    {
        if (ContextData?.Video is not { } video) return;

        _amplitudeManager.LogEvent("click_use_this_template");
        _button.Interactable = false;
        ButtonClicked?.Invoke();
        _remixSetup.Setup(video, AllowTap);
    }

    private void AllowTap()
    {
        if (!IsDestroyed) _button.Interactable = true;
    }
}
