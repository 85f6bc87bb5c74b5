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
            Stamp(canvas, sky, size.Width * 0.24f, size.Width * place.X, size.Height * place.Y, 0);
        }

        scenery.PaintGround(ground);
        StampSymbols(canvas, size, [.. words.SelectMany(word => SplitSymbols(word.Symbols))], random);
        if (words.FirstOrDefault(word => word.Subject is not null) is { Subject: { } subject })
        {
            var place = ground == GroundKind.Stars ? new SKPoint(0.5f, 0.45f) : new SKPoint(0.72f, 0.84f);
            Stamp(
                canvas, subject, size.Width * (ground == GroundKind.Stars ? 0.6f : 0.42f), size.Width * place.X, size.Height * place.Y, 0,
                isStanding: ground != GroundKind.Stars);
        }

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

    /// <summary>Along both sides, larger towards the viewer, so that the middle stays free for a character.</summary>
    private void StampSymbols(SKCanvas canvas, SKSize size, string[] symbols, Random random)
    {
        for (var i = 0; i < symbols.Length; i++)
        {
            var nearness = (i + 1f) / symbols.Length;
            var side = i % 2 == 0 ? 0.14f : 0.84f;
            Stamp(
                canvas, symbols[i], size.Width * (0.2f + 0.12f * nearness), size.Width * (side + 0.08f * (random.NextSingle() - 0.5f)),
                size.Height * (SceneryPainter.HORIZON + 0.05f + 0.27f * nearness), random.Next(-8, 9), isStanding: true);
        }
    }

    private void Stamp(SKCanvas canvas, string emoji, float width, float x, float y, float degrees, bool isStanding = false)
    {
        using var font = new SKFont(_emoji.Value, width / 1.2f);
        using var paint = new SKPaint { IsAntialias = true };
        var measured = font.MeasureText(emoji, out var bounds, paint);
        canvas.Save();
        canvas.Translate(x, y);
        if (isStanding)
        {
            using var shadow = new SKPaint { IsAntialias = true, Color = SKColors.Black.WithAlpha(45) };
            canvas.DrawOval(0, bounds.Height * 0.47f, measured * 0.42f, bounds.Height * 0.07f, shadow);
        }

        canvas.RotateDegrees(degrees);
        canvas.DrawText(emoji, -measured / 2, -bounds.MidY, SKTextAlign.Left, font, paint);
        canvas.Restore();
    }
}
