/*
 * Makes the bytes of a thumbnail from the kind, the id and the size alone, so the same record gets
 * the same picture each time. Draw picks still or moving by the kind's extension; both ways go
 * through Paint, which sets up the canvas and calls DrawFigure or DrawShape. Colours and forms are
 * picked by remainders of the id, which must not be negative, as it would give a negative index.
 */
using Engine;
using Ravura.Models.Common;
using SkiaSharp;

namespace LocalServer.World;

/// <summary>Draws a plain picture for a record whose own one is not made yet: a figure for characters, a shape for the rest.</summary>
public static class PlaceholderImages
{
    private const int FRAMES = 6;

    private static readonly SKColor[] GROUNDS = [new(0xFF622ACD), new(0xFFF95CAC), new(0xFFFFC94A), new(0xFF3ED6B5), new(0xFF5AB8FF)];
    private static readonly SKColor[] SKINS =
        [new(0xFFFBE0CC), new(0xFFF0C5A0), new(0xFFD9A06F), new(0xFFA86F45), new(0xFF6E4428), new(0xFF4A2A1D)];
    private static readonly SKColor INK = new(0xFF1E1533);
    private static readonly SKColor CLOUD = new(0xFFF6F2FB);

    public static (byte[] Picture, FileExtension Extension) Draw(AssetKind kind, long id, Resolution resolution)
    {
        // "_1600x900" becomes 1600 and 900, so the names of the resolutions must keep this form.
        var size = resolution.ToString().TrimStart('_').Split('x').Select(int.Parse).ToArray();
        // DrawMoving hands these raw pixels to the encoder, so another colour type here would
        // change what it reads.
        using var bitmap = new SKBitmap(size[0], size[1], SKColorType.Rgba8888, SKAlphaType.Premul);
        var picture = kind.ThumbnailExtension switch
        {
            FileExtension.Gif => DrawMoving(bitmap, kind.Name, id),
            FileExtension.Jpg => DrawStill(bitmap, kind.Name, id, SKEncodedImageFormat.Jpeg),
            _ => DrawStill(bitmap, kind.Name, id, SKEncodedImageFormat.Png),
        };
        return (picture, kind.ThumbnailExtension);
    }

    private static byte[] DrawStill(SKBitmap bitmap, string kind, long id, SKEncodedImageFormat format)
    {
        Paint(bitmap, kind, id, 0);
        return bitmap.Encode(format, 90).ToArray();
    }

    private static byte[] DrawMoving(SKBitmap bitmap, string kind, long id)
    {
        using var file = new MemoryStream();
        var encoder = new GifEncoder(file, bitmap.Width, bitmap.Height, 1.0 / FRAMES);
        for (var frame = 0; frame < FRAMES; frame++)
        {
            // One full swing in six frames: 0, 10.4, 10.4, 0, -10.4 and -10.4 degrees. A seventh
            // would be 0 again, so the loop closes without showing a frame twice.
            Paint(bitmap, kind, id, 12 * MathF.Sin(MathF.Tau * frame / FRAMES));
            // The last row comes first there; these shapes look alike both ways.
            encoder.AddFrame(bitmap.GetPixelSpan());
        }
        // Must come before the copy is taken, so that whatever it still writes is in there.
        encoder.Finish();
        return file.ToArray();
    }

    private static void Paint(SKBitmap bitmap, string kind, long id, float tilt)
    {
        using var canvas = new SKCanvas(bitmap);
        var ground = GROUNDS[(int)(id % GROUNDS.Length)];
        // Also wipes the frame before, as the moving pictures use one bitmap for all frames.
        canvas.Clear(ground);
        // From here on 0,0 is the middle and the picture is 100 units high, whatever its size: y
        // goes from -50 to 50, and at 1600x900 x goes from about -89 to 89. Moving must come
        // before scaling, or the half width would be scaled too.
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(bitmap.Height / 100f);
        canvas.RotateDegrees(tilt);
        using var paint = new SKPaint { IsAntialias = true };
        if (kind == "Character") DrawFigure(canvas, paint, id);
        else DrawShape(canvas, paint, id, ground);
    }

    private static void DrawFigure(SKCanvas canvas, SKPaint paint, long id)
    {
        var skin = SKINS[(int)(id * 7 % SKINS.Length)];
        // Steps of 1 and 2 from the ground's index keep clothes and hair from having the ground's
        // colour, or each other's.
        var hair = id % 3 == 0 ? INK : GROUNDS[(int)((id + 2) % GROUNDS.Length)];
        // From back to front: body, hair, face, fringe, eyes. The body reaches from 32 to 84, so
        // the lower edge of the picture cuts it off.
        Fill(GROUNDS[(int)((id + 1) % GROUNDS.Length)], 0, 58, 34, 26);
        Fill(hair, 0, -6, 29 + id % 4, 30);
        Fill(skin, 0, 2, 25, 25);
        Fill(hair, id % 2 == 0 ? -8 : 8, -19, 21, 11);
        foreach (var side in new[] { -1, 1 })
        {
            Fill(INK, side * 10, 4, 4, 5);
            // The eyes are mirrored by side, but the glint is shifted to the right in both.
            Fill(CLOUD, side * 10 + 1.4f, 2.2f, 1.3f, 1.3f);
        }
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.Color = INK;
        // Angles run clockwise from the right, so 20 to 160 passes the lowest point and makes a
        // smile.
        canvas.DrawArc(new SKRect(-6, 8, 6, 18), 20, 140, useCenter: false, paint);
        paint.Style = SKPaintStyle.Fill;

        void Fill(SKColor color, float x, float y, float halfWidth, float halfHeight)
        {
            paint.Color = color;
            canvas.DrawOval(x, y, halfWidth, halfHeight, paint);
        }
    }

    private static void DrawShape(SKCanvas canvas, SKPaint paint, long id, SKColor ground)
    {
        paint.Color = CLOUD.WithAlpha(60);
        canvas.DrawCircle(0, 0, 36, paint);
        paint.Color = CLOUD;
        canvas.RotateDegrees(id * 31 % 360);
        // 4, 12 or 20. With 20, half the side, the square becomes a circle.
        var corner = 4 + id % 3 * 8;
        canvas.DrawRoundRect(-20, -20, 40, 40, corner, corner, paint);
        paint.Color = ground;
        canvas.DrawCircle(0, 0, 7, paint);
    }
}
