using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>Moves a gradient across a bar without end. The gradient repeats itself after two thirds of its width.</summary>
public sealed class AnimatedLoadingBarGradientBehaviour : Component
{
    private const float PERIOD = 2f / 3f;

    [Expected] private RectTransform _gradientParent = null!;
    [Optional] private float _time = 1;

    public void Play()
    {
        MotionRunner.KillAllOf(this);
        Place(0);
        Tween.To(() => 0f, Place, 1f, _time).For(this).Repeat().Play();
    }

    protected override void OnDisabled() => MotionRunner.KillAllOf(this);

    private void Place(float progress) =>
        _gradientParent.AnchoredPosition = _gradientParent.AnchoredPosition with { X = -PERIOD * _gradientParent.Width * progress };
}
