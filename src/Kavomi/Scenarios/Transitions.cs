/*
 * Carries a flow from one station to the next. Run does the work through RunSilently and then
 * raises Finished, on which the state machine looks up the state named by To. Transitions with a
 * context first update it and then do their own work, so To may depend on what the update found.
 */
namespace Modules.UserScenarios.Common;

public abstract class TransitionBase : ITransition
{
    public event Action<ITransition>? Finished;

    public abstract ScenarioState To { get; }

    public async Task Run()
    {
        // If the work throws, Finished is not raised and the flow stays at its present state.
        await RunSilently();
        Finished?.Invoke(this);
    }

    public abstract Task RunSilently();
}

/// <summary>Brings the flow's data up to date, then does its work.</summary>
public abstract class TransitionBase<TContext> : TransitionBase, IContextDependant<TContext>
{
    protected TContext Context { get; private set; } = default!;

    public virtual void SetContext(TContext context) => Context = context;

    public sealed override async Task RunSilently()
    {
        await UpdateContext();
        await OnRunning();
    }

    protected abstract Task UpdateContext();

    protected virtual Task OnRunning() => Task.CompletedTask;
}

/// <summary>Chooses one of several ways when it runs.</summary>
public abstract class SwitchTransitionBase<TContext>(ITransition[] subTransitions) : TransitionBase<TContext>
{
    public override ScenarioState To => Destination;

    protected ScenarioState Destination { get; set; }

    public override void SetContext(TContext context)
    {
        base.SetContext(context);
        // The scenario hands its context to the switch alone, so the switch must pass it on.
        foreach (var transition in subTransitions.OfType<IContextDependant<TContext>>()) transition.SetContext(context);
    }

    /// <summary>
    /// Destination must be set by now, usually in UpdateContext; First throws if no way leads
    /// there. The chosen way runs silently, so the switch alone announces the end.
    /// </summary>
    protected override Task OnRunning() => subTransitions.First(transition => transition.To == Destination).RunSilently();
}

/// <summary>Leads from the flow's arguments to its first station.</summary>
public abstract class EntryTransitionBase<TContext>(ScenarioArgsBase scenarioArgs)
    : TransitionBase<TContext> where TContext : class, IExitContext
{
    protected override Task UpdateContext()
    {
        // Read when the entry runs, after the manager has filled in the page.
        Context.OpenedFromPage = scenarioArgs.ExecutedFrom;
        return Task.CompletedTask;
    }
}

/// <summary>Leads on, with at most a small task on the way.</summary>
public sealed class EmptyTransition(ScenarioState to) : TransitionBase
{
    private Func<Task>? _onRunning;

    public EmptyTransition(IScenarioState to) : this(to.Type) { }

    public override ScenarioState To { get; } = to;

    public void SetOnRunningBehaviour(Func<Task> onRunning) => _onRunning = onRunning;

    /// <summary>
    /// Without a task set, it is finished at once.
    /// </summary>
    public override Task RunSilently() => _onRunning?.Invoke() ?? Task.CompletedTask;
}
