using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine.UI;

/// <summary>One font file: it draws with Skia and arranges letters with HarfBuzz. Shared by all worlds.</summary>
internal sealed class FontFace
{
    /// <summary>The font size at which fonts are measured.</summary>
    public const int UNITS = 1000;

    private static readonly ConcurrentDictionary<string, Lazy<FontFace?>> LOADED = new();

    private readonly SKFont _letters;

    private FontFace(SKTypeface typeface, HarfBuzzSharp.Font shaper, string path)
    {
        (Typeface, Shaper, Path) = (typeface, shaper, path);
        IsEmoji = path.Contains("Emoji", StringComparison.Ordinal);
        _letters = new SKFont(typeface, UNITS);
        var metrics = _letters.Metrics;
        (Ascender, Descender) = (-metrics.Ascent / UNITS, metrics.Descent / UNITS);
        StrikeHeight = metrics.XHeight / UNITS / 2;
    }

    public string Path { get; }

    public SKTypeface Typeface { get; }

    /// <summary>Measures at a font size of <see cref="UNITS"/>.</summary>
    public HarfBuzzSharp.Font Shaper { get; }

    /// <summary>Emoji are drawn a little larger than letters by their fonts.</summary>
    public bool IsEmoji { get; }

    public float Scale => IsEmoji ? 0.86f : 1f;

    /// <summary>Above the base line, for a font size of 1.</summary>
    public float Ascender { get; }

    /// <summary>Below the base line, for a font size of 1.</summary>
    public float Descender { get; }

    /// <summary>Where a line through the middle of small letters lies, for a font size of 1.</summary>
    public float StrikeHeight { get; }

    /// <summary>The font in a file; null when it cannot be read.</summary>
    public static FontFace? Load(string path) => LOADED.GetOrAdd(path, key => new Lazy<FontFace?>(() => Read(key))).Value;

    public bool Has(int codepoint) => _letters.ContainsGlyph(codepoint);

    private static FontFace? Read(string path)
    {
        if (!File.Exists(path) || SKTypeface.FromFile(path) is not { } typeface)
        {
            Log.Error($"The font '{path}' cannot be read.");
            return null;
        }

        using var blob = Blob.FromFile(path);
        blob.MakeImmutable();
        using var face = new Face(blob, 0);
        var shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale(UNITS, UNITS);
        shaper.SetFunctionsOpenType();
        return new FontFace(typeface, shaper, path);
    }
}
