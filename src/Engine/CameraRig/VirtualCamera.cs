using System.Numerics;

namespace Engine.CameraRig;

/// <summary>Keeps a fixed offset from the target it follows, and the one it looks at in the middle of the picture.</summary>
[Element("virtual-camera", Is3D = true)]
public sealed class VirtualCamera : RigCamera
{
    /// <summary>Metres along the followed target's own axes.</summary>
    [Optional] public Vector3 FollowOffset { get; set; } = new(0, 0, -3);

    public override void UpdateState(float deltaTime)
    {
        var position = Follow != null ? Follow.Position + Follow.TransformDirection(FollowOffset) : Transform.Position;
        var rotation = LookAt != null ? Rotations.LookAlong(LookAt.Position - position, Vector3.UnitY) : Transform.Rotation;
        State = new CameraState(position, Roll(rotation));
    }
}
