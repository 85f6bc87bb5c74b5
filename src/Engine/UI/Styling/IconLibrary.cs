/*
 * Draws vector icons by name onto a Skia canvas. Draw takes the parsed shape from a cache that
 * Read fills at the first request, then moves and scales the canvas so that the icon's view box
 * lands in the wanted area.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;
using Engine.Files;
using SkiaSharp;

namespace Engine.UI;

/// <summary>The icons in look/icons, one SVG file each. They are drawn in any one colour.</summary>
internal sealed class IconLibrary
{
    /// <summary>
    /// Null marks a missing file, so later draws skip it without looking or logging again; a file
    /// added afterwards stays unseen.
    /// </summary>
    private readonly ConcurrentDictionary<string, Shape?> _shapes = new();

    public static IconLibrary Current => World.Current.Get<IconLibrary>();

    /// <summary>Draws an icon as large as fits into the area, in its middle.</summary>
    public void Draw(SKCanvas canvas, string symbol, SKRect area, SKPaint paint, Shadow shadow = default)
    {
        if (symbol.Length == 0 || _shapes.GetOrAdd(symbol, Read) is not { } shape) return;

        var place = area.AspectFit(shape.Area.Size);
        var scale = place.Width / shape.Area.Width;
        canvas.Save();
        // The box may not begin at 0, so its scaled corner is taken off. A 256 box in a 64 by 32
        // area gets scale 0.125.
        canvas.Translate(place.Left - shape.Area.Left * scale, place.Top - shape.Area.Top * scale);
        canvas.Scale(scale);
        if (shadow.Color.A > 0) DrawShadow(canvas, shape.Path, shadow, scale);
        canvas.DrawPath(shape.Path, paint);
        canvas.Restore();
    }

    private static void DrawShadow(SKCanvas canvas, SKPath path, Shadow shadow, float scale)
    {
        // The canvas is already scaled, so dividing keeps blur and offset in the area's units:
        // blur 24 at scale 0.125 gives 96 here, 12 when drawn.
        using var blur = shadow.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2f / scale) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = shadow.Color, MaskFilter = blur };
        canvas.Save();
        canvas.Translate(shadow.X / scale, shadow.Y / scale);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    private static Shape? Read(string symbol)
    {
        var file = ContentFolder.PathOf($"look/icons/{symbol}.svg");
        if (!File.Exists(file))
        {
            Log.Error($"There is no icon '{symbol}'.");
            return null;
        }

        var root = XElement.Load(file);
        var box = ((string?)root.Attribute("viewBox") ?? "0 0 256 256").Split(' ')
            .Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        using var all = new SKPathBuilder();
        // Takes in nested paths too, but no other elements, and ignores their fills and
        // transforms.
        foreach (var element in root.Descendants().Where(each => each.Name.LocalName == "path"))
        {
            using var part = SKPath.ParseSvgPathData((string)element.Attribute("d")!);
            all.AddPath(part);
        }

        return new Shape(all.Detach(), SKRect.Create(box[0], box[1], box[2], box[3]));
    }

    private sealed record Shape(SKPath Path, SKRect Area);
}
