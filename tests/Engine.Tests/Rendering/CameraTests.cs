/*
 * Renders small scenes in an offscreen window and checks single pixels of the result. Most tests
 * give a camera a RenderTexture as target, put a red floor below it with AddFloor, render, and
 * compare colours where the floor, the background or an overlay should be. Camera.Render draws at
 * once, while the tests of canvases and handed-over meshes step a whole frame. Pixel rows count
 * from the bottom in a RenderTexture and from the top in Skia's bitmaps.
 */
using System.Numerics;
using Engine.Rendering;
using Engine.UI;
using Engine.Windowing;
using SkiaSharp;

namespace Engine.Tests.Rendering;

/// <summary>
/// Tests of one collection do not run in parallel with each other, so the graphics tests do not
/// compete for the graphics context.
/// </summary>
[Collection("Graphics")]
public class CameraTests
{
    [Fact]
    public void A_picture_taken_at_once_has_the_targets_aspect_and_begins_with_the_bottom_row()
    {
        // The window is made before the world and, since usings end in reverse order, outlives it.
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Target = new RenderTexture(400, 300);
        camera.Background = new Color(0, 0, 1);
        AddFloor();

        camera.Render();

        var pixels = camera.Target.GetPixels();
        Assert.Equal(4f / 3f, camera.Aspect);
        // Four bytes make a pixel, red first and blue third. Pixel 200 is the middle of a row of
        // 400.
        Assert.True(pixels[200 * 4] > pixels[200 * 4 + 2], "the red floor is in the first row");
        // A row has 1600 bytes, so 800 from the end is again the middle, now of the last row; 798
        // from the end is the blue byte of the same pixel.
        Assert.True(pixels[^(200 * 4)] < pixels[^(200 * 4 - 2)], "the blue sky is in the last one");
    }

    [Fact]
    public void Layers_are_shown_and_lit_only_where_masks_hold_them()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Target = new RenderTexture(64, 64);
        camera.Background = Color.BLACK;
        AddFloor().Layer = Layers.Find("Character1");

        // Renders anew with the given mask and returns the red of the middle pixel in the bottom
        // row, where the floor lies if it is shown.
        byte RedWith(int mask)
        {
            camera.CullingMask = mask;
            camera.Render();
            return camera.Target.GetPixels()[32 * 4];
        }

        Assert.True(RedWith(Layers.MaskOf("Character1")) > 50);
        // The inverted mask holds every layer but the floor's, so only the black background is
        // left.
        Assert.Equal(0, RedWith(~Layers.MaskOf("Character1")));
    }

    [Fact]
    public void What_a_camera_does_not_show_casts_no_shadow_in_its_picture()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Target, camera.Background) = (new RenderTexture(64, 64), Color.BLACK);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        (sun.CastsShadow, sun.Transform.EulerAngles) = (true, new Vector3(90, 0, 0));
        AddFloor().Layer = Layers.Find("Character1");
        // This second floor is a roof: its surface is at -1 + 3 = 2, above the camera, and the sun
        // shines straight down on it. It stays on its default layer, so the later mask hides it
        // and has to remove its shadow from the lower floor as well.
        AddFloor().Transform.Position = new Vector3(0, 3, 0);

        camera.Render();
        var inShadow = camera.Target.GetPixel(32, 0).R;
        camera.CullingMask = Layers.MaskOf("Character1");
        camera.Render();

        // The margin of 20 keeps a small difference in rounding from passing as a vanished shadow.
        Assert.True(camera.Target.GetPixel(32, 0).R > inShadow + 20);
    }

    [Fact]
    public void A_canvas_of_a_camera_is_drawn_over_its_picture_and_not_over_the_screen()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Target = new RenderTexture(108, 192);
        camera.Background = new Color(0, 0, 1);
        var canvas = SceneObject.CreateRect("Caption").AddComponent<Canvas>();
        canvas.Camera = camera;
        var caption = SceneObject.CreateRect("Box", canvas.Transform).AddComponent<Image>();
        (caption.Rect.Anchors, caption.Rect.SizeDelta, caption.Color) = (Anchors.Parse("bottom left"), new Vector2(540, 960), new Color(1, 0, 0));

        test.Step();

        // The box covers half the canvas's width. Column 10 of 108 lies inside it and must be pure
        // red; column 100 lies outside and shows the blue background, which has no red.
        Assert.Equal((255, 0), (camera.Target.GetPixel(10, 10).R, camera.Target.GetPixel(100, 10).R));
        using var screen = new SKBitmap(108, 192);
        using var drawing = new SKCanvas(screen);
        CanvasList.Current.Draw(drawing);
        // Row 180 from the top is near the bottom, where the box would be if it were drawn to the
        // screen too. An untouched bitmap pixel is Empty.
        Assert.Equal(SKColors.Empty, screen.GetPixel(10, 180));
    }

    [Fact]
    public void A_camera_without_target_shows_behind_the_user_interface()
    {
        var path = Path.GetTempFileName();
        using (var app = new GameApp(new WorldSettings(WorldSettings.FindContent(), Path.GetTempPath(), new FixedTimeSource(1 / 30.0)), new GameWindow("test", 108, 192, offscreen: true)))
        {
            var camera = new SceneObject("Camera").AddComponent<Camera>();
            (camera.Background, camera.HasPostProcessing) = (new Color(0, 0, 1), false);
            // A camera without target has no texture to read, so the picture is taken from the
            // app's screenshot after a full frame.
            app.Step();
            app.SaveScreenshot(path);
        }

        using var picture = SKBitmap.Decode(path);
        // The bitmap has been decoded into memory, so the file can go before the pixel is read.
        File.Delete(path);
        Assert.True(picture.GetPixel(50, 50).Blue > 200);
    }

    [Fact]
    public void A_picture_that_is_first_used_in_a_frame_replaces_no_other()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Target, camera.Background, camera.Vignette) = (new RenderTexture(64, 64), new Color(0.5f, 0.5f, 0.5f), 0);
        var green = new Texture(256, 16);
        green.Fill(new Color32(0, 255, 0));

        var filter = new SceneObject("Filter").AddComponent<PostVolume>();
        (filter.ColorLookup, filter.Contribution) = (green, 0);
        camera.Render();

        var pixel = camera.Target.GetPixel(32, 32);
        Assert.Equal(pixel.R, pixel.G);
    }

    [Fact]
    public void The_first_photo_of_a_size_glows_like_the_next()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        Camera.Quality = new RenderQuality { Samples = 1 };
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Background = new Color(1, 0.6f, 0.6f);

        // The tuple is evaluated from left to right, so the first call is the one that meets this
        // size for the first time. Both must give exactly the same colour.
        var (first, next) = (camera.TakePicture(64, 64), camera.TakePicture(64, 64));

        Assert.Equal(next.GetPixel(32, 32), first.GetPixel(32, 32));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(70)]
    public void Lines_show_their_full_width_from_every_side(float yaw)
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Target, camera.Background, camera.HasPostProcessing) = (new RenderTexture(100, 100), Color.BLACK, false);
        camera.Transform.EulerAngles = new Vector3(0, yaw, 0);
        // The camera stands 10 units from the origin and looks at it from any yaw, so the upright
        // line stays in the middle and only the side it is seen from changes.
        camera.Transform.Position = -camera.Transform.Forward * 10;
        var line = new SceneObject("Line").AddComponent<LineRenderer>();
        (line.Material, line.Points) = (new Material("particle") { Blending = Blending.Additive }, [new Vector3(0, -9, 0), new Vector3(0, 9, 0)]);
        (line.StartWidth, line.EndWidth) = (1, 1);

        camera.Render();

        var row = Enumerable.Range(0, 100).Count(x => camera.Target.GetPixel(x, 50).R > 128);
        // A width of 1 that takes 12 to 15 of 100 columns means that the picture spans about 7 to
        // 8 units at this distance. A flat strip that did not turn to the camera would look
        // narrower at 70 degrees.
        Assert.InRange(row, 12, 15);
    }

    [Fact]
    public void A_picture_that_is_drawn_smaller_than_shown_has_soft_edges_instead_of_squares()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        // A quarter of 64 is 16, so each drawn pixel covers four shown ones. With a single sample,
        // soft values at the floor's edge can come only from the enlarging.
        Camera.Quality = new RenderQuality { RenderScale = 0.25f, Samples = 1 };
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Target, camera.Background) = (new RenderTexture(64, 64), Color.BLACK);
        AddFloor();

        camera.Render();

        var column = Enumerable.Range(0, 64).Select(y => camera.Target.GetPixel(32, y).R).ToArray();
        // The bottom pixel gives the floor's full red. Plain squares would jump from there to
        // black, without a value between a quarter and three quarters of it.
        Assert.Contains(column, red => red > column[0] / 4 && red < column[0] * 3 / 4);
    }

    [Fact]
    public void What_is_handed_over_for_one_camera_shows_in_its_picture_alone()
    {
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        using var test = new TestWorld();
        var (first, second) = (AddCamera(), AddCamera());
        var floor = AddFloor().GetComponent<MeshRenderer>()!;
        // The renderer is off, so the floor can appear only through DrawMesh below.
        floor.Enabled = false;
        Camera.AnyDrawing += camera =>
        {
            // The event comes for both cameras, and the mesh is handed over while the first is
            // being drawn. It must not be left over for the second.
            if (camera == first) Camera.DrawMesh(floor.Mesh!, floor.SharedMaterials, Matrix4x4.Identity, layer: 0);
        };

        test.Step();

        Assert.True(first.Target!.GetPixel(32, 0).R > 50);
        Assert.Equal(0, second.Target!.GetPixel(32, 0).R);

        static Camera AddCamera()
        {
            var camera = new SceneObject("Camera").AddComponent<Camera>();
            (camera.Target, camera.Background) = (new RenderTexture(64, 64), Color.BLACK);
            return camera;
        }
    }

    /// <summary>
    /// Adds a red triangle one unit below the origin. Its near edge is 100 wide at z = 0.5 and its
    /// tip lies at z = 90, so a level camera at the origin sees it in the middle of the bottom row,
    /// with background above the horizon.
    /// </summary>
    private static SceneObject AddFloor()
    {
        var floor = new SceneObject("Floor").AddComponent<MeshRenderer>();
        floor.Mesh = new Mesh { Positions = [new(-50, -1, 0.5f), new(0, -1, 90), new(50, -1, 0.5f)], Normals = [.. Enumerable.Repeat(Vector3.UnitY, 3)], Parts = [[0, 1, 2]] };
        floor.SharedMaterials = [new Material { Color = new Color(1, 0, 0) }];
        return floor.SceneObject;
    }
}
