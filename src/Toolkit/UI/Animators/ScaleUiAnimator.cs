/*
 * Tweens the rectangle's scale between startScale and endScale. Showing first jumps to the start,
 * whereas hiding shrinks from whatever scale it has at that moment.
 */
using System.Numerics;
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Grows from a small size, and shrinks back to it.</summary>
public class ScaleUiAnimator : BaseGenericUiAnimator<RectTransform>
{
    /// <summary>
    /// Both axes take 0.2, so by default showing runs from (0.2, 0.2, 0) to (1, 1, 0); Z is written
    /// as 0 throughout.
    /// </summary>
    [Optional] protected Vector2 startScale = new(0.2f);
    [Optional] protected Vector2 endScale = Vector2.One;

    public override Sequence PlayShowAnimation(Action? callback = null)
    {
        animationTarget.LocalScale = new Vector3(startScale, 0f);
        return Play(animationTarget.ScaleTo(new Vector3(endScale, 0f), duration), callback);
    }

    public override Sequence PlayHideAnimation(Action? callback = null) =>
        Play(animationTarget.ScaleTo(new Vector3(startScale, 0f), duration), callback);

    public override void PlayShowAnimationInstant() => animationTarget.LocalScale = new Vector3(endScale, 0f);

    public override void PlayHideAnimationInstant() => animationTarget.LocalScale = new Vector3(startScale, 0f);
}
