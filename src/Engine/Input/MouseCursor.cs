/*
 * Chooses the system cursor from the topmost element under the pointer and passes it to the
 * window. Follow remembers the last position and cursor, so hit testing runs only after a move and
 * the window is called only when the cursor changes.
 */
using System.Numerics;
using Engine.UI;
using Engine.Windowing;
using SDL;

namespace Engine.Input;

/// <summary>Shows by the mouse pointer what a click would do.</summary>
internal sealed class MouseCursor
{
    /// <summary>
    /// Differs from the pointer's initial (0, 0), so the first call already chooses a cursor.
    /// </summary>
    private Vector2 _position = new(-1);
    private SDL_SystemCursor _shown = SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT;

    /// <summary>Looks once a frame, and only while the mouse moves.</summary>
    public void Follow(GameWindow window)
    {
        var position = InputQueue.Current.PointerPosition;
        if (position == _position) return;

        _position = position;
        var cursor = Choose(position);
        if (cursor == _shown) return;

        _shown = cursor;
        window.SetCursor(cursor);
    }

    private static SDL_SystemCursor Choose(Vector2 position)
    {
        var hits = EventSystem.Current.HitsAt(position);
        // Only the topmost hit counts, so whatever covers a button also hides its pointer cursor.
        if (hits.Count == 0
            || EventSystem.FindHandler<IPointerDownHandler>(hits[0].SceneObject)?.GetComponent<Selectable>()
                is not { CanInteract: true } element)
            return SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT;
        return element is TextField ? SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT : SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER;
    }
}
