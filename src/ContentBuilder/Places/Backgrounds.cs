using Engine.Files;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Places;

/// <summary>Turns the drawings in "places/backgrounds", each named by its record's id, into pictures with thumbnails.</summary>
internal static class Backgrounds
{
    private const int QUALITY = 85;

    public static void Write(string content)
    {
        foreach (var file in Directory.GetFiles(Path.Combine(content, "world/places/backgrounds"), "*.svg"))
        {
            using var drawing = new SKSvg();
            var picture = drawing.Load(file) ?? throw new FormatException($"'{file}' is no drawing.");
            var id = Path.GetFileNameWithoutExtension(file);
            var folder = Directory.CreateDirectory(Path.Combine(content, "files/SetLocationBackground", id));
            SafeFile.WriteAllBytes(Path.Combine(folder.FullName, "MainFile.jpg"), Draw(picture, 1080, 1920));
            SafeFile.WriteAllBytes(Path.Combine(folder.FullName, "Thumbnail_128x128.jpg"), Draw(picture, 128, 128));
        }
    }

    /// <summary>The whole width, and as much of the middle as there is room for.</summary>
    private static byte[] Draw(SKPicture picture, int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        using var canvas = new SKCanvas(bitmap);
        canvas.Translate(0, height / 2f);
        canvas.Scale(width / picture.CullRect.Width);
        canvas.DrawPicture(picture, 0, -picture.CullRect.Height / 2);
        return bitmap.Encode(SKEncodedImageFormat.Jpeg, QUALITY).ToArray();
    }
}
