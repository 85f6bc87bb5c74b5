namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>A camera move: one curve for each property that it animates.</summary>
public abstract class CameraAnimationClip(Dictionary<CameraAnimationProperty, AnimationCurve> animationCurves)
{
    public Dictionary<CameraAnimationProperty, AnimationCurve> AnimationCurves { get; } = animationCurves;

    /// <summary>In seconds.</summary>
    public float Length { get; protected set; } = animationCurves.Values.FirstOrDefault()?.Duration ?? 0;

    public abstract AnimationType AnimationType { get; }

    public virtual float GetValueAtTime(CameraAnimationProperty property, float time) => AnimationCurves[property].Evaluate(time);

    public CameraAnimationFrame GetFrame(float time) =>
        new(AnimationCurves.Keys.ToDictionary(property => property, property => GetValueAtTime(property, time)));
}

/// <summary>A move as it was recorded, with a key for every frame.</summary>
public sealed class RecordedCameraAnimationClip(Dictionary<CameraAnimationProperty, AnimationCurve> animationCurves)
    : CameraAnimationClip(animationCurves)
{
    private const float FULL_TURN = 360;

    /// <summary>Between a frame at 359 degrees and one at 1 degree lies 0, not the far side of the character.</summary>
    private readonly AnimationCurve? _orbit =
        animationCurves.TryGetValue(CameraAnimationProperty.AxisX, out var recorded) ? Unwrap(recorded) : null;

    public override AnimationType AnimationType => AnimationType.TransformBased;

    public override float GetValueAtTime(CameraAnimationProperty property, float time) =>
        property == CameraAnimationProperty.AxisX && _orbit is not null ? Wrap(_orbit.Evaluate(time)) : base.GetValueAtTime(property, time);

    /// <summary>What was recorded nearest to a time: a state that the camera really had.</summary>
    public CameraAnimationFrame GetNearestFrame(float time) =>
        GetFrame(AnimationCurves.Values.First().Keys.MinBy(key => MathF.Abs(key.Time - time)).Time);

    private static AnimationCurve Unwrap(AnimationCurve angles)
    {
        var values = angles.Keys.Select(key => key.Value).ToList();
        RotationCurve360FlipCorrector.FixFlip(values);
        return new AnimationCurve(angles.Keys.Zip(values, (key, value) => new CurveKey(key.Time, value)));
    }

    private static float Wrap(float angle) => angle is >= 0 and <= FULL_TURN ? angle : angle - FULL_TURN * MathF.Floor(angle / FULL_TURN);
}

public static class CameraAnimationExtension
{
    public static bool IsTemplate(this CameraAnimationClip? clip) => clip is TemplateCameraAnimationClip;
}
