/*
 * Each physics step moves the body forward and turns it towards _player with Steering.TurnTowards,
 * but only while enabled, since OnEnabled hooks Step to Physics.FixedStep and OnDisabled takes it
 * off. Without a player a step does nothing.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Drives a body after an object and stops near it.</summary>
[Needs(typeof(Rigidbody))]
[Downloadable]
public sealed class CCFollower : Component
{
    [Optional] private float _speedMove = 1.1f;
    [Optional] private float _speedLook = 1;
    [Optional] private float _stopDistance = 2;
    [Optional] private SceneObject? _player;

    private Rigidbody _body = null!;
    private bool _dontMove;

    protected override void OnCreated() => _body = GetComponent<Rigidbody>()!;

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step()
    {
        if (_player == null) return;

        var target = _player.Transform.Position;
        var way = _dontMove ? Vector3.Zero : Transform.Forward * (_speedMove * Physics.FixedDeltaTime);
        _body.MoveTo(Transform.Position + way, Transform.TurnTowards(target, _speedLook));
        // Read by the next step, so a stopped body still turns and sets off again once the target
        // is _stopDistance away or more.
        _dontMove = Vector3.Distance(target, Transform.Position) < _stopDistance;
    }
}
