/*
 * Runs particle systems by calling Simulate directly, with no frames stepped, and looks at the
 * particles or quads that result. Make builds the system the tests share, emitting 40 a second
 * after a burst of 12, and each test then changes what it needs. Places brings the particles of
 * two systems into a comparable order.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine.Tests.Effects;

public class ParticleSystemTests
{
    [Theory]
    [InlineData(0f)]
    [InlineData(1.5f)]
    public void The_same_time_gives_the_same_particles_however_it_was_reached(float drag)
    {
        using var test = new TestWorld();
        var (at_once, in_steps) = (Make(drag), Make(drag));

        // One jump of 3 seconds must match 90 steps of 1/30 second; restart: false lets the steps
        // add up instead of beginning anew.
        at_once.Simulate(3);
        in_steps.Simulate(0);
        for (var step = 0; step < 90; step++) in_steps.Simulate(1 / 30f, restart: false);

        Assert.InRange(at_once.ParticleCount, 30, 100);
        var (first, second) = (Places(at_once), Places(in_steps));
        Assert.Equal(first.Length, second.Length);
        for (var i = 0; i < first.Length; i++) Assert.True(Vector3.Distance(first[i], second[i]) < 0.002f);
    }

    [Fact]
    public void A_burst_without_duration_comes_once_also_when_it_shall_loop()
    {
        using var test = new TestWorld();
        var system = Make(drag: 0);
        system.Duration = 0;

        system.Simulate(0.1f);

        Assert.Equal(12, system.ParticleCount);
    }

    /// <summary>
    /// The square is 0.2 wide: at distance 4 it fills 0.2 / 4 = 0.05 of the breadth, at 1.6 it
    /// would fill 0.125 and is held to 0.06, and at 1.1 it is not drawn.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 0, 0)]
    [InlineData(1.6f, 0.5f, 0.06f)]
    [InlineData(4, 1, 0.05f)]
    public void What_flies_before_the_lens_neither_hides_nor_fills_the_picture(float distance, float opacity, float share)
    {
        using var test = new TestWorld();
        var system = Make(drag: 0);
        (system.Rate, system.Burst, system.Area, system.StartSpeed, system.Gravity) = (0, 1, default, default, default);
        (system.StartSize, system.ColorOverLife, system.Material) = (new Vector2(0.2f), new Gradient((0, Color.WHITE)), new Material("particle"));
        system.WidestOnScreen = 0.06f;
        system.Simulate(0.1f);
        var list = new DrawList { Eye = new Vector3(0, 0, -distance), Breadth = 1 };

        ((IDrawable)system).AddTo(list);

        if (share == 0)
        {
            Assert.Equal(0, list.Quads.Length);
            return;
        }

        var corner = list.Quads[0].Vertices[0];
        Assert.Equal(opacity, corner.Color.A / 255f, 2);
        // A square's corner lies side / √2 from its centre, so multiplying by √2 gives the side
        // back.
        Assert.Equal(share, corner.Offset.Length() * MathF.Sqrt(2) / distance, 3);
    }

    /// <summary>
    /// Sorting by seed pairs the same particle in both systems, whatever order they are stored in.
    /// </summary>
    private static Vector3[] Places(ParticleSystem system) =>
        [.. system.Particles.ToArray().OrderBy(particle => particle.Seed).Select(particle => particle.Position)];

    private static ParticleSystem Make(float drag)
    {
        var system = new SceneObject("Sparks").AddComponent<ParticleSystem>();
        (system.Rate, system.Burst, system.Gravity, system.Drag, system.Area) = (40, 12, new Vector3(0, -3, 0), drag, Vector3.One);
        return system;
    }
}
