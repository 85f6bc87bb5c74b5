/*
 * Tests the dependency container alone and as scenes use it. The first tests bind small private
 * classes and resolve them directly. The scene tests write XML into the TestWorld, whose objects
 * name the public installers and the Drinker component below; the installers bind services into
 * the scene's container, which then fills in what components and services ask for. Lifetime, order
 * and failure are checked by comparing instances, recorded calls and logged errors.
 */
using Engine.Documents;
using Engine.Injection;

namespace Engine.Tests.Injection;

public class ContainerTests
{
    /// <summary>
    /// Has to run before a scene is loaded, because the XML refers to classes of this assembly by
    /// name.
    /// </summary>
    static ContainerTests() => DocumentClasses.Register(typeof(ContainerTests).Assembly);

    [Fact]
    public void Services_are_shared_unless_transient_and_come_as_a_list_in_binding_order()
    {
        using var test = new TestWorld();
        var outer = new Container();
        outer.Bind<Tea>();
        var inner = new Container(outer);
        inner.Bind<Coffee>().Transient();

        // Bound as Tea alone, yet found by its interface too, and the inner container shares the
        // outer one's instance.
        Assert.Same(outer.Resolve<IDrink>(), inner.Resolve<Tea>());
        Assert.NotSame(inner.Resolve<Coffee>(), inner.Resolve<Coffee>());
        // Menu is not bound; Create makes it and fills the array, with the outer container's
        // services ahead of the inner one's.
        Assert.Equal([typeof(Tea), typeof(Coffee)], inner.Create<Menu>().Drinks.Select(drink => drink.GetType()));
    }

    [Fact]
    public void A_container_disposes_what_it_made_and_not_what_it_was_lent()
    {
        using var test = new TestWorld();
        var (container, lent) = (new Container(), new MemoryStream());
        container.BindInstance(lent).AsSelf();
        container.Bind<Stream, MemoryStream>().From(_ => new MemoryStream());
        // The stream has to be resolved before disposal, since the container can only dispose what
        // it has made.
        var made = container.Resolve<Stream>();

        container.Dispose();

        // A disposed MemoryStream can no longer be read, so CanRead tells which of the two was
        // disposed.
        Assert.Equal((true, false), (lent.CanRead, made.CanRead));
    }

    [Fact]
    public void A_circle_and_a_missing_service_are_named()
    {
        using var test = new TestWorld();
        var container = new Container();
        container.Bind<Hen>();
        container.Bind<Egg>();

        // Hen needs an Egg and Egg needs a Hen, so neither can be built first. The container must
        // report this instead of recursing without end.
        Assert.Contains("needs itself", Assert.Throws<ContainerException>(() => container.Resolve<Hen>()).Message);
        Assert.Contains("Menu", Assert.Throws<ContainerException>(() => container.Resolve<Menu>()).Message);
    }

    [Fact]
    public void Two_scenes_bind_the_same_type_and_each_object_gets_its_own()
    {
        using var test = new TestWorld();
        const string SCENE = "<scene name=\"{0}\"><object is=\"DrinkInstaller\" size=\"{1}\" /><object is=\"Drinker\" /></scene>";
        test.Write("app/scenes/a.xml", string.Format(SCENE, "A", 1));
        test.Write("app/scenes/b.xml", string.Format(SCENE, "B", 2));

        // Select is lazy: the scenes are loaded one after the other when the assertion below goes
        // through the sizes.
        var sizes = new[] { "a", "b" }.Select(name => test.World.Scenes.Load("app/scenes/" + name).Find<Drinker>()!.SizeAtCreation);

        Assert.Equal([1, 2], sizes);
    }

    [Fact]
    public void A_scene_whose_services_cannot_be_made_ends_its_load_and_can_be_loaded_anew()
    {
        using var test = new TestWorld();
        // No installer binds a Cup in this scene, so its Drinker cannot be supplied.
        test.Write("app/scenes/main.xml", "<scene name=\"Main\"><object is=\"Drinker\" /></scene>");

        var load = test.World.Scenes.LoadInBackground("app/scenes/main");
        while (load.Progress < 0.9f) test.Step();
        test.Step();

        Assert.True(load.Completion.IsFaulted);
        Assert.Empty(test.World.Scenes.All);
        // Failing again for the same reason shows that the first attempt did not block the path
        // for another load.
        Assert.Throws<ContainerException>(() => test.World.Scenes.Load("app/scenes/main"));
    }

    [Fact]
    public void Services_start_tick_and_end_by_their_numbers()
    {
        using var test = new TestWorld();
        test.Write("app/scenes/main.xml", "<scene><object is=\"TickInstaller\" /></scene>");
        var scene = test.World.Scenes.Load("app/scenes/main");
        // This is the same list instance that both services received, so it holds their calls in
        // the order they were made.
        var calls = scene.Container!.Resolve<List<string>>();

        test.Step(2);
        test.World.Scenes.Unload(scene);

        Assert.Equal(["start", "early", "late", "early", "late", "end"], calls);
    }

    [Fact]
    public void Signals_and_events_reach_everybody_though_one_listener_fails()
    {
        using var test = new TestWorld();
        var (signals, heard) = (new Container().Signals, new List<string>());
        signals.Declare<string>();
        // Subscribed ahead of the good listener, so its exception comes before the other has been
        // reached. The same holds for the event bus below.
        signals.Subscribe<string>(_ => throw new InvalidOperationException("broken view"));
        signals.Subscribe<string>(heard.Add);
        EventBus<string>.Subscribe(_ => throw new InvalidOperationException("broken view"));
        EventBus<string>.Subscribe(heard.Add);

        signals.Fire("signal");
        EventBus<string>.Post("event");

        Assert.Equal(["signal", "event"], heard);
        // One error for each failed listener, so the exceptions are logged and not lost.
        Assert.Equal(2, test.Errors.Count());
    }

    public interface IDrink;

    private sealed class Tea : IDrink;

    private sealed class Coffee : IDrink;

    private sealed class Menu(IDrink[] drinks)
    {
        public IDrink[] Drinks { get; } = drinks;
    }

    private sealed class Hen(Egg egg)
    {
        public Egg Egg { get; } = egg;
    }

    private sealed class Egg(Hen hen)
    {
        public Hen Hen { get; } = hen;
    }
}

public sealed class Cup(int size)
{
    public int Size { get; } = size;
}

public sealed class DrinkInstaller : Installer
{
    [Optional] public int Size { get; set; }

    /// <summary>
    /// The size is passed as an argument because no int is bound that the constructor of Cup could
    /// receive.
    /// </summary>
    public override void InstallBindings() => Container.Bind<Cup>().WithArguments(Size);
}

public sealed class Drinker : Component
{
    [Inject] private Cup _cup = null!;

    public int SizeAtCreation { get; private set; }

    /// <summary>
    /// Reads the injected field at once, so injection must come before OnCreated; otherwise _cup
    /// would still be null.
    /// </summary>
    protected override void OnCreated() => SizeAtCreation = _cup.Size;
}

public sealed class TickInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInstance(new List<string>()).AsSelf();
        Container.Bind<LateService>();
        Container.Bind<EarlyService>();
        // LateService is bound first and would lead by binding order; the lower number puts
        // EarlyService ahead of it.
        Container.SetOrder<EarlyService>(-1);
    }

    private sealed class EarlyService(List<string> calls) : IStartable, ITickable, IDisposable
    {
        public void Initialize() => calls.Add("start");

        public void Tick() => calls.Add("early");

        public void Dispose() => calls.Add("end");
    }

    private sealed class LateService(List<string> calls) : ITickable
    {
        public void Tick() => calls.Add("late");
    }
}
