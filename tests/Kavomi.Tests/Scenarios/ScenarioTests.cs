using Engine;
using Engine.Injection;
using Modules.UserScenarios.Common;
using Navigation.Args;

namespace Kavomi.Tests.Scenarios;

public sealed class ScenarioTests : IDisposable
{
    private readonly AppWorld _app = AppWorld.WithDocuments();
    private readonly StateMachine _machine = new();
    private readonly List<string> _seen = [];
    private readonly Container _container = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_flow_runs_from_its_entry_to_its_exit_and_can_begin_anew()
    {
        var walk = new Walk(_container, _seen, ScenarioState.LevelEditor);

        _machine.Run(walk);
        _machine.Run(walk);

        string[] once = ["LevelEditor 1", "Publish 2", "FeedExit 3", "over"];
        Assert.Equal([.. once, .. once], _seen);
    }

    [Fact]
    public void A_way_that_leads_nowhere_is_reported()
    {
        _machine.Run(new Walk(_container, _seen, ScenarioState.VotingDone));

        Assert.Empty(_seen);
        Assert.Contains(_app.Logged, entry => entry.Text.Contains("has missed state VotingDone"));
    }

    private sealed class Steps : IExitContext
    {
        public PageId OpenedFromPage { get; set; }

        public int Count { get; set; }
    }

    private sealed class Args : ScenarioArgsBase;

    private sealed class Walk(Container container, List<string> seen, ScenarioState start) : ScenarioBase<Steps>(container)
    {
        public override void OnExit() => seen.Add("over");

        protected override Task<Steps> SetupContext() => Task.FromResult(new Steps());

        protected override ITransition SetupEntryTransition() => new Begin(start);

        protected override Task<IScenarioState[]> SetupStates()
        {
            var exit = new Station(ScenarioState.FeedExit, seen, []);
            var second = new Station(ScenarioState.Publish, seen, [new EmptyTransition(exit)]);
            var first = new Station(ScenarioState.LevelEditor, seen, [new EmptyTransition(second)]);
            return Task.FromResult<IScenarioState[]>([first, second, exit]);
        }
    }

    private sealed class Begin(ScenarioState to) : EntryTransitionBase<Steps>(new Args())
    {
        public override ScenarioState To => to;
    }

    private sealed class Station(ScenarioState type, List<string> seen, ITransition[] ways) : StateBase<Steps>
    {
        public override ScenarioState Type => type;

        public override bool IsExitState => ways.Length == 0;

        public override ITransition[] Transitions => ways;

        public override void Run()
        {
            seen.Add($"{type} {++Context.Count}");
            foreach (var way in ways) _ = way.Run();
        }
    }
}
