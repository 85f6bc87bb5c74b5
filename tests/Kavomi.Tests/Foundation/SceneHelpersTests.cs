/*
 * Covers the helpers around scene objects: listeners for destruction, activation and change of
 * scene, switching of components, app events, the frame clock and setting a single coordinate.
 * Most tests let their callbacks write into _calls and compare the list afterwards, which checks
 * number and order at once. Time passes only through _world.Step, a quarter of a second per frame,
 * so the clock's readings are exact.
 */
using System.Numerics;
using Common.ApplicationCore;
using Common.TimeManaging;
using Engine.Tests;
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class SceneHelpersTests : IDisposable
{
    private readonly TestWorld _world = new(secondsPerFrame: 0.25);
    private readonly List<string> _calls = [];

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Destroy_listeners_are_called_once_each_from_last_to_first()
    {
        var sceneObject = new SceneObject("Target");
        Action a = () => _calls.Add("a"), b = () => _calls.Add("b"), c = () => _calls.Add("c");
        // The second "a" is ignored and keeps its first place. Without "b" the list is a, c, which
        // is called backwards as c, a.
        foreach (var listener in new[] { a, b, c, a }) sceneObject.AddListenerToDestroyEvent(listener);
        sceneObject.RemoveListenerFromDestroyEvent(b);

        sceneObject.DestroyNow();

        Assert.Equal(["c", "a"], _calls);
    }

    [Fact]
    public void Listening_begins_with_the_next_activation()
    {
        var sceneObject = new SceneObject("Target");
        // The object is active already, and adding the listener does not make up for that
        // activation.
        sceneObject.AddListenerToEnabledEvent(() => _calls.Add("enabled"));
        Assert.Empty(_calls);

        sceneObject.SetActive(false);
        sceneObject.SetActive(true);

        Assert.Equal(["enabled"], _calls);
    }

    [Fact]
    public void An_object_reports_its_move_to_another_scene()
    {
        var moving = new SceneObject("Moving");
        moving.AddListenerToOnSceneObjectMovedToAnotherScene(scene => _calls.Add(scene.Name));
        // "Stage" is created after the active scene was switched, so it lies in "Studio", while
        // "Moving" still belongs to the earlier scene.
        _world.World.Scenes.Active = _world.World.Scenes.Create("Studio");
        var stage = new SceneObject("Stage");

        moving.SetParent(stage.Transform);
        // This parent is in "Studio" too, so the second move changes no scene and is not reported.
        moving.SetParent(new SceneObject("Corner", stage.Transform).Transform);

        Assert.Equal(["Studio"], _calls);
    }

    [Fact]
    public void Removing_a_listener_that_never_was_is_only_noted()
    {
        var sceneObject = new SceneObject("Lonely");

        // Removing must not add the events component as a side effect; it leaves a warning and
        // nothing else.
        sceneObject.RemoveListenerFromDestroyEvent(() => { });

        Assert.Contains(_world.Logged, entry => entry is { Kind: LogKind.Warning, Text: "No listeners added to Lonely" });
        Assert.Null(sceneObject.GetComponent<SceneObjectEventsListener>());
    }

    [Fact]
    public void A_destroyed_component_can_be_switched_without_harm()
    {
        var component = new SceneObject("Gone").AddComponent<AppEventsSource>();
        component.SceneObject.DestroyNow();

        // Switching a destroyed component gives one warning instead of an exception.
        component.SetActive(true);

        Assert.True(component.IsDestroyed());
        Assert.Single(_world.Logged, entry => entry.Kind == LogKind.Warning);
    }

    [Fact]
    public void App_events_reach_services()
    {
        var source = new SceneObject("Events").AddComponent<AppEventsSource>();
        source.ApplicationFocused += hasFocus => _calls.Add($"focus {hasFocus}");
        source.ApplicationQuit += () => _calls.Add("quit");

        // The first frame reports the focus the app starts with, hence "focus True" before
        // anything has changed.
        _world.Step();
        _world.World.SetFocus(false);
        // Disposing of the world is what the component sees as the end of the app.
        _world.World.Dispose();

        Assert.Equal(["focus True", "focus False", "quit"], _calls);
    }

    [Fact]
    public void The_frame_clock_runs_between_start_and_stop()
    {
        var clock = new EngineTimeBasedTimeSource();
        // The clock moves only when ticked, so it has to be added to the frame loop.
        _world.World.Frame.Add(FramePhase.Tick, clock.Tick);

        _world.Step();
        Assert.Equal(0, clock.ElapsedMs);

        // It starts at 2 s and gets two frames of 0.25 s, which makes 2500 ms; the frames before
        // Start and after Stop do not count.
        clock.Start(2);
        _world.Step(2);
        clock.Stop();
        _world.Step();

        Assert.Equal(2500, clock.ElapsedMs);
    }

    [Fact]
    public void One_coordinate_changes_alone()
    {
        var transform = new SceneObject("Target").Transform;
        transform.Position = new Vector3(1, 2, 3);

        transform.SetPositionY(5);

        Assert.Equal(new Vector3(1, 5, 3), transform.Position);
    }
}
