/*
 * Runs a graphic to its show or hide colour over the base class's duration and easing, or sets the
 * colour at once. Blinking chains the same two motions through their callbacks.
 */
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Changes between two colours.</summary>
public class ColorUiAnimator : BaseGenericUiAnimator<Graphic>
{
    [Optional] private Color _hideColor;
    [Optional] private Color _showColor;

    private bool _isBlinkingPlaying;

    public override Sequence PlayShowAnimation(Action? callback = null) => Play(animationTarget.ColorTo(_showColor, duration), callback);

    public override Sequence PlayHideAnimation(Action? callback = null) => Play(animationTarget.ColorTo(_hideColor, duration), callback);

    public override void PlayShowAnimationInstant() => animationTarget.Color = _showColor;

    public override void PlayHideAnimationInstant() => animationTarget.Color = _hideColor;

    /// <summary>Two flashes; asking for more during them changes nothing.</summary>
    public void PlayBlinkAnimation()
    {
        if (_isBlinkingPlaying) return;

        _isBlinkingPlaying = true;
        // Show, hide, show, hide: four motions, each started by the end of the one before, so 1.4
        // seconds at the default duration of 0.35. The blink ends on the hide colour, and only
        // then can another begin.
        PlayShowAnimation(() => PlayHideAnimation(() => PlayShowAnimation(() => PlayHideAnimation(() => _isBlinkingPlaying = false))));
    }
}
