/*
 * Moves the lower edge of the console: a tap toggles it, a drag changes its height, and both end
 * in FollowConsole, which puts the button back at that edge. When the settings turn the console
 * off, the whole layer is destroyed on creation.
 */
namespace Kavomi.DeveloperTools;

/// <summary>Hangs below the console: a tap opens and closes it, a drag makes it longer or shorter.</summary>
public sealed class ConsoleControlButton : Component, IDragHandler, IPointerClickHandler
{
    private const float SHORTEST = 320;

    [Expected] private SceneObject _consoleLayer = null!;
    [Expected] private RectTransform _console = null!;

    [Inject] private ConsoleSettings _settings = null!;

    private RectTransform Rect => (RectTransform)Transform;

    public void OnPointerClick(PointerData pointer)
    {
        _console.SceneObject.SetActive(!_console.SceneObject.IsActive);
        FollowConsole();
    }

    public void OnDrag(PointerData pointer)
    {
        if (!_console.SceneObject.IsActive) return;

        // Dragging down gives a negative Y, so a height of 500 with a delta of -20 becomes 520.
        // The upper limit leaves room for the button itself on the screen.
        _console.SetHeight(Math.Clamp(_console.Height - pointer.Delta.Y, SHORTEST, Screen.HEIGHT - Rect.Height));
        FollowConsole();
    }

    protected override void OnCreated()
    {
        if (!_settings.IsOn) _consoleLayer.Destroy();
    }

    private void FollowConsole() =>
        Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = _console.SceneObject.IsActive ? -_console.Height : 0 };
}
