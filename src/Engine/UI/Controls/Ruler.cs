using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>A scale of ticks that slides under the middle of its rectangle, and fades towards both sides.</summary>
[Element("ruler")]
public sealed class Ruler : Graphic
{
    private const float TICK_WIDTH = 4;

    [Optional] public float Length { get; set; } = 960;

    [Optional] public int Steps { get; set; } = 40;

    /// <summary>Every so many steps a tick is long.</summary>
    [Optional] public int LongEvery { get; set; } = 5;

    /// <summary>The point of the scale, from 0 to 1, that stands in the middle.</summary>
    public float Position { get; set => Change(ref field, value); }

    /// <summary>A point of the scale that carries a dot.</summary>
    public float? Mark { get; set => Change(ref field, value); }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = TICK_WIDTH, StrokeCap = SKStrokeCap.Round };
        for (var step = 0; step <= Steps; step++)
        {
            var x = Place((float)step / Steps, size.X, paint);
            canvas.DrawLine(x, size.Y * (step % LongEvery == 0 ? 0.3f : 0.6f), x, size.Y - TICK_WIDTH, paint);
        }

        if (Mark is { } mark) canvas.DrawCircle(Place(mark, size.X, paint), TICK_WIDTH * 1.5f, TICK_WIDTH * 1.5f, paint);
    }

    private float Place(float point, float width, SKPaint paint)
    {
        var offset = (point - Position) * Length;
        var visibility = Math.Clamp(2 - Math.Abs(offset) / (width / 4), 0, 1);
        paint.Color = ShownColor.WithAlpha(ShownColor.A * visibility);
        return width / 2 + offset;
    }
}
