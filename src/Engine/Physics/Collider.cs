/*
 * Ties an object to a shape in the physics world. A solid collider owns a body, static until a
 * Rigidbody or CapsuleWalker changes that; a trigger has only a shape, which it tests against the
 * bodies of others. PhysicsWorld calls FollowObject before steps and rays, so that changes of the
 * object reach the body, and calls Notice after each step to raise the trigger events. MoveObject
 * goes the other way and carries the body's place back to the object.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

public enum ColliderShape
{
    Box,
    Ball,

    /// <summary>Upright, with round ends.</summary>
    Capsule
}

/// <summary>Gives its object a form that others bump into, or, as a trigger, that notices who is inside.</summary>
[Element("collider", Is3D = true)]
[Downloadable]
public sealed class Collider : Component
{
    private readonly List<Collider> _inside = [];
    private RigidBodyShape? _shape;
    /// <summary>
    /// What _shape was built from; Reshape compares against it, so an unchanged collider costs no
    /// new shape.
    /// </summary>
    private Form _form;
    private int _seenMoves = -1;
    private bool _isTrigger;

    public event Action<Collider>? TriggerEntered;

    /// <summary>Raised in each fixed step in which the other one is still inside.</summary>
    public event Action<Collider>? TriggerStaying;

    /// <summary>Not raised for one that was destroyed or switched off inside.</summary>
    public event Action<Collider>? TriggerExited;

    /// <summary>
    /// A box reads Size, a ball Radius, a capsule Radius and Height. Changes take effect at the
    /// next Reshape, not at once.
    /// </summary>
    [Optional]
    public ColliderShape Shape { get; set; }

    [Optional]
    public Vector3 Center { get; set; }

    /// <summary>Edges of a box.</summary>
    [Optional]
    public Vector3 Size { get; set; } = Vector3.One;

    [Optional]
    public float Radius { get; set; } = 0.5f;

    [Optional]
    public float Height { get; set; } = 2;

    [Optional]
    public bool IsTrigger
    {
        get => _isTrigger;
        set
        {
            if (_isTrigger == value) return;

            // Only a solid collider has a body, and the world keeps triggers in a list of their
            // own, so an enabled collider is taken down and set up again under the new value.
            if (IsActiveAndEnabled) OnDisabled();
            _isTrigger = value;
            if (IsActiveAndEnabled) OnEnabled();
        }
    }

    internal RigidBody? Body { get; private set; }

    /// <summary>A body that moves by itself is not led by its object.</summary>
    internal bool IsLed { get; set; } = true;

    private Vector3 WorldCenter => Transform.TransformPoint(Center);

    internal void FollowObject()
    {
        if (Body is not { } body) return;

        // Comes before the check of IsLed, because a body that moves by itself must still take on
        // a new size.
        Reshape();
        if (IsLed && _seenMoves != Transform.MoveCount) PlaceBody(body);
    }

    internal void PlaceBody(RigidBody body)
    {
        body.Position = WorldCenter.ToJitter();
        body.Orientation = Transform.Rotation.ToJitter();
        // Reading the matrix is what lets the count go on.
        _seenMoves = Transform.MoveCount;
    }

    /// <summary>
    /// Undoes the offset that PlaceBody applies: with Center (0, 1, 0), scale 2 and no turn, a body
    /// at height 5 puts the object at height 3.
    /// </summary>
    internal void MoveObject(Vector3 bodyPosition, Quaternion rotation)
    {
        Transform.Rotation = rotation;
        Transform.Position = bodyPosition - Vector3.Transform(Center * Transform.WorldScale, rotation);
    }

    internal void Forget(Collider other) => _inside.Remove(other);

    /// <param name="others">A list that nobody changes meanwhile, whatever the listeners do.</param>
    internal void Notice(List<Collider> others)
    {
        Reshape();
        foreach (var other in others)
        {
            // The list is a copy, so a listener may have switched this one off since; static
            // bodies, such as plain walls, are not noticed.
            if (other.Body is not { MotionType: not MotionType.Static }) continue;

            var wasInside = _inside.Contains(other);
            var isInside = Overlaps(other);
            if (isInside && !wasInside)
            {
                // Entered before the listeners run: if one of them switches this trigger off,
                // OnDisabled clears the list and nothing stale is left.
                _inside.Add(other);
                TriggerEntered?.Invoke(other);
            }
            else if (isInside) TriggerStaying?.Invoke(other);
            else if (wasInside)
            {
                _inside.Remove(other);
                TriggerExited?.Invoke(other);
            }
        }
    }

    protected override void OnEnabled()
    {
        var physics = PhysicsWorld.Current;
        if (!IsTrigger)
        {
            var body = physics.Bodies.CreateRigidBody();
            body.MotionType = MotionType.Static;
            body.Tag = this;
            Body = body;
            PlaceBody(body);
        }

        // Needs Body to be set already, since Reshape is what attaches the shape to it.
        Reshape();
        physics.Add(this);
    }

    /// <summary>
    /// Resets the form together with the shape; otherwise Reshape could find nothing changed at the
    /// next enabling and leave the new body without a shape.
    /// </summary>
    protected override void OnDisabled()
    {
        var physics = PhysicsWorld.Current;
        physics.Remove(this);
        if (Body is { } body) physics.Bodies.Remove(body);
        (Body, _shape, _form) = (null, null, default);
        _inside.Clear();
    }

    /// <summary>Makes the shape anew when a member or the object's size has changed.</summary>
    private void Reshape()
    {
        var form = new Form(Shape, Size, Radius, Height, Vector3.Abs(Transform.WorldScale));
        if (form == _form) return;

        _form = form;
        if (_shape is { } former) Body?.RemoveShape(former);
        _shape = CreateShape(form.Scale);
        Body?.AddShape(_shape);
    }

    private RigidBodyShape CreateShape(Vector3 scale)
    {
        // Height includes the round ends: height 2 and radius 0.5 leave a middle part of 1. The
        // lower limit of 0.001 keeps flat or zero sizes from giving a shape without extent.
        var radius = MathF.Max(Radius * MathF.Max(scale.X, scale.Z), 0.001f);
        return Shape switch
        {
            ColliderShape.Box => new BoxShape(Vector3.Max(Size * scale, new Vector3(0.001f)).ToJitter()),
            ColliderShape.Ball => new SphereShape(radius),
            _ => new CapsuleShape(radius, MathF.Max(Height * scale.Y - 2 * radius, 0.001f))
        };
    }

    private bool Overlaps(Collider other)
    {
        if (_shape is not { } own || other._shape is not { } theirs || other.Body is not { } body) return false;

        // A trigger has no body, so its own place comes from the object, while the other's comes
        // from its body.
        var (rotation, position) = (Transform.Rotation.ToJitter(), WorldCenter.ToJitter());
        JQuaternion theirRotation = body.Orientation;
        JVector theirPosition = body.Position;
        return NarrowPhase.Overlap(own, theirs, rotation, theirRotation, position, theirPosition);
    }

    private readonly record struct Form(ColliderShape Shape, Vector3 Size, float Radius, float Height, Vector3 Scale);
}
