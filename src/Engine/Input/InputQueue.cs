using System.Numerics;
using Engine.UI;
using Engine.Windowing;
using SDL;

namespace Engine.Input;

/// <summary>
/// Turns what happens to the window into touches, keys and text. All who read touches see the same list: the UI,
/// gesture recognizers and code that looks at single fingers. The mouse is a finger, keys stand in for a second one, and the
/// wheel for a pinch.
/// </summary>
public sealed class InputQueue
{
    private const long SECOND_FINGER = -2;

    /// <summary>Distance of the finger that Shift puts beside the mouse.</summary>
    private static readonly Vector2 BESIDE = new(120, 0);

    private readonly Queue<WindowEvent> _waiting = new();
    private readonly List<WindowEvent> _postponed = [];
    private readonly HashSet<long> _touchedNow = [];
    private readonly List<Touch> _touches = [];
    private readonly WheelPinch _pinch = new();
    private readonly WheelNotches _notches = new();
    private SecondFinger _secondFinger;
    private SDL_Keymod _modifiers;

    private enum SecondFinger
    {
        None,
        Mirrored,
        Beside,
    }

    public static InputQueue Current => World.Current.Get<InputQueue>();

    /// <summary>Raised for each key that no selected element has used.</summary>
    public event Action<KeyDown>? KeyPressed;

    /// <summary>The fingers on the screen; one that has just left is listed for one more frame.</summary>
    public IReadOnlyList<Touch> Touches => _touches;

    /// <summary>Where the mouse is, or the finger that moved last.</summary>
    public Vector2 PointerPosition { get; private set; }

    /// <summary>False lets only one finger count at a time.</summary>
    public bool IsMultiTouch { get; set; } = true;

    public bool IsShiftHeld => (_modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0;

    public Viewport Viewport { get; set; } = new(0, 0, 1);

    /// <summary>Queues an event for the next frame.</summary>
    public void Add(WindowEvent windowEvent) => _waiting.Enqueue(windowEvent);

    internal static void Step() => Current.Advance();

    private void Advance()
    {
        _touches.RemoveAll(touch => touch.IsOver);
        foreach (var touch in _touches)
        {
            touch.Phase = TouchPhase.Stationary;
            touch.PreviousPosition = touch.Position;
        }

        _touchedNow.Clear();
        while (_waiting.TryDequeue(out var next)) Read(next);
        _pinch.Step(_touches);
        foreach (var postponed in _postponed) _waiting.Enqueue(postponed);
        _postponed.Clear();
        EventSystem.Current.Step(_touches);
    }

    private void Read(WindowEvent next)
    {
        switch (next)
        {
            case PointerEvent pointer when _touchedNow.Contains(pointer.Id):
                // A quick tap begins and ends between two frames; everyone must see both.
                _postponed.Add(pointer);
                break;
            case PointerDown { Button: PointerButton.Left } down:
                Begin(down.Id, Viewport.ToScreen(down.Position));
                break;
            case PointerMoved moved:
                PointerPosition = Viewport.ToScreen(moved.Position);
                Move(moved.Id, PointerPosition);
                break;
            case PointerUp { Button: PointerButton.Left } up:
                End(up.Id, Viewport.ToScreen(up.Position), TouchPhase.Ended);
                break;
            case PointerCanceled canceled:
                End(canceled.Id, Viewport.ToScreen(canceled.Position), TouchPhase.Canceled);
                break;
            case WheelTurned wheel:
                var notches = _notches.Count(wheel.Steps);
                if (!EventSystem.Current.Scroll(Viewport.ToScreen(wheel.Position), wheel.Steps, notches, _notches.IsTouchpad))
                    _pinch.Turn(Viewport.ToScreen(wheel.Position), wheel.Steps.Y, _notches.IsTouchpad);
                break;
            case KeyDown key:
                _modifiers = key.Modifiers;
                if (!EventSystem.Current.Press(key) && !KeyboardFocus.Current.Press(key)) KeyPressed?.Invoke(key);
                break;
            case KeyUp key:
                _modifiers = key.Modifiers;
                break;
            case TextTyped typed:
                EventSystem.Current.Type(typed.Text);
                break;
            case TextComposed composed:
                EventSystem.Current.Compose(composed);
                break;
        }
    }

    private void Begin(long id, Vector2 position)
    {
        PointerPosition = position;
        KeyboardFocus.Current.Leave();
        if (!IsMultiTouch && _touches.Any(touch => !touch.IsOver)) return;

        End(id, position, TouchPhase.Canceled);
        Add(id, position);
        _touchedNow.Add(id);
        if (id != 0 || !IsMultiTouch) return;

        _secondFinger = (_modifiers & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? SecondFinger.Mirrored
            : IsShiftHeld ? SecondFinger.Beside
            : SecondFinger.None;
        if (_secondFinger != SecondFinger.None && IsOnTextField(position)) _secondFinger = SecondFinger.None;
        if (_secondFinger != SecondFinger.None) Add(SECOND_FINGER, SecondPosition(position, position));
    }

    /// <summary>There the keys belong to the selection of text.</summary>
    private static bool IsOnTextField(Vector2 position) =>
        EventSystem.Current.HitsAt(position) is [var top, ..]
            && EventSystem.FindHandler<IPointerDownHandler>(top.SceneObject)?.GetComponent<TextField>() is not null;

    private void Move(long id, Vector2 position)
    {
        if (Find(id) is not { } touch || touch.Position == position) return;

        (touch.Position, touch.Phase) = (position, TouchPhase.Moved);
        if (id == 0 && _secondFinger != SecondFinger.None) Move(SECOND_FINGER, SecondPosition(touch.PressPosition, position));
    }

    private void End(long id, Vector2 position, TouchPhase phase)
    {
        if (Find(id) is not { } touch) return;

        (touch.Position, touch.Phase) = (position, phase);
        if (id != 0 || _secondFinger == SecondFinger.None) return;

        End(SECOND_FINGER, SecondPosition(touch.PressPosition, position), phase);
        _secondFinger = SecondFinger.None;
    }

    private void Add(long id, Vector2 position) =>
        _touches.Add(new Touch { Id = id, Position = position, PreviousPosition = position, PressPosition = position });

    private Touch? Find(long id) => _touches.Find(touch => touch.Id == id && !touch.IsOver);

    /// <summary>
    /// Mirrored about the press point, so that dragging turns and parts the pair; it needs a little distance to begin with.
    /// </summary>
    private Vector2 SecondPosition(Vector2 pressed, Vector2 position) =>
        _secondFinger == SecondFinger.Beside ? position + BESIDE : 2 * (pressed - BESIDE) - position;
}
