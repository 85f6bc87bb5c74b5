using System.Numerics;
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Slides a whole page in from the right edge and out to it; nothing can be touched meanwhile.</summary>
public sealed class PageUiAnimator : RectTransformBasedUiAnimator
{
    private static readonly Vector2 RIGHT_EDGE = new(1f, 0.5f);

    [Optional] private PositionSettings _showPosition = new(Vector2.Zero, RIGHT_EDGE, RIGHT_EDGE, new Vector2(0f, 0.5f));
    [Optional] private PositionSettings _idlePosition = new(Vector2.Zero, RIGHT_EDGE, RIGHT_EDGE, RIGHT_EDGE);
    [Optional] private PositionSettings _hidePosition = new(Vector2.Zero, RIGHT_EDGE, RIGHT_EDGE, new Vector2(0f, 0.5f));

    /// <summary>Hangs the page on its parent's right edge, as large as the parent.</summary>
    public void PrepareForDisplay()
    {
        animationTarget.Pivot = animationTarget.AnchorMin = animationTarget.AnchorMax = RIGHT_EDGE;
        if (animationTarget.Parent is RectTransform parent) animationTarget.SizeDelta = parent.Size;
    }

    public override Sequence PlayShowAnimation(Action? callback = null)
    {
        Place(_showPosition);
        return PlayBlocked(_idlePosition, callback);
    }

    public override Sequence PlayHideAnimation(Action? callback = null) => PlayBlocked(_hidePosition, callback);

    public override void PlayShowAnimationInstant() => PlayAnimationInstant(_idlePosition);

    public override void PlayHideAnimationInstant() => PlayAnimationInstant(_hidePosition);

    private Sequence PlayBlocked(PositionSettings target, Action? callback)
    {
        EventSystem.Current.IgnorePresses(duration);
        return PlayAnimation(target, callback);
    }
}
