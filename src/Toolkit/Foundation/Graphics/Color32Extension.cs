namespace Extensions;

/// <summary>Packs a colour into one number, red in the most significant byte.</summary>
public static class Color32Extension
{
    public static int ConvertToInt(this Color32 color) => (color.R << 24) | (color.G << 16) | (color.B << 8) | color.A;

    /// <summary>The colour that the number holds; the first argument only lends its type.</summary>
    public static Color32 ConvertFromIntColor(this Color32 color, int intColor) =>
        new((byte)(intColor >> 24), (byte)(intColor >> 16), (byte)(intColor >> 8), (byte)intColor);
}
