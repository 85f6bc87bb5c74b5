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
    Stars,
}

/// <summary>Paints what the words of a text name; the same text always gives the same picture.</summary>
public sealed partial class PicturePainter(WorldTables tables, WorldFolder content)
{
    private const int LARGEST = 2048;
    private const float HORIZON = 0.58f;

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
        PaintSky(canvas, size, hue, light);
        if (words.FirstOrDefault(word => word.Sky is not null) is { Sky: { } sky })
            Stamp(canvas, sky, size.Width * 0.24f, size.Width * (0.3f + 0.4f * random.NextSingle()), size.Height * 0.17f, 0);
        PaintGround(canvas, size, ground, hue, light, random);
        StampSymbols(canvas, size, [.. words.SelectMany(word => SplitSymbols(word.Symbols))], random);
        if (words.FirstOrDefault(word => word.Subject is not null) is { Subject: { } subject })
        {
            var place = ground == GroundKind.Stars ? new SKPoint(0.5f, 0.45f) : new SKPoint(0.72f, 0.84f);
            Stamp(canvas, subject, size.Width * (ground == GroundKind.Stars ? 0.6f : 0.42f), size.Width * place.X, size.Height * place.Y, 0);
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

    private static void PaintSky(SKCanvas canvas, SKSize size, float hue, float light)
    {
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, 0), new SKPoint(0, size.Height), [Tone(hue, 70, light), Tone(hue + 30, 80, Math.Min(light + 0.18f, 0.97f))], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawPaint(paint);
    }

    private static SKColor Tone(float hue, float saturation, float light) => SKColor.FromHsl((hue + 360) % 360, saturation, light * 100);

    private static void PaintGround(SKCanvas canvas, SKSize size, GroundKind ground, float hue, float light, Random random)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var horizon = size.Height * HORIZON;
        switch (ground)
        {
            case GroundKind.Stars:
                paint.Color = SKColors.White.WithAlpha(210);
                for (var i = 0; i < 90; i++)
                    canvas.DrawCircle(
                        random.NextSingle() * size.Width, random.NextSingle() * size.Height,
                        size.Width * (0.002f + 0.005f * random.NextSingle()), paint);
                break;
            case GroundKind.Room:
                paint.Color = Tone(hue + 20, 35, light * 0.62f);
                canvas.DrawRect(0, size.Height * 0.72f, size.Width, size.Height, paint);
                paint.Color = Tone(hue, 40, Math.Min(light * 1.25f, 0.98f));
                canvas.DrawRect(0, size.Height * 0.71f, size.Width, size.Height * 0.012f, paint);
                break;
            case GroundKind.Sea:
                paint.Color = Tone(200, 65, 0.3f + light * 0.3f);
                canvas.DrawRect(0, horizon, size.Width, size.Height, paint);
                PaintRidge(canvas, paint, size, 0.8f, 0.04f, 3, Tone(42, 70, 0.45f + light * 0.35f), random);
                break;
            case GroundKind.Skyline:
                PaintSkyline(canvas, paint, size, hue, light, random);
                break;
            default:
                for (var row = 0; row < 4; row++)
                {
                    var isRock = ground == GroundKind.Peaks && row < 2;
                    var tone = isRock
                        ? Tone(hue + 20, 18, 0.3f + light * 0.3f - row * 0.06f)
                        : Tone(110 + row * 12, 40, 0.2f + light * 0.4f - row * 0.06f);
                    var rise = ground == GroundKind.Peaks && row < 2 ? 0.16f : 0.04f;
                    PaintRidge(canvas, paint, size, HORIZON + row * 0.11f, rise, ground == GroundKind.Peaks && row < 2 ? 5 : 3, tone, random);
                }
                break;
        }
    }

    /// <summary>A line of hills from side to side; few soft ones, or many steep ones.</summary>
    private static void PaintRidge(SKCanvas canvas, SKPaint paint, SKSize size, float top, float rise, int hills, SKColor colour, Random random)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(0, size.Height);
        line.LineTo(0, size.Height * top);
        for (var hill = 0; hill < hills; hill++)
        {
            var (from, to) = (size.Width * hill / hills, size.Width * (hill + 1) / hills);
            line.QuadTo((from + to) / 2, size.Height * (top - rise * (1 + random.NextSingle())), to, size.Height * (top + rise * 0.3f * random.NextSingle()));
        }

        line.LineTo(size.Width, size.Height);
        line.Close();
        paint.Color = colour;
        using var path = line.Detach();
        canvas.DrawPath(path, paint);
    }

    private static void PaintSkyline(SKCanvas canvas, SKPaint paint, SKSize size, float hue, float light, Random random)
    {
        const int HOUSES = 9;
        var width = size.Width / HOUSES;
        for (var house = 0; house < HOUSES; house++)
        {
            var top = size.Height * (0.3f + 0.3f * random.NextSingle());
            paint.Color = Tone(hue + 200, 22, 0.18f + light * 0.25f + 0.06f * random.NextSingle());
            canvas.DrawRect(house * width, top, width + 1, size.Height, paint);
            paint.Color = Tone(48, 90, 0.75f);
            for (var window = 0; window < 14; window++)
            {
                var left = house * width + width * (window % 2 == 0 ? 0.2f : 0.6f);
                var above = top + width * (0.25f + window / 2 * 0.45f);
                if (random.Next(3) > 0) canvas.DrawRect(left, above, width * 0.2f, width * 0.22f, paint);
            }
        }

        paint.Color = Tone(hue + 200, 12, 0.22f);
        canvas.DrawRect(0, size.Height * 0.86f, size.Width, size.Height, paint);
    }

    private List<PainterWord> FindWords(string text)
    {
        var known = tables.All<PainterWord>(WorldTable.PAINTER_WORDS).ToDictionary(word => word.Word);
        return [.. Letters().Matches(text.ToLowerInvariant()).Select(match => known.GetValueOrDefault(match.Value)).OfType<PainterWord>().Distinct()];
    }

    /// <summary>Along both sides, larger towards the viewer, so that the middle stays free for a character.</summary>
    private void StampSymbols(SKCanvas canvas, SKSize size, string[] symbols, Random random)
    {
        for (var i = 0; i < symbols.Length; i++)
        {
            var nearness = (i + 1f) / symbols.Length;
            var side = i % 2 == 0 ? 0.14f : 0.84f;
            Stamp(
                canvas, symbols[i], size.Width * (0.16f + 0.14f * nearness), size.Width * (side + 0.08f * (random.NextSingle() - 0.5f)),
                size.Height * (HORIZON + 0.05f + 0.27f * nearness), random.Next(-8, 9));
        }
    }

    private void Stamp(SKCanvas canvas, string emoji, float width, float x, float y, float degrees)
    {
        using var font = new SKFont(_emoji.Value, width / 1.2f);
        using var paint = new SKPaint { IsAntialias = true };
        var measured = font.MeasureText(emoji, out var bounds, paint);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        canvas.DrawText(emoji, -measured / 2, -bounds.MidY, SKTextAlign.Left, font, paint);
        canvas.Restore();
    }
}
