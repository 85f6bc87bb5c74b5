using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Engine;

/// <summary>A pair of whole numbers: a size in pixels or a cell.</summary>
public readonly record struct Vector2Int(int X, int Y) : IParsable<Vector2Int>
{
    public static implicit operator Vector2(Vector2Int value) => new(value.X, value.Y);

    /// <summary>Reads two numbers with a space between them.</summary>
    public static Vector2Int Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var value) ? value : throw new FormatException($"'{text}' is no pair of whole numbers");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Vector2Int result)
    {
        result = default;
        if (text?.Split(' ') is not [var x, var y] || !int.TryParse(x, provider, out var width) || !int.TryParse(y, provider, out var height))
            return false;

        result = new Vector2Int(width, height);
        return true;
    }
}
