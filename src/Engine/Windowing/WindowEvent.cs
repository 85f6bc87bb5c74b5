using System.Numerics;
using SDL;

namespace Engine.Windowing;

/// <summary>What the user or the system did to the window. Positions are pixels from the upper left corner.</summary>
public abstract record WindowEvent;

public enum PointerButton
{
    None = 0,
    Left = 1,
    Middle = 2,
    Right = 3
}

/// <summary>The mouse is pointer 0; fingers count from 1.</summary>
public abstract record PointerEvent(long Id, Vector2 Position) : WindowEvent;

public record PointerDown(long Id, PointerButton Button, Vector2 Position) : PointerEvent(Id, Position);

public record PointerMoved(long Id, Vector2 Position) : PointerEvent(Id, Position);

public record PointerUp(long Id, PointerButton Button, Vector2 Position) : PointerEvent(Id, Position);

/// <summary>The system wants the finger for a gesture of its own.</summary>
public record PointerCanceled(long Id, Vector2 Position) : PointerEvent(Id, Position);

/// <summary>Steps of the wheel, y positive away from the user.</summary>
public record WheelTurned(Vector2 Steps, Vector2 Position) : WindowEvent;

public record KeyDown(SDL_Keycode Key, SDL_Keymod Modifiers, bool IsRepeat) : WindowEvent;

public record KeyUp(SDL_Keycode Key, SDL_Keymod Modifiers) : WindowEvent;

public record TextTyped(string Text) : WindowEvent;

/// <summary>Text that an input method still composes; selection in characters of it, −1 when unknown.</summary>
public record TextComposed(string Text, int SelectionStart, int SelectionLength) : WindowEvent;

public record WindowResized(int Width, int Height) : WindowEvent;

/// <summary>The system has lost the window's picture and wants it again.</summary>
public record WindowExposed : WindowEvent;

/// <summary>The keys go to this window from now on.</summary>
public record WindowActivated : WindowEvent;

public record CloseRequested : WindowEvent;

public record FileDropped(string Path, Vector2 Position) : WindowEvent;
