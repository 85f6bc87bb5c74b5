/*
 * Reads a size from two whole numbers with a single space between them; Parse leaves the work to
 * TryParse and turns its refusal into a FormatException.
 */
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>The size in pixels at which a picture is needed; written as "320 568".</summary>
public readonly record struct PictureSize(int Width, int Height) : IParsable<PictureSize>
{
    public static PictureSize Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var size) ? size : throw new FormatException($"'{text}' is no size of a picture.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out PictureSize result)
    {
        result = default;
        // Two spaces in a row make three parts, so such a text is refused, as is null.
        if (text?.Split(' ') is not [var first, var second] || !int.TryParse(first, out var width) || !int.TryParse(second, out var height))
            return false;

        result = new(width, height);
        return width > 0 && height > 0;
    }
}
