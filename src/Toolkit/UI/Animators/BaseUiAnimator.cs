using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Shows and hides a piece of the user interface with one motion.</summary>
public abstract class BaseUiAnimator : Component
{
    [Optional] protected float duration = 0.35f;
    [Optional] protected Ease easeCurve = Ease.InOutSine;

    public float Duration => duration;

    /// <summary>Calls back when the motion has ended, not when another one took its place.</summary>
    public abstract Sequence PlayShowAnimation(Action? callback = null);

    public abstract Sequence PlayHideAnimation(Action? callback = null);

    public abstract void PlayShowAnimationInstant();

    public abstract void PlayHideAnimationInstant();

    protected Sequence Play(Motion motion, Action? callback)
    {
        var sequence = new Sequence().Append(motion.With(easeCurve));
        sequence.OnComplete(() => callback?.Invoke()).Play();
        return sequence;
    }
}

public abstract class BaseGenericUiAnimator<T> : BaseUiAnimator where T : class
{
    [Expected] protected T animationTarget = null!;

    public T AnimationTarget { get => animationTarget; set => animationTarget = value; }
}
