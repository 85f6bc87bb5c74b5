/*
 * Places the camera from recorded positions and rotations relative to an anchor. Set only stores
 * these; ForceUpdate, which LateTick calls each frame while the controller is active, writes them
 * to the camera and raises AppliedStateToSceneObject. Lens and focus values take effect directly
 * in Set, and the rest goes to the free-look rig.
 */
using System.Numerics;
using Engine.Rendering;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Places the camera exactly as it was recorded, relative to the anchor, and keeps the resting rig up to date.</summary>
internal sealed class TransformBasedController(CameraDofManager dofManager, FreeLookRigController rigController)
    : ICameraController, ILateTickable
{
    private Camera? _camera;
    private Transform? _anchor;
    private Vector3 _relativePosition;
    private Vector3 _relativeRotation;

    public event Action? AppliedStateToSceneObject;

    public AnimationType TargetAnimationType => AnimationType.TransformBased;

    public bool IsActive { get; private set; }

    public void SetCamera(Camera? camera) => _camera = camera;

    public void SetAnchor(Transform? anchor) => _anchor = anchor;

    public void Enable(bool isOn) => IsActive = isOn;

    public void Set(CameraAnimationProperty property, float value)
    {
        switch (property)
        {
            case PositionX or PositionY or PositionZ:
                // The difference is the index in the vector, so PositionX writes 0 and PositionZ
                // writes 2, as long as the enum keeps them in a row.
                _relativePosition[property - PositionX] = value;
                break;
            case RotationX or RotationY or RotationZ:
                _relativeRotation[property - RotationX] = value;
                break;
            case FieldOfView:
                _camera?.FieldOfView = value;
                break;
            case DepthOfField:
                dofManager.SwitchDoF(true);
                dofManager.SetDepthOfField(value);
                break;
            case FocusDistance:
                dofManager.SetFocusDistance(value);
                break;
            default:
                SyncRigStateWithTransform(property, value);
                break;
        }
    }

    public void ForceUpdate()
    {
        // Without a camera or an anchor nothing is moved and no event is raised; the stored values
        // wait for a later call.
        if (_camera == null || _anchor == null) return;

        _camera.Transform.Position = _anchor.TransformPoint(_relativePosition);
        // The anchor's rotation stands on the left, so the recorded rotation counts in the
        // anchor's space and turns with it.
        _camera.Transform.Rotation = _anchor.Rotation * Rotations.FromEuler(_relativeRotation);
        AppliedStateToSceneObject?.Invoke();
    }

    public void LateTick()
    {
        if (IsActive) ForceUpdate();
    }

    private void SyncRigStateWithTransform(CameraAnimationProperty property, float value)
    {
        // Axis values are also kept as overrides, because the rig otherwise derives its axes from
        // the camera's position when it takes over.
        if (property == AxisX) rigController.OverrideXAxis = value;
        if (property == AxisY) rigController.OverrideYAxis = value;
        rigController.Set(property, value);
    }
}
