namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>What a camera move animates. The order is that of the fields in camera files and must never change.</summary>
public enum CameraAnimationProperty
{
    PositionX,
    PositionY,
    PositionZ,
    RotationX,
    RotationY,
    RotationZ,
    FieldOfView,

    /// <summary>The focal length of the depth-of-field effect.</summary>
    DepthOfField,
    FocusDistance,
    AxisX,
    AxisY,
    OrbitRadius,

    /// <summary>The height of the top orbit.</summary>
    HeightRadius,
    Dutch,
}

public enum AnimationType
{
    /// <summary>Drives the free-look rig.</summary>
    RigBased,

    /// <summary>Places the camera itself, relative to the anchor of the set location.</summary>
    TransformBased,
}
