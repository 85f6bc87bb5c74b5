/*
 * Drives toggles, buttons, sheets, sliders and the developers' tools through simulated taps and
 * keys, and checks the events that come out. Elements are added to Page with their centre and
 * size, on a screen 1080 by 1920 whose y grows upwards. What is added later covers what was added
 * before, which several tests use to hide one element behind another. Handlers mostly write to a
 * local list or counter, so that a doubled or missing event shows in the final comparison.
 */
using System.Numerics;
using Engine.Input;
using Engine.UI;
using Engine.Windowing;
using static SDL.SDL_Keycode;

namespace Engine.Tests.UI;

public class ControlTests : UITest
{
    [Fact]
    public void Turning_one_toggle_on_turns_the_other_off_first_also_while_hidden()
    {
        var log = new List<string>();
        var group = Page.SceneObject.AddComponent<ToggleGroup>();
        var (a, b) = (AddToggle("A"), AddToggle("B"));
        a.IsOn = true;
        Page.SceneObject.SetActive(false);
        log.Clear();

        // The other toggle goes off before this one reports, so a listener doesn't see two on at
        // once. Setting the same value again tells nothing.
        b.IsOn = true;
        b.IsOn = true;
        // The silent setter adds nothing to the log, yet the group must still take A as its active
        // toggle.
        a.SetIsOnWithoutNotify(true);

        Assert.Equal(["A off", "B on"], log);
        Assert.Equal(a, group.ActiveToggle);

        Toggle AddToggle(string name)
        {
            var toggle = Add<Toggle>(Page, 540, 960, 100, 100);
            toggle.Group = group;
            toggle.OnValueChanged += isOn => log.Add($"{name} {(isOn ? "on" : "off")}");
            return toggle;
        }
    }

    [Fact]
    public void A_toggle_that_was_set_while_hidden_shows_it_when_it_comes_back()
    {
        var toggle = Add<Toggle>(Page, 540, 960, 100, 100);
        var mark = Add<Image>(Page, 540, 960, 100, 100).SceneObject.AddComponent<CanvasGroup>();
        toggle.ShownWhenOn = mark;
        // Switching the object off and on makes the toggle apply its state to the mark, which was
        // only now assigned.
        toggle.SceneObject.SetActive(false);
        toggle.SceneObject.SetActive(true);
        Assert.Equal(0, mark.Alpha);

        toggle.SceneObject.SetActive(false);
        toggle.IsOn = true;
        toggle.SceneObject.SetActive(true);

        // No frame is stepped in between: the mark must be right as soon as the toggle is back,
        // without fading in.
        Assert.Equal(1, mark.Alpha);
    }

    [Fact]
    public void The_last_toggle_of_a_group_stays_on_when_it_is_tapped()
    {
        var toggle = Add<Toggle>(Page, 540, 960, 100, 100);
        toggle.Group = Page.SceneObject.AddComponent<ToggleGroup>();

        Finger.Tap(toggle.SceneObject);
        // This tap would turn the toggle off, but the group keeps its last one on until AllowNone
        // is set.
        Finger.Tap(toggle.SceneObject);
        Assert.True(toggle.IsOn);

        toggle.Group.AllowNone = true;
        Finger.Tap(toggle.SceneObject);
        Assert.False(toggle.IsOn);
    }

    [Fact]
    public void A_tap_counts_once_while_its_work_is_under_way_whatever_switches_the_button_on()
    {
        // Holds one entry for each time the work began. The test ends the tasks by hand, so it
        // decides how long the button stays busy.
        var work = new List<TaskCompletionSource>();
        var button = Add<Button>(Page, 540, 960, 100, 100);
        button.OnClick += () => button.Run(() =>
        {
            work.Add(new TaskCompletionSource());
            return work[^1].Task;
        });

        Finger.Tap(button.SceneObject);
        (button.Interactable, button.Interactable) = (false, true);
        // Interactable went off and on again while the first task was open. That must not free the
        // button, so the work isn't begun twice.
        Finger.Tap(button.SceneObject);
        Assert.Single(work);

        // It shows something else when it comes back; the end of the former work doesn't free the next.
        button.SceneObject.SetActive(false);
        button.SceneObject.SetActive(true);
        Finger.Tap(button.SceneObject);
        // Ends the first task while the second is running. If any ending task freed the button,
        // the next tap would begin a third.
        work[0].SetResult();
        Test.Step();
        Finger.Tap(button.SceneObject);
        Assert.Equal(2, work.Count);

        // A task that fails must free the button just as one that succeeds, or it would stay dead
        // after an error.
        work[1].SetException(new IOException("no line"));
        Test.StepUntil(() => button.CanInteract);
        Finger.Tap(button.SceneObject);
        Assert.Equal(3, work.Count);
    }

    /// <summary>
    /// A closing sheet is still on the screen for a while, so a quick second tap would hit the row
    /// again. Opening the sheet must make the row count once more, for taps as well as for keys.
    /// </summary>
    [Fact]
    public void A_row_that_closes_its_sheet_counts_one_tap_until_the_sheet_is_open_again()
    {
        var taps = 0;
        var sheet = Add<Sheet>(Page, 540, 960, 1080, 1920);
        sheet.Panel = (RectTransform)sheet.Transform;
        Add<Button>(sheet.Transform, 540, 960, 1000, 1800).OnClick += () =>
        {
            taps++;
            sheet.Close();
        };

        TapTwice();
        Assert.Equal(1, taps);

        sheet.Open();
        // Gives the sheet time to finish coming in before it is tapped.
        Test.Step(30);
        TapTwice();
        Assert.Equal(2, taps);

        sheet.Open();
        Test.Step(30);
        foreach (var key in new[] { SDLK_TAB, SDLK_SPACE, SDLK_SPACE }) Finger.Press(key);
        Assert.Equal(3, taps);

        void TapTwice()
        {
            Finger.Tap(new Vector2(540, 960));
            Finger.Tap(new Vector2(540, 960));
        }
    }

    [Fact]
    public void A_sheet_that_was_leaving_when_its_page_went_does_not_come_back_with_it()
    {
        var sheet = Add<Sheet>(Page, 540, 960, 1080, 1920);
        sheet.Panel = (RectTransform)sheet.Transform;
        sheet.Close();
        // Two frames leave the sheet on its way out when the page is hidden under it.
        Test.Step(2);

        Page.SceneObject.SetActive(false);
        Page.SceneObject.SetActive(true);
        Assert.False(sheet.IsOpen);

        // The opposite case: a sheet that was opened must survive the same hiding, so the page's
        // return may not simply close it.
        sheet.Open();
        Page.SceneObject.SetActive(false);
        Page.SceneObject.SetActive(true);
        Assert.True(sheet.IsOpen);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_keeps_to_whole_numbers_in_its_range()
    {
        var values = new List<float>();
        // The slider reaches from x = 40 to 1040. On a range up to 10, the finger's start at 240
        // is 2 and its end at 540 is 5.
        var slider = Add<Slider>(Page, 540, 960, 1000, 60);
        (slider.MaxValue, slider.WholeNumbers) = (10, true);
        slider.OnValueChanged += values.Add;

        // The finger also leaves the slider upwards, which must change nothing. The whole numbers
        // on the way are each told once, and 99 is held to 10.
        Finger.Drag(new Vector2(240, 960), new Vector2(540, 1500));
        slider.Value = 99;

        Assert.Equal([2, 3, 4, 5, 10], values);
        Assert.Equal(1, slider.NormalizedValue);
    }

    /// <summary>
    /// Reading order is from top to bottom and then from left to right, whatever the order of
    /// adding: left, right, slider, and round to left again. The covered button is passed over
    /// because the image added after it lies on top.
    /// </summary>
    [Fact]
    public void The_keyboard_reaches_every_element_in_reading_order()
    {
        var clicks = new List<string>();
        var slider = Add<Slider>(Page, 540, 600, 900, 60);
        Add<Button>(Page, 800, 1500, 200, 100).OnClick += () => clicks.Add("right");
        Add<Button>(Page, 300, 1500, 200, 100).OnClick += () => clicks.Add("left");
        var covered = Add<Button>(Page, 540, 1000, 200, 100);
        covered.OnClick += () => clicks.Add("covered");
        Add<Image>(Page, 540, 1000, 300, 300);

        foreach (var key in new[] { SDLK_TAB, SDLK_RETURN, SDLK_TAB, SDLK_SPACE, SDLK_TAB, SDLK_RIGHT, SDLK_RIGHT, SDLK_LEFT, SDLK_TAB, SDLK_RETURN }) Finger.Press(key);

        Assert.Equal(["left", "right", "left"], clicks);
        // Two steps right and one left leave one step of 0.05.
        Assert.Equal(0.05f, slider.Value, 0.001f);
    }

    [Fact]
    public void Neither_keys_nor_the_mouse_reach_what_lies_beside_the_screen()
    {
        var clicks = new List<string>();
        Add<Button>(Page, 540, 2400, 200, 100).OnClick += () => clicks.Add("above");
        Add<Button>(Page, 540, 960, 200, 100).OnClick += () => clicks.Add("in sight");

        // The second Tab comes back to the same button, as the one above the screen's edge at 1920
        // is no stop.
        foreach (var key in new[] { SDLK_TAB, SDLK_SPACE, SDLK_TAB, SDLK_SPACE }) Finger.Press(key);
        Finger.Tap(new Vector2(540, 2400));

        Assert.Equal(["in sight", "in sight"], clicks);
    }

    /// <summary>
    /// Tall buttons alternate with short ones that climb in steps. A tall one shares its height
    /// with all the short ones, which don't overlap each other, so "in the same row" can't be
    /// carried from one pair to the next. Forty rounds must still reach all forty, in whatever
    /// order.
    /// </summary>
    [Fact]
    public void The_keyboard_finds_its_way_among_elements_of_very_different_heights()
    {
        var clicks = new List<int>();
        for (var i = 0; i < 40; i++)
        {
            // The loop variable is shared by all closures, so each handler needs its own copy.
            var number = i;
            var height = i % 2 == 0 ? 1800 : 20;
            Add<Button>(Page, 13 + 27 * i, 960 + (i % 2 == 0 ? i : 40 * i - 800), 25, height).OnClick += () => clicks.Add(number);
        }

        for (var i = 0; i < 40; i++)
        {
            Finger.Press(SDLK_TAB);
            Finger.Press(SDLK_SPACE);
        }

        Assert.Equal(Enumerable.Range(0, 40), clicks.Order());
    }

    [Fact]
    public void A_key_that_is_held_presses_once()
    {
        var clicks = 0;
        Add<Button>(Page, 540, 600, 200, 100).OnClick += () => clicks++;

        Finger.Press(SDLK_TAB);
        Finger.Press(SDLK_SPACE);
        // The system repeats a key that is held. Such a repeat must not click the focused button
        // again.
        InputQueue.Current.Add(new KeyDown(SDLK_SPACE, SDL.SDL_Keymod.SDL_KMOD_NONE, IsRepeat: true));
        Test.Step();

        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Keys_press_nothing_below_the_popup_that_they_have_opened()
    {
        var clicks = new List<string>();
        Add<Button>(Page, 540, 600, 200, 100).OnClick += () =>
        {
            clicks.Add("open");
            // The image covers the focused button, so the second Space must do nothing. The
            // popup's own button is added after the image and can be reached with Tab.
            Add<Image>(Page, 540, 600, 900, 900);
            Add<Button>(Page, 540, 800, 200, 100).OnClick += () => clicks.Add("popup");
        };

        foreach (var key in new[] { SDLK_TAB, SDLK_SPACE, SDLK_SPACE, SDLK_TAB, SDLK_SPACE }) Finger.Press(key);

        Assert.Equal(["open", "popup"], clicks);
    }

    [Fact]
    public void Developers_tools_ask_for_their_elements_in_every_frame()
    {
        var (clicks, text) = (0, "a");
        void Show()
        {
            if (DeveloperGui.Current.Button(new Rect(10, 10, 200, 60), "More")) clicks++;
            text = DeveloperGui.Current.TextField(new Rect(10, 100, 200, 60), text);
        }

        Test.World.Frame.Add(FramePhase.LateUpdate, Show);
        // The elements exist only through the calls in Show, so one frame must run before there is
        // anything to tap.
        Test.Step();
        // These rectangles count y from the top, touches from the bottom: the button spans 10 to
        // 70, so its middle is 40 below the upper edge.
        Finger.Tap(new Vector2(100, Screen.HEIGHT - 40));
        Finger.Tap(new Vector2(100, Screen.HEIGHT - 130));
        Finger.Type("bc");
        Finger.Press(SDLK_BACKSPACE);

        Assert.Equal((1, "ab"), (clicks, text));
    }
}
