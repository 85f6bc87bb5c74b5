/*
 * Turns the rectangle to one angle for showing and to another for hiding. An animated turn starts
 * from the current rotation, not from the opposite angle, while the instant methods write the end
 * rotation at once.
 */
using System.Numerics;
using Engine.Tweens;

namespace UI.UIAnimators;

/// <summary>Turns between two angles, the shortest way.</summary>
public class RotateUiAnimator : BaseGenericUiAnimator<RectTransform>
{
    /// <summary>
    /// Euler angles; left unset, both are zero and lead to the same unturned rotation.
    /// </summary>
    [Optional] private Vector3 _showRotation;
    [Optional] private Vector3 _hideRotation;

    public override Sequence PlayShowAnimation(Action? callback = null) => Play(animationTarget.TurnTo(_showRotation, duration), callback);

    public override Sequence PlayHideAnimation(Action? callback = null) => Play(animationTarget.TurnTo(_hideRotation, duration), callback);

    public override void PlayShowAnimationInstant() => animationTarget.LocalRotation = Rotations.FromEuler(_showRotation);

    public override void PlayHideAnimationInstant() => animationTarget.LocalRotation = Rotations.FromEuler(_hideRotation);
}
