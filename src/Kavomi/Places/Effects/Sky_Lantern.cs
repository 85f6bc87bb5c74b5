using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets a paper lantern rise. While its place is shown, all bodies fall upwards with it.</summary>
[Downloadable]
public sealed class Sky_Lantern : Component
{
    [Optional] private SceneObject? _lanternRigidBody;

    /// <summary>The gravity upwards; from then on how fast the lantern flies.</summary>
    [Optional] private float _lanternFloatSpeed = 0.04f;

    [Optional] private float _lanternFloatTopSpeed = 0.3f;

    private Rigidbody? _body;
    private Vector3? _gravity;

    protected override void OnStarted()
    {
        _gravity = new Vector3(0, _lanternFloatSpeed, 0);
        TurnGravity();
        _body = _lanternRigidBody?.GetComponent<Rigidbody>();
        _body?.MaxAngularVelocity = _lanternFloatTopSpeed;
    }

    protected override void OnEnabled() => TurnGravity();

    protected override void OnUpdate()
    {
        if (_body != null) _lanternFloatSpeed = _body.Velocity.Length();
    }

    /// <summary>A hidden place stays loaded while a video shows the next one, where bodies fall down.</summary>
    protected override void OnDisabled() => Physics.ResetGravity(SceneObject.Scene);

    private void TurnGravity()
    {
        if (_gravity is { } gravity) Physics.SetGravity(gravity, SceneObject.Scene);
    }
}
