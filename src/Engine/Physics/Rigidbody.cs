/*
 * Hands an object over to the physics simulation by changing the body that its Collider made. The
 * collider must therefore be enabled first, and it stays the owner: this component only borrows
 * the body and lets go of it when disabled. Settings are kept in fields and ApplySettings writes
 * them to the body, on enabling and whenever one changes. After each step PhysicsWorld calls
 * MoveObject, which brings the object to where a dynamic body has gone.
 */
using System.Numerics;
using Jitter2.Dynamics;

namespace Engine;

/// <summary>Ways in which a body may not move.</summary>
[Flags]
public enum BodyConstraints
{
    None = 0,
    /// <summary>
    /// Single bits, to be combined: FreezeRotationX | FreezeRotationZ is 16 + 64 = 80 and keeps an
    /// object upright while it can still turn about Y.
    /// </summary>
    FreezePositionX = 2,
    FreezePositionY = 4,
    FreezePositionZ = 8,
    FreezeRotationX = 16,
    FreezeRotationY = 32,
    FreezeRotationZ = 64
}

/// <summary>Lets an object with a collider fall, roll and be pushed.</summary>
[Needs(typeof(Collider))]
[Order(1)]
[Downloadable]
public sealed class Rigidbody : Component
{
    private static readonly (BodyConstraints Frozen, MotionAxes Axis)[] AXES =
    [
        (BodyConstraints.FreezePositionX, MotionAxes.LinearX), (BodyConstraints.FreezePositionY, MotionAxes.LinearY),
        (BodyConstraints.FreezePositionZ, MotionAxes.LinearZ), (BodyConstraints.FreezeRotationX, MotionAxes.AngularX),
        (BodyConstraints.FreezeRotationY, MotionAxes.AngularY), (BodyConstraints.FreezeRotationZ, MotionAxes.AngularZ)
    ];

    /// <summary>
    /// Null while disabled or when the collider is a trigger; velocities then read as zero, and
    /// setting them or pushing does nothing.
    /// </summary>
    private RigidBody? _body;
    private bool _isKinematic;
    private bool _usesGravity = true;
    private BodyConstraints _constraints;

    /// <summary>
    /// Read when the component is enabled.
    /// </summary>
    [Optional]
    public float Mass { get; set; } = 1;

    /// <summary>Moved by its object alone, but others feel it.</summary>
    [Optional]
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            _isKinematic = value;
            ApplySettings();
        }
    }

    [Optional]
    public bool UsesGravity
    {
        get => _usesGravity;
        set
        {
            _usesGravity = value;
            ApplySettings();
        }
    }

    [Optional]
    public BodyConstraints Constraints
    {
        get => _constraints;
        set
        {
            _constraints = value;
            ApplySettings();
        }
    }

    public Vector3 Velocity
    {
        get => _body?.Velocity.ToVector() ?? default;
        set
        {
            if (_body is { } body) body.Velocity = value.ToJitter();
        }
    }

    public Vector3 AngularVelocity
    {
        get => _body?.AngularVelocity.ToVector() ?? default;
        set
        {
            if (_body is { } body) body.AngularVelocity = value.ToJitter();
        }
    }

    /// <summary>Radians a second that the body turns at most.</summary>
    [Optional]
    public float MaxAngularVelocity { get; set; } = float.PositiveInfinity;

    /// <summary>Puts the body and its object elsewhere; the next step would undo a change of the object alone.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        (Transform.Position, Transform.Rotation) = (position, rotation);
        // Has to be written to the body directly, because FollowObject leaves a body alone that is
        // not led by its object. The velocity stays as it was.
        if (_body is { } body) GetComponent<Collider>()!.PlaceBody(body);
    }

    /// <summary>Pushes during the next fixed step.</summary>
    public void AddForce(Vector3 force) => _body?.AddForce(force.ToJitter());

    /// <summary>Changes the velocity at once.</summary>
    public void AddImpulse(Vector3 impulse) => _body?.ApplyImpulse(impulse.ToJitter());

    internal void MoveObject()
    {
        // A kinematic body follows its object, so there is nothing to carry back.
        if (_body is not { MotionType: MotionType.Dynamic } body) return;

        // Shortens the turn but keeps its axis: at speed 10 with a limit of 5, the velocity is
        // multiplied by 0.5. The infinite default is never exceeded.
        if (AngularVelocity.Length() is var speed && speed > MaxAngularVelocity) AngularVelocity *= MaxAngularVelocity / speed;
        GetComponent<Collider>()!.MoveObject(body.Position.ToVector(), body.Orientation.ToQuaternion());
    }

    protected override void OnEnabled()
    {
        _body = GetComponent<Collider>()?.Body;
        _body?.SetMassInertia(Mass);
        ApplySettings();
        PhysicsWorld.Current.Add(this);
    }

    protected override void OnDisabled()
    {
        PhysicsWorld.Current.Remove(this);
        _body = null;
    }

    private void ApplySettings()
    {
        // The collider may have removed the body from the world while this component still holds
        // it.
        if (_body is not { IsValid: true } body) return;

        body.MotionType = _isKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        body.AffectedByGravity = _usesGravity;
        var allowed = MotionAxes.All;
        foreach (var (frozen, axis) in AXES)
        {
            // Starts with all axes free and clears one for each frozen flag, so lifting a
            // constraint frees its axis again.
            if (_constraints.HasFlag(frozen)) allowed &= ~axis;
        }

        body.AllowedMotion = allowed;
        // Must agree with the motion type, so that just one side leads: the object a kinematic
        // body, a dynamic body its object.
        GetComponent<Collider>()!.IsLed = _isKinematic;
    }
}
