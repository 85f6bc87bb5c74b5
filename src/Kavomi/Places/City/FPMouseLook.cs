/*
 * Turns its object by pointer movement. MouseX mode only adds a turn about y; the others keep a
 * limited pitch in _rotationX and write the full angles without roll. At the start it locks the
 * pointer and freezes a rigid body's rotation, which physics could otherwise change.
 */
using System.Numerics;
using Engine.Input;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns an object by the pointer, on devices that hand it over.</summary>
[Downloadable]
public sealed class FPMouseLook : Component
{
    private const BodyConstraints FREEZE_ROTATION =
        BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationY | BodyConstraints.FreezeRotationZ;

    [Optional] private RotationAxes _axes;
    [Optional] private float _sensitivityHor = 9;
    [Optional] private float _sensitivityVert = 9;
    [Optional] private float _minimumVert = -45;
    [Optional] private float _maximumVert = 45;

    /// <summary>
    /// A running sum, so the limits do not depend on an angle read back from the transform.
    /// </summary>
    private float _rotationX;

    private enum RotationAxes
    {
        MouseXAndY = 0,
        MouseX = 1,
        MouseY = 2,
    }

    protected override void OnStarted()
    {
        if (GetComponent<Rigidbody>() is { } body) body.Constraints |= FREEZE_ROTATION;
        SceneInput.Current.IsPointerLocked = true;
    }

    protected override void OnUpdate()
    {
        var sideways = SceneInput.Current.GetAxis("Mouse X") * _sensitivityHor;
        if (_axes == RotationAxes.MouseX)
        {
            Transform.Rotate(new Vector3(0, sideways, 0));
            return;
        }

        var yaw = Transform.LocalEulerAngles.Y + (_axes == RotationAxes.MouseXAndY ? sideways : 0);
        // Math.Clamp throws when the minimum exceeds the maximum, hence the MathF.Max.
        _rotationX = Math.Clamp(
            _rotationX - SceneInput.Current.GetAxis("Mouse Y") * _sensitivityVert, _minimumVert, MathF.Max(_minimumVert, _maximumVert));
        Transform.LocalEulerAngles = new Vector3(_rotationX, yaw, 0);
    }
}
