/*
 * Fades from the alpha last set to 0 or 1, or jumps there when the duration is tiny, and leaves
 * the object active only if it ends up visible.
 */
using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>Fades some graphics together, and switches its object off when they are gone.</summary>
public sealed class TransparencyControl : Component
{
    private const float SHORTEST_FADE = 0.001f;

    [Expected] private Graphic[] _targetGraphics = [];
    [Optional] private Ease _ease = Ease.InOutQuad;

    /// <summary>
    /// Begins at 0 whatever colours the graphics have, so a first fade in starts from transparent.
    /// </summary>
    private float _currentAlpha;
    /// <summary>
    /// Null until the first Switch, which therefore takes effect even when it asks for invisible.
    /// </summary>
    private bool? _isVisible;

    public void Switch(bool isVisible, float duration)
    {
        if (_isVisible == isVisible) return;

        _isVisible = isVisible;
        // A fade still running would go on writing the same alpha.
        MotionRunner.KillAllOf(this);
        var target = isVisible ? 1f : 0f;
        if (duration <= SHORTEST_FADE)
        {
            SetAlpha(target);
            SceneObject.SetActive(isVisible);
            return;
        }

        SceneObject.SetActive(true);
        Tween.To(() =>
            _currentAlpha, SetAlpha, target, duration).For(this).With(_ease).OnComplete(() => SceneObject.SetActive(isVisible)).Play();
    }

    private void SetAlpha(float alpha)
    {
        _currentAlpha = alpha;
        foreach (var graphic in _targetGraphics) graphic.Color = graphic.Color with { A = alpha };
    }
}
