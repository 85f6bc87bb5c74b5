namespace Engine;

internal static class PixelMath
{
    private const uint EVERY_OTHER_BYTE = 0x00FF00FF;
    private const uint ROUNDING = 0x00020002;

    /// <summary>Puts a picture of half the size in the place of the given one: each pixel is the mean of four.</summary>
    /// <returns>Its size.</returns>
    public static (int Width, int Height) Halve(Span<uint> pixels, int width, int height)
    {
        var (halfWidth, halfHeight) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        var (right, below) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        for (var y = 0; y < halfHeight; y++)
        {
            for (var x = 0; x < halfWidth; x++)
            {
                var corner = y * 2 * width + x * 2;
                pixels[y * halfWidth + x] = Mean(pixels[corner], pixels[corner + right], pixels[corner + below], pixels[corner + below + right]);
            }
        }

        return (halfWidth, halfHeight);
    }

    /// <summary>Two channels at a time, which leaves room for their sums.</summary>
    private static uint Mean(uint a, uint b, uint c, uint d)
    {
        var low = (a & EVERY_OTHER_BYTE) + (b & EVERY_OTHER_BYTE) + (c & EVERY_OTHER_BYTE) + (d & EVERY_OTHER_BYTE) + ROUNDING;
        var high = (a >> 8 & EVERY_OTHER_BYTE) + (b >> 8 & EVERY_OTHER_BYTE) + (c >> 8 & EVERY_OTHER_BYTE) + (d >> 8 & EVERY_OTHER_BYTE) + ROUNDING;
        return (low >> 2 & EVERY_OTHER_BYTE) | (high >> 2 & EVERY_OTHER_BYTE) << 8;
    }
}
