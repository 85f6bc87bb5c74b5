/*
 * Tests helpers for buttons, pointers, curves, slide shows, sliders and scroll views on a small
 * page with a canvas. The world advances by a quarter of a second per frame, and only when a test
 * steps it, so what changes over time can be looked at in exact moments.
 */
using System.Numerics;
using Common;
using Engine.Input;
using Engine.Tests;
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class LayoutHelpersTests : IDisposable
{
    private readonly TestWorld _world = new(secondsPerFrame: 0.25);
    private readonly RectTransform _page = SceneObject.CreateRect("Page").AddComponent<Canvas>().Rect;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_button_takes_on_the_colour_of_its_state()
    {
        var button = SceneObject.CreateRect("Button", _page).AddComponent<Button>();

        button.SetStatesColor([ButtonExtension.ButtonStateSelection.Normal, ButtonExtension.ButtonStateSelection.Disabled], Color.BLACK);
        // Gives the button 2.5 seconds to take on its new tint.
        _world.Step(10);

        Assert.Equal(Color.BLACK, button.GetComponent<Image>()!.Tint);
        // 5 is no member of the enumeration. The exception must also name the parameter.
        Assert.Throws<ArgumentOutOfRangeException>(
            "selectionState", () => button.SetStateColor((ButtonExtension.ButtonStateSelection)5, Color.BLACK));
    }

    [Fact]
    public void Listeners_hear_of_presses_on_their_object()
    {
        var image = AddImage();
        // Gives the image an area that the finger can hit.
        image.Rect.SizeDelta = new Vector2(100);
        var heard = new List<string>();
        image.SceneObject.AddListenerToOnPointerDown(_ => heard.Add("down"));
        image.SceneObject.AddListenerToOnPointerUp(_ => heard.Add("up"));

        new Finger(_world.World).Tap(image.SceneObject);

        Assert.Equal(["down", "up"], heard);
    }

    [Fact]
    public void A_curve_with_many_keys_is_stretched_evenly()
    {
        var curve = AnimationCurve.Parse("0 1, 1 5, 2 3, 4 0");

        // The curve ends at 4, so a duration of 16 multiplies each time by 4 and leaves the values
        // alone.
        curve.UpdateDuration(16);

        Assert.Equal([(0, 1), (4, 5), (8, 3), (16, 0)], curve.Keys.Select(key => (key.Time, key.Value)));
    }

    [Theory]
    [InlineData(2, "0 0 0 0 0 0 0 0")]
    [InlineData(3, "0 0 1 1 2 2 0 0")]
    public void A_slide_show_needs_three_pictures_to_move(int pictures, string expected)
    {
        var slides = Enumerable.Range(0, pictures).Select(_ => new Sprite(new Texture(4, 4))).ToArray();
        var (first, second) = (AddImage(), AddImage());
        var show = SceneObject.CreateRect("Show");
        // The object is inactive while the component is added, so that its slides, images and time
        // are set before it comes to life.
        show.SetActive(false);
        var behaviour = show.AddComponent<SpriteSlideShow>();
        (behaviour.Slides, behaviour.FirstImage, behaviour.SecondImage, behaviour.SlideTime) = (slides, first, second, 1f);
        show.SetActive(true);

        // Two looks at each picture: at its start and half way through.
        var seen = new List<int>();
        for (var i = 0; i < 8; i++)
        {
            // The two images take turns, so the picture that counts is on the more opaque one. The
            // number is its place in the slides.
            seen.Add(Array.IndexOf(slides, (first.Color.A > second.Color.A ? first : second).Sprite));
            // Three frames are 0.75 seconds, so two looks cover the 1.5 seconds for which a
            // picture is expected. With three pictures the seventh look is back at the first; with
            // two, the first one stays.
            _world.Step(3);
        }

        Assert.Equal(expected, string.Join(' ', seen));
    }

    /// <summary>
    /// The fill runs between 0.5 and the value, whichever is lower first: 0.2 fills from 0.2 to
    /// 0.5, and 0.8 from 0.5 to 0.8.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 0.2f, 0.5f)]
    [InlineData(0.8f, 0.5f, 0.8f)]
    public void A_slider_fills_from_its_middle(float value, float from, float to)
    {
        var slider = SceneObject.CreateRect("Slider", _page).AddComponent<Slider>();
        slider.Handle = SceneObject.CreateRect("Handle", slider.Transform).Rect!;
        slider.Fill = SceneObject.CreateRect("Fill", slider.Transform).Rect!;
        slider.SceneObject.AddComponent<HorizontalMiddleAlignmentSlider>();

        slider.Value = value;
        _world.Step(2);

        Assert.Equal((from, to), (slider.Fill.AnchorMin.X, slider.Fill.AnchorMax.X));
    }

    [Fact]
    public void Focusing_an_item_puts_it_into_the_middle_of_the_view()
    {
        var view = SceneObject.CreateRect("View", _page).AddComponent<ScrollView>();
        ((RectTransform)view.Transform).SizeDelta = new Vector2(500);
        // Far taller than the view, which leaves room to scroll the item into the middle.
        view.Content.SetHeight(3000);
        var item = SceneObject.CreateRect("Item", view.Content).Rect!;
        item.SetAnchoredY(400);

        view.NormalizedPosition = view.CalculateFocusedScrollPosition(item);

        // Compared in world space, with a small tolerance for the way through a normalized
        // position.
        Assert.Equal(view.Transform.Position.Y, item.GetWorldCenterPosition().Y, 0.1f);
    }

    private Image AddImage() => SceneObject.CreateRect("Image", _page).AddComponent<Image>();
}
