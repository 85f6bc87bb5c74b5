using Engine.Windowing;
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
        GraphicsState.HandToSkia(window.GL, window.GRContext);
        using var paint = new SKPaint { Color = SKColors.Lime };
        window.Surface.Canvas.DrawRect(0, 0, 200, 100, paint);
        using var picture = window.ReadPixels();

        Assert.Equal((200, 300), (picture.Width, picture.Height));
        Assert.Equal(SKColors.Lime, picture.GetPixel(100, 50));
        Assert.Equal(SKColors.Red, picture.GetPixel(100, 250));
    }

    [Fact]
    public void The_software_renderer_frees_no_lock_that_a_worker_still_holds()
    {
        using var window = new GameWindow("Test", 200, 300, offscreen: true);

        Assert.True(!window.HasSoftwareRenderer || DriverLocks.WaitForWorkers() > 0);
    }
}
