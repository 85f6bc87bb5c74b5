/*
 * Fills a rounded shape with a moving gradient and redraws it at each update. The light's place
 * comes from the unscaled clock and the screen width alone, less the element's own left edge, so
 * separate skeletons agree horizontally without sharing any state.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Stands for something that still loads. A light runs over all of them as over one surface.</summary>
[Element("skeleton")]
public sealed class Skeleton : Graphic
{
    private const double SECONDS = 1.5;
    private const float BAND = 500f;

    [Optional]
    public Corners Radius { get; set; }

    [Optional]
    public Color LightColor { get; set; }

    protected override void OnReset()
    {
        IsTouchTarget = false;
        Look.Current.ApplyDefaults(SceneObject, "skeleton");
    }

    protected internal override void OnUpdate() => Redraw();

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        // Runs from -500 to the screen width plus 1000, then starts over. The gradient ends at
        // this point and begins 500 before it, so at the top edge it enters and leaves beside the
        // screen.
        var way = (float)(Time.UnscaledNow / SECONDS % 1.0) * (Screen.WIDTH + 3 * BAND) - BAND;
        var left = way - Rect.GetWorldRect().XMin;
        using var light = SKShader.CreateLinearGradient(new SKPoint(left - BAND, 0), new SKPoint(left, BAND / 3),
            [ShownColor, LightColor, ShownColor], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = light };
        using var shape = Radius.ToShape(SKRect.Create(size.X, size.Y));
        canvas.DrawRoundRect(shape, paint);
    }
}
