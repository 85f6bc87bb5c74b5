using Modules.UserScenarios.Common;

namespace UIManaging.Common;

/// <summary>Begins a flow that leads away. It takes no second tap until its page is shown again, or the flow could not begin.</summary>
public abstract class ScenarioButton : ButtonBase
{
    [Inject] protected IScenarioManager ScenarioManager { get; private set; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ScenarioManager.StartFailed += AllowTap;
        AllowTap();
    }

    protected override void OnDisabled()
    {
        ScenarioManager.StartFailed -= AllowTap;
        base.OnDisabled();
    }

    protected void AllowTap()
    {
        if (!IsDestroyed) Interactable = true;
    }
}
