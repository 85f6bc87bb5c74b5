using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>One eye: a lens in the head, an opening in the skin before it, and lids that slide over it.</summary>
public sealed class Eye
{
    /// <summary>The rounded edge of the opening moves as a whole.</summary>
    private const float RIM = 0.007f;

    /// <summary>Where the lids meet, as a share of the opening's height.</summary>
    private const float CLOSED = -0.7f;

    private readonly Vector3 _center, _right, _up, _front;
    private readonly Vector3 _lens;
    private readonly Vector2 _opening;
    private readonly float _upperLid, _lowerLid, _rest;

    /// <param name="row">Place in the face, yaw, radii of the lens and of the opening, heights of the lids, how far the upper one hangs at rest.</param>
    /// <param name="head">The head without eyes.</param>
    /// <param name="isLeft">The left eye mirrors the right one.</param>
    public Eye(Row row, Form head, bool isLeft)
    {
        var (x, y, depth) = (row.Number(), row.Number(), row.Number());
        var turn = row.Vector() * MathF.PI / 180;
        _lens = row.Vector();
        _opening = new Vector2(row.Number(), row.Number());
        (_upperLid, _lowerLid, _rest) = (row.Number(), row.Number(), row.Number());

        IsLeft = isLeft;
        var rotation = Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        if (isLeft) (x, rotation) = (-x, Mirror.Of(rotation));
        // Outwards is positive on both sides, so that one description serves both eyes.
        (_right, _up, _front) = (Vector3.Transform(isLeft ? -Vector3.UnitX : Vector3.UnitX, rotation),
            Vector3.Transform(Vector3.UnitY, rotation), Vector3.Transform(Vector3.UnitZ, rotation));
        _center = Surface.Find(head, x, y) - _front * depth;
        Rotation = rotation;
    }

    public bool IsLeft { get; }

    public Vector3 Center => _center;

    public Quaternion Rotation { get; }

    public Vector2 Opening => _opening;

    public Vector3 ToLocal(Vector3 point) =>
        new(Vector3.Dot(point - _center, _right), Vector3.Dot(point - _center, _up), Vector3.Dot(point - _center, _front));

    public Vector3 ToWorld(Vector3 local) => _center + _right * local.X + _up * local.Y + _front * local.Z;

    public void CutInto(Form form) =>
        form.Apply(
            Change.Cut, new Ball(_center + _front * 0.012f, new Vector3(_opening.X, _opening.Y, 0.045f), Rotation) { Softness = 0.005f });

    /// <summary>A point on the lens before the given place.</summary>
    public Vector3 OnLens(float x, float y, float above = 0) => new(x, y, LensDepth(x, y) + above);

    /// <summary>The upper edge of the opening, in the eye's own axes.</summary>
    public float RimHeight(float x) => _opening.Y * MathF.Sqrt(MathF.Max(1 - x * x / (_opening.X * _opening.X), 0));

    /// <summary>Where the edge of a lid is: 0 is at rest, 1 closed.</summary>
    public float LidEdge(float x, bool isUpper, float amount)
    {
        var top = RimHeight(x);
        return isUpper ? float.Lerp(top, CLOSED * top, _rest + amount * (1 - _rest)) : float.Lerp(-top, CLOSED * top, amount);
    }

    /// <summary>Takes along what lies on the lids when they slide: 1 closes the eye, below 0 opens it wider.</summary>
    public Vector3 MoveLids(Vector3 point, float upper, float lower)
    {
        var local = ToLocal(point);
        if (MathF.Abs(local.X) > _opening.X * 1.6f || MathF.Abs(local.Y) > 0.1f || local.Z < -0.01f) return point;

        var top = RimHeight(local.X);
        var closed = CLOSED * top;
        upper = _rest + upper * (1 - _rest);
        var isUpper = local.Y > closed;
        var (edge, lid, amount) = isUpper ? (top, _upperLid, upper) : (-top, _lowerLid, lower);
        var outside = (local.Y - edge) * (isUpper ? 1 : -1);
        var share = outside <= RIM ? 1 : MathF.Pow(MathF.Max(1 - (outside - RIM) / (lid - RIM), 0), 1.35f);

        // The walls of the socket stay behind the lens.
        share *= Math.Clamp((local.Z - LensDepth(local.X, local.Y) + 0.012f) / 0.008f, 0, 1);
        var moved = local.Y + (closed - edge) * amount * share;
        var above = local.Z - LensDepth(local.X, local.Y);
        var thin = Math.Clamp(MathF.Abs(amount) * share, 0, 1);
        above += (MathF.Max(MathF.Min(above, 0.004f), 0.0025f) - above) * thin;
        return ToWorld(new Vector3(local.X, moved, LensDepth(local.X, moved) + above));
    }

    private float LensDepth(float x, float y) =>
        _lens.Z * MathF.Sqrt(MathF.Max(1 - x * x / (_lens.X * _lens.X) - y * y / (_lens.Y * _lens.Y), 0.03f));
}

public static class Surface
{
    /// <summary>Where a form begins when one looks at it from the front.</summary>
    public static Vector3 Find(Form form, float x, float y, float from = 0.4f)
    {
        var point = new Vector3(x, y, from);
        for (var step = 0; step < 200 && point.Z > -0.4f; step++)
        {
            var distance = form.Distance(point);
            if (distance < 0.0002f) return point;
            point.Z -= MathF.Max(distance * 0.7f, 0.0002f);
        }

        return point;
    }
}
