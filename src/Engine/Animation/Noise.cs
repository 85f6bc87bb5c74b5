namespace Engine;

/// <summary>Chance that changes smoothly from place to place.</summary>
public static class Noise
{
    /// <summary>Gradient noise in two dimensions, from 0 to 1.</summary>
    public static float Perlin(float x, float y)
    {
        var (cellX, cellY) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (dx, dy) = (x - cellX, y - cellY);
        var (blendX, blendY) = (Blend(dx), Blend(dy));
        var lower = float.Lerp(Slope(cellX, cellY, dx, dy), Slope(cellX + 1, cellY, dx - 1, dy), blendX);
        var upper = float.Lerp(Slope(cellX, cellY + 1, dx, dy - 1), Slope(cellX + 1, cellY + 1, dx - 1, dy - 1), blendX);
        return Math.Clamp(0.5f + float.Lerp(lower, upper, blendY) * 0.7f, 0, 1);
    }

    /// <summary>How much of the next cell there is so far into a cell, from 0 to 1; it starts and ends without a bend.</summary>
    internal static float Blend(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>A number from 0 to 1 that is always the same for a cell and unlike those of the cells around it.</summary>
    internal static float NumberOf(int cellX, int cellY)
    {
        var hash = (uint)(cellX * 374761393 + cellY * 668265263);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return (hash ^ (hash >> 16)) / (float)uint.MaxValue;
    }

    private static float Slope(int cellX, int cellY, float dx, float dy)
    {
        var (sine, cosine) = MathF.SinCos(NumberOf(cellX, cellY) * MathF.Tau);
        return cosine * dx + sine * dy;
    }
}
