/*
 * Moves scroll views with a simulated finger and wheel and checks where their content comes to
 * lie. AddView builds a view around MIDDLE, where the gestures begin; the tests then press, move
 * and release, or step frames so that glides, springs and layout can run. Position.Y grows as the
 * finger moves up, and NormalizedPosition.Y is 0 at the end of the content.
 */
using System.Numerics;
using Engine.UI;

namespace Engine.Tests.UI.Scrolling;

public class ScrollViewTests : UITest
{
    /// <summary>
    /// Also the centre of the views that AddView makes, so of two nested views both lie under the
    /// finger here.
    /// </summary>
    private static readonly Vector2 MIDDLE = new(540, 960);

    [Fact]
    public void The_content_follows_the_finger_and_a_button_under_it_is_not_clicked()
    {
        var view = AddView(Page, 3000);
        var clicks = 0;
        Add<Button>(view.Content, 540, 960, 400, 200).OnClick += () => clicks++;

        Finger.Press(MIDDLE);
        // The first 30 pixels only turn the press into a drag. The content follows from there, so
        // a finger at 230 has moved it by 230 - 30 = 200.
        Finger.MoveTo(MIDDLE + new Vector2(0, 30));
        Finger.MoveTo(MIDDLE + new Vector2(0, 230));
        Assert.Equal(200, view.Position.Y, 0.01f);
        Finger.Release(MIDDLE + new Vector2(0, 230));

        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_flick_glides_on_and_a_touch_stops_it_without_a_click()
    {
        var view = AddView(Page, 50_000);
        var clicks = 0;
        // So long that the button is still under the finger after the content has glided on.
        var button = Add<Button>(view.Content, 540, 960, 400, 20_000);
        button.OnClick += () => clicks++;

        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 400));
        var released = view.Position.Y;
        Test.Step(10);
        Assert.True(view.Position.Y > released + 200, $"{released} to {view.Position.Y}");

        Finger.Press(MIDDLE);
        var caught = view.Position.Y;
        // The touch is used up by stopping the glide, so the button gets neither press nor click;
        // the tap on resting content further down does count.
        Assert.False(button.IsPressed);
        Test.Step(5);
        Finger.Release(MIDDLE);
        Test.Step(5);
        Assert.Equal(caught, view.Position.Y);
        Assert.Equal(0, clicks);

        Finger.Tap(MIDDLE);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_finger_that_rested_lets_the_content_lie()
    {
        var view = AddView(Page, 5000);

        Finger.Press(MIDDLE);
        Finger.MoveTo(MIDDLE + new Vector2(0, 300));
        Finger.MoveTo(MIDDLE + new Vector2(0, 500));
        // Six frames without movement let the finger's speed die away, so the release starts no
        // glide.
        Test.Step(6);
        Finger.Release(MIDDLE + new Vector2(0, 500));
        var released = view.Position.Y;
        Test.Step(20);

        Assert.Equal(released, view.Position.Y);
    }

    [Theory]
    [InlineData(3000)]
    [InlineData(300)]
    public void Pulled_past_its_end_the_content_follows_less_and_springs_back(float length)
    {
        var view = AddView(Page, length);
        // Zero is the end. From there the finger drags on by 430 - 30 = 400 pixels, of which the
        // content may follow 100 to 300. A length of 300 is less than the view's 1000, and the
        // same must hold there.
        view.NormalizedPosition = Vector2.Zero;

        Finger.Press(MIDDLE);
        Finger.MoveTo(MIDDLE + new Vector2(0, 30));
        Finger.MoveTo(MIDDLE + new Vector2(0, 430));
        var pulled = view.Position.Y - view.Range.Y;
        Assert.InRange(pulled, 100, 300);
        Assert.True(view.NormalizedPosition.Y < 0);

        Finger.Release(MIDDLE + new Vector2(0, 430));
        Test.Step(60);
        Assert.Equal(view.Range.Y, view.Position.Y);
    }

    [Fact]
    public void A_drag_across_a_sideways_list_moves_the_page_around_it()
    {
        var page = AddView(Page, 5000);
        var strip = AddView(page.Content, 5000, isHorizontal: true);

        Finger.Drag(MIDDLE, MIDDLE + new Vector2(20, 300));
        Assert.Equal(0, strip.Position.X);
        Assert.True(page.Position.Y > 100);

        // The first drag leaves the page gliding, which would carry it away from zero again.
        page.Stop();
        page.Position = Vector2.Zero;
        Finger.Drag(MIDDLE, MIDDLE + new Vector2(-300, 20));
        Assert.True(strip.Position.X > 100);
        Assert.Equal(Vector2.Zero, page.Position);
    }

    [Fact]
    public void Pulling_down_a_list_at_its_start_pulls_the_sheet_that_holds_it()
    {
        var sheet = Add<Sheet>(Page, 540, 960, 1080, 1920);
        // The panel is anchored to the sheet's lower edge and has its pivot there, so an
        // AnchoredPosition.Y of -300 means 300 pixels further down.
        sheet.Panel = SceneObject.CreateRect("panel", sheet.Transform).Rect!;
        (sheet.Panel.AnchorMin, sheet.Panel.AnchorMax, sheet.Panel.Pivot) = (Vector2.Zero, new Vector2(1, 0), new Vector2(0.5f, 0));
        sheet.Panel.SizeDelta = new Vector2(0, 1800);
        var list = AddView(sheet.Panel, 5000);

        list.Position = new Vector2(0, 1000);
        // Away from its start the list takes the pull itself: 1000 - (300 - 30) = 730. At its
        // start the panel takes it, by the whole 300.
        Pull();
        Assert.Equal((730, 0), (list.Position.Y, sheet.Panel.AnchoredPosition.Y));

        Finger.Release(MIDDLE);
        list.Stop();
        list.Position = Vector2.Zero;
        Pull();
        Assert.Equal(0, list.Position.Y);
        Assert.Equal(-300, sheet.Panel.AnchoredPosition.Y, 0.1f);

        // Leaves the finger down, so that positions are compared in the middle of the drag;
        // release it before the next pull.
        void Pull()
        {
            Finger.Press(MIDDLE);
            Finger.MoveTo(MIDDLE - new Vector2(0, 30));
            Finger.MoveTo(MIDDLE - new Vector2(0, 300));
        }
    }

    [Fact]
    public void The_wheel_over_a_sideways_list_scrolls_the_page()
    {
        var page = AddView(Page, 5000);
        var strip = AddView(page.Content, 5000, isHorizontal: true);

        Finger.Scroll(MIDDLE, -2);
        Test.Step(60);

        Assert.Equal(360, page.Position.Y);
        Assert.Equal(0, strip.Position.X);
    }

    /// <summary>Both turn by two steps: a wheel that sends eighths, and fingers that slide by 20 pixels.</summary>
    [Theory]
    [InlineData(-0.125f, 16, 360)]
    [InlineData(-0.1171875f, 17, 90)]
    public void Content_follows_the_fingers_on_a_touchpad_and_hurries_before_a_wheel(float part, int count, float expected)
    {
        var view = AddView(Page, 5000);

        // Sixteen eighths are two wheel steps of 180 pixels each. The touchpad's 17 parts make
        // 1.992 steps but only 90 pixels, a quarter of the wheel's way.
        for (var i = 0; i < count; i++) Finger.Scroll(MIDDLE, part);
        Test.Step(60);

        Assert.Equal(expected, view.Position.Y, 1f);
    }

    [Fact]
    public void Positions_set_by_code_are_bounded_and_reported()
    {
        var view = AddView(Page, 3000);
        var reported = new List<float>();
        view.OnScrolled += position => reported.Add(position.Y);

        view.NormalizedPosition = new Vector2(0, 0.25f);
        // Cut to 0. Each setting is reported once, and the frames after it add no report.
        view.NormalizedPosition = new Vector2(0, -1.5f);
        Test.Step(3);

        Assert.Equal([0.25f, 0f], reported);
    }

    /// <summary>Within a quarter of a second the short list is beyond its end, and on its way back.</summary>
    [Theory]
    [InlineData(10_000)]
    [InlineData(500)]
    public void A_glide_takes_the_same_way_at_any_frame_rate(float end)
    {
        // Unbraked, a speed of 4000 makes 1000 pixels in this time: far from an end at 10,000,
        // past one at 500.
        Assert.Equal(Glide(steps: 1), Glide(steps: 60), 1f);

        float Glide(int steps)
        {
            var glide = new Glide { Speed = 4000 };
            var position = 0f;
            for (var i = 0; i < steps; i++) position = glide.Step(position, 0, end, true, 0.25f / steps);
            return position;
        }
    }

    [Fact]
    public void A_column_inside_is_as_long_as_its_children()
    {
        var frame = Add<Image>(Page, 540, 960, 1000, 1000);
        var column = SceneObject.CreateRect("column", frame.Transform).AddComponent<ColumnLayout>();
        for (var i = 0; i < 5; i++) SceneObject.CreateRect("row", column.Transform).Rect!.SizeDelta = new Vector2(100, 300);
        // Added after the column, so that the view takes this child as its content. Five rows of
        // 300 make 1500, which is 500 more than the frame shows.
        var view = frame.SceneObject.AddComponent<ScrollView>();
        Test.Step();

        Assert.Equal(column.Rect, view.Content);
        Assert.Equal(new Vector2(0, 500), view.Range);
        Assert.Equal(new Vector2(1000, 1500), column.Rect.Size);
    }

    private static ScrollView AddView(Transform parent, float length, bool isHorizontal = false)
    {
        // A sideways view is half as high, which leaves the page free above and below it.
        var view = Add<ScrollView>(parent, 540, 960, 1000, isHorizontal ? 500 : 1000);
        (view.Horizontal, view.Vertical) = (isHorizontal, !isHorizontal);
        if (isHorizontal) view.Content.SetWidth(length);
        else view.Content.SetHeight(length);
        return view;
    }
}
