using System.Numerics;

namespace UIManaging.Common;

/// <summary>A burst of hearts, coins or confetti: placed in a template, or lent by the <see cref="UIParticleEffectPool"/>.</summary>
public sealed class UIParticleEffect : Component
{
    [Expected] private UIParticles _particles = null!;
    [Optional] private bool _playOnEnable = true;

    /// <summary>Null for an effect that stands in a template.</summary>
    public UIParticleEffectSettings? Settings { get; internal set; }

    internal Routine? PendingReturn { get; set; }

    /// <param name="parent">What it moves with.</param>
    /// <param name="position">In the world.</param>
    public void Attach(Transform parent, Vector3 position)
    {
        Transform.SetParent(parent, keepWorldPlace: false);
        Transform.Position = position;
    }

    public void SetSingleBurstCount(int count) => _particles.BurstCount = count;

    public void Play() => _particles.Play();

    public void Stop() => _particles.Stop();

    protected override void OnEnabled()
    {
        if (_playOnEnable) Play();
    }

    protected override void OnDisabled() => Stop();
}
