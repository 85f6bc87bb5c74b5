/*
 * OnCreated picks the limits of the chosen axis and turns them from angles into components of a
 * quaternion. OnUpdate compares the same component of the present rotation with them, derives the
 * speed from what is left of the way, turns the object and reverses at an end. Distances, and
 * _smoothly with them, are thus measured in quaternion components and not in degrees.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns to and fro between two angles, slower towards each end.</summary>
[Downloadable]
public sealed class RotationObject : Component
{
    [Optional] private RotateAxis _rotateAxis;
    [Optional] private bool _local;
    [Optional] private bool _anotherDirection;
    [Optional] private float _speed;
    [Optional] private float _overclocking;
    [Optional] private float _smoothly;
    [Optional] private float _minX;
    [Optional] private float _maxX;
    [Optional] private float _minY;
    [Optional] private float _maxY;
    [Optional] private float _minZ;
    [Optional] private float _maxZ;

    private Vector3 _rotVector;
    private float _minQuat, _maxQuat, _halfDistance, _curSpeed;

    /// <summary>
    /// The values serve as indexes into vectors and quaternions, so they must stay 0, 1 and 2.
    /// </summary>
    private enum RotateAxis
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    private Quaternion Rotation => _local ? Transform.LocalRotation : Transform.Rotation;

    protected override void OnCreated()
    {
        var (min, max) = _rotateAxis switch
        {
            RotateAxis.X => (_minX, _maxX),
            RotateAxis.Y => (_minY, _maxY),
            _ => (_minZ, _maxZ),
        };
        _rotVector[(int)_rotateAxis] = 1;
        (_minQuat, _maxQuat) = (GetComponentAt(min), GetComponentAt(max));
        // Half the way between the two goals, times 100 like the distance left in OnUpdate. Ends
        // at -0.5 and 0.5 with _smoothly at 0.1 give 1.2 * 100 * 0.5 = 60.
        _halfDistance = MathF.Abs(_maxQuat + _smoothly - (_minQuat - _smoothly)) * 100 * 0.5f;
        _curSpeed = _speed;
    }

    protected override void OnUpdate()
    {
        var current = Rotation[(int)_rotateAxis];
        // The goal lies beyond the end by _smoothly, so that some speed is left on reaching the
        // end and the turn back can happen.
        var goal = _anotherDirection ? _minQuat - _smoothly : _maxQuat + _smoothly;
        var left = MathF.Abs(current - goal) * 100;
        // In the second half of the way the speed falls with the distance: 10 left of a half of 60
        // gives a sixth of _speed. In the first half it grows by _overclocking each second.
        var wanted = _halfDistance >= left && _halfDistance > 0
            ? Math.Clamp(left / _halfDistance, 0, 1) * _speed
            : _curSpeed + _overclocking * Time.DeltaTime;
        // The upper bound is kept at 0 or more because Clamp throws when it is below the lower
        // one.
        _curSpeed = Math.Clamp(wanted, 0, MathF.Max(_speed, 0));

        Transform.Turn(_rotVector * (_curSpeed * Time.DeltaTime * (_anotherDirection ? -1 : 1)), _local);
        if (_anotherDirection && current <= _minQuat) _anotherDirection = false;
        else if (!_anotherDirection && current >= _maxQuat) _anotherDirection = true;
    }

    /// <summary>What the axis's part of the rotation is at an angle. The other two parts stand in for the other angles.</summary>
    private float GetComponentAt(float angle)
    {
        var rotation = Rotation;
        var angles = new Vector3(rotation.X, rotation.Y, rotation.Z) { [(int)_rotateAxis] = angle };
        return Rotations.FromEuler(angles)[(int)_rotateAxis];
    }
}
