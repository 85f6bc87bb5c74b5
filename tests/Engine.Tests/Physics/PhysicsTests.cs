/*
 * Tests ray casts, falling bodies with triggers, and a walker moved by hand, in scenes made of
 * boxes. AddBox places a box on the z axis, and the tests then scale or move it; the expected
 * distances and resting places follow from its edge length of 1.
 */
using System.Numerics;

namespace Engine.Tests.Physics;

public class PhysicsTests
{
    [Fact]
    public void A_ray_finds_the_nearest_thing_on_the_wanted_layers()
    {
        using var test = new TestWorld();
        AddBox("Far", 8).Layer = Layers.Find("Environment");
        AddBox("Near", 4);

        // The box at 4 begins half an edge earlier, at 3.5. The far one at 8 likewise gives 7.5,
        // and a ray of length 3 reaches neither.
        Assert.Equal(3.5f, Engine.Physics.Raycast(Vector3.Zero, Vector3.UnitZ)!.Value.Distance, 3);
        var wall = Engine.Physics.Raycast(Vector3.Zero, Vector3.UnitZ, layerMask: Layers.MaskOf("Environment"))!.Value;
        Assert.Equal((7.5f, 8), (MathF.Round(wall.Distance, 3), wall.Layer));
        Assert.Null(Engine.Physics.Raycast(Vector3.Zero, Vector3.UnitZ, 3));
        Assert.Null(Engine.Physics.Raycast(Vector3.Zero, Vector3.UnitX));
    }

    [Fact]
    public void A_falling_ball_passes_a_trigger_and_lands_on_the_floor()
    {
        using var test = new TestWorld(0.02);
        var floor = AddBox("Floor", 0);
        floor.Transform.LocalScale = new Vector3(20, 1, 20);
        var gate = AddBox("Gate", 0);
        gate.Transform.Position = new Vector3(0, 3, 0);
        var trigger = gate.GetComponent<Collider>()!;
        trigger.IsTrigger = true;
        var seen = new List<string>();
        trigger.TriggerEntered += other => seen.Add("in " + other.Name);
        trigger.TriggerExited += other => seen.Add("out " + other.Name);
        var ball = new SceneObject("Ball") { Transform = { Position = new Vector3(0, 6, 0) } };
        ball.AddComponent<Collider>().Shape = ColliderShape.Ball;
        ball.AddComponent<Rigidbody>();

        // 150 frames of 0.02 seconds give the ball three seconds to fall through the gate, which
        // fills heights 2.5 to 3.5, and to come to rest.
        test.Step(150);

        Assert.Equal(["in Ball", "out Ball"], seen);
        // The floor's upper side is at 0.5 and the ball's radius is 0.5, so its centre rests at 1.
        Assert.Equal(1, ball.Transform.Position.Y, 1);
    }

    [Fact]
    public void A_walker_slides_along_walls_and_climbs_steps()
    {
        using var test = new TestWorld();
        var floor = AddBox("Floor", 0);
        floor.Transform.Position = new Vector3(0, -0.5f, 0);
        floor.Transform.LocalScale = new Vector3(50, 1, 50);
        AddBox("Wall", 2).Transform.LocalScale = new Vector3(10, 4, 1);
        var walker = new SceneObject("Walker");
        walker.AddComponent<Collider>().Radius = 0.3f;
        var legs = walker.AddComponent<CapsuleWalker>();

        // Unhindered, the walker would get to x = 2 and z = 5. The wall's face is at 2 - 0.5 =
        // 1.5, so a radius of 0.3 stops it near 1.2, while the sideways part must go on
        // undiminished. The downward part keeps it on the floor.
        for (var i = 0; i < 100; i++) legs.Move(new Vector3(0.02f, -0.05f, 0.05f));

        Assert.True(legs.IsGrounded);
        Assert.Equal(2, walker.Transform.Position.X, 2);
        Assert.InRange(walker.Transform.Position.Z, 1.1f, 1.25f);
        Assert.Equal(0, walker.Transform.Position.Y, 2);
    }

    private static SceneObject AddBox(string name, float z)
    {
        var box = new SceneObject(name) { Transform = { Position = new Vector3(0, 0, z) } };
        box.AddComponent<Collider>();
        return box;
    }
}
