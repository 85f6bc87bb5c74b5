/*
 * Loads an SVG file, draws it on a transparent square of the wanted size and returns that as PNG
 * bytes.
 */
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Bundles;

/// <summary>Turns vector drawings into the pictures of materials.</summary>
public static class DrawnPicture
{
    public static byte[] Draw(string file, int side)
    {
        using var drawing = new SKSvg();
        var picture = drawing.Load(file) ?? throw new FormatException($"'{file}' is no drawing.");
        using var bitmap = new SKBitmap(side, side, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        // Each direction has its own scale, so the drawing fills the square even if stretched: 64
        // by 32 into 128 is scaled by 2 and 4.
        canvas.Scale(side / picture.CullRect.Width, side / picture.CullRect.Height);
        canvas.DrawPicture(picture);
        return bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
