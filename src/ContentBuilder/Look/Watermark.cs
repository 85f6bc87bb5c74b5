/*
 * Draws the logo with the name to its right and saves the result as PNG. Drawing and font are read
 * from the content folder, so they must be there first. The picture is encoded once, and the same
 * bytes go into a landscape and a portrait file.
 */
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Look;

/// <summary>The mark on saved videos: the logo and the name, white enough to be read on any picture.</summary>
internal static class Watermark
{
    private const int WIDTH = 480, HEIGHT = 144;

    /// <param name="content">The content folder.</param>
    public static void Write(string content)
    {
        using var surface = SKSurface.Create(new SKImageInfo(WIDTH, HEIGHT));
        using var svg = new SKSvg();
        var logo = svg.Load(Path.Combine(content, "look/kavomi.svg"))!;
        using var typeface = SKTypeface.FromFile(Path.Combine(content, "look/fonts/Fredoka_600SemiBold.ttf"));
        using var font = new SKFont(typeface, 92);
        using var shadow = SKImageFilter.CreateDropShadow(0, 2, 5, 5, new SKColor(0x1E, 0x15, 0x33, 150));
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0xFFF6F2FB), ImageFilter = shadow };

        var canvas = surface.Canvas;
        // Save and Restore keep the logo's offset and scale away from the name, which is placed in
        // plain pixels.
        canvas.Save();
        canvas.Translate(16, 20);
        // Makes the logo 104 wide whatever its own size: it ends at x = 120, 18 before the name.
        canvas.Scale(104 / logo.CullRect.Width);
        canvas.DrawPicture(logo);
        canvas.Restore();
        canvas.DrawText("Kavomi", 138, 104, SKTextAlign.Left, font, paint);

        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        var folder = Directory.CreateDirectory(Path.Combine(content, "files/Watermark/1")).FullName;
        foreach (var orientation in new[] { "LANDSCAPE", "PORTRAIT" })
            File.WriteAllBytes(Path.Combine(folder, $"MainFile_{orientation}.png"), data.ToArray());
    }
}
