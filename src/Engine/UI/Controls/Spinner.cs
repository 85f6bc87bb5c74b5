using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Turns while something takes its time.</summary>
[Element("spinner")]
public sealed class Spinner : Graphic
{
    private const double SECONDS_PER_TURN = 0.9;
    private const float LENGTH = 270f;

    /// <summary>Thickness of the line in fractions of the size.</summary>
    [Optional]
    public float Thickness { get; set; } = 0.11f;

    protected internal override void OnUpdate() => Redraw();

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        var diameter = Math.Min(size.X, size.Y);
        var width = diameter * Thickness;
        var turn = (float)(Time.UnscaledNow / SECONDS_PER_TURN % 1.0 * 360.0);
        var middle = new SKPoint(size.X / 2, size.Y / 2);
        canvas.RotateDegrees(turn, middle.X, middle.Y);
        // Clamped, the full colour would go on through the gap, and its edge show as a thin line beside the faint end.
        using var tail = SKShader.CreateSweepGradient(
            middle, [ShownColor.WithAlpha(0), ShownColor], SKShaderTileMode.Decal, startAngle: 0, endAngle: LENGTH);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, Shader = tail };
        var radius = (diameter - width) / 2;
        using var arc = new SKPathBuilder();
        arc.AddArc(SKRect.Create(middle.X - radius, middle.Y - radius, 2 * radius, 2 * radius), 0, LENGTH);
        using var path = arc.Detach();
        canvas.DrawPath(path, paint);

        using var end = new SKPaint { IsAntialias = true, Color = ShownColor };
        var (sin, cos) = MathF.SinCos(LENGTH * MathF.PI / 180f);
        canvas.DrawCircle(middle.X + cos * radius, middle.Y + sin * radius, width / 2, end);
    }
}
