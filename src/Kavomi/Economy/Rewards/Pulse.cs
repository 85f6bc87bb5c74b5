using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Common.Rewards;

/// <summary>Swells and shrinks for as long as it is shown, to say that something waits for a tap.</summary>
public sealed class Pulse : Component
{
    [Optional] private float _pulseScale = 1.08f;
    [Optional] private float _pulseSeconds = 1.4f;

    protected override void OnEnabled() => new Sequence()
        .Append(Transform.ScaleTo(_pulseScale, _pulseSeconds / 2).From(Vector3.One).With(Ease.InOutSine))
        .Append(Transform.ScaleTo(1, _pulseSeconds / 2).With(Ease.InOutSine))
        .For(this).Repeat().Play();

    protected override void OnDisabled() => MotionRunner.KillAllOf(this);
}
