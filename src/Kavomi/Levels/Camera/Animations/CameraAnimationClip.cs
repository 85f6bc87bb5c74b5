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
    public override AnimationType AnimationType => AnimationType.TransformBased;

    /// <summary>
    /// What was recorded nearest to a time. Between two frames, an orbit that passes 360 degrees would be read as its far side.
    /// </summary>
    public CameraAnimationFrame GetNearestFrame(float time) =>
        GetFrame(AnimationCurves.Values.First().Keys.MinBy(key => MathF.Abs(key.Time - time)).Time);
}

public static class CameraAnimationExtension
{
    public static bool IsTemplate(this CameraAnimationClip? clip) => clip is TemplateCameraAnimationClip;
}
