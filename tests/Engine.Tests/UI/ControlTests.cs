using System.Numerics;
using Engine.UI;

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

        b.IsOn = true;
        b.IsOn = true;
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
    public void The_last_toggle_of_a_group_stays_on_when_it_is_tapped()
    {
        var toggle = Add<Toggle>(Page, 540, 960, 100, 100);
        toggle.Group = Page.SceneObject.AddComponent<ToggleGroup>();

        Finger.Tap(toggle.SceneObject);
        Finger.Tap(toggle.SceneObject);
        Assert.True(toggle.IsOn);

        toggle.Group.AllowNone = true;
        Finger.Tap(toggle.SceneObject);
        Assert.False(toggle.IsOn);
    }

    [Fact]
    public void A_slider_follows_the_finger_and_keeps_to_whole_numbers_in_its_range()
    {
        var values = new List<float>();
        var slider = Add<Slider>(Page, 540, 960, 1000, 60);
        (slider.MaxValue, slider.WholeNumbers) = (10, true);
        slider.OnValueChanged += values.Add;

        Finger.Drag(new Vector2(240, 960), new Vector2(540, 1500));
        slider.Value = 99;

        Assert.Equal([2, 3, 4, 5, 10], values);
        Assert.Equal(1, slider.NormalizedValue);
    }

    [Fact]
    public void A_handler_that_throws_stops_neither_the_others_nor_the_page()
    {
        var clicks = 0;
        var button = Add<Button>(Page, 540, 960, 300, 100);
        button.OnClick += () => throw new InvalidOperationException("broken");
        button.OnClick += () => clicks++;

        Finger.Tap(button.SceneObject);
        Finger.Tap(button.SceneObject);

        Assert.Equal(2, clicks);
        Assert.All(Test.Errors, error => Assert.Contains("broken", error));
    }
}
