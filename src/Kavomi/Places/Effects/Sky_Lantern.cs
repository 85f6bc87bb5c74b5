using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets a paper lantern rise. While its place is there, all bodies fall upwards with it.</summary>
[Downloadable]
public sealed class Sky_Lantern : Component
{
    [Optional] private SceneObject? _lanternRigidBody;

    /// <summary>The gravity upwards; from then on how fast the lantern flies.</summary>
    [Optional] private float _lanternFloatSpeed = 0.04f;

    [Optional] private float _lanternFloatTopSpeed = 0.3f;

    private Rigidbody? _body;

    protected override void OnStarted()
    {
        Physics.SetGravity(new Vector3(0, _lanternFloatSpeed, 0), SceneObject.Scene);
        _body = _lanternRigidBody?.GetComponent<Rigidbody>();
        _body?.MaxAngularVelocity = _lanternFloatTopSpeed;
    }

    protected override void OnUpdate()
    {
        if (_body != null) _lanternFloatSpeed = _body.Velocity.Length();
    }
}
