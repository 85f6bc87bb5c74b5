/*
 * Plays a user's input to a world: each action puts its events into the InputQueue and then steps
 * the world before it returns. Callers give screen positions, which are converted to window
 * positions because the queue converts them back when it reads them. A finger put down by Press
 * stays down until Release.
 */
using System.Numerics;
using Engine.UI;
using Engine.Windowing;
using SDL;

namespace Engine.Input;

/// <summary>Presses, drags and types by code, as a user would: through the same queue, one frame after the other.</summary>
public sealed class Finger(World world, long id = 0)
{
    private const int DRAG_STEPS = 5;

    private InputQueue Queue => world.Get<InputQueue>();

    public void Press(Vector2 position)
    {
        Queue.Add(new PointerDown(id, PointerButton.Left, Queue.Viewport.ToWindow(position)));
        world.Step();
    }

    public void MoveTo(Vector2 position)
    {
        Queue.Add(new PointerMoved(id, Queue.Viewport.ToWindow(position)));
        world.Step();
    }

    public void Release(Vector2 position)
    {
        Queue.Add(new PointerUp(id, PointerButton.Left, Queue.Viewport.ToWindow(position)));
        world.Step();
    }

    public void Tap(Vector2 position)
    {
        Press(position);
        Release(position);
    }

    /// <summary>Taps the middle of an object, whatever lies above it there.</summary>
    public void Tap(SceneObject target) => Tap(target.Rect!.GetWorldRect().Center);

    public void Drag(Vector2 from, Vector2 to)
    {
        Press(from);
        // Five even moves follow the press: from x = 0 to x = 100 they go to 20, 40, 60, 80 and
        // 100, so the finger is at its goal before the release.
        for (var step = 1; step <= DRAG_STEPS; step++) MoveTo(Vector2.Lerp(from, to, step / (float)DRAG_STEPS));
        Release(to);
    }

    public void Scroll(Vector2 position, float steps)
    {
        Queue.Add(new WheelTurned(new Vector2(0, steps), Queue.Viewport.ToWindow(position)));
        world.Step();
    }

    public void Type(string text)
    {
        Queue.Add(new TextTyped(text));
        world.Step();
    }

    public void Press(SDL_Keycode key, SDL_Keymod modifiers = SDL_Keymod.SDL_KMOD_NONE)
    {
        Queue.Add(new KeyDown(key, modifiers, false));
        // The release carries no modifiers, which clears those the queue remembers from the key
        // press, so Shift does not last into later steps.
        Queue.Add(new KeyUp(key, SDL_Keymod.SDL_KMOD_NONE));
        world.Step();
    }
}
