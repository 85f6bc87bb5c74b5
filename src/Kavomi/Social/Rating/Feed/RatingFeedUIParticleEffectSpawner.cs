/*
 * Answers each ScoreAnimationFinishedSignal with a burst from a pooled effect, placed at the
 * signal's target position plus an offset. The subscription lasts from the creation of the
 * component to its destruction.
 */
using System.Numerics;
using UIManaging.Common;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Lets particles burst from the last star that the user gives.</summary>
public sealed class RatingFeedUIParticleEffectSpawner : Component
{
    private const int PARTICLES_PER_STAR = 5;

    [Expected] private UIParticleEffectSettings _effectSettings = null!;
    [Optional] private Vector3 _offset = new(0, 100, 0);

    [Inject] private SignalBus _signalBus = null!;

    protected override void OnCreated() => _signalBus.Subscribe<ScoreAnimationFinishedSignal>(Burst);

    protected override void OnDestroyed() => _signalBus.Unsubscribe<ScoreAnimationFinishedSignal>(Burst);

    private void Burst(ScoreAnimationFinishedSignal signal)
    {
        var effect = UIParticleEffectPool.Spawn(_effectSettings);
        effect.Attach(Transform, signal.TargetPosition + _offset);
        // A score of 4 gives 20 particles.
        effect.SetSingleBurstCount(signal.Score * PARTICLES_PER_STAR);
        effect.Play();
    }
}
