/*
 * Builds a material from lines of text. Read takes the shader from the first line and hands each
 * further line, split into words, to Apply, which tells its meaning by the number of words and by
 * what they parse as. Textures come from the caller's findTexture, which lets a bundle look them
 * up among its own parts.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// Materials as they stand in asset bundles: a line each for the shader and for every value, such as "_BaseColor #F95CAC",
/// "_Roughness 0.5", "_BaseMap pictures/iris", "two-sided" or "_EMISSION".
/// </summary>
public static class MaterialFile
{
    public const string ENDING = ".material";

    /// <summary>
    /// Compared with exact case; a material with another first line is refused.
    /// </summary>
    private static readonly string[] SHADERS = [Material.LIT, Material.UNLIT, "sky", "particle", "crowd"];

    /// <exception cref="InvalidDataException">The text describes no material.</exception>
    public static Material Read(ReadOnlySpan<byte> bytes, Func<string, Texture> findTexture)
    {
        // Trimming also drops the carriage return of Windows line ends, and blank lines vanish,
        // even before the shader.
        var lines = Encoding.UTF8.GetString(bytes).Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (lines.Length == 0 || !SHADERS.Contains(lines[0]))
            throw new InvalidDataException("A material names no shader that is known here.");

        var material = new Material(lines[0]);
        // Spaces part the words, so a texture path cannot hold one.
        foreach (var line in lines.Skip(1)) Apply(material, line.Split(' ', StringSplitOptions.RemoveEmptyEntries), findTexture);
        return material;
    }

    private static void Apply(Material material, string[] words, Func<string, Texture> findTexture)
    {
        // The first case that matches wins, so fixed words stand before general patterns, and a
        // texture path comes after colour and number have failed.
        switch (words)
        {
            case ["two-sided"]:
                material.IsTwoSided = true;
                break;
            case ["no-shadow"]:
                material.CastsShadow = false;
                break;
            case ["blend", var blending] when Enum.TryParse<Blending>(blending, ignoreCase: true, out var found):
                material.Blending = found;
                break;
            case ["order", var order] when int.TryParse(order, CultureInfo.InvariantCulture, out var number):
                material.Order = number;
                break;
            // Takes any single word that is left, so a new flag needs its case above this one.
            case [var keyword]:
                material.EnableKeyword(keyword);
                break;
            case [var name, var text] when Color.TryParse(text, null, out var color):
                material.SetColor(name, color);
                break;
            // The strength multiplies red, green and blue after the change to linear light and
            // leaves alpha alone; with 2 the colour is twice as bright.
            case [var name, var text, var strength] when Color.TryParse(text, null, out var color) && TryNumber(strength, out var factor):
                material.SetVector(name, color.ToLinear() * new Vector4(factor, factor, factor, 1));
                break;
            // A texture whose path reads as a number, such as "12", cannot be named, because it
            // ends here.
            case [var name, var text] when TryNumber(text, out var value):
                material.SetFloat(name, value);
                break;
            case [var name, var path]:
                material.SetTexture(name, findTexture(path));
                break;
            case [var name, var x, var y, var z, var w]
                when TryNumber(x, out var a) && TryNumber(y, out var b) && TryNumber(z, out var c) && TryNumber(w, out var d):
                material.SetVector(name, new Vector4(a, b, c, d));
                break;
            default:
                throw new InvalidDataException($"A material has a line that means nothing: '{string.Join(' ', words)}'.");
        }
    }

    /// <summary>
    /// The invariant culture reads "0.5" alike on each machine; NaN and infinity count as no
    /// number.
    /// </summary>
    private static bool TryNumber(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
}
