using Engine;

namespace Modules.UserScenarios.Common;

/// <summary>Runs one flow at a time: each finished transition leads to the state it names.</summary>
public sealed class StateMachine
{
    private IScenario _scenario = null!;

    internal event Action<IScenarioState>? StateRun;

    public async void Run(IScenario scenario)
    {
        _scenario = scenario;
        await scenario.Setup();
        foreach (var transition in scenario.Transitions) transition.Finished += OnFinished;
        await scenario.Entry.Run();
    }

    private void OnFinished(ITransition transition)
    {
        var scenario = _scenario;
        if (Array.Find(scenario.States, state => state.Type == transition.To) is not { } next)
        {
            Log.Error($"The scenario {scenario.GetType().FullName} has missed state {transition.To}");
            return;
        }

        next.Run();
        StateRun?.Invoke(next);
        if (next.IsExitState) scenario.OnExit();
    }
}
