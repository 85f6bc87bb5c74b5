using System.Numerics;
using Engine.Input;
using Modules.InputHandling;
using SDL;

namespace Kavomi.Tests;

/// <summary>Finds things by what is written on them, taps them and types.</summary>
internal sealed class Hand(World world)
{
    /// <summary>Bars and sheets slide in from beside the screen.</summary>
    private const int FRAMES_TO_COME_IN = 30;

    private readonly Finger _finger = new(world);

    /// <summary>The topmost label that shows a text now.</summary>
    public Label? Find(string text) => Seen<Label>().LastOrDefault(label => label.ShownText == text);

    public void Tap(string text, int times = 1)
    {
        var label = Find(text) ?? throw new InvalidOperationException($"Nothing shows \"{text}\".");
        for (var i = 0; i < FRAMES_TO_COME_IN && !IsOnScreen(MiddleOf(label)); i++) world.Step();

        var place = MiddleOf(label);
        for (var i = 0; i < times; i++) _finger.Tap(place);
    }

    /// <summary>Taps the arrow in a page's header.</summary>
    public void GoBack() => _finger.Tap(Seen<NavigationBackButton>().Last().SceneObject);

    /// <summary>Taps the last button of a kind that lies on the screen.</summary>
    public void Tap<T>() where T : Component =>
        _finger.Tap(Seen<T>().Last(button => IsOnScreen(MiddleOf(button))).SceneObject);

    /// <summary>Pushes what is on the screen up by a third of it.</summary>
    public void SwipeUp() =>
        _finger.Drag(new Vector2(Screen.SIZE.X / 2, Screen.HEIGHT / 3), new Vector2(Screen.SIZE.X / 2, Screen.HEIGHT * 2 / 3));

    public void Type(string text) => _finger.Type(text);

    public void PressEnter() => _finger.Press(SDL_Keycode.SDLK_RETURN);

    public void Erase(int letters)
    {
        for (var i = 0; i < letters; i++) _finger.Press(SDL_Keycode.SDLK_BACKSPACE);
    }

    private static Vector2 MiddleOf(Component element) => element.SceneObject.Rect!.GetWorldRect().Center;

    private static bool IsOnScreen(Vector2 place) => place is { X: > 0, Y: > 0 } && place.X < Screen.SIZE.X && place.Y < Screen.SIZE.Y;

    private IEnumerable<T> Seen<T>() where T : Component =>
        world.Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.GetComponentsInChildren<T>());
}
