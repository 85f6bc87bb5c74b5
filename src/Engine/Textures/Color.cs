/*
 * Converts colours between float channels, byte channels, Skia's type and hex text, and does
 * arithmetic on them. Skia colours and parsed text pass through Color32, whose conversions to and
 * from Color hold the scaling by 255. The operators do not limit their results, so channels may
 * leave 0 to 1 until ToByte clamps them. ToVector and ToLinear both return a Vector4, which does
 * not show whether it holds sRGB or light.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A colour with channels from 0 to 1, as the screen shows it (sRGB), alpha not multiplied in.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1) : IParsable<Color>
{
    public static readonly Color WHITE = new(1, 1, 1);
    public static readonly Color BLACK = new(0, 0, 0);
    public static readonly Color CLEAR = new(0, 0, 0, 0);

    public static implicit operator Color(Color32 color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    /// <summary>
    /// Loses what lies outside 0 to 1 and between two byte steps, though it needs no cast.
    /// </summary>
    public static implicit operator Color32(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    public static implicit operator Color(SKColor color) => new Color32(color.Red, color.Green, color.Blue, color.Alpha);

    public static implicit operator SKColor(Color color)
    {
        Color32 bytes = color;
        return new SKColor(bytes.R, bytes.G, bytes.B, bytes.A);
    }

    /// <summary>
    /// Alpha is scaled too, so a factor of 0.5 also halves the opacity.
    /// </summary>
    public static Color operator *(Color color, float factor) =>
        new(color.R * factor, color.G * factor, color.B * factor, color.A * factor);

    /// <summary>The colour as it looks through a filter of the other.</summary>
    public static Color operator *(Color color, Color tint) =>
        new(color.R * tint.R, color.G * tint.G, color.B * tint.B, color.A * tint.A);

    public static Color Lerp(Color from, Color to, float amount)
    {
        // Mixes the sRGB values as they are, not amounts of light; the clamp keeps the result
        // between both ends.
        var mixed = Vector4.Lerp(from.ToVector(), to.ToVector(), Math.Clamp(amount, 0, 1));
        return new Color(mixed.X, mixed.Y, mixed.Z, mixed.W);
    }

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Parse(string text, IFormatProvider? provider = null) =>
        TryParse(text, provider, out var color) ? color : throw new FormatException($"'{text}' is no colour such as #622ACD or #622ACD80.");

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider, out Color color)
    {
        color = default;
        if (text is not { Length: 7 or 9 } || text[0] != '#') return false;
        if (!uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits)) return false;

        // Six digits lack alpha, so they move up a byte and get full opacity: 622ACD becomes
        // 622ACDFF.
        if (text.Length == 7) bits = (bits << 8) | 0xFF;
        color = new Color32((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    /// <summary>The channels as amounts of light, for calculations with lamps and surfaces.</summary>
    public Vector4 ToLinear() => new(ToLinear(R), ToLinear(G), ToLinear(B), A);

    public static Color FromLinear(Vector4 light) => new(FromLinear(light.X), FromLinear(light.Y), FromLinear(light.Z), light.W);

    /// <summary>
    /// The sRGB curve, straight near black and a power above: 0.5 gives about 0.214.
    /// </summary>
    private static float ToLinear(float channel) =>
        channel <= 0.04045f ? channel / 12.92f : MathF.Pow((channel + 0.055f) / 1.055f, 2.4f);

    /// <summary>
    /// Inverse of ToLinear; its limit is the other's divided by 12.92, so both switch branches at
    /// the same colour.
    /// </summary>
    private static float FromLinear(float light) =>
        light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;

    /// <summary>
    /// Clamping comes first, since a byte cannot hold 1.2 * 255 = 306.
    /// </summary>
    private static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}

/// <summary>A colour with channels from 0 to 255.</summary>
public record struct Color32(byte R, byte G, byte B, byte A = 255);
