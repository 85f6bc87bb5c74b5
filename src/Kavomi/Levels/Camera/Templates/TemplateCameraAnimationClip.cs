namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>A ready-made move of the rig that can begin wherever the camera stands.</summary>
public abstract class TemplateCameraAnimationClip(
    Dictionary<CameraAnimationProperty, AnimationCurve> animationCurves, CameraAnimationProperty[] propertiesToAnimate,
    float defaultSpeed)
    : CameraAnimationClip(animationCurves)
{
    private const float MIN_SPEED = 0;

    /// <summary>The server's id; 0 until the start pack was read.</summary>
    public long Id { get; set; }

    public bool IsReversible { get; init; }

    public bool IsLoopable { get; init; }

    public bool IsEndlessPlayable { get; init; }

    public bool SpeedIsAdjustable { get; init; } = true;

    /// <summary>How far the camera may go back in the current space.</summary>
    public float MaxOrbitRadius { get; set; }

    public float MinSpeed => MIN_SPEED;

    public abstract float MaxSpeed { get; }

    public float DefaultSpeed { get; } = defaultSpeed;

    public override AnimationType AnimationType => AnimationType.RigBased;

    protected CameraAnimationProperty[] PropertiesToAnimate { get; } = propertiesToAnimate;

    public bool DoesAnimateProperty(CameraAnimationProperty property) => PropertiesToAnimate.Contains(property);

    /// <summary>Changes the curves so that the move begins at this state.</summary>
    public abstract void StartFrom(CameraAnimationFrame startFromFrame);
}
