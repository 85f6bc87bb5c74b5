/*
 * Moves an object on foot by casting rays through PhysicsWorld instead of leaving it to the
 * physics step. Move goes sideways with Slide first and hands the result to Fall, which sets the
 * height and IsGrounded; the position counts as the feet. Slide's rays start StepHeight above the
 * feet, so lower edges do not stop it, and Fall then lifts the object onto them.
 */
using System.Numerics;
using Jitter2.Dynamics;

namespace Engine;

/// <summary>Walks an upright capsule along floors and walls instead of letting it fall over.</summary>
[Needs(typeof(Collider))]
[Order(1)]
[Downloadable]
public sealed class CapsuleWalker : Component
{
    private const float SKIN = 0.01f;
    private const int MOST_SLIDES = 4;

    /// <summary>How high a step it climbs.</summary>
    [Optional]
    public float StepHeight { get; set; } = 0.25f;

    public bool IsGrounded { get; private set; }

    /// <summary>Moves as far as there is room, sliding along what is in the way.</summary>
    public void Move(Vector3 motion)
    {
        var collider = GetComponent<Collider>()!;
        var position = Transform.Position;
        position = Slide(collider, position, motion with { Y = 0 });
        position = Fall(collider, position, motion.Y);
        Transform.Position = position;
    }

    protected override void OnEnabled()
    {
        // Triggers pass over static bodies, so this is also what lets them notice the walker.
        if (GetComponent<Collider>()?.Body is { } body) body.MotionType = MotionType.Kinematic;
    }

    private Vector3 Slide(Collider collider, Vector3 position, Vector3 motion)
    {
        // Rays above the step height, at the middle and at both sides of the capsule.
        for (var slide = 0; slide < MOST_SLIDES && motion.LengthSquared() > 1e-8f; slide++)
        {
            var direction = Vector3.Normalize(motion);
            var side = Vector3.Cross(Vector3.UnitY, direction) * collider.Radius * 0.9f;
            var reach = motion.Length() + collider.Radius + SKIN;
            RaycastHit? nearest = null;
            foreach (var offset in (ReadOnlySpan<Vector3>)[default, side, -side])
            {
                var start = position + offset + new Vector3(0, StepHeight, 0);
                var hit = PhysicsWorld.Current.Raycast(start, direction, reach, except: collider);
                // Comparing with a missing nearest hit gives false, so the negation lets the first
                // hit in.
                if (hit is { } found && !(nearest?.Distance <= found.Distance)) nearest = found;
            }

            if (nearest is not { } wall) return position + motion;

            // With radius 0.5, a wall 0.8 away leaves 0.8 - 0.5 - 0.01 = 0.29 to go.
            var free = MathF.Max(wall.Distance - collider.Radius - SKIN, 0);
            position += direction * free;
            var rest = motion - direction * free;
            var normal = wall.Normal with { Y = 0 };
            if (normal.LengthSquared() < 1e-6f) return position + rest;

            normal = Vector3.Normalize(normal);
            // Takes away only the part that points into the wall: a head-on motion ends, a
            // slanting one runs along it.
            motion = rest - normal * MathF.Min(Vector3.Dot(rest, normal), 0);
        }

        return position;
    }

    private Vector3 Fall(Collider collider, Vector3 position, float fall)
    {
        var start = position + new Vector3(0, StepHeight + SKIN, 0);
        // With the default step and no fall, the ray starts 0.26 above the feet and is 0.27 long,
        // so it finds a floor up to 0.01 below them.
        var floor = PhysicsWorld.Current.Raycast(start, -Vector3.UnitY, StepHeight + SKIN + MathF.Max(-fall, 0) + SKIN, except: collider);
        IsGrounded = floor is not null && fall <= 0;
        return IsGrounded ? position with { Y = floor!.Value.Point.Y } : position with { Y = position.Y + fall };
    }
}
