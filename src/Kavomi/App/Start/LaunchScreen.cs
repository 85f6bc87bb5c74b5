using Engine.Windowing;
using SkiaSharp;

namespace AppStart;

/// <summary>Fills the new window with the ground of the greeting, so that something is there while the first scene is read.</summary>
internal static class LaunchScreen
{
    /// <summary>"violet" and "ink" of the look, which has not been read yet.</summary>
    public static readonly Color TOP = Color.Parse("#622ACD", null);
    public static readonly Color BOTTOM = Color.Parse("#1E1533", null);

    public static void Show(GameWindow window)
    {
        using var ground = SKShader.CreateLinearGradient(
            SKPoint.Empty, new SKPoint(0, window.Height), [TOP, BOTTOM], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = ground };
        window.Surface.Canvas.DrawPaint(paint);
        window.Present();
    }
}
