/*
 * Checks the offscreen GameWindow, where OpenGL and Skia share one surface, and the sum by which
 * GameWindow.Fit sizes a window. The drawing tests need a graphics driver, while Fit works on
 * plain rectangles. Changing from one drawing library to the other takes a call of GraphicsState
 * in between.
 */
using Engine.Windowing;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine.Tests.Windowing;

[Collection("Graphics")]
public class GameWindowTests
{
    [Fact]
    public void OpenGL_and_Skia_draw_into_the_same_picture()
    {
        using var window = new GameWindow("Test", 200, 300, offscreen: true);

        GraphicsState.Reset(window.GL);
        window.GL.ClearColor(1, 0, 0, 1);
        window.GL.Clear(ClearBufferMask.ColorBufferBit);
        // Skia remembers the OpenGL state it last knew, so it has to be told before it draws after
        // foreign calls.
        GraphicsState.HandToSkia(window.GL, window.GRContext);
        using var paint = new SKPaint { Color = SKColors.Lime };
        window.Surface.Canvas.DrawRect(0, 0, 200, 100, paint);
        using var picture = window.ReadPixels();

        Assert.Equal((200, 300), (picture.Width, picture.Height));
        // Row 50 lies in the green bar; in a picture turned upside down it would be red.
        Assert.Equal(SKColors.Lime, picture.GetPixel(100, 50));
        Assert.Equal(SKColors.Red, picture.GetPixel(100, 250));
    }

    [Fact]
    public void The_software_renderer_frees_no_lock_that_a_worker_still_holds()
    {
        using var window = new GameWindow("Test", 200, 300, offscreen: true);

        // With a hardware renderer this holds without asking DriverLocks.
        Assert.True(!window.HasSoftwareRenderer || DriverLocks.WaitForWorkers() > 0);
    }

    /// <summary>
    /// The cases fit a loss of 40 for the title bar and, where room equals display, 48 more for an
    /// unknown panel, both times the scale: 864 - 88 = 776, 728 - 40 = 688, 1080 - 2 * 88 = 904.
    /// The height ends at 960 times the scale.
    /// </summary>
    [Theory]
    [InlineData(1080, 1080, 1f, 960)]  // there is room for all
    [InlineData(864, 864, 1f, 776)]    // full HD at 125 % on Wayland, where nobody tells of the panel
    [InlineData(768, 768, 1f, 680)]
    [InlineData(768, 728, 1f, 688)]    // the panel is known
    [InlineData(2160, 2100, 2f, 1920)] // measured in pixels
    [InlineData(1080, 1080, 2f, 904)]
    public void A_window_leaves_room_for_title_bar_and_panel_and_keeps_its_shape(int display, int room, float contentScale, int expected)
    {
        var (width, height) = GameWindow.Fit(
            540, 960, new SDL_Rect { w = 4000, h = display }, new SDL_Rect { w = 4000, h = room }, contentScale);

        Assert.Equal(expected, height, 1.0);
        Assert.Equal(height * 9 / 16.0, width, 1.0);
    }
}
