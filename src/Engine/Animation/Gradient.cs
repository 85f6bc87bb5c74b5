/*
 * Finds the colour at a place by blending the two keys around it. Parse and TryParse both rely on
 * IsKey to judge the text, while Evaluate walks the keys as stored, so they must be in rising
 * order.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Engine;

/// <summary>Colours that blend into each other from 0 to 1.</summary>
public sealed class Gradient(params (float At, Color Color)[] keys) : IParsable<Gradient>
{
    public IReadOnlyList<(float At, Color Color)> Keys { get; set; } = keys;

    /// <summary>Reads places with their colours, such as "0 #FFFFFF00, 0.2 #FFFFFF, 1 #F95CAC00".</summary>
    public static Gradient Parse(string text, IFormatProvider? provider = null) => new([.. text.Split(',').Select(key =>
    {
        var parts = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Checked first, so that a missing part ends in the FormatException.
        return IsKey(key) ? (float.Parse(parts[0], CultureInfo.InvariantCulture), Color.Parse(parts[1]))
            : throw new FormatException($"'{key}' is no place with its colour.");
    })]);

    public static bool TryParse(
        [NotNullWhen(true)] string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Gradient gradient) =>
        (gradient = text?.Split(',').All(IsKey) == true ? Parse(text, provider) : null) is not null;

    public Color Evaluate(float at)
    {
        if (Keys.Count == 0) return Color.WHITE;

        for (var i = 0; i < Keys.Count; i++)
        {
            // With keys at 0, 0.2 and 1, place 0.6 stops at the last and blends by 0.4 / 0.8 =
            // 0.5. The key before lies strictly below, so the divisor is never 0.
            if (Keys[i].At < at) continue;
            if (i == 0) return Keys[0].Color;

            var (from, to) = (Keys[i - 1], Keys[i]);
            return Color.Lerp(from.Color, to.Color, (at - from.At) / (to.At - from.At));
        }

        return Keys[^1].Color;
    }

    private static bool IsKey(string key) =>
        key.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var at, var color]
            && float.TryParse(at, CultureInfo.InvariantCulture, out _) && Color.TryParse(color, null, out _);
}
