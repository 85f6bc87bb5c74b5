using System.Numerics;

namespace Engine;

/// <summary>A colour with channels from 0 to 1, as the screen shows it (sRGB), alpha not multiplied in.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color WHITE = new(1, 1, 1);
    public static readonly Color BLACK = new(0, 0, 0);
    public static readonly Color CLEAR = new(0, 0, 0, 0);

    public static implicit operator Color(Color32 color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    public static implicit operator Color32(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    public static Color operator *(Color color, float factor) =>
        new(color.R * factor, color.G * factor, color.B * factor, color.A * factor);

    public static Color Lerp(Color from, Color to, float amount)
    {
        var mixed = Vector4.Lerp(from.ToVector(), to.ToVector(), Math.Clamp(amount, 0, 1));
        return new Color(mixed.X, mixed.Y, mixed.Z, mixed.W);
    }

    public readonly Vector4 ToVector() => new(R, G, B, A);

    /// <summary>The channels as amounts of light, for calculations with lamps and surfaces.</summary>
    public readonly Vector4 ToLinear() => new(ToLinear(R), ToLinear(G), ToLinear(B), A);

    private static float ToLinear(float channel) =>
        channel <= 0.04045f ? channel / 12.92f : MathF.Pow((channel + 0.055f) / 1.055f, 2.4f);

    private static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}

/// <summary>A colour with channels from 0 to 255.</summary>
public record struct Color32(byte R, byte G, byte B, byte A = 255);
