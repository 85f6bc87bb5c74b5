/*
 * Tweens or writes the four values of a PositionSettings on the animated rectangle. PlayAnimation
 * starts from wherever the rectangle stands, so a subclass that needs a fixed start calls Place
 * first; PlayAnimationInstant jumps to the end.
 */
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Moves a rectangle from one place in its parent to another. Runs on while the game's time stands still.</summary>
public abstract class RectTransformBasedUiAnimator : BaseGenericUiAnimator<RectTransform>
{
    protected Sequence PlayAnimation(PositionSettings target, Action? callback = null)
    {
        // Stops earlier motions of this rectangle, which would otherwise write the same properties
        // against the new ones.
        MotionRunner.KillAllOf(animationTarget);
        var sequence = new Sequence()
            .Join(animationTarget.PivotTo(target.Pivot, duration).With(easeCurve))
            .Join(animationTarget.AnchorMinTo(target.AnchorMin, duration).With(easeCurve))
            .Join(animationTarget.AnchorMaxTo(target.AnchorMax, duration).With(easeCurve))
            .Join(animationTarget.AnchoredMoveTo(target.AnchoredPosition, duration).With(easeCurve));
        sequence.For(animationTarget).InRealTime().OnComplete(() => callback?.Invoke()).Play();
        return sequence;
    }

    protected void PlayAnimationInstant(PositionSettings target)
    {
        MotionRunner.KillAllOf(animationTarget);
        Place(target);
    }

    /// <summary>
    /// Stops nothing itself, so a motion still running would overwrite these values;
    /// PlayAnimationInstant therefore kills first.
    /// </summary>
    protected void Place(PositionSettings target)
    {
        animationTarget.Pivot = target.Pivot;
        animationTarget.AnchorMin = target.AnchorMin;
        animationTarget.AnchorMax = target.AnchorMax;
        animationTarget.AnchoredPosition = target.AnchoredPosition;
    }
}
