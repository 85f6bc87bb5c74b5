/*
 * Draws small scenes and checks single pixels of the result. Pictures come out at half the size of
 * the page, so the page's centre (540, 960) is pixel (270, 480) and an image 400 wide covers
 * pixels 170 to 370. The background is black and an image without a colour of its own is white.
 * The sampled points are chosen so that they have another colour if the rule under test fails.
 */
using System.Numerics;
using Engine.UI;
using SkiaSharp;

namespace Engine.Tests.UI;

public class DrawingTests : UITest
{
    [Fact]
    public void Later_siblings_and_higher_canvases_lie_on_top()
    {
        Add<Image>(Page, 540, 960, 400, 400).Color = new Color(1, 0, 0);
        Add<Image>(Page, 540, 960, 200, 200).Color = new Color(0, 1, 0);
        var popup = SceneObject.CreateRect("popup").AddComponent<Canvas>();
        popup.SortingOrder = 100;
        Add<Image>(popup.Rect, 540, 960, 50, 50).Color = new Color(0, 0, 1);
        // Makes the page the last sibling, so that only the sorting order can keep the popup on
        // top.
        Page.SetAsLastSibling();

        using var picture = Draw();

        Assert.Equal(SKColors.Blue, picture.GetPixel(270, 480));
        // Lime is Skia's name for pure green; its Green is only half as bright.
        Assert.Equal(SKColors.Lime, picture.GetPixel(310, 480));
        Assert.Equal(SKColors.Red, picture.GetPixel(360, 480));
    }

    [Fact]
    public void Groups_fade_as_one_picture_and_masks_cut_off()
    {
        var window = Add<Mask>(Page, 540, 960, 200, 200);
        window.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        Add<Image>(window.Transform, 540, 960, 600, 100);
        Add<Image>(window.Transform, 540, 960, 600, 100);

        using var picture = Draw();

        // White at half strength is about 127. If the two images were faded one by one, they would
        // add up to about 191 where they overlap.
        Assert.InRange(picture.GetPixel(270, 480).Red, 126, 129);
        // The images reach to pixel 420, but the mask ends at 320.
        Assert.Equal(SKColors.Black, picture.GetPixel(350, 480));
    }

    [Fact]
    public void A_mask_fades_out_at_the_side_that_asks_for_it()
    {
        var window = Add<Mask>(Page, 540, 960, 200, 200);
        window.SideFades = (0, 100);
        Add<Image>(window.Transform, 540, 960, 600, 100);

        using var picture = Draw();

        Assert.Equal(SKColors.White, picture.GetPixel(225, 480));
        // The fade of 100 covers pixels 270 to 320, so 295 is its middle, at about half
        // brightness.
        Assert.InRange(picture.GetPixel(295, 480).Red, 115, 140);
    }

    [Fact]
    public void A_spinner_fades_in_behind_its_gap_without_an_edge()
    {
        Add<Spinner>(Page, 540, 960, 100, 100);

        for (var frame = 0; frame < 30; frame++)
        {
            Test.Step();
            using var picture = Draw();

            // Going clockwise, the brightness may drop at once, where the gap begins, but may rise
            // by at most 20 within two degrees. A hard edge behind the gap would break this in
            // some frame.
            Assert.All(Enumerable.Range(0, 360), degree => Assert.InRange(Brightness(degree + 2) - Brightness(degree), -255, 20));

            int Brightness(int degree)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degree));
                // A radius of 22 lies just inside the spinner's outer edge at 25 pixels.
                return picture.GetPixel((int)(270 + 22 * cos), (int)(480 + 22 * sin)).Red;
            }
        }
    }

    [Fact]
    public void Only_what_changed_is_drawn_again()
    {
        var still = Add<CountedGraphic>(Page, 300, 300, 100, 100);
        var changing = Add<CountedGraphic>(Page, 600, 600, 100, 100);
        // The first drawing counts one for both graphics; the picture itself isn't needed.
        Draw().Dispose();

        changing.Redraw();
        changing.Rect.AnchoredPosition += new Vector2(5, 5);
        Draw().Dispose();

        Assert.Equal((1, 2), (still.Drawn, changing.Drawn));
    }

    [Fact]
    public void A_bar_that_grows_out_of_the_edge_of_its_window_comes_into_view()
    {
        var window = Add<Mask>(Page, 540, 960, 400, 100);
        var bar = Add<Image>(window.Transform, 340, 960, 0, 100).Rect;
        // With the pivot at the left, the bar grows to the right from the window's edge. At first
        // it has no width and nothing of it is in view, and that finding must not outlast the
        // change.
        bar.SetPivotInPlace(new Vector2(0, 0.5f));
        Draw().Dispose();

        bar.SetWidth(200);
        using var picture = Draw();

        Assert.Equal(SKColors.White, picture.GetPixel(200, 480));
    }

    [Fact]
    public void A_flattened_object_is_still_drawn()
    {
        var image = Add<Image>(Page, 540, 960, 100, 100);
        // A scale of zero in depth leaves the transform without an inverse. Pixel 315 is covered
        // only if the doubling in width still works.
        image.Transform.LocalScale = new Vector3(2, 2, 0);

        using var picture = Draw();

        Assert.Equal(SKColors.White, picture.GetPixel(315, 480));
    }

    [Fact]
    public void A_destroyed_texture_is_drawn_as_none()
    {
        var texture = new Texture(2, 2);
        texture.Fill(new Color32(255, 0, 0));
        Add<RawImage>(Page, 540, 960, 100, 100).Texture = texture;
        using var before = Draw();

        texture.DestroyNow();
        // The element still refers to the destroyed texture, and drawing must neither fail nor
        // show the old pixels.
        using var after = Draw();

        Assert.Equal(SKColors.Red, before.GetPixel(270, 480));
        Assert.Equal(SKColors.Black, after.GetPixel(270, 480));
    }

    [Fact]
    public void A_blurred_picture_leaves_only_its_colours()
    {
        var texture = new Texture(2, 1);
        // One red and one blue pixel. Crop fills the square with the middle of this wide picture,
        // so red stays left and blue right.
        texture.SetPixels([255, 0, 0, 255, 0, 0, 255, 255]);
        var picture = Add<RawImage>(Page, 540, 960, 400, 400);
        (picture.Texture, picture.IsBlurred, picture.ScaleMode) = (texture, true, ScaleMode.Crop);

        using var drawn = Draw();

        var (left, middle, right) = (drawn.GetPixel(175, 480), drawn.GetPixel(270, 480), drawn.GetPixel(365, 480));
        Assert.True(left.Red > right.Red && left.Blue < right.Blue, $"{left} is redder than {right}");
        Assert.InRange(middle.Red, 90, 165);
        // Red and blue must still add up to about 255 near the edge, so the blur mixes in no
        // darkness from outside.
        Assert.InRange(left.Red + left.Blue, 240, 270);
        Assert.Equal(SKColors.Black, drawn.GetPixel(165, 480));
    }

    /// <summary>
    /// Counts how often it is really asked to draw, which tells a kept picture from a new one.
    /// </summary>
    private sealed class CountedGraphic : Graphic
    {
        public int Drawn { get; private set; }

        protected override void Draw(SKCanvas canvas, Vector2 size)
        {
            Drawn++;
            canvas.DrawRect(0, 0, size.X, size.Y, new SKPaint());
        }
    }
}
