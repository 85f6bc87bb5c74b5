/*
 * Gives the stations of a flow their common ground: StateBase keeps the context that Setup hands
 * over before Run is called, and the exit variants end the flow.
 */
namespace Modules.UserScenarios.Common;

public abstract class StateBase<TContext> : IScenarioState, IContextDependant<TContext>
{
    public abstract ScenarioState Type { get; }

    public virtual bool IsExitState => false;

    public abstract ITransition[] Transitions { get; }

    protected TContext Context { get; private set; } = default!;

    public void SetContext(TContext context) => Context = context;

    public abstract void Run();
}

/// <summary>The last station of a flow.</summary>
public abstract class ExitStateBase : IScenarioState
{
    public abstract ScenarioState Type { get; }

    public bool IsExitState => true;

    public ITransition[] Transitions => [];

    public abstract void Run();
}

/// <summary>
/// For an exit that needs the flow's context. After its Run, the state machine calls the scenario's
/// OnExit.
/// </summary>
public abstract class ExitStateBase<TContext> : StateBase<TContext>
{
    public override bool IsExitState => true;

    public override ITransition[] Transitions => [];
}
