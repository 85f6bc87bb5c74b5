/*
 * Turns the object by its three amounts times the multiplier in each frame. No time enters into
 * it, so 60 frames a second turn it twice as far as 30 do.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns an object by the same angle in each frame.</summary>
[Downloadable]
public sealed class rotateLamp : Component
{
    [Optional] private float _xForceDirection;
    [Optional] private float _yForceDirection;
    [Optional] private float _zForceDirection;
    [Optional] private float _speedMultiplier = 1;
    [Optional] private bool _worldPivote;

    protected override void OnUpdate() =>
        Transform.Turn(new Vector3(_xForceDirection, _yForceDirection, _zForceDirection) * _speedMultiplier, !_worldPivote);
}
