/*
 * Sends taps, drags, wheel turns and raw window events through the input queue and counts which
 * handlers answer. Positions are given in page coordinates; raw events need Viewport.ToWindow
 * first, because the queue takes window coordinates. Test.Step lets frames pass, which matters
 * here: what has just appeared under the finger gets no press, so many tests wait 30 frames before
 * they tap again. The small components at the end record what reaches them.
 */
using System.Numerics;
using Engine.Input;
using Engine.UI;

namespace Engine.Tests.UI;

public class PointerTests : UITest
{
    /// <summary>
    /// The button spans 125 to 275 across the page, so the tap at 400 has to miss. The page
    /// positions stay the same although the window is now wide.
    /// </summary>
    [Fact]
    public void A_tap_hits_the_button_in_a_window_of_any_shape()
    {
        var clicks = 0;
        var button = Add<Button>(Page, 200, 1700, 150, 80);
        button.OnClick += () => clicks++;
        InputQueue.Current.Viewport = Viewport.For(1600, 900);

        Finger.Tap(button.SceneObject);
        Finger.Tap(new Vector2(400, 1700));

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_drag_that_begins_on_a_button_goes_to_the_scroller_around_it_and_is_no_click()
    {
        var clicks = 0;
        var scroller = Add<Scroller>(Page, 540, 960, 1000, 1000);
        var button = Add<Button>(scroller.Transform, 540, 960, 400, 200);
        button.OnClick += () => clicks++;

        Finger.Drag(new Vector2(540, 960), new Vector2(540, 1010));
        Finger.Tap(button.SceneObject);

        // Only the later tap counts as a click; the 50 units of the drag went to the scroller.
        Assert.Equal(50, scroller.Moved, 1f);
        Assert.Equal(1, clicks);
    }

    /// <summary>
    /// No MoveTo comes between press and release, so the movement is known only from the place of
    /// release. It must still count as a drag of 50 and not as a click.
    /// </summary>
    [Fact]
    public void So_does_a_flick_that_no_frame_has_seen_move()
    {
        var clicks = 0;
        var scroller = Add<Scroller>(Page, 540, 960, 1000, 1000);
        Add<Button>(scroller.Transform, 540, 960, 400, 200).OnClick += () => clicks++;

        Finger.Press(new Vector2(540, 960));
        Finger.Release(new Vector2(540, 1010));

        Assert.Equal((50, 0), (scroller.Moved, clicks));
    }

    [Fact]
    public void A_button_that_shrinks_under_the_finger_is_clicked_up_to_its_edge()
    {
        var clicks = 0;
        var button = Add<Button>(Page, 540, 960, 100, 100);
        button.PressedScale = 0.8f;
        button.OnClick += () => clicks++;
        // Pressed, the button shrinks from 490..590 to 500..580. The point 587 then lies outside
        // what is drawn but inside the full size, which is what decides the click.
        var at = InputQueue.Current.Viewport.ToWindow(new Vector2(587, 960));

        InputQueue.Current.Add(new Engine.Windowing.PointerDown(0, Engine.Windowing.PointerButton.Left, at));
        // The wait lets the button shrink before the finger is lifted.
        Test.Step(30);
        InputQueue.Current.Add(new Engine.Windowing.PointerUp(0, Engine.Windowing.PointerButton.Left, at));
        Test.Step(2);

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_quick_tap_within_one_frame_is_seen_whole()
    {
        var clicks = 0;
        Add<Button>(Page, 540, 960, 100, 100).OnClick += () => clicks++;
        var at = InputQueue.Current.Viewport.ToWindow(new Vector2(540, 960));

        // Both events are queued before a frame runs, so a check of the finger's state once per
        // frame would miss the tap.
        InputQueue.Current.Add(new Engine.Windowing.PointerDown(0, Engine.Windowing.PointerButton.Left, at));
        InputQueue.Current.Add(new Engine.Windowing.PointerUp(0, Engine.Windowing.PointerButton.Left, at));
        Test.Step(2);

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_finger_that_the_system_takes_away_taps_nothing()
    {
        var taps = 0;
        var button = Add<Button>(Page, 540, 960, 100, 100);
        button.OnClick += () => taps++;
        var gesture = new TapGestureRecognizer();
        // The button and the gesture add to the same counter. After the cancel it must be 0, and
        // one real tap then makes it 2.
        gesture.StateUpdated += _ => taps += gesture.State == GestureState.Ended ? 1 : 0;
        GestureDispatcher.Current.Add(gesture);
        var at = new Vector2(540, 960);

        Finger.Press(at);
        InputQueue.Current.Add(new Engine.Windowing.PointerCanceled(0, InputQueue.Current.Viewport.ToWindow(at)));
        Test.Step();
        Assert.Equal((0, false), (taps, button.IsPressed));

        Finger.Tap(at);
        Assert.Equal(2, taps);
    }

    [Fact]
    public void The_second_half_of_a_double_click_is_not_for_what_the_first_has_put_there()
    {
        var clicks = new List<string>();
        // Both buttons lie in the same place, and the one added later is on top. As soon as it is
        // active, it covers the first.
        var (first, second) = (Add<Button>(Page, 540, 960, 100, 100), Add<Button>(Page, 540, 960, 100, 100));
        second.SceneObject.SetActive(false);
        first.OnClick += () =>
        {
            clicks.Add("Follow");
            second.SceneObject.SetActive(true);
        };
        second.OnClick += () => clicks.Add("Unfollow");

        Finger.Tap(first.SceneObject);
        Finger.Tap(first.SceneObject);
        // The second tap reaches neither button: the new one is too fresh, and the old one is
        // covered.
        Assert.Equal(["Follow"], clicks);

        Test.Step(30);
        Finger.Tap(second.SceneObject);
        Assert.Equal(["Follow", "Unfollow"], clicks);
    }

    /// <summary>
    /// Here the new object answers the press and not the click, so the press itself must be held
    /// back.
    /// </summary>
    [Fact]
    public void Neither_is_it_for_what_answers_the_press_itself()
    {
        var next = Add<Button>(Page, 540, 960, 100, 100);
        var record = Add<Image>(Page, 540, 960, 100, 100).SceneObject.AddComponent<PressCounter>();
        record.SceneObject.SetActive(false);
        next.OnClick += () => record.SceneObject.SetActive(true);

        Finger.Tap(next.SceneObject);
        Finger.Tap(next.SceneObject);
        Assert.Equal(0, record.Presses);

        Test.Step(30);
        Finger.Tap(record.SceneObject);
        // Two quick taps both count once the object has been there for a while. What holds a press
        // back is the change under the finger, not the speed of the taps.
        Finger.Tap(record.SceneObject);
        Assert.Equal(2, record.Presses);
    }

    [Fact]
    public void A_press_is_not_for_what_has_only_just_come_under_the_finger()
    {
        var clicks = new List<string>();
        var next = Add<Button>(Page, 540, 960, 100, 100);
        var page = Add<Button>(Page, 540, 960, 100, 100);
        page.SceneObject.SetActive(false);
        next.OnClick += () => clicks.Add("Done");
        page.OnClick += () => clicks.Add("Publish");

        Finger.Tap(next.SceneObject);
        // After 120 frames this is no double click any more. The tap below is dropped only because
        // the page appeared one frame before it.
        Test.Step(120);
        page.SceneObject.SetActive(true);
        Test.Step();
        Finger.Tap(next.SceneObject);
        Assert.Equal(["Done"], clicks);

        Test.Step(30);
        Finger.Tap(page.SceneObject);
        Assert.Equal(["Done", "Publish"], clicks);
    }

    /// <summary>
    /// Three states are tried in turn. Not interactable but blocking, the tap is lost; not
    /// blocking, it goes to the button below; with both on, the upper button gets it.
    /// </summary>
    [Fact]
    public void A_group_that_is_not_interactable_still_blocks_what_lies_below()
    {
        var clicks = new List<string>();
        Add<Button>(Page, 540, 960, 100, 100).OnClick += () => clicks.Add("below");
        var button = Add<Button>(Page, 540, 960, 100, 100);
        button.OnClick += () => clicks.Add("above");
        var group = button.SceneObject.AddComponent<CanvasGroup>();

        group.Interactable = false;
        Finger.Tap(button.SceneObject);
        group.BlocksTouches = false;
        // A different button is about to be under the finger, and a tap without this wait could be
        // dropped as too early.
        Test.Step(30);
        Finger.Tap(button.SceneObject);
        (group.Interactable, group.BlocksTouches) = (true, true);
        Test.Step(30);
        Finger.Tap(button.SceneObject);

        Assert.Equal(["below", "above"], clicks);
    }

    [Fact]
    public void A_button_that_is_switched_off_and_on_at_once_does_not_fade()
    {
        var button = Add<Button>(Page, 540, 960, 100, 100);
        Test.Step(2);

        // Both changes fall between two frames, so the button ends in the state it began in and
        // its tint must be the normal colour.
        button.Interactable = false;
        button.Interactable = true;
        Test.Step(30);

        Assert.Equal(button.NormalColor, button.GetComponent<Image>()!.Tint);
    }

    [Fact]
    public void A_handler_that_throws_takes_nothing_else_down()
    {
        var clicks = 0;
        var button = Add<Button>(Page, 540, 960, 100, 100);
        button.OnClick += () => throw new InvalidOperationException("broken view");
        button.OnClick += () => clicks++;

        Finger.Tap(button.SceneObject);
        Finger.Tap(button.SceneObject);

        Assert.Equal(2, clicks);
        // The error is reported once for each tap, and the handler after the broken one still runs
        // both times.
        Assert.Equal(2, Test.Errors.Count(error => error.Contains("broken view")));
    }

    /// <summary>Each number is what came in one frame.</summary>
    [Theory]
    [InlineData(new float[] { -1, -1, 0, 1, -3 }, new float[] { -1, -1, 1, -3 })]           // a mouse
    [InlineData(new[] { -0.1f, -0.2f, -0.4f, -1.7f, -1, -0.3f, 0.05f }, new float[] { -1 })]  // a swipe
    [InlineData(new[] { -1, -1.2f, -0.7f }, new float[] { -1 })]                              // that begins with a whole step by chance
    [InlineData(new[] { -0.9f, -0.9f, 0, 0, 0, 0, 0, -0.9f, 0, 0, 0, 0, 0, 0.9f }, new float[] { -1, -1, 1 })]
    [InlineData(new[] { -0.1f, 0.1f, -0.1f }, new float[0])]
    public void Each_step_of_a_mouse_wheel_counts_and_each_gesture_on_a_touchpad(float[] turned, float[] expected)
    {
        // Whole steps pass through as they are, even -3. Fractions are gathered into one notch for
        // each gesture, so -0.9 twice gives a single -1. Five idle frames end a gesture and the
        // next -0.9 counts anew, while -0.1, 0.1, -0.1 never adds up to a notch.
        var counter = Add<NotchCounter>(Page, 540, 960, 1000, 1000);
        counter.SceneObject.AddComponent<TouchArea>();

        foreach (var steps in turned)
        {
            // Zero stands for a frame without any wheel event, which is how a pause between
            // gestures is made.
            if (steps == 0) Test.Step();
            else Finger.Scroll(new Vector2(540, 960), steps);
        }

        Assert.Equal(expected, counter.Notches);
    }

    private sealed class NotchCounter : Component, IWheelHandler
    {
        public List<float> Notches { get; } = [];

        public void OnWheel(PointerData pointer)
        {
            // Frames without a notch are left out, so the list holds just the notches in order.
            if (pointer.WheelNotches != Vector2.Zero) Notches.Add(pointer.WheelNotches.Y);
        }
    }

    private sealed class PressCounter : Component, IPointerDownHandler
    {
        public int Presses { get; private set; }

        public void OnPointerDown(PointerData pointer) => Presses++;
    }

    private sealed class Scroller : Component, IBeginDragHandler, IDragHandler
    {
        public float Moved { get; private set; }

        public void OnBeginDrag(PointerData pointer) { }

        /// <summary>
        /// Measured from the press and not summed up from single moves, so the stretch before the
        /// drag was recognised is included.
        /// </summary>
        public void OnDrag(PointerData pointer) => Moved = pointer.Position.Y - pointer.PressPosition.Y;
    }
}
