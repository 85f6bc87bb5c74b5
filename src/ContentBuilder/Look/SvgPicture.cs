using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Look;

/// <summary>Turns a vector drawing into a picture file of the same name; reading drawings would make the program start later.</summary>
internal static class SvgPicture
{
    public static void Write(string path, int width)
    {
        using var svg = new SKSvg();
        var drawing = svg.Load(path) ?? throw new InvalidDataException($"'{path}' is no drawing.");
        var (area, scale) = (drawing.CullRect, width / drawing.CullRect.Width);
        using var bitmap = new SKBitmap(width, (int)MathF.Ceiling(area.Height * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(scale);
        canvas.DrawPicture(drawing);
        using var file = File.Create(Path.ChangeExtension(path, ".png"));
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
