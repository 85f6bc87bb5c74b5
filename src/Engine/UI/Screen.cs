using System.Numerics;

namespace Engine;

/// <summary>
/// The screen as the program sees it, whatever the size of the window. One unit is a pixel, a unit of rectangles and a
/// unit of touches; the origin is the lower left corner.
/// </summary>
public static class Screen
{
    public const int WIDTH = 1080;
    public const int HEIGHT = 1920;
    public const float PIXELS_PER_INCH = 420f;

    public static readonly Vector2 SIZE = new(WIDTH, HEIGHT);

    /// <summary>How many pixels of the window the screen covers.</summary>
    public static Vector2Int PixelSize => new(Rendering.ScreenPicture.Size.Width, Rendering.ScreenPicture.Size.Height);
}
