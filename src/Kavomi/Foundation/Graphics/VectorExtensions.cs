/*
 * Extends Vector2 with absolute parts and a conversion to whole numbers: (-1.7, 2.9) becomes (-1,
 * 2).
 */
using System.Numerics;
using Engine;

namespace Extensions;

public static class VectorExtensions
{
    public static Vector2 Abs(this Vector2 vector2) => Vector2.Abs(vector2);

    /// <summary>Cuts both parts towards zero.</summary>
    public static Vector2Int ToVector2Int(this Vector2 vector2) => new((int)vector2.X, (int)vector2.Y);
}
