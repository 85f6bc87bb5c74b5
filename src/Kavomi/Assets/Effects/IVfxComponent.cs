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

/// <summary>An animator that carries emitters about. Particles stay where they came out, so a time is reached step by step.</summary>
public sealed class AnimatedEmittersComponent(Animator animator) : IVfxComponent
{
    private const float STEP = 1f / 30;

    private readonly ParticleSystem[] _emitters = animator.GetComponentsInChildren<ParticleSystem>(includeInactive: true);

    public void Simulate(float time)
    {
        animator.Speed = 1;
        animator.Play(animator.GetCurrentState().NameHash);
        Advance(0, restart: true);
        for (var left = time; left > 0; left -= STEP) Advance(MathF.Min(left, STEP), restart: false);
        animator.Speed = 0;
    }

    public void Play() => Set(speed: 1, emitter => emitter.Play());

    public void Resume() => Play();

    public void Pause() => Set(speed: 0, emitter => emitter.Pause());

    public void Stop() => Set(speed: 0, emitter => emitter.Stop());

    private void Advance(float seconds, bool restart)
    {
        animator.Advance(seconds);
        foreach (var emitter in _emitters) emitter.Simulate(seconds, withChildren: false, restart);
    }

    private void Set(float speed, Action<ParticleSystem> change)
    {
        animator.Speed = speed;
        Array.ForEach(_emitters, change);
    }
}
