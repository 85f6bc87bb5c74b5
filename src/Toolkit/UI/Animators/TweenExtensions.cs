/*
 * Drives a ready-made motion by an on/off state, and tweens an image's pixels-per-unit multiplier.
 */
using Engine.Tweens;

namespace UI.UIAnimators;

public static class TweenExtensions
{
    /// <summary>Brings a prepared motion to its end or back to its beginning.</summary>
    public static void PlayByState(this Motion tween, bool state, bool instant = false)
    {
        if (state && instant) tween.Complete();
        else if (state) tween.Play();
        else if (instant) tween.Rewind();
        else tween.PlayBackwards();
    }

    /// <summary>
    /// With snapping, each value is rounded as it is written, so the image goes in whole steps: 2.4
    /// is written as 2.
    /// </summary>
    public static Motion DOPixelsPerUnitMultiplier(this Image image, float endValue, float duration, bool snapping = false) =>
        Tween.To(
            () => image.PixelsPerUnitMultiplier,
            value => image.PixelsPerUnitMultiplier = snapping ? MathF.Round(value) : value,
            endValue,
            duration).For(image);
}
