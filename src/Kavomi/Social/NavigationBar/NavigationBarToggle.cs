using Navigation.Args;

namespace Navigation.Bar;

/// <summary>A place in the navigation bar. It is lit while one of its pages is shown, and then leads nowhere.</summary>
public sealed class NavigationBarToggle : Component
{
    [Expected] private Button _button = null!;
    [Expected] private SceneObject _buttonOn = null!;
    [Expected] private SceneObject _buttonOff = null!;

    [Optional] public PageId[] TargetPages { get; private set; } = [];

    public void Switch(bool isOn)
    {
        _buttonOn.SetActive(isOn);
        _buttonOff.SetActive(!isOn);
        _button.Interactable = !isOn;
    }
}

/// <summary>Tells how many things wait behind a button.</summary>
public sealed class NavBarNotificationBubble : Component
{
    private const int MOST = 99;

    [Expected] private Label _text = null!;

    /// <summary>A negative number is not known, and only shows that there is something.</summary>
    public void Show(int value)
    {
        SceneObject.SetActive(true);
        _text.Text = value < 0 ? "" : value > MOST ? $"+{MOST}" : value.ToString();
    }

    public void Hide() => SceneObject.SetActive(false);
}
