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
    public void Move(Vector3 way)
    {
        var collider = GetComponent<Collider>()!;
        var place = Transform.Position;
        place = Slide(collider, place, way with { Y = 0 });
        place = Fall(collider, place, way.Y);
        Transform.Position = place;
    }

    protected override void OnEnabled()
    {
        if (GetComponent<Collider>()?.Body is { } body) body.MotionType = MotionType.Kinematic;
    }

    private Vector3 Slide(Collider collider, Vector3 place, Vector3 way)
    {
        // Rays above the step height, at the middle and at both sides of the capsule.
        for (var slide = 0; slide < MOST_SLIDES && way.LengthSquared() > 1e-8f; slide++)
        {
            var direction = Vector3.Normalize(way);
            var side = Vector3.Cross(Vector3.UnitY, direction) * collider.Radius * 0.9f;
            var reach = way.Length() + collider.Radius + SKIN;
            RaycastHit? nearest = null;
            foreach (var offset in (ReadOnlySpan<Vector3>)[default, side, -side])
            {
                var start = place + offset + new Vector3(0, StepHeight, 0);
                if (PhysicsWorld.Current.Raycast(start, direction, reach, -1, collider) is { } hit && !(nearest?.Distance <= hit.Distance))
                    nearest = hit;
            }

            if (nearest is not { } wall) return place + way;

            var free = MathF.Max(wall.Distance - collider.Radius - SKIN, 0);
            place += direction * free;
            var rest = way - direction * free;
            var normal = wall.Normal with { Y = 0 };
            if (normal.LengthSquared() < 1e-6f) return place + rest;

            normal = Vector3.Normalize(normal);
            way = rest - normal * MathF.Min(Vector3.Dot(rest, normal), 0);
        }

        return place;
    }

    private Vector3 Fall(Collider collider, Vector3 place, float fall)
    {
        var start = place + new Vector3(0, StepHeight + SKIN, 0);
        var floor = PhysicsWorld.Current.Raycast(start, -Vector3.UnitY, StepHeight + SKIN + MathF.Max(-fall, 0) + SKIN, -1, collider);
        IsGrounded = floor is not null && fall <= 0;
        return IsGrounded ? place with { Y = floor!.Value.Point.Y } : place with { Y = place.Y + fall };
    }
}
