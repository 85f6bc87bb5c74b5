/*
 * Converts RGBA pixels to planar 4:2:0 in integer arithmetic: a full brightness plane, then
 * quarter-size blue and red planes, all in one caller-owned buffer of at least GetByteCount bytes.
 * Convert takes two rows at a time, since each colour value covers a block of two by two pixels.
 * Each row goes through the brightness pass alone, then both go through the colour pass together.
 * No state is kept between calls.
 */
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Turns pictures of the renderer into what video encoders take: upright, with half as many colours as brightnesses.</summary>
internal static class YuvConverter
{
    private const int HALF = 128;

    public static int GetByteCount(int width, int height) => width * height * 3 / 2;

    /// <param name="rgba">The bottom row first; both sides are even.</param>
    public static void Convert(ReadOnlySpan<byte> rgba, int width, int height, Span<byte> yuv)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(rgba);
        var brightness = yuv[..(width * height)];
        var blue = yuv.Slice(width * height, width * height / 4);
        // For 4x2 pixels, brightness fills bytes 0 to 7, blue 8 and 9, red 10 and 11.
        var red = yuv.Slice(width * height * 5 / 4, width * height / 4);

        for (var y = 0; y < height; y += 2)
        {
            // Reading from the end turns the picture upright: with height 4, the first pass takes
            // rows 3 and 2. An odd height would make the last lower row negative and throw.
            var upper = pixels.Slice((height - 1 - y) * width, width);
            var lower = pixels.Slice((height - 2 - y) * width, width);
            ConvertBrightness(upper, brightness.Slice(y * width, width));
            ConvertBrightness(lower, brightness.Slice((y + 1) * width, width));
            ConvertColours(upper, lower, blue.Slice(y / 2 * (width / 2), width / 2), red.Slice(y / 2 * (width / 2), width / 2));
        }
    }

    private static void ConvertBrightness(ReadOnlySpan<uint> pixels, Span<byte> target)
    {
        var i = 0;
        for (; i <= pixels.Length - 16; i += 16)
        {
            var first = GetBrightness(Vector256.Create(pixels.Slice(i, 8)));
            var second = GetBrightness(Vector256.Create(pixels.Slice(i + 8, 8)));
            var words = Vector256.Narrow(first, second);
            Vector128.Narrow(words.GetLower(), words.GetUpper()).CopyTo(target[i..]);
        }
        // Pixels beyond the last full 16 go singly: width 20 leaves four.
        for (; i < pixels.Length; i++) target[i] = (byte)GetBrightness(Vector256.Create(pixels[i]))[0];
    }

    private static Vector256<uint> GetBrightness(Vector256<uint> pixels)
    {
        var bytes = Vector256.Create(0xFFu);
        // The weights add up to 220, so black gives 16 and white 235; narrowing to bytes loses
        // nothing.
        return ((pixels & bytes) * 47 + ((pixels >> 8) & bytes) * 157 + ((pixels >> 16) & bytes) * 16 + Vector256.Create(16u * 256 + HALF)) >> 8;
    }

    /// <summary>One colour for each four pixels.</summary>
    private static void ConvertColours(ReadOnlySpan<uint> upper, ReadOnlySpan<uint> lower, Span<byte> blue, Span<byte> red)
    {
        const uint EVEN_BYTES = 0x00FF00FF;

        for (var i = 0; i < blue.Length; i++)
        {
            var (a, b, c, d) = (upper[2 * i], upper[2 * i + 1], lower[2 * i], lower[2 * i + 1]);
            // Four bytes add up to at most 1020, so red cannot carry into blue's upper half.
            var redAndBlue = (a & EVEN_BYTES) + (b & EVEN_BYTES) + (c & EVEN_BYTES) + (d & EVEN_BYTES);
            var r = (int)(redAndBlue & 0xFFFF);
            var g = (int)(((a >> 8) & 0xFF) + ((b >> 8) & 0xFF) + ((c >> 8) & 0xFF) + ((d >> 8) & 0xFF));
            var bl = (int)(redAndBlue >> 16);
            // Weights cancel out for greys, giving 128. Shifting by 10 divides by 256 and by the
            // four pixels.
            blue[i] = (byte)((-26 * r - 86 * g + 112 * bl + HALF * 1024 + 512) >> 10);
            red[i] = (byte)((112 * r - 102 * g - 10 * bl + HALF * 1024 + 512) >> 10);
        }
    }
}
