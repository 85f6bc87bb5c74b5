/*
 * Animates the alpha of a canvas group between 0 and 1, and changes nothing else about the group.
 */
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Fades a group in and out.</summary>
public class FadeUiAnimator : BaseGenericUiAnimator<CanvasGroup>
{
    public override Sequence PlayShowAnimation(Action? callback = null) => Fade(from: 0f, to: 1f, callback);

    public override Sequence PlayHideAnimation(Action? callback = null) => Fade(from: 1f, to: 0f, callback);

    public override void PlayShowAnimationInstant() => animationTarget.Alpha = 1f;

    public override void PlayHideAnimationInstant() => animationTarget.Alpha = 0f;

    private Sequence Fade(float from, float to, Action? callback)
    {
        // Each fade starts from its full opposite: hiding a group that stands at 0.4 first puts it
        // at 1.
        animationTarget.Alpha = from;
        return Play(animationTarget.FadeTo(to, duration), callback);
    }
}
