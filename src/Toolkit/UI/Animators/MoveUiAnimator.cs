/*
 * Moves a rectangle through three places: where it appears, where it rests and where it leaves to.
 * The way out can therefore differ from the way in.
 */
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Brings a rectangle in from one place, and lets it leave to another.</summary>
public sealed class MoveUiAnimator : RectTransformBasedUiAnimator
{
    [Expected] private PositionSettings _appearPosition = null!;
    [Expected] private PositionSettings _idlePosition = null!;
    [Expected] private PositionSettings _disappearPosition = null!;

    public override Sequence PlayShowAnimation(Action? callback = null)
    {
        // Showing begins at the appear position wherever the rectangle was; hiding sets no start
        // and leaves from where it stands.
        Place(_appearPosition);
        return PlayAnimation(_idlePosition, callback);
    }

    public override Sequence PlayHideAnimation(Action? callback = null) => PlayAnimation(_disappearPosition, callback);

    public override void PlayShowAnimationInstant() => PlayAnimationInstant(_idlePosition);

    public override void PlayHideAnimationInstant() => PlayAnimationInstant(_disappearPosition);
}
