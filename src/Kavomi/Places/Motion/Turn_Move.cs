/*
 * Turns the object first and moves it afterwards in each frame, so a move along its own axes
 * already follows the new heading. _world switches both steps to the world's axes.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns and moves an object on and on, by amounts for each second.</summary>
[Downloadable]
public sealed class Turn_Move : Component
{
    [Optional] private float _turnX;
    [Optional] private float _turnY;
    [Optional] private float _turnZ;
    [Optional] private float _moveX;
    [Optional] private float _moveY;
    [Optional] private float _moveZ;
    [Optional] private bool _world;

    protected override void OnUpdate()
    {
        // The flag is inverted because the last argument of Turn asks for the object's own axes.
        Transform.Turn(new Vector3(_turnX, _turnY, _turnZ) * Time.DeltaTime, !_world);
        var way = new Vector3(_moveX, _moveY, _moveZ) * Time.DeltaTime;
        if (_world) Transform.Position += way;
        else Transform.Translate(way);
    }
}
