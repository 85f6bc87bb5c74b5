/*
 * Turns each listed object by the same angle per frame, about every axis that is switched on.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns several objects about the same axes.</summary>
[Downloadable]
public sealed class HCRotater : Component
{
    [Optional] private bool _x;
    [Optional] private bool _y;
    [Optional] private bool _z;

    /// <summary>Degrees a second.</summary>
    [Optional] private float _speed;

    [Optional] private SceneObject[] _rotate = [];

    protected override void OnUpdate()
    {
        var angle = _speed * Time.DeltaTime;
        // The axes are applied one after the other, x first, so with two or more the turns build
        // on each other.
        if (_x) RotateAll(new Vector3(angle, 0, 0));
        if (_y) RotateAll(new Vector3(0, angle, 0));
        if (_z) RotateAll(new Vector3(0, 0, angle));
    }

    private void RotateAll(Vector3 angles)
    {
        foreach (var each in _rotate)
        {
            // Empty places in the list are skipped.
            if (each != null) each.Transform.Rotate(angles);
        }
    }
}
