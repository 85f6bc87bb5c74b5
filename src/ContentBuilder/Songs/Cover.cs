/*
 * Turns a song's samples into square PNG covers. On construction Follow boils the samples down to
 * 252 loudness values, and Write draws the same picture anew for each side length. The id picks
 * the palette (id % 7) and the kind of picture (id % 3), so 21 ids in a row give 21 different
 * pairs; it must not be negative, as the remainder serves as an index. One paint is shared by all
 * shapes, so Fill or Stroke has to set it before the drawing.
 */
using SkiaSharp;

namespace ContentBuilder.Songs;

/// <summary>
/// Draws the cover of a song from its waveform: as a ring, as bars before a sun, or as hills. Colours are flat, which keeps files small.
/// </summary>
internal sealed class Cover(float[] samples, int id)
{
    private const int BARS = 36;
    private const int HILLS = 7;

    private static readonly SKColor CLOUD = new(0xFFF6F2FB);
    private static readonly (uint Ground, uint Shape, uint Accent)[] PALETTES =
    [
        (0xFF622ACD, 0xFFF95CAC, 0xFFFFC94A), (0xFF1E1533, 0xFF622ACD, 0xFF3ED6B5), (0xFFF95CAC, 0xFFFFC94A, 0xFF622ACD),
        (0xFF3ED6B5, 0xFF1E8C86, 0xFFFFC94A),
        (0xFFFFC94A, 0xFFF97B4F, 0xFF622ACD), (0xFF5AB8FF, 0xFF2C63D6, 0xFFF95CAC), (0xFF2A1B52, 0xFFF97B4F, 0xFF5AB8FF),
    ];

    private readonly float[] _wave = Follow(samples, BARS * HILLS);

    private (SKColor Ground, SKColor Shape, SKColor Accent) Palette
    {
        get
        {
            var (ground, shape, accent) = PALETTES[id % PALETTES.Length];
            return (new SKColor(ground), new SKColor(shape), new SKColor(accent));
        }
    }

    public void Write(string folder, params int[] sides)
    {
        foreach (var side in sides)
        {
            using var surface = SKSurface.Create(new SKImageInfo(side, side));
            // All drawing uses a square of 100 by 100 units, whatever the side in pixels.
            surface.Canvas.Scale(side / 100f);
            Draw(surface.Canvas);
            using var image = surface.Snapshot();
            using var data = image.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(Path.Combine(folder, $"Thumbnail_{side}x{side}.png"), data.ToArray());
        }
    }

    private void Draw(SKCanvas canvas)
    {
        canvas.Clear(Palette.Ground);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
        switch (id % 3)
        {
            case 0:
                DrawRing(canvas, paint);
                break;
            case 1:
                DrawBars(canvas, paint);
                break;
            default:
                DrawHills(canvas, paint);
                break;
        }
    }

    private void DrawRing(SKCanvas canvas, SKPaint paint)
    {
        Fill(paint, Palette.Shape);
        canvas.DrawCircle(50, 50, 42, paint);
        Fill(paint, Palette.Accent);
        canvas.DrawCircle(50, 50, 13, paint);
        Fill(paint, Palette.Ground);
        canvas.DrawCircle(50, 50, 4, paint);
        Stroke(paint, CLOUD, 1.9f);
        // Draws 54 rays; the last one reads slice 53 * 7 * 2 / 3 = 247 of 252. Each starts 20 from
        // the centre and ends 21 to 38 from it, inside the disc of 42.
        for (var i = 0; i < BARS * 3 / 2; i++)
        {
            canvas.Save();
            canvas.RotateDegrees(i * 360f / (BARS * 3 / 2), 50, 50);
            canvas.DrawLine(50, 30, 50, 29 - 17 * _wave[i * HILLS * 2 / 3], paint);
            canvas.Restore();
        }
    }

    private void DrawBars(SKCanvas canvas, SKPaint paint)
    {
        Fill(paint, Palette.Shape);
        // The remainder is taken before the sum, so the centre lies between 30 and 69: id 4 gives
        // 52 % 40 = 12 and thus 42.
        canvas.DrawCircle(30 + id * 13 % 40, 42, 30, paint);
        Fill(paint, Palette.Accent);
        canvas.DrawRect(0, 66, 100, 34, paint);
        Stroke(paint, CLOUD, 2.2f);
        const int count = 22;
        for (var i = 0; i < count; i++)
        {
            var height = 1 + 24 * _wave[i * _wave.Length / count];
            var x = 50 + (i - (count - 1) / 2f) * 3.9f;
            // The ground begins at 66; the part of the bar below that is 0.55 times as long, like
            // a reflection.
            canvas.DrawLine(x, 66 - height, x, 66 + height * 0.55f, paint);
        }
    }

    private void DrawHills(SKCanvas canvas, SKPaint paint)
    {
        Fill(paint, Palette.Accent);
        canvas.DrawCircle(72 - id * 11 % 44, 28, 15, paint);
        // Goes from back to front: each hill lies 9 lower and its fill covers what is behind it.
        for (var hill = 0; hill < HILLS; hill++)
        {
            var ground = 44 + hill * 9f;
            using var hills = new SKPathBuilder();
            // The outline runs 2 units outside the picture, so its sides and bottom are not seen.
            hills.MoveTo(-2, 102);
            hills.LineTo(-2, ground);
            var before = new SKPoint(-2, ground);
            for (var i = 0; i < BARS / 2; i++)
            {
                var x = 100f * (i + 1) / (BARS / 2);
                // Each hill has 36 slices of its own and uses every second one. The sine flattens
                // it towards both edges, where it meets the ground line.
                var point = new SKPoint(x, ground - 20 * _wave[hill * BARS + i * 2] * MathF.Sin(MathF.PI * x / 100));
                // The points only steer the curve, which passes through the middles between them,
                // so its pieces join without a kink.
                hills.QuadTo(before, new SKPoint((before.X + point.X) / 2, (before.Y + point.Y) / 2));
                before = point;
            }
            hills.LineTo(102, ground);
            hills.LineTo(102, 102);
            hills.Close();
            using var path = hills.Detach();
            Fill(paint, hill % 2 == 0 ? Palette.Shape : Palette.Ground);
            canvas.DrawPath(path, paint);
            Stroke(paint, CLOUD, 0.9f);
            canvas.DrawPath(path, paint);
        }
    }

    private static void Fill(SKPaint paint, SKColor color)
    {
        paint.Style = SKPaintStyle.Fill;
        paint.Color = color;
    }

    private static void Stroke(SKPaint paint, SKColor color, float width)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.Color = color;
        paint.StrokeWidth = width;
    }

    /// <summary>How loud each of so many slices is, from 0 for the softest to 1 for the loudest.</summary>
    private static float[] Follow(float[] samples, int slices)
    {
        var wave = new float[slices];
        // Samples after the last whole slice are left out: 1000 give 252 slices of 3 and leave
        // 244. There must be at least one per slice, as length is a divisor.
        var length = samples.Length / slices;
        for (var i = 0; i < slices; i++)
        {
            var sum = 0f;
            foreach (var sample in samples.AsSpan(i * length, length)) sum += sample * sample;
            wave[i] = MathF.Sqrt(sum / length);
        }
        var (softest, loudest) = (wave.Min(), wave.Max());
        // The lower bound keeps silence from dividing by zero. With 0.1 as the softest and 0.5 as
        // the loudest, 0.3 becomes 0.5.
        return [.. wave.Select(value => (value - softest) / Math.Max(0.001f, loudest - softest))];
    }
}
