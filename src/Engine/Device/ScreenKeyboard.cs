namespace Engine.Device;

/// <summary>The keyboard that some machines show on their screen. With a real one it never comes up.</summary>
public sealed class ScreenKeyboard
{
    private int _height;

    /// <summary>Raised with the new height in pixels; 0 when the keyboard hides.</summary>
    public event Action<int>? HeightChanged;

    public static ScreenKeyboard Current => World.Current.Get<ScreenKeyboard>();

    public bool IsVisible => _height > 0;

    public int Height
    {
        get => _height;
        set
        {
            if (_height == value) return;

            _height = value;
            HeightChanged?.Invoke(value);
        }
    }
}
