/*
 * Keeps two angles and a distance, which drags and the wheel change, and places the camera anew
 * from them in each frame, so it also follows a target that moves. Without a target, input is
 * ignored.
 */
using Engine.Input;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Leads a camera around a target by dragging, and nearer by the wheel.</summary>
[Downloadable]
public sealed class uMouseOrbit : Component
{
    [Optional] private Transform? _target;
    [Optional] private float _distance = 10;
    [Optional] private float _xSpeed = 300;
    [Optional] private float _ySpeed = 300;
    [Optional] private int _zoomRate = 50;

    private float _x, _y;
    private bool _rot;

    /// <summary>
    /// The names follow the mouse and not the axes: _x is the angle about Y, and _y the one about
    /// X.
    /// </summary>
    protected override void OnStarted() => (_x, _y) = (Transform.EulerAngles.Y, Transform.EulerAngles.X);

    protected override void OnUpdate()
    {
        if (_target == null) return;

        var input = SceneInput.Current;
        if (input.WasPressed) _rot = true;
        if (input.WasReleased) _rot = false;
        if (_rot)
        {
            _x += input.GetAxis("Mouse X") * _xSpeed * Time.DeltaTime;
            _y -= input.GetAxis("Mouse Y") * _ySpeed * Time.DeltaTime;
        }

        // The step is proportional to the distance, so zooming slows near the target: at distance
        // 10, rate 50, wheel 0.1 and a frame of 0.02 it is 1.
        _distance -= Time.DeltaTime * input.GetAxis("Mouse ScrollWheel") * _zoomRate * MathF.Abs(_distance);
        Transform.Rotation = Rotations.FromEuler(_y, _x, 0);
        // Forward comes from the rotation, which must therefore be set first.
        Transform.Position = _target.Position - Transform.Forward * _distance;
    }
}
