using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// Turns pictures with a brightness for each pixel and a colour for each four into those of the renderer, and back.
/// The former stand upright, the latter begin with the bottom row. Both sides of a picture are even.
/// The colour's two values lie apart in films that are played, and side by side in those that are made: so their encoder needs them.
/// Rows are optimized from the first one on: the first picture of a film would else take as long as dozens of later ones.
/// </summary>
internal static class YuvConverter
{
    private const int LANES = 8;
    private const int STEP = 2 * LANES;
    private const int OPAQUE = 0xFF << 24;

    // Films count brightness from 16 to 235, and their two colour values from 16 to 240 with grey in the middle.
    private const int BLACK = 16;
    private const int GREY = 128;

    /// <summary>Strengths, also those of a <see cref="ColorMatrix"/>, are whole numbers with so many bits behind the point.</summary>
    private const int FRACTION_BITS = 13;

    /// <summary>Stretches the brightness of a film to that of the screen: 255 / 219.</summary>
    private const int STRETCH = 9539;

    /// <summary>Has the conversion to the renderer's pixels compiled, for whoever has to wait for the first picture anyway.</summary>
    public static void Prepare() => ToRgba(stackalloc byte[GetByteCount(STEP, 2)], STEP, 2, ColorMatrix.BT709, stackalloc byte[STEP * 2 * 4]);

    public static int GetByteCount(int width, int height) => width * height * 3 / 2;

    public static void ToRgba(ReadOnlySpan<byte> yuv, int width, int height, ColorMatrix matrix, Span<byte> rgba)
    {
        var pixels = MemoryMarshal.Cast<byte, int>(rgba);
        var blues = yuv.Slice(width * height, width * height / 4);
        var reds = yuv.Slice(width * height * 5 / 4, width * height / 4);
        for (var y = 0; y < height; y++)
        {
            var chroma = y / 2 * (width / 2);
            ConvertRow(yuv.Slice(y * width, width), blues.Slice(chroma, width / 2), reds.Slice(chroma, width / 2), matrix,
                pixels.Slice((height - 1 - y) * width, width));
        }
    }

    public static void FromRgba(ReadOnlySpan<byte> rgba, int width, int height, Span<byte> yuv)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(rgba);
        var colors = yuv[(width * height)..];
        for (var y = 0; y < height; y += 2)
        {
            var upper = pixels.Slice((height - 1 - y) * width, width);
            var lower = pixels.Slice((height - 2 - y) * width, width);
            ConvertBrightness(upper, yuv.Slice(y * width, width));
            ConvertBrightness(lower, yuv.Slice((y + 1) * width, width));
            ConvertColors(upper, lower, MemoryMarshal.Cast<byte, ushort>(colors.Slice(y / 2 * width, width)));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void ConvertRow(
        ReadOnlySpan<byte> brightness, ReadOnlySpan<byte> blues, ReadOnlySpan<byte> reds, ColorMatrix matrix, Span<int> pixels)
    {
        var x = 0;
        for (; x <= pixels.Length - STEP; x += STEP)
        {
            var y = Vector128.Create(brightness.Slice(x, STEP));
            var u = Double(blues.Slice(x / 2, LANES));
            var v = Double(reds.Slice(x / 2, LANES));
            ToPixels(Lower(y), Lower(u), Lower(v), matrix).CopyTo(pixels[x..]);
            ToPixels(Upper(y), Upper(u), Upper(v), matrix).CopyTo(pixels[(x + LANES)..]);
        }

        for (; x < pixels.Length; x++)
        {
            var (y, u, v) = ((int)brightness[x], (int)blues[x / 2], (int)reds[x / 2]);
            pixels[x] = ToPixels(Vector256.Create(y), Vector256.Create(u), Vector256.Create(v), matrix)[0];
        }
    }

    private static Vector256<int> ToPixels(Vector256<int> y, Vector256<int> u, Vector256<int> v, ColorMatrix matrix)
    {
        var light = (y - Vector256.Create(BLACK)) * STRETCH + Vector256.Create(1 << (FRACTION_BITS - 1));
        var (blue, red) = (u - Vector256.Create(GREY), v - Vector256.Create(GREY));
        var r = ToByte(light + red * matrix.RedToRed);
        var g = ToByte(light - blue * matrix.BlueToGreen - red * matrix.RedToGreen);
        var b = ToByte(light + blue * matrix.BlueToBlue);
        return r | (g << 8) | (b << 16) | Vector256.Create(OPAQUE);
    }

    private static Vector256<int> ToByte(Vector256<int> value) =>
        Vector256.Min(Vector256.Max(value >> FRACTION_BITS, Vector256<int>.Zero), Vector256.Create(255));

    private static Vector128<byte> Double(ReadOnlySpan<byte> values)
    {
        var wide = Vector128.WidenLower(Vector128.CreateScalar(MemoryMarshal.Read<ulong>(values)).AsByte());
        return (wide | (wide << 8)).AsByte();
    }

    private static Vector256<int> Lower(Vector128<byte> values) => Widen(Vector128.WidenLower(values));

    private static Vector256<int> Upper(Vector128<byte> values) => Widen(Vector128.WidenUpper(values));

    private static Vector256<int> Widen(Vector128<ushort> values) =>
        Vector256.Create(Vector128.WidenLower(values), Vector128.WidenUpper(values)).AsInt32();

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void ConvertBrightness(ReadOnlySpan<uint> pixels, Span<byte> target)
    {
        var x = 0;
        for (; x <= pixels.Length - STEP; x += STEP)
        {
            var words = Vector256.Narrow(GetBrightness(Vector256.Create(pixels.Slice(x, LANES))),
                GetBrightness(Vector256.Create(pixels.Slice(x + LANES, LANES))));
            Vector128.Narrow(words.GetLower(), words.GetUpper()).CopyTo(target[x..]);
        }

        for (; x < pixels.Length; x++) target[x] = (byte)GetBrightness(Vector256.Create(pixels[x]))[0];
    }

    private static Vector256<uint> GetBrightness(Vector256<uint> pixels)
    {
        // How much each colour counts, in 256ths; the last summand rounds.
        var bytes = Vector256.Create(0xFFu);
        var (red, green, blue) = (pixels & bytes, (pixels >> 8) & bytes, (pixels >> 16) & bytes);
        return (red * 47 + green * 157 + blue * 16 + Vector256.Create(BLACK * 256u + 128)) >> 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void ConvertColors(ReadOnlySpan<uint> upper, ReadOnlySpan<uint> lower, Span<ushort> colors)
    {
        const uint EVEN_BYTES = 0x00FF00FF;

        // Each colour counts so many 256ths, and four pixels are summed up: 10 bits behind the point, and the half that rounds.
        const int MIDDLE = GREY * 1024 + 512;

        var x = 0;
        for (; x <= colors.Length - LANES; x += LANES)
        {
            var redAndBlue = SumOfFour(upper.Slice(2 * x, STEP), lower.Slice(2 * x, STEP), 0, EVEN_BYTES);
            var green = SumOfFour(upper.Slice(2 * x, STEP), lower.Slice(2 * x, STEP), 8, 0xFF).AsInt32();
            var (red, blue) = ((redAndBlue & Vector256.Create(0xFFFFu)).AsInt32(), (redAndBlue >> 16).AsInt32());
            var first = (red * -26 - green * 86 + blue * 112 + Vector256.Create(MIDDLE)) >> 10;
            var second = (red * 112 - green * 102 - blue * 10 + Vector256.Create(MIDDLE)) >> 10;
            var both = (first | (second << 8)).AsUInt32();
            Vector128.Narrow(both.GetLower(), both.GetUpper()).CopyTo(colors[x..]);
        }

        for (; x < colors.Length; x++)
        {
            var (a, b, c, d) = (upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
            var redAndBlue = (a & EVEN_BYTES) + (b & EVEN_BYTES) + (c & EVEN_BYTES) + (d & EVEN_BYTES);
            var green = (int)(((a >> 8) & 0xFF) + ((b >> 8) & 0xFF) + ((c >> 8) & 0xFF) + ((d >> 8) & 0xFF));
            var (red, blue) = ((int)(redAndBlue & 0xFFFF), (int)(redAndBlue >> 16));
            var first = (-26 * red - 86 * green + 112 * blue + MIDDLE) >> 10;
            var second = (112 * red - 102 * green - 10 * blue + MIDDLE) >> 10;
            colors[x] = (ushort)(first | (second << 8));
        }
    }

    /// <summary>Adds up squares of four pixels, of each the bytes that the mask leaves.</summary>
    private static Vector256<uint> SumOfFour(ReadOnlySpan<uint> upper, ReadOnlySpan<uint> lower, int shift, uint mask) =>
        Vector256.Narrow(SumOfPairs(upper, lower, shift, mask), SumOfPairs(upper[LANES..], lower[LANES..], shift, mask));

    private static Vector256<ulong> SumOfPairs(ReadOnlySpan<uint> upper, ReadOnlySpan<uint> lower, int shift, uint mask)
    {
        var kept = Vector256.Create(mask);
        var columns = ((Vector256.Create(upper) >> shift) & kept) + ((Vector256.Create(lower) >> shift) & kept);
        return columns.AsUInt64() + (columns.AsUInt64() >> 32);
    }
}

/// <summary>How much of a film's two colour values goes into red, green and blue.</summary>
internal sealed record ColorMatrix(int RedToRed, int BlueToGreen, int RedToGreen, int BlueToBlue)
{
    /// <summary>Of films that name none, as small and old ones do.</summary>
    public static readonly ColorMatrix BT601 = new(13_075, 3209, 6660, 16_525);
    public static readonly ColorMatrix BT709 = new(14_686, 1747, 4366, 17_305);
}
