using Modules.UserScenarios.Common;

namespace Modules.UserScenarios.Implementation.LevelCreation.Transitions;

/// <summary>A way in a level-creation flow with a fixed destination, whose work needs no waiting.</summary>
public abstract class LevelFlowTransition(ScenarioState to) : TransitionBase<ILevelCreationScenarioContext>
{
    public override ScenarioState To => to;

    protected sealed override Task UpdateContext()
    {
        Prepare();
        return Task.CompletedTask;
    }

    protected abstract void Prepare();
}
