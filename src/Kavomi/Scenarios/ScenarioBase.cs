/*
 * Prepares a flow so that the state machine can run it: Setup makes the context, the entry and the
 * states in that order, then hands the one context to the stations and transitions that ask for
 * it. The arguments must be set before Setup, since the derived steps may read them.
 * StatesSetupBase helps a flow to build its states once.
 */
namespace Modules.UserScenarios.Common;

/// <summary>Builds a flow anew for each run: its data, its stations and the ways between them.</summary>
public abstract class ScenarioBase<TContext>(Container container) : IScenario where TContext : class
{
    public ITransition Entry { get; private set; } = null!;

    public IScenarioState[] States { get; private set; } = [];

    /// <summary>
    /// Reads States and Entry, so it is complete only after Setup. Distinct counts a transition
    /// shared by several states once; otherwise the state machine would subscribe to it twice and
    /// handle one finish two times.
    /// </summary>
    public ITransition[] Transitions => [.. States.SelectMany(state => state.Transitions).Distinct(), Entry];

    protected TContext Context { get; private set; } = null!;

    public async Task Setup()
    {
        await BeforeSetup();
        Context = await SetupContext();
        Entry = SetupEntryTransition();
        States = await SetupStates();
        foreach (var station in States.Concat<object>(Transitions)) HandOverContext(station);
    }

    public virtual void OnExit() { }

    protected virtual Task BeforeSetup() => Task.CompletedTask;

    protected abstract Task<TContext> SetupContext();

    protected abstract ITransition SetupEntryTransition();

    protected abstract Task<IScenarioState[]> SetupStates();

    protected T Resolve<T>() where T : class => container.Resolve<T>();

    private void HandOverContext(object station)
    {
        // Stations are known only as objects here, so the context type that they ask for is found
        // by reflection. A base type or interface of the flow's context also passes the check
        // below.
        var needed = Array.Find(station.GetType().GetInterfaces(), type =>
            type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IContextDependant<>));
        if (needed is null) return;
        if (!needed.GetGenericArguments()[0].IsInstanceOfType(Context))
            throw new InvalidOperationException($"Can't resolve context for {station.GetType().Name}");

        needed.GetMethod(nameof(IContextDependant<TContext>.SetContext))!.Invoke(station, [Context]);
    }
}

public abstract class ScenarioBase<TScenarioArgs, TContext>(Container container)
    : ScenarioBase<TContext>(container), IScenario<TScenarioArgs>
    where TScenarioArgs : IScenarioArgs
    where TContext : class
{
    protected TScenarioArgs InitialArgs { get; private set; } = default!;

    public void SetArgs(TScenarioArgs args) => InitialArgs = args;
}

/// <summary>Wires the stations of one flow.</summary>
public abstract class StatesSetupBase(Container container)
{
    private IScenarioState[]? _states;

    /// <summary>
    /// Built on first reading and then kept, so later readers get the same instances.
    /// </summary>
    public IScenarioState[] States => _states ??= SetupStates();

    protected abstract IScenarioState[] SetupStates();

    protected T Resolve<T>() where T : class => container.Resolve<T>();
}
