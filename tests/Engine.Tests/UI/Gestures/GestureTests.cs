/*
 * Plays touches, wheel turns and keys to gesture recognizers and compares the states they go
 * through. Listen hands a recognizer to the dispatcher and logs its state at each update into
 * _states, which is shared by all recognizers of a test. Where several listen at once, the list
 * therefore mixes their states in the order of arrival. The inherited Finger is the first touch,
 * and _second adds another for gestures that need two.
 */
using System.Numerics;
using Engine.Input;
using Engine.UI;

namespace Engine.Tests.UI.Gestures;

public class GestureTests : UITest
{
    private static readonly Vector2 MIDDLE = new(540, 960);

    private readonly List<GestureState> _states = [];
    private readonly Finger _second;

    /// <summary>
    /// Needs the world that the base constructor has made, so it can't be set where the field is
    /// declared.
    /// </summary>
    public GestureTests() => _second = new Finger(Test.World, 1);

    [Fact]
    public void A_pan_begins_after_a_little_way_and_tells_each_movement()
    {
        var pan = Listen(new PanGestureRecognizer());
        var moved = Vector2.Zero;
        // Adds up movement during Executing only, so the way that was needed to begin the pan
        // stays out.
        pan.StateUpdated += _ => moved += pan.State == GestureState.Executing ? pan.Delta : Vector2.Zero;

        Finger.Press(MIDDLE);
        Finger.MoveTo(MIDDLE + new Vector2(0, 10));
        Assert.Empty(_states);
        // Ten units were too few; at 40 the pan begins. The next move to 90 is the first that is
        // told, with a Delta of 50.
        Finger.MoveTo(MIDDLE + new Vector2(0, 40));
        Finger.MoveTo(MIDDLE + new Vector2(0, 90));
        Finger.Release(MIDDLE + new Vector2(0, 90));

        Assert.Equal([GestureState.Began, GestureState.Executing, GestureState.Ended], _states);
        Assert.Equal(new Vector2(0, 50), moved);
    }

    [Fact]
    public void Parting_fingers_scale_and_turning_ones_rotate()
    {
        var scale = Listen(new ScaleGestureRecognizer());
        var rotate = Listen(new RotateGestureRecognizer());
        // Without this, the gesture that begins first would keep the other from running.
        scale.AllowTogetherWithAll();
        var (factor, degrees) = (1f, 0f);
        scale.StateUpdated += _ => factor *= scale.ScaleMultiplier;
        rotate.StateUpdated += _ => degrees += rotate.RotationDelta;

        Finger.Press(MIDDLE);
        _second.Press(MIDDLE + new Vector2(200, 0));
        // This move only begins the scaling, which then counts from 250: parting to 500 gives a
        // factor of 2, not 2.5.
        _second.MoveTo(MIDDLE + new Vector2(250, 0));
        _second.MoveTo(MIDDLE + new Vector2(500, 0));
        Assert.Equal((2f, 0f), (factor, degrees));

        // The distance stays at about 500 while the finger turns by some 11.5 degrees, which
        // begins the rotation. Only the rest of the way to 90 degrees is counted, about 78.5.
        _second.MoveTo(MIDDLE + new Vector2(490, 100));
        _second.MoveTo(MIDDLE + new Vector2(0, 500));
        Assert.Equal(90 - MathF.Atan2(100, 490) * 180 / MathF.PI, degrees, 0.1f);
    }

    /// <summary>
    /// A stroke of 300 by 250 is too slanted to have a direction, and one of 20 is too short.
    /// Either one fails, and neither reports a beginning first.
    /// </summary>
    [Theory]
    [InlineData(0, 300, SwipeDirection.Up)]
    [InlineData(-300, 20, SwipeDirection.Left)]
    [InlineData(300, 250, null)]
    [InlineData(0, 20, null)]
    public void A_swipe_is_a_quick_stroke_in_one_direction(float x, float y, SwipeDirection? expected)
    {
        var swipe = Listen(new SwipeGestureRecognizer());
        var way = Vector2.Zero;
        swipe.StateUpdated += _ => way = swipe.Delta;

        Finger.Drag(MIDDLE, MIDDLE + new Vector2(x, y));

        Assert.Equal([expected is null ? GestureState.Failed : GestureState.Ended], _states);
        if (expected is null) return;
        Assert.Equal(expected, swipe.EndDirection);
        Assert.Equal(new Vector2(x, y), way);
    }

    [Fact]
    public void A_swipe_for_two_fingers_does_not_see_one()
    {
        Listen(new SwipeGestureRecognizer { MinimumTouches = 2 });
        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 300));
        Assert.DoesNotContain(GestureState.Ended, _states);

        Finger.Press(SDL.SDL_Keycode.SDLK_LSHIFT, SDL.SDL_Keymod.SDL_KMOD_SHIFT);
        // Leaves Shift held down. One dragging finger then counts as two touches, so such gestures
        // can be made with a mouse.
        InputQueue.Current.Add(new Engine.Windowing.KeyDown(SDL.SDL_Keycode.SDLK_LSHIFT, SDL.SDL_Keymod.SDL_KMOD_SHIFT, false));
        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 300));
        Assert.Contains(GestureState.Ended, _states);
    }

    [Fact]
    public void A_tap_counts_also_while_the_program_is_slow()
    {
        Listen(new TapGestureRecognizer());
        // With two seconds to a frame, a limit on a tap's length measured by frames would reject
        // every tap.
        Test.World.Clock.Source = new FixedTimeSource(secondsPerFrame: 2);

        Finger.Tap(MIDDLE);

        Assert.Contains(GestureState.Ended, _states);
    }

    [Fact]
    public void Touches_on_denying_elements_reach_only_gestures_of_a_view_there()
    {
        var card = Add<Image>(Page, 540, 960, 400, 400);
        var everywhere = Listen(new TapGestureRecognizer());
        // Images now keep touches from gestures, except from those whose view they belong to.
        GestureDispatcher.Current.DenyingComponents.Add(typeof(Image));

        Finger.Tap(MIDDLE);
        Assert.Empty(_states);

        everywhere.View = card.Rect;
        Finger.Tap(MIDDLE);
        // Outside the card, which begins at x = 340, so the gesture bound to it must not count
        // this tap.
        Finger.Tap(new Vector2(20, 20));
        Assert.Equal([GestureState.Ended], _states);

        everywhere.View = null;
        // An object that lets touches through overrules the denial by its type, even for a gesture
        // without a view.
        GestureDispatcher.Current.PassThroughObjects.Add(card.SceneObject);
        Finger.Tap(MIDDLE);
        Assert.Equal(2, _states.Count);
    }

    [Fact]
    public void Only_gestures_that_allow_it_run_together()
    {
        Listen(new PanGestureRecognizer());
        var second = Listen(new PanGestureRecognizer());
        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 300));
        Assert.Single(_states, state => state == GestureState.Began);

        _states.Clear();
        // It is enough that one of the two allows it; the first pan still has no such permission.
        second.AllowTogetherWithAll();
        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 300));
        Assert.Equal(2, _states.Count(state => state == GestureState.Began));
    }

    [Fact]
    public void A_reset_gesture_forgets_its_finger()
    {
        var pan = Listen(new PanGestureRecognizer());
        // Listen has subscribed before this handler, so Began is logged before the reset. The rest
        // of the same drag must then bring no further state.
        pan.StateUpdated += _ => pan.Reset();

        Finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 300));

        Assert.Equal([GestureState.Began], _states);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void The_wheel_is_a_pinch_that_presses_nothing(int steps)
    {
        var clicks = 0;
        Add<Button>(Page, 540, 960, 1000, 1800).OnClick += () => clicks++;
        var scale = Listen(new ScaleGestureRecognizer());
        var factor = 1f;
        scale.StateUpdated += _ => factor *= scale.ScaleMultiplier;

        Finger.Scroll(MIDDLE, steps);
        // The wheel has no release, so the pinch must end by itself within these frames.
        Test.Step(20);

        // Comparing two truths covers both directions: a step up must enlarge and must not shrink,
        // and the reverse.
        Assert.Equal(steps > 0, factor > 1.03f);
        Assert.Equal(steps < 0, factor < 0.97f);
        Assert.Equal(GestureState.Ended, _states[^1]);
        Assert.Equal(0, clicks);
        // The touches that stand for the wheel must be gone again, and the button below must not
        // have seen them as a click.
        Assert.Empty(InputQueue.Current.Touches);
    }

    [Fact]
    public void A_swipe_on_a_touchpad_pinches_gently()
    {
        var scale = Listen(new ScaleGestureRecognizer());
        var factor = 1f;
        scale.StateUpdated += _ => factor *= scale.ScaleMultiplier;

        // Thirty small movements make 6.3 steps together. If each counted as a full step of more
        // than 1.03, the factor would pass 2.4.
        for (var i = 0; i < 30; i++) Finger.Scroll(MIDDLE, 0.21f);
        Test.Step(20);

        Assert.InRange(factor, 1.1f, 1.5f);
    }

    /// <summary>
    /// Subscribes the log first, so it notes a state before handlers that the test adds later can
    /// change it.
    /// </summary>
    private T Listen<T>(T recognizer) where T : GestureRecognizer
    {
        GestureDispatcher.Current.Add(recognizer);
        recognizer.StateUpdated += _ => _states.Add(recognizer.State);
        return recognizer;
    }
}
