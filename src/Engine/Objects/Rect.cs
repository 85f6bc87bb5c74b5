/*
 * Keeps a corner and a size, and works out edges, hit tests and overlaps from them.
 */
using System.Numerics;

namespace Engine;

/// <summary>An upright rectangle; y points up, so <see cref="YMin"/> is its lower edge.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float XMin => X;

    public float YMin => Y;

    public float XMax => X + Width;

    public float YMax => Y + Height;

    public Vector2 Min => new(X, Y);

    public Vector2 Max => new(XMax, YMax);

    public Vector2 Size => new(Width, Height);

    public Vector2 Center => new(X + Width / 2f, Y + Height / 2f);

    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>
    /// Half-open: left and lower edges count, right and upper ones do not, so neighbours never
    /// share a border point.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < XMax && point.Y >= Y && point.Y < YMax;

    public bool Overlaps(Rect other) => other.XMax > X && other.X < XMax && other.YMax > Y && other.Y < YMax;

    public Rect Intersect(Rect other)
    {
        var (min, max) = (Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
        // Where the two lie apart, max is below min; raising it gives size 0, not a negative one:
        // 0 to 10 and 20 to 25 yield 20 to 20.
        return FromMinMax(min, Vector2.Max(min, max));
    }
}
