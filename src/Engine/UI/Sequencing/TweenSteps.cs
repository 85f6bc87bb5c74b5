/*
 * Supplies the tweens behind TweenStep. The inherited AddTo calls CreateTween when the sequence is
 * built, then applies From, Ease and the start time itself, so the overrides pass on just To and
 * Duration.
 */
using System.Numerics;
using Engine.Tweens;

namespace Engine.UI;

public sealed class FadeStep : TweenStep<CanvasGroup, float>
{
    protected override Tween<float> CreateTween() => Target.FadeTo(To, Duration);
}

public sealed class ColorStep : TweenStep<Graphic, Color>
{
    protected override Tween<Color> CreateTween() => Target.ColorTo(To, Duration);
}

public sealed class MoveStep : TweenStep<RectTransform, Vector2>
{
    protected override Tween<Vector2> CreateTween() => Target.AnchoredMoveTo(To, Duration);
}

public sealed class SizeStep : TweenStep<RectTransform, Vector2>
{
    protected override Tween<Vector2> CreateTween() => Target.SizeTo(To, Duration);
}

public sealed class ScaleStep : TweenStep<Transform, Vector3>
{
    protected override Tween<Vector3> CreateTween() => Target.ScaleTo(To, Duration);
}

/// <summary>Turns about the axis out of the screen, by degrees from where the target stands.</summary>
public sealed class TurnStep : TweenStep<Transform, float>
{
    /// <summary>
    /// To is added here, not a final angle: without From, 90 takes a target standing at 30 to 120.
    /// </summary>
    protected override Tween<float> CreateTween() => Target.SpinBy(To, Duration);
}
