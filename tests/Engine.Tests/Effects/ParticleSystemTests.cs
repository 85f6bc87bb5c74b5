using System.Numerics;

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

    private static Vector3[] Places(ParticleSystem system) =>
        [.. system.Particles.ToArray().OrderBy(particle => particle.Seed).Select(particle => particle.Position)];

    private static ParticleSystem Make(float drag)
    {
        var system = new SceneObject("Sparks").AddComponent<ParticleSystem>();
        (system.Rate, system.Burst, system.Gravity, system.Drag, system.Area) = (40, 12, new Vector3(0, -3, 0), drag, Vector3.One);
        return system;
    }
}
