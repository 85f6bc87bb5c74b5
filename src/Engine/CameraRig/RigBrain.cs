using Engine.Rendering;

namespace Engine.CameraRig;

/// <summary>Puts the camera on its object where the live rig wants it. Without a live rig the camera is left alone.</summary>
[Needs(typeof(Camera))]
[Downloadable]
public sealed class RigBrain : Component
{
    private Camera? _camera;

    /// <summary>Moves the camera now instead of waiting for the end of the frame.</summary>
    public void ForceUpdate()
    {
        MoveCamera();
        CameraRigs.Current.Notify();
    }

    internal void MoveCamera()
    {
        var rigs = CameraRigs.Current;
        if (rigs.Live is not { } rig) return;

        var camera = _camera ??= GetComponent<Camera>()!;
        rig.Aspect = camera.Aspect;
        rig.UpdateState(rigs.TakeTimeStep());
        (Transform.Position, Transform.Rotation) = rig.State;
        (camera.FieldOfView, camera.Near, camera.Far) = (rig.FieldOfView, rig.Near, rig.Far);
    }

    protected override void OnEnabled() => CameraRigs.Current.Add(this);

    protected override void OnDisabled() => CameraRigs.Current.Remove(this);
}
