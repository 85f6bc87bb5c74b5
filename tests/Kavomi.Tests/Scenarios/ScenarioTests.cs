/*
 * Drives a StateMachine with small flows that record what happens to them. Walk passes through its
 * stations by itself and writes each into _seen, while Pair halts at its first state until the
 * test runs Way to leave it or Entry to come back. The second argument of the machine's Run tells
 * whether the flow is still wanted once it is ready. Preparations that are left open, and scenes
 * that are still loading, put a request into the moment that a test is about.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;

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

        Run(walk);
        Run(walk);

        // The numbers come from the Count that the stations share through their context. That the
        // second run starts at 1 again shows that each run gets a new context, although the Walk
        // is the same object.
        string[] once = ["LevelEditor 1", "Publish 2", "FeedExit 3", "over"];
        Assert.Equal([.. once, .. once], _seen);
    }

    [Fact]
    public void A_flow_that_nobody_wants_any_more_when_it_is_ready_cleans_up()
    {
        // The flow is ready at once but the callback refuses it: no station may run, yet OnExit
        // must, which adds "over".
        _machine.Run(new Walk(_container, _seen, ScenarioState.LevelEditor), () => false);

        Assert.Equal(["over"], _seen);
    }

    [Fact]
    public void A_way_that_leads_nowhere_is_reported()
    {
        // Walk has states for LevelEditor, Publish and FeedExit only, so an entry to VotingDone
        // finds no target.
        Run(new Walk(_container, _seen, ScenarioState.VotingDone));

        Assert.Empty(_seen);
        Assert.Contains(_app.Logged, entry => entry.Text.Contains("has missed state VotingDone"));
    }

    [Fact]
    public async Task Late_steps_of_an_older_flow_lead_nowhere_while_a_newer_one_is_under_way()
    {
        var (older, newer) = (new Pair(_container), new Pair(_container));
        Run(older);
        Run(newer);

        // The newer flow has begun and waits at its first state, so this step of the older one
        // must be ignored.
        await older.First.Way.Run();
        Assert.False(older.Exit.HasRun);

        await newer.First.Way.Run();
        // The same step works now, because the newer flow has reached its exit and no longer
        // stands in the way.
        await older.First.Way.Run();
        Assert.True(newer.Exit.HasRun && older.Exit.HasRun);
    }

    [Fact]
    public async Task A_flow_that_the_user_has_left_takes_no_further_step()
    {
        var (left, gone) = (new Pair(_container), new Pair(_container));

        Run(left);
        await left.First.Way.Run();
        // The flow has ended at its exit, so going through its entry again must not run First a
        // second time: Runs stays 1.
        await left.Entry.Run();
        // This flow is refused when it is ready, so its first state stays at 0 runs.
        _machine.Run(gone, () => false);

        Assert.Equal((1, 0), (left.First.Runs, gone.First.Runs));
    }

    [Fact]
    public void A_flow_that_is_asked_for_while_a_page_is_on_its_way_takes_nothing_over()
    {
        var (running, refused) = (new Pair(_container), new Pair(_container));
        Run(running);

        // Nothing steps the program after this call, so the load is still under way when the next
        // flow is asked for.
        World.Current.Get<PageSceneLoader>().LoadSceneIfNeeded("app/scenes/rating", () => { }, loadAsync: true, () => false);
        Run(refused);
        // The refused request must not have displaced the running flow, or this step would lead
        // nowhere and Exit would not run.
        running.First.Way.Run();

        Assert.Equal((0, true), (refused.First.Runs, running.Exit.HasRun));
    }

    [Fact]
    public async Task Who_asks_to_leave_while_a_page_is_on_its_way_can_go_on_there()
    {
        var (flow, pages) = (new Pair(_container), World.Current.Get<PageSceneLoader>());
        Run(flow);

        pages.LoadSceneIfNeeded("app/scenes/nowhere", () => { }, loadAsync: true, () => false);
        // Asked for during the load, this step must not end the flow. Had it reached Exit, the
        // entry below would be ignored and First would have run once instead of twice.
        await flow.First.Way.Run();
        // The entry is tried only after the load has ended, since a step taken during it has no
        // effect.
        _app.StepUntil(() => !pages.IsLoading);
        await flow.Entry.Run();

        Assert.Equal(2, flow.First.Runs);
    }

    [Fact]
    public void A_flow_that_is_asked_for_twice_in_haste_begins_once()
    {
        var preparation = new TaskCompletionSource();
        var flow = new Pair(_container) { Preparation = preparation.Task };

        Run(flow);
        // The first request still waits for its preparation, so this one must not queue a second
        // start of the same flow.
        Run(flow);
        preparation.SetResult();
        // What follows the preparation gets a step of the program to run in before the result is
        // checked.
        _app.Step();

        Assert.Equal(1, flow.First.Runs);
    }

    [Fact]
    public void A_flow_that_cannot_begin_is_reported()
    {
        var failures = 0;
        _machine.StartFailed += () => failures++;

        // The preparation has failed before the flow starts. The failure must not escape from Run
        // but show up both in StartFailed and in the log.
        Run(new Pair(_container) { Preparation = Task.FromException(new IOException("no such level")) });

        Assert.Equal(1, failures);
        Assert.Contains(_app.Logged, entry => entry.Text.Contains("no such level"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_flow_that_was_asked_for_before_a_logout_neither_opens_nor_is_missed(bool isReady)
    {
        var (preparation, failures) = (new TaskCompletionSource(), 0);
        _machine.StartFailed += () => failures++;
        var flow = new Pair(_container) { Preparation = preparation.Task };
        Run(flow);

        ((IUserDataOwner)_machine).ClearUserData();
        Assert.False(_machine.IsStarting(flow)); // the next user may want the same
        // Both endings of the outdated preparation are tried: success must not open the flow, and
        // failure must not raise StartFailed.
        if (isReady) preparation.SetResult();
        else preparation.SetException(new IOException("cancelled"));
        _app.Step();

        // Unlike a flow that is refused when ready, one dropped by a logout does not get its
        // OnExit called.
        Assert.Equal((0, 0, false), (flow.First.Runs, failures, flow.HasCleanedUp)); // he may be in it already
    }

    [Fact]
    public async Task The_user_can_go_on_when_the_next_page_cannot_be_opened()
    {
        var (running, broken) = (new Pair(_container), new Pair(_container));
        Run(running);
        // Both states throw when they run: the first state of the new flow, and the exit of the
        // one the user is in.
        broken.First.IsBroken = running.Exit.IsBroken = true;

        Run(broken);
        // The exception reaches whoever runs the step. The flow must not count as ended by it,
        // because the same step has to work once the exit is mended.
        await Assert.ThrowsAsync<IOException>(running.First.Way.Run);
        running.Exit.IsBroken = false;
        await running.First.Way.Run();

        Assert.True(running.Exit.HasRun);
    }

    [Fact]
    public async Task A_flow_goes_on_when_the_one_that_it_leads_into_cannot_begin()
    {
        var preparation = new TaskCompletionSource();
        var (editor, message) = (new Pair(_container), new Pair(_container) { Preparation = preparation.Task });
        // Reaching the exit asks for the next flow, whose preparation stays open, so the editor is
        // left but nothing has replaced it yet.
        editor.Exit.Then = () => Run(message);
        Run(editor);
        await editor.First.Way.Run();

        preparation.SetException(new IOException("no such level"));
        _app.Step();
        // Without this the second pass would ask for the failed flow again. HasRun is reset for a
        // similar reason: the final check must see the second pass and not the first.
        editor.Exit.Then = null;
        editor.Exit.HasRun = false;
        await editor.First.Way.Run();

        Assert.True(editor.Exit.HasRun);
    }

    /// <summary>
    /// Runs a flow that stays wanted however long it takes to get ready.
    /// </summary>
    private void Run(IScenario flow) => _machine.Run(flow, () => true);

    /// <summary>A flow of two stations, whose ways the test walks itself.</summary>
    private sealed class Pair(Container container) : ScenarioBase<Steps>(container)
    {
        public Waiting First { get; } = new();

        public End Exit { get; } = new();

        /// <summary>
        /// Finished by default, so a flow begins without waiting. Tests that need a slow or failing
        /// start set their own task.
        /// </summary>
        public Task Preparation { get; init; } = Task.CompletedTask;

        public bool HasCleanedUp { get; private set; }

        public override void OnExit() => HasCleanedUp = true;

        protected override Task BeforeSetup() => Preparation;

        protected override Task<Steps> SetupContext() => Task.FromResult(new Steps());

        protected override ITransition SetupEntryTransition() => new Begin(ScenarioState.LevelEditor);

        /// <summary>
        /// The same two state objects are handed out on each start, so Runs and HasRun carry over
        /// from one start to the next.
        /// </summary>
        protected override Task<IScenarioState[]> SetupStates() => Task.FromResult<IScenarioState[]>([First, Exit]);
    }

    private sealed class Waiting : StateBase<Steps>
    {
        public int Runs { get; private set; }

        public bool IsBroken { get; set; }

        public ITransition Way { get; } = new EmptyTransition(ScenarioState.FeedExit);

        public override ScenarioState Type => ScenarioState.LevelEditor;

        public override ITransition[] Transitions => [Way];

        /// <summary>
        /// The throw comes before the addition is stored, so a broken run is not counted.
        /// </summary>
        public override void Run() => Runs += IsBroken ? throw new IOException("no such page") : 1;
    }

    private sealed class End : ExitStateBase
    {
        public bool HasRun { get; set; }

        public bool IsBroken { get; set; }

        public Action? Then { get; set; }

        public override ScenarioState Type => ScenarioState.FeedExit;

        public override void Run()
        {
            // When it throws, HasRun keeps its former value and Then is not called.
            HasRun = IsBroken ? throw new IOException("no such page") : true;
            Then?.Invoke();
        }
    }

    private sealed class Steps : IExitContext
    {
        public PageId OpenedFromPage { get; set; }

        /// <summary>
        /// Counts the stations passed in one run of Walk.
        /// </summary>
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
            // Built from the end backwards, because each transition needs the station it leads to.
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

        /// <summary>
        /// A station without ways out is where the flow ends.
        /// </summary>
        public override bool IsExitState => ways.Length == 0;

        public override ITransition[] Transitions => ways;

        public override void Run()
        {
            // Count is raised before it is written, so the first station reads "LevelEditor 1".
            seen.Add($"{type} {++Context.Count}");
            // The next station runs inside this call, which is how a single start carries Walk to
            // its end. The tasks are not awaited, as Run returns nothing.
            foreach (var way in ways) _ = way.Run();
        }
    }
}
