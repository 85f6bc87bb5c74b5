namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>What the camera may do in a space of one size, and where it starts. Metres and degrees.</summary>
public sealed class CameraSetting
{
    /// <summary>That of the space size.</summary>
    public long Id { get; set; }

    public float OrbiRadiusStart { get; set; }

    public float OrbitRadiusMin { get; set; }

    /// <summary>Lower than <see cref="OrbitRadiusMaxDefault"/> while a wall is behind the camera.</summary>
    public float OrbitRadiusMax { get; set; }

    public float OrbitRadiusMaxDefault { get; set; }

    public float FoVMin { get; set; } = 20;

    public float FoVMax { get; set; } = 70;

    public float FoVStart { get; set; }

    public float FoVCurrent { get; set; }

    public float DepthOfFieldMin { get; set; }

    public float DepthOfFieldMax { get; set; }

    public float DepthOfFieldStart { get; set; }

    public float GetStartValueWithProperty(CameraAnimationProperty property) => property switch
    {
        CameraAnimationProperty.FieldOfView => FoVStart,
        CameraAnimationProperty.DepthOfField => DepthOfFieldStart,
        CameraAnimationProperty.OrbitRadius => OrbiRadiusStart,
        _ => 0,
    };
}
