/*
 * Tests how textures pass through Skia, image files, the graphics device and the conversion for
 * films without turning over, changing colour or going stale. Pixel arrays begin with the bottom
 * row, while Skia and image files begin at the top, so most pictures differ between top and
 * bottom. Where a test draws with OpenGL itself, it resets GraphicsState first, and it hands the
 * context to Skia before Skia draws again.
 */
using Engine.Windowing;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine.Tests.Textures;

[Collection("Graphics")]
public class TextureTests
{
    /// <summary>
    /// The blue pixel comes first and is the lower one; the red one stands above it.
    /// </summary>
    private static readonly byte[] RED_OVER_HALF_CLEAR_BLUE = [0, 0, 255, 128, 255, 0, 0, 255];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Skia_draws_a_texture_upright_and_with_its_latest_pixels(bool hasWindow)
    {
        using var window = hasWindow ? new GameWindow("Test", 64, 64, offscreen: true) : null;
        using var surface = window?.Surface ?? SKSurface.Create(new SKImageInfo(64, 64));
        var texture = new Texture(1, 2);

        texture.Fill(new Color32(0, 255, 0));
        surface.Canvas.Clear(SKColors.White);
        surface.Canvas.DrawImage(texture.Image, 10, 10, SKSamplingOptions.Default);
        // The green picture has been drawn but may not have reached the surface yet. It must stay
        // green there, while the next read of Image has to show the new pixels.
        texture.SetPixels(RED_OVER_HALF_CLEAR_BLUE);
        surface.Canvas.DrawImage(texture.Image, 20, 10, SKSamplingOptions.Default);
        using var picture = SKBitmap.FromImage(surface.Snapshot().ToRasterImage());

        Assert.Equal(SKColors.Lime, picture.GetPixel(10, 10));
        Assert.Equal(SKColors.Red, picture.GetPixel(20, 10));
        // Alpha 128 over white leaves 255 - 128 = 127 of red and green, and blue stays full.
        Assert.Equal(new SKColor(127, 127, 255), picture.GetPixel(20, 11));
    }

    [Fact]
    public void Pixels_survive_a_PNG_file()
    {
        var texture = new Texture(1, 2);
        texture.SetPixels(RED_OVER_HALF_CLEAR_BLUE);

        var read = Texture.Decode(texture.EncodePng());

        Assert.Equal(RED_OVER_HALF_CLEAR_BLUE, read!.GetPixels());
    }

    [Theory]
    [InlineData(1, 64, 32, false, false)]
    [InlineData(3, 64, 32, true, true)]
    [InlineData(6, 32, 64, true, false)]
    [InlineData(7, 32, 64, true, true)]
    [InlineData(8, 32, 64, false, true)]
    public void A_photo_stands_upright_however_the_camera_was_held(byte origin, int width, int height, bool isRight, bool isBelow)
    {
        var sensor = new Texture(64, 32);
        sensor.Fill(new Color32(0, 0, 255));
        // Rows 16 to 31 are the upper half, so this paints the upper left quarter red; the rest
        // stays blue.
        sensor.SetPixels(0, 16, 32, 16, [.. Enumerable.Range(0, 32 * 16).SelectMany(_ => new byte[] { 255, 0, 0, 255 })]);
        // A minimal Exif segment with a single entry, the orientation. The 34 counts the bytes
        // from the length field to the end and must change if bytes are added.
        byte[] note =
        [
            0xFF, 0xE1, 0, 34, .. "Exif\0\0"u8, .. "MM"u8, 0, 42, 0, 0, 0, 8,
            0, 1, 0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, origin, 0, 0, 0, 0, 0, 0,
        ];
        var file = sensor.EncodeJpeg();

        // The segment has to follow the two bytes that open a JPEG file.
        var photo = Texture.Decode([.. file[..2], .. note, .. file[2..]])!;

        Assert.Equal((width, height), (photo.Width, photo.Height));
        // A point a few pixels inside the corner where the red should be after turning. Below
        // means a small y, as rows count from the bottom.
        var (x, y) = (isRight ? width - 4 : 3, isBelow ? 3 : height - 4);
        Assert.InRange(photo.GetPixel(x, y).R, 200, 255);
        // The opposite corner must be blue, which rules out a picture that is red all over.
        Assert.InRange(photo.GetPixel(width - 1 - x, height - 1 - y).R, 0, 60);
    }

    [Fact]
    public void A_photo_with_wider_colours_than_the_screen_does_not_look_pale()
    {
        // The same numbers mean a stronger red in Display P3 than in sRGB. Converted, red rises
        // above 200 and green falls below 100; ignoring the profile would leave both outside the
        // ranges below.
        var colors = SKColorSpace.CreateRgb(SKColorSpaceTransferFn.Srgb, SKColorSpaceXyz.DisplayP3);
        var info = new SKImageInfo(16, 16, SKColorType.Rgba8888, SKAlphaType.Opaque, colors);
        byte[] pixels = [.. Enumerable.Range(0, 16 * 16).SelectMany(_ => new byte[] { 200, 100, 100, 255 })];
        using var sensor = SKImage.FromPixelCopy(info, pixels);

        var photo = Texture.Decode(sensor.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray())!;

        Assert.InRange(photo.GetPixel(8, 8).R, 210, 220);
        Assert.InRange(photo.GetPixel(8, 8).G, 88, 97);
    }

    [Fact]
    public void A_file_that_is_no_picture_or_claims_a_huge_one_changes_nothing()
    {
        var texture = new Texture(1, 2);
        var huge = texture.EncodePng();
        // The width of a PNG begins at byte 16 with its highest byte, so a 1 in the next one adds
        // 65,536 and the picture claims to be 65,537 wide.
        huge[16 + 1] = 1;

        Assert.False(texture.TryLoad("no picture"u8));
        Assert.False(texture.TryLoad(huge));
        Assert.Equal((1, 2), (texture.Width, texture.Height));
    }

    [Fact]
    public void Soft_edges_of_a_drawn_picture_are_as_bright_as_the_rest_of_it()
    {
        using var window = new GameWindow("Test", 64, 64, offscreen: true);
        var texture = new RenderTexture(1, 1);
        GraphicsState.Reset(window.GL);
        window.GL.BindFramebuffer(FramebufferTarget.Framebuffer, texture.GetFramebuffer(window));
        // Half-clear red with the colour already multiplied by its alpha. Over white this gives
        // 0.5 + 0.5 = 1 for red and 0.5 for green; multiplying a second time would darken red to
        // about 191.
        window.GL.ClearColor(0.5f, 0, 0, 0.5f);
        window.GL.Clear(ClearBufferMask.ColorBufferBit);
        // Skia remembers the state of the context, so it has to be told that OpenGL calls were
        // made in between.
        GraphicsState.HandToSkia(window.GL, window.GRContext);

        window.Surface.Canvas.Clear(SKColors.White);
        window.Surface.Canvas.DrawImage(texture.Image, 10, 10, SKSamplingOptions.Default);

        using var picture = window.ReadPixels();
        Assert.InRange(picture.GetPixel(10, 10).Red, 250, 255);
        Assert.InRange(picture.GetPixel(10, 10).Green, 125, 130);
    }

    [Fact]
    public async Task A_drawn_picture_arrives_a_few_frames_after_it_was_asked_for()
    {
        using var window = new GameWindow("Test", 64, 64, offscreen: true);
        var texture = new RenderTexture(3, 1);

        GraphicsState.Reset(window.GL);
        window.GL.BindFramebuffer(FramebufferTarget.Framebuffer, texture.GetFramebuffer(window));
        window.GL.ClearColor(1, 0, 0, 1);
        window.GL.Clear(ClearBufferMask.ColorBufferBit);
        var pixels = texture.ReadPixelsAsync();
        // The reading makes progress as frames are presented. The limit of 100 turns a reading
        // that does not end into a failure instead of an endless loop.
        for (var frame = 0; frame < 100 && !pixels.IsCompleted; frame++) window.Present();

        Assert.True(pixels.IsCompletedSuccessfully);
        Assert.Equal([255, 0, 0, 255, 255, 0, 0, 255, 255, 0, 0, 255], await pixels);
        Assert.Equal(await pixels, texture.GetPixels());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_graphics_device_lays_pictures_out_for_films_as_the_processor_does_whatever_becomes_of_them(bool isDeleted)
    {
        const int WIDTH = 36, HEIGHT = 22;
        using var window = new GameWindow("Test", 64, 64, offscreen: true);
        var picture = new Texture(WIDTH, HEIGHT);
        // The factors make neighbouring pixels differ in each colour, with the casts wrapping at
        // 256, so a shifted or swapped row would be noticed.
        for (var i = 0; i < WIDTH * HEIGHT; i++)
            picture.SetPixels(i % WIDTH, i / WIDTH, 1, 1, [(byte)(i * 7), (byte)(i * 31), (byte)(i * 101), 255]);
        var drawn = new RenderTexture(WIDTH, HEIGHT);
        drawn.Draw(picture);

        // A plain Texture gives the processor's result, against which the device's is measured.
        var expected = await picture.RentFilmPictureAsync();
        // As in a frame that shows a scene.
        window.FilmPictures.Continue();
        // The picture is asked for first and then destroyed or overdrawn with an empty one. The
        // result must still show what it held at the time of asking.
        var filmed = drawn.RentFilmPictureAsync();
        if (isDeleted) drawn.DestroyNow();
        else drawn.Draw(new Texture(WIDTH, HEIGHT));
        while (!filmed.IsCompleted) window.FinishFrame();

        var actual = await filmed;
        // The two ways may round differently, so each byte may be off by one.
        for (var i = 0; i < YuvConverter.GetByteCount(WIDTH, HEIGHT); i++) Assert.InRange(actual[i] - expected[i], -1, 1);
    }
}
