
namespace Modules.LevelManaging.Assets;

/// <summary>A part of a visual effect that playback can start, hold and move to any time.</summary>
public interface IVfxComponent
{
    /// <param name="time">Seconds since the effect began.</param>
    void Simulate(float time);

    void Play();

    void Resume();

    void Pause();

    void Stop();
}

public sealed class ParticleSystemComponent(ParticleSystem particleSystem) : IVfxComponent
{
    public void Simulate(float time) => particleSystem.Simulate(time);

    public void Play() => particleSystem.Play();

    public void Resume() => particleSystem.Play();

    public void Pause() => particleSystem.Pause();

    public void Stop() => particleSystem.Stop();
}
