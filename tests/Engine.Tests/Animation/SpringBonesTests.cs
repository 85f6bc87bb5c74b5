/*
 * Checks that a chain of spring bones trails its moving head, settles, and starts from a sensible
 * pose. AddHair builds a head with two locks below it, the tests move the head or put a collider
 * in the way, and the position of the lower lock is compared after some steps of a TestWorld with
 * a fixed frame time.
 */
using System.Numerics;

namespace Engine.Tests.Animation;

public class SpringBonesTests
{
    [Fact]
    public void Hair_swings_after_the_head_and_comes_to_rest()
    {
        using var test = new TestWorld(1 / 60.0);
        var (head, _, tip) = AddHair();
        test.Step(2);

        for (var i = 0; i < 10; i++)
        {
            head.Position += new Vector3(0.05f, 0, 0);
            test.Step();
        }

        // The head has moved 0.5 in ten frames, and the tip must trail it by more than 0.02. The
        // 300 steps after that are five seconds in which to settle.
        Assert.True(tip.Position.X < head.Position.X - 0.02f);
        test.Step(300);
        Assert.Equal(head.Position.X, tip.Position.X, 2);
    }

    [Fact]
    public void Hair_that_was_put_to_rest_elsewhere_hangs_still()
    {
        using var test = new TestWorld(1 / 60.0);
        var (head, hair, tip) = AddHair();
        test.Step(2);

        head.Position = new Vector3(5, 0, 0);
        // Resetting after the jump makes the new place the rest pose; otherwise the hair would
        // swing across a distance of 5.
        hair.ResetPose();
        test.Step();

        Assert.Equal(head.Position.X, tip.Position.X, 3);
    }

    [Fact]
    public void Hair_does_not_stay_behind_in_frames_that_are_too_short_for_a_step()
    {
        using var test = new TestWorld(1 / 240.0);
        var (head, _, tip) = AddHair();

        head.Position = new Vector3(0.1f, 0, 0);
        test.Step();

        Assert.Equal(head.Position.X, tip.Position.X, 3);
    }

    [Fact]
    public void From_the_first_frame_on_hair_hangs_beside_what_is_in_its_way()
    {
        using var test = new TestWorld(1 / 60.0);
        var (_, hair, tip) = AddHair();
        // The collider sits 0.01 beside the tip's rest place at (0, -0.2, 0), so hair hanging
        // straight down would be inside its radius of 0.05.
        var arm = new SceneObject("Arm") { Transform = { Position = new Vector3(0.01f, -0.2f, 0) } }.AddComponent<SpringCollider>();
        (arm.Radius, hair.Colliders) = (0.05f, [arm]);

        hair.ResetPose();
        test.Step();

        Assert.True(Vector3.Distance(tip.Position, arm.Transform.Position) > 0.045f);
    }

    private static (Transform Head, SpringBones Hair, Transform Tip) AddHair()
    {
        var head = new SceneObject("Head");
        var root = new SceneObject("HairRoot", head.Transform);
        var lock1 = new SceneObject("Lock1", root.Transform) { Transform = { LocalPosition = new Vector3(0, -0.1f, 0) } };
        var lock2 = new SceneObject("Lock2", lock1.Transform) { Transform = { LocalPosition = new Vector3(0, -0.1f, 0) } };
        var spring = head.AddComponent<SpringBones>();
        (spring.Root, spring.EndOffset, spring.Stiffness) = (root, new Vector3(0, -0.1f, 0), 0.1f);
        // Root and offset have to be set before the chain is computed from them.
        spring.Recompute();
        return (head.Transform, spring, lock2.Transform);
    }
}
