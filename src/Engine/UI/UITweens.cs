/*
 * Each extension method builds a tween from a getter and a setter on one component, an end value
 * and a duration, and passes it through Bound, which ties it to that component and returns it.
 */
using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>Tweens of what the user interface shows.</summary>
public static class UITweens
{
    public static Tween<float> FadeTo(this CanvasGroup group, float alpha, double duration) =>
        Bound(group, Tween.To(() => group.Alpha, value => group.Alpha = value, alpha, duration));

    /// <summary>
    /// The setter copies the colour as it stands at that moment and replaces only A, so a change of
    /// hue made meanwhile is kept.
    /// </summary>
    public static Tween<float> FadeTo(this Graphic graphic, float alpha, double duration) =>
        Bound(graphic, Tween.To(() => graphic.Color.A, value => graphic.Color = graphic.Color with { A = value }, alpha, duration));

    /// <summary>
    /// Writes the whole colour, so beside a FadeTo on the same graphic both set A.
    /// </summary>
    public static Tween<Color> ColorTo(this Graphic graphic, Color color, double duration) =>
        Bound(graphic, Tween.To(() => graphic.Color, value => graphic.Color = value, color, duration));

    public static Tween<float> SlideTo(this Slider slider, float value, double duration) =>
        Bound(slider, Tween.To(() => slider.Value, now => slider.Value = now, value, duration));

    /// <summary>The room that the element asks for in its row or column.</summary>
    public static Tween<Vector2> PreferredSizeTo(this LayoutElement element, Vector2 size, double duration) => Bound(element, Tween.To(
        () => new Vector2(element.PreferredWidth, element.PreferredHeight),
        value => (element.PreferredWidth, element.PreferredHeight) = (value.X, value.Y),
        size,
        duration));

    private static Tween<T> Bound<T>(Component target, Tween<T> tween)
    {
        tween.For(target);
        return tween;
    }
}
