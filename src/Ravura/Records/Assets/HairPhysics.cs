#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>How the bones of hair move; a curve varies a value along the chain of bones.</summary>
public class PhysicsSettings
{
    public float Damping { get; set; }
    [ProtoNewField(1)] public AnimationCurveDto DampingDistrib { get; set; }
    public float Elasticity { get; set; }
    [ProtoNewField(2)] public AnimationCurveDto ElasticityDistrib { get; set; }
    public float Stiffness { get; set; }
    [ProtoNewField(3)] public AnimationCurveDto StiffnessDistrib { get; set; }
    public float Inert { get; set; }
    [ProtoNewField(4)] public AnimationCurveDto InertDistrib { get; set; }
    public float Radius { get; set; }
    [ProtoNewField(5)] public AnimationCurveDto RadiusDistrib { get; set; }
    public Vector3Dto EndOffset { get; set; }
    public Vector3Dto Gravity { get; set; }
    public Vector3Dto Force { get; set; }
}

/// <summary>An animation curve, its keys in the order of time.</summary>
public class AnimationCurveDto
{
    public List<Keyframe> Keys { get; set; }
}

/// <summary>One key of an animation curve.</summary>
public class Keyframe
{
    public float Time { get; set; }
    public float Value { get; set; }
    public float InTangent { get; set; }
    public float OutTangent { get; set; }
    public int TangentMode { get; set; }
    public int WeightedMode { get; set; }
    public float InWeight { get; set; }
    public float OutWeight { get; set; }
}

public record struct Vector3Dto(float X, float Y, float Z);
