using Navigation.Args;

namespace Modules.UserScenarios.Common;

/// <summary>A flow that leads the user over several pages.</summary>
public interface IScenario
{
    ITransition Entry { get; }

    IScenarioState[] States { get; }

    ITransition[] Transitions { get; }

    Task Setup();

    void OnExit();
}

public interface IScenario<in T> : IScenario where T : IScenarioArgs
{
    void SetArgs(T args);
}

public interface IScenarioArgs
{
    PageId ExecutedFrom { get; }
}

/// <summary>One station of a flow: opens a page and leads its answers to the transitions.</summary>
public interface IScenarioState
{
    ScenarioState Type { get; }

    bool IsExitState { get; }

    ITransition[] Transitions { get; }

    void Run();
}

/// <summary>The way to another station.</summary>
public interface ITransition
{
    event Action<ITransition> Finished;

    ScenarioState To { get; }

    Task Run();

    /// <summary>Does the work without announcing the end, for a transition that does so itself.</summary>
    Task RunSilently();
}

/// <summary>Gets the data that all stations of a flow share.</summary>
public interface IContextDependant<in TContext>
{
    void SetContext(TContext context);
}

/// <summary>Remembers where a flow began.</summary>
public interface IExitContext
{
    PageId OpenedFromPage { get; set; }
}

/// <summary>Marks states and transitions that the container makes when a flow asks for them.</summary>
public interface IResolvable;

/// <summary>What a flow is started with.</summary>
public abstract class ScenarioArgsBase : IScenarioArgs
{
    public PageId ExecutedFrom { get; internal set; }
}
