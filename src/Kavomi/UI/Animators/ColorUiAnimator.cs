/*
 * Moves the colour of a Graphic to its shown or hidden value. The animated ways build a tween in
 * ColorTo and give it to Play with the callback; the instant ones set the colour directly.
 */
using Engine;
using Engine.Tweens;
using Engine.UI;

namespace UI.UIAnimators;

/// <summary>Changes between two colours.</summary>
public class ColorUiAnimator : BaseGenericUiAnimator<Graphic>
{
    [Optional] private Color _hideColor;
    [Optional] private Color _showColor;

    private bool _isBlinkingPlaying;

    public override Sequence PlayShowAnimation(Action? callback = null) => Play(ColorTo(_showColor), callback);

    public override Sequence PlayHideAnimation(Action? callback = null) => Play(ColorTo(_hideColor), callback);

    public override void PlayShowAnimationInstant() => animationTarget.Color = _showColor;

    public override void PlayHideAnimationInstant() => animationTarget.Color = _hideColor;

    /// <summary>Two flashes; asking for more during them changes nothing.</summary>
    public void PlayBlinkAnimation()
    {
        if (_isBlinkingPlaying) return;

        // Set before the first tween and cleared by the innermost callback. The chain runs show,
        // hide, show, hide, so it ends on the hidden colour.
        _isBlinkingPlaying = true;
        PlayShowAnimation(() => PlayHideAnimation(() => PlayShowAnimation(() => PlayHideAnimation(() => _isBlinkingPlaying = false))));
    }

    private Motion ColorTo(Color goal) =>
        Tween.To(() => animationTarget.Color, value => animationTarget.Color = value, goal, duration).For(animationTarget);
}
