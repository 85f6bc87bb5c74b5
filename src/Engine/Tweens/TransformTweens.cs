/*
 * Builds tweens from a pair of lambdas that read and write one property, and ties each to its
 * object through Bound. Nothing moves until the caller plays the tween or a sequence that holds
 * it. The start value is read when the tween first moves, so a later part of a sequence goes on
 * from where an earlier one left the object; SpinBy and PunchScale instead take theirs when they
 * are called.
 */
using System.Numerics;

namespace Engine.Tweens;

/// <summary>Tweens of an object's place, turn and size.</summary>
public static class TransformTweens
{
    public static Tween<Vector3> MoveTo(this Transform transform, Vector3 goal, double duration) =>
        Bound(transform, Tween.To(() => transform.Position, value => transform.Position = value, goal, duration));

    public static Tween<Vector3> ScaleTo(this Transform transform, Vector3 goal, double duration) =>
        Bound(transform, Tween.To(() => transform.LocalScale, value => transform.LocalScale = value, goal, duration));

    /// <summary>
    /// One number for all three axes: 2 means (2, 2, 2).
    /// </summary>
    public static Tween<Vector3> ScaleTo(this Transform transform, float goal, double duration) =>
        transform.ScaleTo(new Vector3(goal), duration);

    /// <summary>Turns the shortest way.</summary>
    public static Tween<Quaternion> TurnTo(this Transform transform, Vector3 eulerAngles, double duration) =>
        Bound(transform, Tween.To(
            () => transform.LocalRotation, value => transform.LocalRotation = value, Rotations.FromEuler(eulerAngles), duration));

    /// <summary>Turns about the axis out of the screen by any angle, whole rounds included.</summary>
    public static Tween<float> SpinBy(this Transform transform, float degrees, double duration)
    {
        // Taken now, so a turn made between this call and the first step is overwritten.
        var start = transform.LocalRotation;
        // Tweens the angle, not the rotation: 720 degrees makes two rounds, where a blend between
        // the equal first and last rotations would show none.
        return Bound(transform, Tween.To(
            () => 0f, turned => transform.LocalRotation = start * Rotations.FromEuler(0, 0, turned), degrees, duration));
    }

    /// <summary>Swells and swings back to the size it had.</summary>
    public static Tween<float> PunchScale(this Transform transform, Vector3 strength, double duration, int swings = 3)
    {
        // This is the size it returns to, so call it while the object has its resting size.
        var size = transform.LocalScale;
        return Bound(transform, Tween.To(() => 0f, Swing, 1f, duration));

        // Each swing is half a wave, by turns larger and smaller, and fades with the time left.
        // With 3 swings the factor is 0.83 at 1/6, -0.5 at 1/2 and 0 at the end.
        void Swing(float time) => transform.LocalScale = size + strength * (MathF.Sin(time * MathF.PI * swings) * (1f - time));
    }

    public static Tween<Vector2> AnchoredMoveTo(this RectTransform rect, Vector2 goal, double duration) =>
        Bound(rect, Tween.To(() => rect.AnchoredPosition, value => rect.AnchoredPosition = value, goal, duration));

    /// <summary>
    /// Reads the other coordinate afresh at each write, so a tween of Y can run at the same time.
    /// </summary>
    public static Tween<float> AnchoredMoveToX(this RectTransform rect, float goal, double duration) =>
        Bound(rect, Tween.To(
            () => rect.AnchoredPosition.X, value => rect.AnchoredPosition = rect.AnchoredPosition with { X = value }, goal, duration));

    public static Tween<float> AnchoredMoveToY(this RectTransform rect, float goal, double duration) =>
        Bound(rect, Tween.To(
            () => rect.AnchoredPosition.Y, value => rect.AnchoredPosition = rect.AnchoredPosition with { Y = value }, goal, duration));

    public static Tween<Vector2> PivotTo(this RectTransform rect, Vector2 goal, double duration) =>
        Bound(rect, Tween.To(() => rect.Pivot, value => rect.Pivot = value, goal, duration));

    /// <summary>
    /// Leaves AnchorMax to AnchorMaxTo; join the two in a sequence to move both anchors together.
    /// </summary>
    public static Tween<Vector2> AnchorMinTo(this RectTransform rect, Vector2 goal, double duration) =>
        Bound(rect, Tween.To(() => rect.AnchorMin, value => rect.AnchorMin = value, goal, duration));

    public static Tween<Vector2> AnchorMaxTo(this RectTransform rect, Vector2 goal, double duration) =>
        Bound(rect, Tween.To(() => rect.AnchorMax, value => rect.AnchorMax = value, goal, duration));

    public static Tween<Vector2> SizeTo(this RectTransform rect, Vector2 goal, double duration) =>
        Bound(rect, Tween.To(() => rect.SizeDelta, value => rect.SizeDelta = value, goal, duration));

    /// <summary>
    /// The target lets MotionRunner.KillAllOf find the tween. For returns a plain Motion, so the
    /// tween itself is returned to keep Relative, AtSpeed and From within reach of the caller.
    /// </summary>
    private static Tween<T> Bound<T>(Transform transform, Tween<T> tween)
    {
        tween.For(transform);
        return tween;
    }
}
