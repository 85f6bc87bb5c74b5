using System.Numerics;

namespace Engine;

/// <summary>A pair of whole numbers: a size in pixels or a cell.</summary>
public readonly record struct Vector2Int(int X, int Y)
{
    public static implicit operator Vector2(Vector2Int value) => new(value.X, value.Y);
}
