using System.Numerics;

namespace Engine.Tests.Animation;

public class AnimatorTests
{
    [Fact]
    public void A_frozen_state_keeps_its_pose_and_time()
    {
        using var test = new TestWorld();
        var (animator, bone) = Make(Turning("Idle"));
        animator.Speed = 0;

        animator.Play("Idle", 0, 2.25f);
        test.Step(10);

        Assert.Equal(2.25f, animator.GetCurrentState().NormalizedTime, 4);
        Assert.True(animator.GetCurrentState().IsName("Idle"));
        Assert.Equal(22.5f, bone.LocalEulerAngles.Y, 1);
    }

    [Fact]
    public void A_replaced_clip_plays_in_place_of_the_one_of_that_name()
    {
        using var test = new TestWorld();
        var (animator, bone) = Make(Turning("Idle"));
        animator.Overrides = new AnimatorOverrideController(animator.Controller!) { ["Idle"] = Turning("Dance", factor: -1) };

        animator.Play("Idle", 0, 0.5f);
        animator.Advance(0.000001f);

        Assert.Equal(-45, bone.LocalEulerAngles.Y - 360, 1);
    }

    [Fact]
    public void Walking_clips_carry_the_figure_over_the_loops_unless_someone_else_moves_it()
    {
        using var test = new TestWorld();
        var (animator, _) = Make(Turning("Walk", speed: 2));
        animator.Transform.EulerAngles = new Vector3(0, 90, 0);

        test.Step(45);
        Assert.Equal(3f, animator.Transform.Position.X, 2);

        var reported = Vector3.Zero;
        animator.RootMoved += (step, _) => reported += step;
        test.Step(15);
        Assert.Equal(3f, animator.Transform.Position.X, 2);
        Assert.Equal(1f, reported.X, 2);
    }

    [Fact]
    public void Figures_walk_round_a_circle_and_a_figure_half_as_large_round_half_of_it()
    {
        using var test = new TestWorld();
        var quarter = ClipFile.Read(ClipFile.Write(new AnimationClip
        {
            Name = "Walk", FrameCount = 30,
            RootPlaces = [.. Enumerable.Range(0, 31).Select(frame => CirclePlace(frame * 3))],
            RootTurns = [.. Enumerable.Range(0, 31).Select(frame => frame * 3f)]
        }));
        var (animator, _) = Make(quarter);
        animator.Transform.LocalScale = new Vector3(0.5f);

        test.Step(60);
        Assert.InRange(Vector3.Distance(new Vector3(2, 0, 0), animator.Transform.Position), 0, 0.02);
        Assert.Equal(180, animator.Transform.EulerAngles.Y, 1);

        test.Step(60);
        Assert.InRange(animator.Transform.Position.Length(), 0, 0.02);

        static Vector3 CirclePlace(float degrees) =>
            new(2 - 2 * MathF.Cos(float.DegreesToRadians(degrees)), 0, 2 * MathF.Sin(float.DegreesToRadians(degrees)));
    }

    [Fact]
    public void A_trigger_leads_to_the_next_state_and_is_used_up()
    {
        using var test = new TestWorld();
        var controller = new AnimatorController
        {
            States =
            [
                new AnimatorState { Name = "Idle", Clip = Turning("Idle"), Transitions = [new AnimatorTransition { To = "Wave", Trigger = "wave" }] },
                new AnimatorState { Name = "Wave", Clip = Turning("Wave"), Transitions = [new AnimatorTransition { To = "Idle" }] }
            ]
        };
        var (animator, _) = Make(Turning("Idle"));
        animator.Controller = controller;

        animator.SetTrigger("wave");
        test.Step(2);
        Assert.True(animator.GetCurrentState().IsName("Wave"));

        test.Step(40);
        Assert.True(animator.GetCurrentState().IsName("Idle"));
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        using var test = new TestWorld();
        var (animator, _) = Make(Turning("Idle"));
        test.Step(5);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) animator.Advance(0.01f);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>One second in which the bone turns by 90 degrees.</summary>
    private static AnimationClip Turning(string name, float factor = 1, float speed = 0) => new()
    {
        Name = name,
        FrameCount = 30,
        Bones = [new BoneTrack("Hips", [.. Enumerable.Range(0, 30).Select(frame => Rotations.FromEuler(0, frame * 3 * factor, 0))], [])],
        RootPlaces = speed == 0 ? [] : [.. Enumerable.Range(0, 31).Select(frame => new Vector3(0, 0, frame * speed / 30))]
    };

    private static (Animator Animator, Transform Bone) Make(AnimationClip clip)
    {
        var figure = new SceneObject("Figure");
        var bone = new SceneObject("Hips", figure.Transform);
        var animator = figure.AddComponent<Animator>();
        animator.Clip = clip;
        return (animator, bone.Transform);
    }
}
