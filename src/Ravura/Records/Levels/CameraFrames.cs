#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Level.Full;

/// <summary>The full state of the camera at one frame.</summary>
public class CameraAnimationFrameInfo
{
    [ProtoNewField(0)] public FrameValues FrameValues { get; set; }
    public Dictionary<string, RigComposerStateInfo> RigComposersState { get; set; }
}

/// <summary>The camera values that an animation moves.</summary>
public record struct FrameValues
{
    public float PosX { get; set; }
    public float PosY { get; set; }
    public float PosZ { get; set; }
    public float RotX { get; set; }
    public float RotY { get; set; }
    public float RotZ { get; set; }
    public float FoV { get; set; }
    public float DoF { get; set; }
    public float FocusDistance { get; set; }
    public float AxisX { get; set; }
    public float AxisY { get; set; }
    public float OrbitRadius { get; set; }
    public float HeightRadius { get; set; }
    public float Dutch { get; set; }
}

/// <summary>What a composer of the camera rig remembers of the frame before.</summary>
public class RigComposerStateInfo
{
    public Vector3Dto CameraPosPrevFrame { get; set; }
    public Vector3Dto LookAtPrevFrame { get; set; }
    public Vector2Dto ScreenOffsetPrevFrame { get; set; }
    public QuaternionDto CameraOrientationPrevFrame { get; set; }
    public Vector3Dto CameraPosition { get; set; }
    public QuaternionDto CameraRotation { get; set; }
    [ProtoNewField(1)] public OrbitState OrbitState { get; set; }
}

/// <summary>What the orbit of the camera rig remembers of the frame before.</summary>
public class OrbitState
{
    public Vector3Dto LastTargetPosition { get; set; }
    public QuaternionDto HeadingPrevFrame { get; set; }
    public Vector3Dto OffsetPrevFrame { get; set; }
    public float LastHeading { get; set; }
}

public record struct Vector3Dto(float X, float Y, float Z);

public record struct Vector2Dto(float X, float Y);

public record struct QuaternionDto(float W, float X, float Y, float Z);
