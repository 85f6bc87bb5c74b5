/*
 * Checks which request for a flow wins when the user opens a page between two requests and the
 * flows are slow to prepare. SlowFlow holds each start back with a TaskCompletionSource kept in
 * the shared Starts, and its only state notes the number of the start that got through. The test
 * makes three requests, then completes the preparations from the oldest to the newest.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;

namespace Kavomi.Tests.Scenarios;

public sealed class ScenarioManagerTests
{
    [Fact]
    public void Who_has_opened_the_same_page_for_something_else_is_led_into_that_and_not_into_the_former_flow()
    {
        using var program = new OpenedProgram();
        program.Open(new NoConnectionPageArgs());
        var services = new Container(program.Pages.SceneObject.Scene.Container);
        var starts = new Starts();
        // SlowFlow takes Starts in its constructor, so both must be bound before the manager is
        // created and asked for the flow.
        services.BindInstance(starts);
        services.Bind<SlowFlow>();
        var flows = services.Create<ScenarioManager>();

        flows.ExecuteNicknameEditingScenario();
        program.Open(new NoConnectionPageArgs());
        flows.ExecuteNicknameEditingScenario();
        // The second request is still being prepared and no page was opened since, so this third
        // one must not add a preparation.
        flows.ExecuteNicknameEditingScenario();
        // The oldest is completed first, which gives the outdated flow every chance to open before
        // the current one. The copy keeps the loop valid should a flow add a preparation
        // meanwhile.
        foreach (var preparation in starts.Preparations.ToArray())
        {
            preparation.SetResult();
            program.Rest(0.1f);
        }

        // Two preparations for three requests, and only number 2 began: number 1 was overtaken by
        // the page opened after it.
        Assert.Equal((2, "2"), (starts.Preparations.Count, string.Join(' ', starts.Begun)));
    }

    private sealed class Starts
    {
        public List<TaskCompletionSource> Preparations { get; } = [];

        public List<int> Begun { get; } = [];
    }

    /// <summary>Its server is slow.</summary>
    private sealed class SlowFlow(Container container, Starts starts) : ScenarioBase<EditNameArgs, Steps>(container), IEditNameScenario
    {
        private int _number;

        protected override Task BeforeSetup()
        {
            starts.Preparations.Add(new TaskCompletionSource());
            // Counted after adding, so the first start is number 1.
            _number = starts.Preparations.Count;
            return starts.Preparations[^1].Task;
        }

        protected override Task<Steps> SetupContext() => Task.FromResult(new Steps());

        /// <summary>
        /// The entry leads straight to the exit state, so End running is the sign that the flow has
        /// begun.
        /// </summary>
        protected override ITransition SetupEntryTransition() => new EmptyTransition(ScenarioState.FeedExit);

        protected override Task<IScenarioState[]> SetupStates() =>
            Task.FromResult<IScenarioState[]>([new End(() => starts.Begun.Add(_number))]);
    }

    private sealed class End(Action run) : ExitStateBase
    {
        public override ScenarioState Type => ScenarioState.FeedExit;

        public override void Run() => run();
    }

    private sealed class Steps;
}
