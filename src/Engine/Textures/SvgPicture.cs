using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>Draws vector pictures that ship with the program.</summary>
public static class SvgPicture
{
    /// <param name="path">The file.</param>
    /// <param name="width">In pixels; the picture's own width when left out. The height follows.</param>
    public static SKBitmap Draw(string path, int? width = null)
    {
        using var svg = new SKSvg();
        if (svg.Load(path) is not { } picture) throw new InvalidDataException($"'{path}' is no picture that can be shown.");

        var area = picture.CullRect;
        var scale = (width ?? area.Width) / area.Width;
        var bitmap = new SKBitmap((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        canvas.Translate(-area.Left, -area.Top);
        canvas.DrawPicture(picture);
        return bitmap;
    }
}
