/*
 * Converts and formats sizes in decimal units: 1 MB is 1,000 kB or 1,000,000 bytes.
 */
using System.Globalization;

namespace Common;

public static class SizeUtil
{
    public const float BYTES_PER_MB = 1_000_000f;

    public static long ConvertMbToBytes(float mb) => (long)(mb * BYTES_PER_MB);

    /// <summary>Writes a size for people, such as "500 kB" or "3.50 MB".</summary>
    public static string FormatSize(float sizeMb)
    {
        if (sizeMb < 1f) return Format("{0} kB", MathF.Floor(sizeMb * 1000f));

        // A remainder below 0.01 would print as needless decimals: 3.005 gives "3 MB", while 3.5
        // gives "3.50 MB".
        var whole = MathF.Floor(sizeMb);
        return sizeMb - whole < 0.01f ? Format("{0} MB", whole) : Format("{0:0.00} MB", sizeMb);
    }

    private static string Format(string format, float size) => string.Format(CultureInfo.InvariantCulture, format, size);
}
