using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace LocalServer.Media;

/// <summary>Paints a soft landscape for a text; the same text always gives the same picture.</summary>
public static class PicturePainter
{
    private const int LARGEST = 2048;
    private const int HILLS = 4;

    public static byte[] Paint(string text, int width, int height)
    {
        width = Math.Clamp(width, 64, LARGEST);
        height = Math.Clamp(height, 64, LARGEST);
        var random = new Random(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(text))));
        var hue = random.Next(360);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var canvas = surface.Canvas;
        using var paint = new SKPaint { IsAntialias = true };

        using (var sky = SKShader.CreateLinearGradient(
            new SKPoint(0, 0), new SKPoint(0, height), [SKColor.FromHsl(hue, 70, 72), SKColor.FromHsl((hue + 40) % 360, 90, 88)],
            SKShaderTileMode.Clamp))
        {
            paint.Shader = sky;
            canvas.DrawPaint(paint);
            paint.Shader = null;
        }
        paint.Color = SKColor.FromHsl((hue + 180) % 360, 95, 93);
        canvas.DrawCircle(width * (0.2f + random.NextSingle() * 0.6f), height * (0.15f + random.NextSingle() * 0.2f), width * 0.09f, paint);
        for (var i = 0; i < HILLS; i++) DrawHill(canvas, paint, random, width, height, i, hue);

        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Nearer hills are lower and darker.</summary>
    private static void DrawHill(SKCanvas canvas, SKPaint paint, Random random, int width, int height, int row, int hue)
    {
        var top = height * (0.5f + row * 0.13f);
        var swing = height * 0.07f;
        using var hill = new SKPathBuilder();
        hill.MoveTo(0, top + swing * random.NextSingle());
        hill.CubicTo(width * 0.3f, top - swing * (1 + random.NextSingle()), width * 0.65f, top + swing * (1 + random.NextSingle()), width,
            top - swing * random.NextSingle());
        hill.LineTo(width, height);
        hill.LineTo(0, height);
        hill.Close();
        paint.Color = SKColor.FromHsl((hue + 70 + row * 18) % 360, 45, 68 - row * 12);
        using var path = hill.Detach();
        canvas.DrawPath(path, paint);
    }
}
