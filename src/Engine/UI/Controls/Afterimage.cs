using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>The last look of something that has gone. It covers the screen, so that a hasty second tap hits nothing behind it.</summary>
[Needs(typeof(CanvasGroup))]
internal sealed class Afterimage : Graphic
{
    private SKPicture _picture = null!;

    public static Afterimage Of(RectTransform rect, Canvas canvas)
    {
        var picture = CanvasPainter.Record(rect);
        var image = SceneObject.CreateRect(nameof(Afterimage), canvas.Transform).AddComponent<Afterimage>();
        image._picture = picture;
        image.Rect.Stretch();
        image.Rect.Pivot = rect.GetWorldRect().Center / Screen.SIZE;
        return image;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size) => canvas.DrawPicture(_picture);

    protected override void OnDestroyed() => _picture.Dispose();
}
