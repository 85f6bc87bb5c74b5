/*
 * In each fixed step while enabled, pushes the body along the antigravity direction below its
 * ceiling, and above it either pushes it down or freezes its height. StartPush saves the ceiling
 * in _floatingPos and lifts it to infinity; Step then spends the impulses one per step and puts
 * the ceiling back. _maxFloatingPosition is therefore the limit in force, and _floatingPos the one
 * to return to.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets a body float up to a height and stay about there.</summary>
[Needs(typeof(Rigidbody))]
[Order(2)]
[Downloadable]
public sealed class AntiGravity : Component
{
    private const BodyConstraints FREEZE_SIDEWAYS = BodyConstraints.FreezePositionX | BodyConstraints.FreezePositionZ;

    [Optional] private float _maxFloatingPosition;
    [Optional] private float _antiGravityStrength = 10;
    [Optional] private Vector3 _antiGravityDirection = Vector3.UnitY;

    /// <summary>Degrees about each axis in a fixed step.</summary>
    [Optional] private float _randomRotationStrength = 3;

    [Optional] private bool _antiGravitate = true;
    [Optional] private float _downwardStrength = 3;
    [Optional] private Vector3 _downwardDirection = -Vector3.UnitY;

    /// <summary>Holds the body at the ceiling instead of pushing it down.</summary>
    [Optional] private bool _onMaxPointStay;

    [Optional] private bool _verticalLock = true;
    [Optional] private float _pushForceAmount = 1;
    [Optional] private float _pushForceIterations = 3;

    private Rigidbody _rb = null!;
    private float _pushI, _floatingPos;
    private bool _push;

    /// <summary>Pushes the body through its ceiling. Setting it during a push changes nothing.</summary>
    public bool StartPush
    {
        get => _push;
        set
        {
            // A second start during a push would save infinity as the ceiling, and the real height
            // would be lost.
            if (_push) return;

            (_push, _pushI, _floatingPos) = (value, _pushForceIterations, _maxFloatingPosition);
            _maxFloatingPosition = float.PositiveInfinity;
        }
    }

    protected override void OnCreated()
    {
        _rb = GetComponent<Rigidbody>()!;
        _rb.UsesGravity = true;
        // Step copies this back into _maxFloatingPosition whenever no push is running, so it must
        // hold the ceiling from the start.
        _floatingPos = _maxFloatingPosition;
    }

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step()
    {
        if (_antiGravitate) PullUpwards();
        // With 3 iterations, three steps each add an impulse and the fourth restores the ceiling.
        // The pull comes before this, so in that fourth step it still works without a limit.
        if (_push && _pushI > 0)
        {
            _rb.AddImpulse(_antiGravityDirection * _pushForceAmount);
            _pushI--;
            return;
        }

        (_push, _maxFloatingPosition) = (false, _floatingPos);
    }

    private void PullUpwards()
    {
        var isAtCeiling = Transform.Position.Y >= _maxFloatingPosition;
        var stays = isAtCeiling && _onMaxPointStay;
        Constrain(stays);
        if (!isAtCeiling) _rb.AddForce(_antiGravityDirection * _antiGravityStrength);
        else if (!stays) _rb.AddForce(_downwardDirection * _downwardStrength);
        // The position stays as it is; only the rotation advances, by the same angle about each
        // axis.
        _rb.MoveTo(Transform.Position, Transform.Rotation * Rotations.FromEuler(new Vector3(_randomRotationStrength)));
    }

    private void Constrain(bool stays)
    {
        // With the lock, the body's whole set of constraints is replaced, including any freeze of
        // its rotation. Without it, the X and Z bits are taken out of what the body has, unless it
        // stays, when Y alone is frozen.
        var constraints = _verticalLock ? FREEZE_SIDEWAYS : _rb.Constraints & ~FREEZE_SIDEWAYS;
        if (stays) constraints = _verticalLock ? constraints | BodyConstraints.FreezePositionY : BodyConstraints.FreezePositionY;
        if (_rb.Constraints != constraints) _rb.Constraints = constraints;
    }
}
