/*
 * Tests the animator helpers on a figure with a standing and a walking state, in a world that
 * moves on by half a second per frame. The constructor builds the figure, its events listener and
 * its controller, and each test then plays "Walk" and steps the world or copies the state.
 */
using System.Numerics;
using Engine.Tests;
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class AnimatorHelpersTests : IDisposable
{
    private readonly TestWorld _world = new(secondsPerFrame: 0.5);
    private readonly AnimatorEventsListener _listener;
    private readonly Animator _animator;

    public AnimatorHelpersTests()
    {
        // One more place than there are frames, since the last one closes the clip: frame 30 lies
        // at 30 / 15 = 2 units.
        var walk = new AnimationClip
        {
            Name = "Walk", FrameCount = 30, IsLooping = true, RootPlaces = [.. Enumerable.Range(0, 31).Select(frame => new Vector3(0, 0, frame / 15f))]
        };
        _animator = new SceneObject("Figure").AddComponent<Animator>();
        _listener = _animator.GetOrAddBehaviour<AnimatorEventsListener>();
        _animator.Controller = new AnimatorController { States = [new AnimatorState { Name = "Stand" }, new AnimatorState { Name = "Walk", Clip = walk }] };
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_listener_takes_over_the_steps_of_the_figure_until_it_leaves()
    {
        var walked = Vector3.Zero;
        Action<Vector3, Quaternion> follow = (step, _) => walked += step;
        _animator.Play("Walk");

        _animator.AddListenerToOnAnimatorMove(follow);
        // Adding the same listener twice must count once: the sum below is 2, not 4, and a single
        // removal is enough to give the steps back to the figure.
        _animator.AddListenerToOnAnimatorMove(follow);
        _world.Step(3);
        Assert.Equal((2, 0), (MathF.Round(walked.Z, 3), MathF.Round(_animator.Transform.Position.Z, 3)));

        _animator.RemoveListenerFromOnAnimatorMove(follow);
        _world.Step(3);
        Assert.Equal((2, 2), (MathF.Round(walked.Z, 3), MathF.Round(_animator.Transform.Position.Z, 3)));
    }

    [Fact]
    public void Another_animator_goes_on_where_the_first_one_is()
    {
        _animator.Play("Walk", 0, 1.5f);
        // The twin gets no controller here, so what it knows of "Walk" has to come from
        // ApplyStateTo.
        var twin = new SceneObject("Twin").AddComponent<Animator>();

        _animator.ApplyStateTo(twin);

        Assert.Equal(_animator.GetCurrentState(), twin.GetCurrentState());
        Assert.True(twin.GetCurrentState().IsName("Walk"));
    }

    [Fact]
    public void A_state_tells_its_beginning_and_its_steps()
    {
        var heard = new List<string>();
        _listener.StateEntered += _ => heard.Add("entered");
        _listener.StateMoved += _ => heard.Add("moved");

        _animator.Play("Walk");
        _world.Step(2);

        Assert.Equal(["entered", "moved", "moved"], heard);
    }
}
