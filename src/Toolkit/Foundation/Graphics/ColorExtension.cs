using System.Globalization;

namespace Extensions;

/// <summary>Changes single channels of a colour, and reads and writes colours as text.</summary>
public static class ColorExtension
{
    public static Color SetR(this Color color, float r) => color with { R = r };

    public static Color SetG(this Color color, float g) => color with { G = g };

    public static Color SetB(this Color color, float b) => color with { B = b };

    public static Color SetAlpha(this Color color, float a) => color with { A = a };

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA"; the number sign may be missing.</summary>
    public static Color HexToColor(this string hex)
    {
        hex = hex.Replace("#", "");
        return new Color32(Channel(0), Channel(2), Channel(4), hex.Length == 8 ? Channel(6) : byte.MaxValue);

        byte Channel(int position) => byte.Parse(hex.Substring(position, 2), NumberStyles.HexNumber);
    }

    /// <summary>Writes "#RRGGBB"; the opacity is left out.</summary>
    public static string ToHexRgb(this Color color)
    {
        Color32 rounded = color;
        return $"#{rounded.R:X2}{rounded.G:X2}{rounded.B:X2}";
    }
}
