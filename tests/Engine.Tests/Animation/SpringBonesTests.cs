using System.Numerics;

namespace Engine.Tests.Animation;

public class SpringBonesTests
{
    [Fact]
    public void Hair_swings_after_the_head_and_comes_to_rest()
    {
        using var test = new TestWorld(1 / 60.0);
        var head = new SceneObject("Head");
        var root = new SceneObject("HairRoot", head.Transform);
        var lock1 = new SceneObject("Lock1", root.Transform) { Transform = { LocalPosition = new Vector3(0, -0.1f, 0) } };
        var lock2 = new SceneObject("Lock2", lock1.Transform) { Transform = { LocalPosition = new Vector3(0, -0.1f, 0) } };
        var spring = head.AddComponent<SpringBones>();
        (spring.Root, spring.EndOffset, spring.Stiffness) = (root, new Vector3(0, -0.1f, 0), 0.1f);
        spring.Recompute();
        test.Step(2);

        for (var i = 0; i < 10; i++)
        {
            head.Transform.Position += new Vector3(0.05f, 0, 0);
            test.Step();
        }

        Assert.True(lock2.Transform.Position.X < head.Transform.Position.X - 0.02f);
        test.Step(300);
        Assert.Equal(head.Transform.Position.X, lock2.Transform.Position.X, 2);
    }
}
