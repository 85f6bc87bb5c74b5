/*
 * Measures boxes by their lowest and highest corners, growing them from EMPTY point by point or
 * box by box.
 */
using System.Numerics;

namespace Engine;

/// <summary>A box along the axes.</summary>
public record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing; including a first point gives that point.</summary>
    public static readonly Bounds EMPTY = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    /// <summary>
    /// Needs a box that holds something: for EMPTY, adding the two infinities gives NaN.
    /// </summary>
    public readonly Vector3 Center => (Min + Max) / 2;

    public readonly Vector3 Size => Max - Min;

    public readonly bool IsEmpty => Min.X > Max.X;

    /// <summary>
    /// Without points the result is EMPTY.
    /// </summary>
    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        var bounds = EMPTY;
        foreach (var point in points) bounds = bounds.Including(point);
        return bounds;
    }

    public readonly Bounds Including(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public readonly Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box around this one after it was moved, turned and scaled.</summary>
    public readonly Bounds Transformed(in Matrix4x4 matrix)
    {
        var center = Vector3.Transform(Center, matrix);
        var half = Size / 2;
        // Absolute values add up how far each half edge reaches along each world axis, which
        // spares transforming eight corners. Half edges (2, 1, 1) turned by 90 degrees about Z
        // give (1, 2, 1).
        var reach = new Vector3(
            MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y + MathF.Abs(matrix.M31) * half.Z,
            MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y + MathF.Abs(matrix.M32) * half.Z,
            MathF.Abs(matrix.M13) * half.X + MathF.Abs(matrix.M23) * half.Y + MathF.Abs(matrix.M33) * half.Z);
        return new Bounds(center - reach, center + reach);
    }
}
