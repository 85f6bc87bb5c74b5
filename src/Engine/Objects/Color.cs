/*
 * Holds a colour as four floats and converts it from and to hex text and SkiaSharp's byte colours.
 * Nothing limits the floats on their way in, so products and blends may leave the range from 0 to
 * 1; ToSkia and ToString go through Byte, which rounds and clamps.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>A colour with parts from 0 to 1; not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1f) : IParsable<Color>
{
    public static Color White => new(1, 1, 1);

    public static Color Black => new(0, 0, 0);

    public static Color Clear => new(0, 0, 0, 0);

    public static Color Lerp(Color from, Color to, float amount) => new(
        float.Lerp(from.R, to.R, amount),
        float.Lerp(from.G, to.G, amount),
        float.Lerp(from.B, to.B, amount),
        float.Lerp(from.A, to.A, amount));

    public static Color operator *(Color left, Color right) => new(left.R * right.R, left.G * right.G, left.B * right.B, left.A * right.A);

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    public static implicit operator Color(SKColor color) => FromBytes(color.Red, color.Green, color.Blue, color.Alpha);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var color) ? color : throw new FormatException($"'{text}' is no colour such as #622ACD or #622ACD80.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Color color)
    {
        // The default skips the constructor, so alpha is 0 here and not 1: a failed parse leaves
        // the same value as Clear.
        color = default;
        if (text is not { Length: 7 or 9 } || text[0] != '#') return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits)) return false;

        // Six digits get a full alpha, so both lengths share one layout: #622ACD becomes
        // 0x622ACDFF, whose top byte 0x62 makes R 98 / 255.
        if (text.Length == 7) bits = (bits << 8) | 0xFF;
        color = FromBytes((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    /// <summary>
    /// Alpha is written even when full; parsing the text gives each part back to the nearest 1/255.
    /// </summary>
    public override string ToString() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// 0.5 makes 127.5, which rounds to the even 128; 1.2 makes 306, which is cut to 255.
    /// </summary>
    private static byte Byte(float part) => (byte)Math.Clamp(MathF.Round(part * 255f), 0f, 255f);
}
