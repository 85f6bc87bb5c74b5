using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>Lets the icon of a level pop and fade, and gives the cue for fireworks on the way.</summary>
public sealed class AnimatedLevelIconBehaviour : Component
{
    [Expected] private Graphic _icon = null!;

    public event Action? PlayFireworks;

    public void Play(Action? onAnimationFinished = null)
    {
        MotionRunner.KillAllOf(this);
        Transform.LocalScale = Vector3.One;
        _icon.Color = _icon.Color with { A = 1 };
        new Sequence()
            .Append(Transform.ScaleTo(1.1f, 0.117))
            .Append(Transform.ScaleTo(0.8f, 0.167))
            .AppendCallback(() => PlayFireworks?.Invoke())
            .Append(Transform.ScaleTo(1f, 0.1))
            .Append(_icon.FadeTo(0, 1))
            .For(this).OnComplete(() => onAnimationFinished?.Invoke()).Play();
    }
}
