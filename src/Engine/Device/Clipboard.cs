using Engine.Windowing;

namespace Engine.Device;

/// <summary>The text that the user copied last, in this program or another. Without a window it is the program's own.</summary>
public sealed class Clipboard
{
    private string _text = "";

    public static Clipboard Current => World.Current.Get<Clipboard>();

    public string Text
    {
        get => GameWindow.Current?.Clipboard ?? _text;
        set
        {
            _text = value;
            if (GameWindow.Current is { } window) window.Clipboard = value;
        }
    }
}
