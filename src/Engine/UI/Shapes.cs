using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>The radii of a rectangle's corners; a radius beyond half the size makes round ends.</summary>
public readonly record struct Corners(float TopLeft, float TopRight, float BottomRight, float BottomLeft) : IParsable<Corners>
{
    public Corners(float all) : this(all, all, all, all) { }

    public bool IsZero => this == default;

    public static implicit operator Corners(float all) => new(all);

    /// <summary>One number for all corners, or four, clockwise from the upper left.</summary>
    public static Corners Parse(string text, IFormatProvider? provider = null) => Numbers.Parse(text) switch
    {
        [var all] => new Corners(all),
        [var a, var b, var c, var d] => new Corners(a, b, c, d),
        _ => throw new FormatException($"'{text}' is neither one radius nor four."),
    };

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Corners result) =>
        Numbers.TryParse(text, Parse, out result);

    /// <summary>A rectangle with these corners, for drawing and clipping; the caller disposes it.</summary>
    internal SKRoundRect ToShape(SKRect area)
    {
        SKPoint[] radii = [new(TopLeft, TopLeft), new(TopRight, TopRight), new(BottomRight, BottomRight), new(BottomLeft, BottomLeft)];
        var shape = new SKRoundRect();
        shape.SetRectRadii(area, radii);
        return shape;
    }
}

/// <summary>Where in its parent a rectangle hangs, as fractions of the parent's size.</summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max) : IParsable<Anchors>
{
    /// <summary>Reads "fill", "center", a side, a corner such as "top left", or a filled side such as "fill top".</summary>
    public static Anchors Parse(string text, IFormatProvider? provider = null)
    {
        var (x, y) = (new Vector2(0.5f), new Vector2(0.5f));
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Contains("fill")) (x, y) = (Vector2.UnitY, Vector2.UnitY);
        foreach (var word in words)
        {
            switch (word)
            {
                case "left" or "right":
                    x = new Vector2(word == "left" ? 0 : 1);
                    break;
                case "bottom" or "top":
                    y = new Vector2(word == "bottom" ? 0 : 1);
                    break;
                case not ("fill" or "center"):
                    throw new FormatException($"'{text}' names no place such as \"fill\", \"top left\" or \"fill bottom\".");
            }
        }

        return new Anchors(new Vector2(x.X, y.X), new Vector2(x.Y, y.Y));
    }

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Anchors result) =>
        Numbers.TryParse(text, Parse, out result);
}

/// <summary>Room at the four sides of a rectangle.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom) : IParsable<Padding>
{
    public float Horizontal => Left + Right;

    public float Vertical => Top + Bottom;

    /// <summary>One number for all sides; two for the sides and the ends; or left, top, right and bottom.</summary>
    public static Padding Parse(string text, IFormatProvider? provider = null) => Numbers.Parse(text) switch
    {
        [var all] => new Padding(all, all, all, all),
        [var x, var y] => new Padding(x, y, x, y),
        [var left, var top, var right, var bottom] => new Padding(left, top, right, bottom),
        _ => throw new FormatException($"'{text}' is neither one, two nor four distances."),
    };

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Padding result) =>
        Numbers.TryParse(text, Parse, out result);
}

/// <summary>A soft shadow below a shape: how far it is moved (down positive), how soft it is, and its colour.</summary>
public readonly record struct Shadow(float X, float Y, float Blur, Color Color) : IParsable<Shadow>
{
    public float Reach => Blur * 1.5f + Math.Max(Math.Abs(X), Math.Abs(Y));

    /// <summary>Reads "0 8 24 #1E153333".</summary>
    public static Shadow Parse(string text, IFormatProvider? provider = null)
    {
        if (text == "none") return default;

        var end = text.LastIndexOf(' ');
        return end > 0 && Numbers.Parse(text[..end]) is [var x, var y, var blur]
            ? new Shadow(x, y, blur, Color.Parse(text[(end + 1)..]))
            : throw new FormatException($"'{text}' is no shadow such as \"0 8 24 #1E153333\".");
    }

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Shadow result) =>
        Numbers.TryParse(text, Parse, out result);
}

internal static class Numbers
{
    public delegate T Parser<out T>(string text, IFormatProvider? provider);

    public static float[] Parse(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(part => float.Parse(part, CultureInfo.InvariantCulture))];

    public static bool TryParse<T>([NotNullWhen(true)] string? text, Parser<T> parse, out T result) where T : struct
    {
        result = default;
        try
        {
            if (text is not null) result = parse(text, null);
            return text is not null;
        }
        catch (FormatException)
        {
            return false;
        }
    }
}
