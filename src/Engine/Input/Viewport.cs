using System.Numerics;
using SkiaSharp;

namespace Engine.Input;

/// <summary>How the program's upright screen lies in the window: as large as fits, in the middle, with bars beside it.</summary>
public readonly record struct Viewport(float X, float Y, float Scale)
{
    public static Viewport For(int windowWidth, int windowHeight)
    {
        var scale = Math.Min(windowWidth / (float)Screen.WIDTH, windowHeight / (float)Screen.HEIGHT);
        return new Viewport((windowWidth - Screen.WIDTH * scale) / 2f, (windowHeight - Screen.HEIGHT * scale) / 2f, scale);
    }

    /// <summary>From pixels of the window, counted from its upper left corner.</summary>
    public Vector2 ToScreen(Vector2 window) => new((window.X - X) / Scale, Screen.HEIGHT - (window.Y - Y) / Scale);

    public Vector2 ToWindow(Vector2 screen) => new(X + screen.X * Scale, Y + (Screen.HEIGHT - screen.Y) * Scale);

    public SKMatrix ToMatrix() => SKMatrix.CreateScaleTranslation(Scale, Scale, X, Y);
}
