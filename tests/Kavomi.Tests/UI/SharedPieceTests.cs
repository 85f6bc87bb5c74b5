/*
 * Drives the gallery's tabs, sheet, dropdown, slider and busy button with a simulated finger and
 * keyboard. Each test gets a fresh world and gallery, brings up the page it needs with ShowPage,
 * acts, and steps frames until movements have ended before it looks at the result. Positions are
 * in screen units with y growing upwards.
 */
using System.Numerics;
using Engine.Input;
using SDL;

namespace Kavomi.Tests.UI;

/// <summary>Uses the pieces of all pages as a user would, in the gallery that shows them.</summary>
public sealed class SharedPieceTests : IDisposable
{
    /// <summary>
    /// Has to stay the first field: initialisers run in order of declaration, and the two below use
    /// the world that this one sets up.
    /// </summary>
    private readonly AppWorld _app = new();
    private readonly Scene _gallery = World.Current.Scenes.Load("app/scenes/gallery");
    private readonly Finger _finger = new(World.Current);

    private Tabs Tabs => _gallery.Find<Tabs>()!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_tab_shows_its_own_page()
    {
        _app.Step(2);
        _finger.Tap(Tabs.GetComponentsInChildren<Toggle>()[3].SceneObject);
        _app.Step(20);

        Assert.Equal(3, Tabs.Selected);
        Assert.Equal([Tabs.Pages[3]], Tabs.Pages.Where(page => page.SceneObject.IsActiveInHierarchy));
    }

    [Fact]
    public void A_sheet_goes_when_it_is_pulled_down_or_when_one_taps_beside_it()
    {
        var sheet = _gallery.Find<Sheet>()!;
        var title = new Vector2(540, 500);

        // One sheet goes through both ways of leaving, which also shows that it can be opened
        // again. The drag runs from 500 down to 60, and the tap at 1800 lands above the sheet.
        foreach (var leave in new Action[] { () => _finger.Drag(title, new Vector2(540, 60)), () => _finger.Tap(new Vector2(540, 1800)) })
        {
            sheet.Open();
            _app.Step(20);
            // A tap on the sheet itself must not count as one beside it.
            _finger.Tap(title);
            _app.Step(20);
            Assert.True(sheet.IsOpen);

            leave();
            _app.Step(20);
            Assert.False(sheet.SceneObject.IsActive);
        }
    }

    [Fact]
    public void A_choice_closes_the_list_and_is_told_once()
    {
        ShowPage(2);
        var choices = new List<int>();
        var box = _gallery.Find<RichTextDropdown>()!;
        box.OnValueChanged += choices.Add;

        // Opening and closing a few times first would reveal a handler added at each Show: the one
        // choice at the end would then be told more than once.
        for (var round = 0; round < 3; round++)
        {
            box.Show();
            _app.Step(2);
            box.Hide();
        }

        var options = box.Options;
        // The list opens empty and gets its options only while it is open, so it has to rebuild
        // its rows for the tap on the third one to hit anything.
        box.Options = [];
        box.Show();
        box.Options = options; // from a server that was slower than the finger
        _app.Step(2);
        _finger.Tap(box.List.SceneObject.GetComponentsInChildren<Toggle>()[2].SceneObject);

        Assert.Equal((2, "Only me", false), (box.Value, box.Caption.Text, box.IsOpen));
        Assert.Equal([2], choices);
    }

    [Fact]
    public void The_tab_key_scrolls_to_what_is_further_down()
    {
        ShowPage(2);
        var slider = _gallery.Find<Slider>()!;
        var scroll = slider.GetComponentInParent<ScrollView>()!;
        // Without this the last check would prove nothing, as the slider might have been in view
        // from the start.
        Assert.True(scroll.Hides((RectTransform)slider.Transform));

        // Tab moves on until the arrow keys reach the slider; on other pieces they leave its value
        // alone. The value is looked at only after three presses, so it ends past 0.5, at 0.55.
        // Thirty rounds keep a lost focus from looping for ever.
        for (var i = 0; i < 30 && slider.Value < 0.5f; i++)
        {
            _finger.Press(SDL_Keycode.SDLK_TAB);
            _app.Step(10);
            for (var press = 0; press < 3; press++) _finger.Press(SDL_Keycode.SDLK_RIGHT);
        }

        Assert.False(scroll.Hides((RectTransform)slider.Transform));
        Assert.Equal(0.55f, slider.Value, 0.01f);
    }

    [Fact]
    public void A_button_at_work_takes_no_taps()
    {
        ShowPage(1);
        var clicks = 0;
        var button = _gallery.Find<ProgressButton>()!;
        button.OnClick += () => clicks++;

        // Nothing here makes the button busy, so it must come that way from the gallery. This tap
        // is dropped and the one after IsBusy is cleared counts, which makes one click.
        _finger.Tap(button.SceneObject);
        button.IsBusy = false;
        _finger.Tap(button.SceneObject);

        Assert.Equal(1, clicks);
        Assert.False(button.Wheel.IsActive);
    }

    private void ShowPage(int tab)
    {
        // Two frames let the scene start before its tab changes, and twenty let the new page
        // settle before a test looks for pieces on it.
        _app.Step(2);
        Tabs.Selected = tab;
        _app.Step(20);
    }
}
