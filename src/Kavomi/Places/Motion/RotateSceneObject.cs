/*
 * Turns the object in each frame by three speeds, either about its own axes or the world's. In the
 * Free state it does so all the time; in Controllable only while other code holds IsRotate at
 * true.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Spins an object, always or while it is told to.</summary>
[Downloadable]
public sealed class RotateSceneObject : Component
{
    [Optional] private float _rot_speed_x;
    [Optional] private float _rot_speed_y;
    [Optional] private float _rot_speed_z;
    [Optional] private bool _local;
    [Optional] private RotateState _rotateState;

    private enum RotateState
    {
        Free = 0,
        Controllable = 1,
    }

    public bool IsRotate { get; set; }

    protected override void OnUpdate()
    {
        // The speeds are scaled by the length of a fixed step, so the turn is equally large in
        // each frame: at a step of 0.02, a speed of 50 gives 1.
        if (_rotateState == RotateState.Free || IsRotate)
            Transform.Turn(new Vector3(_rot_speed_x, _rot_speed_y, _rot_speed_z) * Physics.FixedDeltaTime, _local);
    }
}
