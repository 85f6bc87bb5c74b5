/*
 * Turns the updates of three gesture recognisers into plain events that carry ready-scaled
 * numbers. The constructor wires each recogniser to its events through Listen, but leaves them all
 * disabled and does not add them to the dispatcher, so Enable has to be called before gestures are
 * reported. From then on an update runs from the recogniser through the switch in Listen to a
 * begin, executing or end event. The on/off state is kept in the recognisers themselves, and
 * Enabled reads it back from there.
 */
using System.Numerics;
using Engine.Input;

namespace Modules.InputHandling;

public enum GestureType
{
    Pan = 0,
    Zoom = 1,
    Rotation = 2,
}

public interface IRotationGestureSource
{
    /// <summary>Tells where the pointer is.</summary>
    event Action<Vector2> RotationBegan;

    /// <summary>Degrees since the last update.</summary>
    event Action<float> RotationExecuted;

    event Action RotationEnded;
}

/// <summary>The gestures that steer what lies behind the user interface. Pages switch them on and off.</summary>
public interface IInputManager : IRotationGestureSource
{
    bool Enabled { get; }

    /// <summary>Raised before anything changes, also when nothing will.</summary>
    event Action<bool> EnableStateChangeRequested;

    event Action<float> PanHorizontalExecuting;

    /// <summary>Negative when the finger moves up.</summary>
    event Action<float> PanVerticalExecuting;

    /// <summary>Below 1 when the fingers part, above 1 when they come together.</summary>
    event Action<float> ZoomExecuting;

    event Action ZoomBegin;

    event Action PanHorizontalBegin;

    event Action PanVerticalBegin;

    event Action ZoomEnd;

    event Action PanHorizontalEnd;

    event Action PanVerticalEnd;

    /// <summary>Without a list all gestures are meant.</summary>
    void Enable(bool enable, params GestureType[] gestureTypes);
}

public sealed class InputManager : IInputManager
{
    private const float HORIZONTAL_PAN_MULTIPLIER = 0.1f;
    /// <summary>
    /// Negative, so the sign of the movement flips: a vertical delta of 100 gives -0.08, while 100
    /// sideways gives 10.
    /// </summary>
    private const float VERTICAL_PAN_MULTIPLIER = -0.0008f;

    private readonly GestureDispatcher _dispatcher;
    private readonly PanGestureRecognizer _pan = new();
    private readonly ScaleGestureRecognizer _zoom = new();
    private readonly RotateGestureRecognizer _rotation = new();
    /// <summary>
    /// Holds an entry for each GestureType. Enable looks the types up here and takes the keys as
    /// the full list, so a new type without an entry would make it throw.
    /// </summary>
    private readonly Dictionary<GestureType, GestureRecognizer> _gestures;

    public InputManager(GestureDispatcher dispatcher)
    {
        _dispatcher = dispatcher;
        _dispatcher.DenyingComponents.Add(typeof(Image));
        _gestures = new() { [GestureType.Pan] = _pan, [GestureType.Zoom] = _zoom, [GestureType.Rotation] = _rotation };
        foreach (var gesture in _gestures.Values) gesture.Enabled = false;
        _pan.AllowTogetherWithAll();
        _zoom.AllowTogetherWithAll();

        // The pan recogniser is listened to twice, so each of its updates raises the horizontal
        // event first and then the vertical one, even when the finger moves along one axis only.
        Listen(_pan,
            () => PanHorizontalBegin?.Invoke(),
            () => PanHorizontalExecuting?.Invoke(_pan.Delta.X * HORIZONTAL_PAN_MULTIPLIER),
            () => PanHorizontalEnd?.Invoke());
        Listen(_pan,
            () => PanVerticalBegin?.Invoke(),
            () => PanVerticalExecuting?.Invoke(_pan.Delta.Y * VERTICAL_PAN_MULTIPLIER),
            () => PanVerticalEnd?.Invoke());
        // The scale is mirrored around 1: a multiplier of 1.1 gives 0.9, and 0.9 gives 1.1.
        Listen(_zoom, () => ZoomBegin?.Invoke(), () => ZoomExecuting?.Invoke(2f - _zoom.ScaleMultiplier), () => ZoomEnd?.Invoke());
        Listen(_rotation,
            () => RotationBegan?.Invoke(InputQueue.Current.PointerPosition),
            () => RotationExecuted?.Invoke(_rotation.RotationDelta),
            () => RotationEnded?.Invoke());
    }

    public event Action<Vector2>? RotationBegan;

    public event Action<float>? RotationExecuted;

    public event Action? RotationEnded;

    public event Action<bool>? EnableStateChangeRequested;

    public event Action<float>? PanHorizontalExecuting;

    public event Action<float>? PanVerticalExecuting;

    public event Action<float>? ZoomExecuting;

    public event Action? ZoomBegin;

    public event Action? PanHorizontalBegin;

    public event Action? PanVerticalBegin;

    public event Action? ZoomEnd;

    public event Action? PanHorizontalEnd;

    public event Action? PanVerticalEnd;

    /// <summary>
    /// One gesture that is on is enough, so this stays true after panning alone is switched off
    /// while zoom is still on.
    /// </summary>
    public bool Enabled => _gestures.Values.Any(gesture => gesture.Enabled);

    public void Enable(bool enable, params GestureType[] gestureTypes)
    {
        // Comes before the loop, so a listener that reads Enabled here still sees the old state.
        EnableStateChangeRequested?.Invoke(enable);
        foreach (var type in gestureTypes is [] ? [.. _gestures.Keys] : gestureTypes)
        {
            var gesture = _gestures[type];
            gesture.Reset();
            gesture.Enabled = enable;
            if (enable) _dispatcher.Add(gesture);
            else _dispatcher.Remove(gesture);
        }
    }

    /// <summary>
    /// States other than these three are ignored. The actions look up their event at each call, so
    /// subscribers that come after construction are heard too.
    /// </summary>
    private static void Listen(GestureRecognizer gesture, Action began, Action executing, Action ended) => gesture.StateUpdated += updated =>
    {
        switch (updated.State)
        {
            case GestureState.Began:
                began();
                break;
            case GestureState.Executing:
                executing();
                break;
            case GestureState.Ended:
                ended();
                break;
        }
    };
}
