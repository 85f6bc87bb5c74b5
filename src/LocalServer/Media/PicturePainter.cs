using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using LocalServer.World;
using Ravura.Models.Common;
using SkiaSharp;

namespace LocalServer.Media;

/// <summary>What a word of a prompt brings into the picture; a row of "places/painter-words".</summary>
public class PainterWord : IEntity
{
    public long Id { get; set; }
    public required string Word { get; set; }
    public GroundKind? Ground { get; set; }
    public float? Hue { get; set; }
    public float Light { get; set; }

    /// <summary>Emoji that stand about.</summary>
    public string? Symbols { get; set; }

    /// <summary>An emoji that hangs in the sky.</summary>
    public string? Sky { get; set; }

    /// <summary>An emoji that the whole picture is about.</summary>
    public string? Subject { get; set; }
}

public enum GroundKind
{
    Hills,
    Peaks,
    Sea,
    Skyline,
    Room,
    Stage,
    Stars,
}

/// <summary>Paints what the words of a text name; the same text always gives the same picture.</summary>
public sealed partial class PicturePainter(WorldTables tables, WorldFolder content)
{
    private const int LARGEST = 2048;

    /// <summary>More would be a pile.</summary>
    private const int MOST_THINGS = 3;

    /// <summary>How far down things stand, as a share of the picture's height.</summary>
    private const float NEAREST = 0.89f;

    /// <summary>How much of the scenery's colour lies on what stands in it.</summary>
    private const float TINT = 0.2f;

    private readonly Lazy<SKTypeface> _emoji = new(() =>
        SKTypeface.FromFile(Path.Combine(content.Path, "look/fonts/NotoColorEmoji.ttf"))
        ?? throw new FileNotFoundException("The font of the emoji is missing."));

    public byte[] Paint(string text, int width, int height)
    {
        var size = new SKSize(Math.Clamp(width, 64, LARGEST), Math.Clamp(height, 64, LARGEST));
        var random = new Random(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(text))));
        var words = FindWords(text);
        var colour = words.FirstOrDefault(word => word.Hue is not null);
        var (hue, light) = colour is null ? (random.Next(360), 0.7f) : (colour.Hue!.Value, colour.Light);
        var ground = words.FirstOrDefault(word => word.Ground is not null)?.Ground ?? GroundKind.Hills;

        using var surface = SKSurface.Create(new SKImageInfo((int)size.Width, (int)size.Height));
        var canvas = surface.Canvas;
        var scenery = new SceneryPainter(canvas, size, hue, light, random);
        scenery.PaintSky(isOutside: ground is not (GroundKind.Room or GroundKind.Stage or GroundKind.Stars));
        if (words.FirstOrDefault(word => word.Sky is not null) is { Sky: { } sky })
        {
            var place = new SKPoint(0.3f + 0.4f * random.NextSingle(), 0.17f);
            scenery.PaintGlow(place, 0.34f);
            Stamp(canvas, sky, size.Width * 0.24f, size.Width * place.X, size.Height * place.Y);
        }

        scenery.PaintGround(ground);
        var subject = words.FirstOrDefault(word => word.Subject is not null)?.Subject;
        var things = words.SelectMany(word => SplitSymbols(word.Symbols)).Distinct().Take(subject is null ? MOST_THINGS : 1);
        using var air = MakeTint(hue, light);
        StampSymbols(canvas, size, SceneryPainter.NearestToHorizon(ground), [.. things], air, random);
        // The character stands in the middle.
        if (subject is not null && ground == GroundKind.Stars) Stamp(canvas, subject, size.Width * 0.36f, size.Width * 0.5f, size.Height * 0.14f);
        else if (subject is not null) Stamp(canvas, subject, size.Width * 0.3f, size.Width * 0.82f, size.Height * 0.86f, air);

        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Letters();

    private static IEnumerable<string> SplitSymbols(string? symbols)
    {
        var elements = StringInfo.GetTextElementEnumerator(symbols ?? "");
        while (elements.MoveNext()) yield return elements.GetTextElement();
    }

    private List<PainterWord> FindWords(string text)
    {
        var known = tables.All<PainterWord>(WorldTable.PAINTER_WORDS).ToDictionary(word => word.Word);
        var words = Letters().Matches(text.ToLowerInvariant()).Select(match => known.GetValueOrDefault(match.Value));
        return [.. words.OfType<PainterWord>().Distinct()];
    }

    /// <summary>Things take on some of the colour around them, and at night most of their light is gone.</summary>
    private static SKColorFilter MakeTint(float hue, float light)
    {
        var (colour, brightness) = (SKColor.FromHsl(hue, 60, 55), 0.55f + 0.45f * light);
        var kept = brightness * (1 - TINT);
        return SKColorFilter.CreateColorMatrix(
        [
            kept, 0, 0, 0, colour.Red / 255f * TINT * brightness,
            0, kept, 0, 0, colour.Green / 255f * TINT * brightness,
            0, 0, kept, 0, colour.Blue / 255f * TINT * brightness,
            0, 0, 0, 1, 0,
        ]);
    }

    /// <summary>Along both sides, so that the middle stays free for a character; the farther away, the smaller and the higher.</summary>
    private void StampSymbols(SKCanvas canvas, SKSize size, float farthest, string[] symbols, SKColorFilter tint, Random random)
    {
        for (var i = 0; i < symbols.Length; i++)
        {
            var nearness = symbols.Length == 1 ? 0.7f : i / (symbols.Length - 1f);
            var width = 0.12f + 0.14f * nearness;
            var fromEdge = width / 2 + 0.02f + 0.03f * random.NextSingle();
            Stamp(
                canvas, symbols[i], size.Width * width, size.Width * (i % 2 == 0 ? fromEdge : 1 - fromEdge),
                size.Height * float.Lerp(farthest, NEAREST, nearness), tint);
        }
    }

    /// <param name="tint">For what stands on the ground; what hangs in the sky shines by itself.</param>
    private void Stamp(SKCanvas canvas, string emoji, float width, float x, float y, SKColorFilter? tint = null)
    {
        using var font = new SKFont(_emoji.Value, width / 1.2f);
        using var paint = new SKPaint { IsAntialias = true, ColorFilter = tint };
        var measured = font.MeasureText(emoji, out var bounds, paint);
        canvas.Save();
        canvas.Translate(x, y);
        if (tint is not null)
        {
            using var shadow = new SKPaint { IsAntialias = true, Color = SKColors.Black.WithAlpha(45) };
            canvas.DrawOval(0, bounds.Height * 0.47f, measured * 0.42f, bounds.Height * 0.07f, shadow);
        }

        canvas.DrawText(emoji, -measured / 2, -bounds.MidY, SKTextAlign.Left, font, paint);
        canvas.Restore();
    }
}
