using System.Numerics;
using Engine;

namespace ContentBuilder.Shapes;

/// <summary>A soft solid: answers for each point how far it lies outside (positive) or inside (negative).</summary>
public abstract class Solid
{
    /// <summary>Metres over which it melts into what was there before.</summary>
    public float Softness { get; init; }

    public string Bone { get; init; } = "";

    /// <summary>The box around it; empty when it has no end.</summary>
    public abstract Bounds Bounds { get; }

    public abstract float Distance(Vector3 point);

    public abstract Solid Mirrored(string bone);

    protected static Bounds Around(Vector3 center, float reach) => new(center - new Vector3(reach), center + new Vector3(reach));
}

/// <summary>Two balls of different size and all that lies between them.</summary>
public sealed class Cone(Vector3 from, Vector3 to, float fromRadius, float toRadius) : Solid
{
    private readonly Vector3 _axis = to - from;

    public override Bounds Bounds => Around(from, fromRadius).Including(Around(to, toRadius));

    public override float Distance(Vector3 point)
    {
        var length2 = _axis.LengthSquared();
        var grow = fromRadius - toRadius;
        var slope2 = length2 - grow * grow;
        var inverse = 1 / length2;
        var way = point - from;
        var along = Vector3.Dot(way, _axis);
        var rest = along - length2;
        var side2 = (way * length2 - _axis * along).LengthSquared();
        var along2 = along * along * length2;
        var rest2 = rest * rest * length2;
        var turn = MathF.Sign(grow) * grow * grow * side2;
        if (MathF.Sign(rest) * slope2 * rest2 > turn) return MathF.Sqrt(side2 + rest2) * inverse - toRadius;
        if (MathF.Sign(along) * slope2 * along2 < turn) return MathF.Sqrt(side2 + along2) * inverse - fromRadius;
        return (MathF.Sqrt(side2 * slope2 * inverse) + along * grow) * inverse - fromRadius;
    }

    public override Solid Mirrored(string bone) =>
        new Cone(Mirror.Of(from), Mirror.Of(to), fromRadius, toRadius) { Softness = Softness, Bone = bone };
}

/// <summary>A ball that may be longer along some axes, and turned.</summary>
public sealed class Ball(Vector3 center, Vector3 radii, Quaternion turn) : Solid
{
    private readonly Quaternion _back = Quaternion.Conjugate(turn);

    public override Bounds Bounds => Around(center, MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z)));

    public override float Distance(Vector3 point)
    {
        var local = Vector3.Transform(point - center, _back);
        var reach = (local / radii).Length();
        if (reach < 1e-5f) return -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z));

        var steepness = (local / (radii * radii)).Length();
        return reach * (reach - 1) / steepness;
    }

    public override Solid Mirrored(string bone) =>
        new Ball(Mirror.Of(center), radii, Mirror.Of(turn)) { Softness = Softness, Bone = bone };
}

/// <summary>A box with rounded edges, which may be turned.</summary>
public sealed class Box(Vector3 center, Vector3 half, float round, Quaternion turn) : Solid
{
    private readonly Quaternion _back = Quaternion.Conjugate(turn);

    public override Bounds Bounds =>
        new Bounds(-half, half).Transformed(Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(center));

    public override float Distance(Vector3 point)
    {
        var outside = Vector3.Abs(Vector3.Transform(point - center, _back)) - half + new Vector3(round);
        return Vector3.Max(outside, Vector3.Zero).Length() + MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0) - round;
    }

    public override Solid Mirrored(string bone) =>
        new Box(Mirror.Of(center), half, round, Mirror.Of(turn)) { Softness = Softness, Bone = bone };
}

/// <summary>A cylinder with rounded edges.</summary>
public sealed class Drum(Vector3 from, Vector3 to, float radius, float round) : Solid
{
    private readonly Vector3 _axis = Vector3.Normalize(to - from);
    private readonly float _half = Vector3.Distance(from, to) / 2;

    public override Bounds Bounds => Around(from, radius).Including(Around(to, radius));

    public override float Distance(Vector3 point)
    {
        var way = point - (from + to) / 2;
        var height = Vector3.Dot(way, _axis);
        var (side, end) = ((way - _axis * height).Length() - radius + round, MathF.Abs(height) - _half + round);
        return MathF.Min(MathF.Max(side, end), 0) + new Vector2(MathF.Max(side, 0), MathF.Max(end, 0)).Length() - round;
    }

    public override Solid Mirrored(string bone) =>
        new Drum(Mirror.Of(from), Mirror.Of(to), radius, round) { Softness = Softness, Bone = bone };
}

/// <summary>A thick ring around an axis.</summary>
public sealed class Ring(Vector3 center, Vector3 axis, float radius, float thickness, float flatness) : Solid
{
    private readonly Vector3 _axis = Vector3.Normalize(axis);

    public override Bounds Bounds => Around(center, radius + thickness * MathF.Max(flatness, 1));

    public override float Distance(Vector3 point)
    {
        var way = point - center;
        var height = Vector3.Dot(way, _axis);
        var side = (way - _axis * height).Length() - radius;
        return MathF.Sqrt(side * side + height * height / (flatness * flatness)) - thickness;
    }

    public override Solid Mirrored(string bone) =>
        new Ring(Mirror.Of(center), Mirror.Of(axis), radius, thickness, flatness) { Softness = Softness, Bone = bone };
}

/// <summary>A lock of hair: a bent strand that is thickest in the middle or where it is told, and may be flat.</summary>
public sealed class Strand : Solid
{
    private const int STEPS = 10;

    private readonly (Vector3 Place, float Radius)[] _points = new (Vector3, float)[STEPS + 1];
    private readonly Vector3 _start, _bend, _end, _radii, _flatAxis;
    private readonly float _flatness;

    /// <param name="start">Where it grows.</param>
    /// <param name="bend">Draws the middle towards it.</param>
    /// <param name="end">The tip.</param>
    /// <param name="radii">At the start, in the middle and at the tip.</param>
    /// <param name="flatAxis">The direction in which it is thinner, or zero.</param>
    /// <param name="flatness">How many times thinner.</param>
    public Strand(Vector3 start, Vector3 bend, Vector3 end, Vector3 radii, Vector3 flatAxis, float flatness)
    {
        (_start, _bend, _end, _radii, _flatness) = (start, bend, end, radii, flatness);
        _flatAxis = flatAxis == default ? default : Vector3.Normalize(flatAxis);
        for (var i = 0; i <= STEPS; i++)
        {
            var along = i / (float)STEPS;
            var radius = radii.X * (1 - along) * (1 - 2 * along) + radii.Y * 4 * along * (1 - along) + radii.Z * along * (2 * along - 1);
            _points[i] = (Stretch(PlaceAt(along)), MathF.Max(radius, 0.001f));
        }
    }

    public override Bounds Bounds
    {
        get
        {
            var reach = MathF.Max(_radii.X, MathF.Max(_radii.Y, _radii.Z)) * 1.1f;
            var box = Around(_start, reach).Including(Around((_start + _end) / 4 + _bend / 2, reach)).Including(Around(_end, reach));
            // A bend may rise above the middle.
            for (var i = 0; i <= STEPS; i++) box = box.Including(Around(PlaceAt(i / (float)STEPS), _points[i].Radius));
            return box;
        }
    }

    public override float Distance(Vector3 point)
    {
        point = Stretch(point);
        var nearest = float.MaxValue;
        for (var i = 0; i < STEPS; i++)
        {
            var ((from, fromRadius), (to, toRadius)) = (_points[i], _points[i + 1]);
            var way = to - from;
            var along = Math.Clamp(Vector3.Dot(point - from, way) / way.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, Vector3.Distance(point, from + way * along) - (fromRadius + (toRadius - fromRadius) * along));
        }

        return nearest / MathF.Sqrt(_flatness);
    }

    public override Solid Mirrored(string bone) =>
        new Strand(Mirror.Of(_start), Mirror.Of(_bend), Mirror.Of(_end), _radii, Mirror.Of(_flatAxis), _flatness) { Softness = Softness, Bone = bone };

    private Vector3 PlaceAt(float along) => Vector3.Lerp(Vector3.Lerp(_start, _bend, along), Vector3.Lerp(_bend, _end, along), along);

    private Vector3 Stretch(Vector3 point) => point + _flatAxis * (Vector3.Dot(point - _start, _flatAxis) * (_flatness - 1));
}

/// <summary>Everything on one side of a plane; its normal points away from the solid.</summary>
public sealed class Half(Vector3 point, Vector3 normal) : Solid
{
    private readonly Vector3 _normal = Vector3.Normalize(normal);

    public override Bounds Bounds => Bounds.EMPTY;

    public override float Distance(Vector3 place) => Vector3.Dot(place - point, _normal);

    public override Solid Mirrored(string bone) => new Half(Mirror.Of(point), Mirror.Of(normal)) { Softness = Softness, Bone = bone };
}

/// <summary>Another solid made thicker or thinner, as cloth lies over a body.</summary>
public sealed class Grown(Solid inner, float by) : Solid
{
    public override Bounds Bounds => new(inner.Bounds.Min - new Vector3(by), inner.Bounds.Max + new Vector3(by));

    public override float Distance(Vector3 point) => inner.Distance(point) - by;

    public override Solid Mirrored(string bone) => new Grown(inner.Mirrored(bone), by) { Softness = Softness, Bone = bone };
}

/// <summary>Another solid in folds that run down all around it, deeper towards the hem.</summary>
/// <param name="count">How many there are around the body.</param>
/// <param name="depth">Half of how far the deepest ones stand out; none goes in, where other clothes may lie.</param>
/// <param name="from">At this height they begin.</param>
/// <param name="to">From here down they are deepest.</param>
public sealed class Folded(Solid inner, float count, float depth, float from, float to) : Solid
{
    public override Bounds Bounds => new(inner.Bounds.Min - new Vector3(2 * depth), inner.Bounds.Max + new Vector3(2 * depth));

    public override float Distance(Vector3 point)
    {
        var share = Math.Clamp((from - point.Y) / (from - to), 0, 1);
        if (share == 0) return inner.Distance(point);

        // No two of them are alike, but the left side mirrors the right one.
        var angle = MathF.Abs(MathF.Atan2(point.X, point.Z));
        return inner.Distance(point) - depth * share * (1 + MathF.Cos(angle * count + 0.5f * MathF.Sin(angle * 3)));
    }

    public override Solid Mirrored(string bone) =>
        new Folded(inner.Mirrored(bone), count, depth, from, to) { Softness = Softness, Bone = bone };
}

public static class Mirror
{
    public static Vector3 Of(Vector3 point) => point with { X = -point.X };

    public static Quaternion Of(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    public static string Of(string bone) =>
        bone.StartsWith("Left", StringComparison.Ordinal) ? "Right" + bone[4..] :
        bone.StartsWith("Right", StringComparison.Ordinal) ? "Left" + bone[5..] : bone;
}
