/*
 * Owns the pan, scale and rotation recognizers of the video-message page and republishes their
 * updates as events. The constructor wires the recognizers to the events once; Enable and Disable
 * only add them to the dispatcher and take them out again. Listeners may therefore subscribe at
 * any time, whether or not the gestures are enabled.
 */
using System.Numerics;
using Engine.Input;
using Modules.InputHandling;

namespace UIManaging.Pages.VideoMessage;

public interface IVideoMessagePageGesturesControl : IRotationGestureSource
{
    event Action<PanGestureRecognizer>? PanGestureStateChanged;

    event Action<ScaleGestureRecognizer>? ZoomGestureStateChanged;

    void Enable(RectTransform viewPort);

    void Disable();
}

/// <summary>The gestures over the picture of the video-message editor. Two fingers turn and scale at once.</summary>
public sealed class VideoMessagePageGesturesControl : IVideoMessagePageGesturesControl
{
    private const float MOVEMENT_THRESHOLD = 0.1f;

    private readonly PanGestureRecognizer _pan = new() { Threshold = MOVEMENT_THRESHOLD };
    private readonly ScaleGestureRecognizer _zoom = new() { Threshold = MOVEMENT_THRESHOLD };
    private readonly RotateGestureRecognizer _rotation = new();
    private readonly GestureRecognizer[] _gestures;
    private readonly GestureDispatcher _dispatcher;

    private bool _isEnabled;

    public VideoMessagePageGesturesControl(GestureDispatcher dispatcher)
    {
        (_dispatcher, _gestures) = (dispatcher, [_pan, _zoom, _rotation]);
        // Scaling and turning come from the same two fingers, so neither may shut out the other.
        _zoom.AllowTogetherWithAll();
        _rotation.AllowTogetherWithAll();
        // The events pass on each state, not just movement, so listeners must check the
        // recognizer's State themselves.
        _pan.StateUpdated += _ => PanGestureStateChanged?.Invoke(_pan);
        _zoom.StateUpdated += _ => ZoomGestureStateChanged?.Invoke(_zoom);
        _rotation.StateUpdated += OnRotationUpdated;
    }

    public event Action<PanGestureRecognizer>? PanGestureStateChanged;

    public event Action<ScaleGestureRecognizer>? ZoomGestureStateChanged;

    public event Action<Vector2>? RotationBegan;

    public event Action<float>? RotationExecuted;

    public event Action? RotationEnded;

    public void Enable(RectTransform viewPort)
    {
        // While enabled, another call is ignored, even with a different view port; call Disable
        // first to change it.
        if (_isEnabled) return;

        _isEnabled = true;
        foreach (var gesture in _gestures)
        {
            // Clears what an earlier session left in the recognizer before it receives touches
            // again.
            gesture.Reset();
            gesture.Enabled = true;
            gesture.View = viewPort;
            _dispatcher.Add(gesture);
        }
    }

    public void Disable()
    {
        if (!_isEnabled) return;

        _isEnabled = false;
        foreach (var gesture in _gestures)
        {
            _dispatcher.Remove(gesture);
            gesture.Enabled = false;
        }
    }

    private void OnRotationUpdated(GestureRecognizer gesture)
    {
        // Rotation is split into three events instead of being passed on with its state; states
        // other than these three raise nothing.
        switch (gesture.State)
        {
            case GestureState.Began:
                // Listeners get the pointer's position as the starting point, whereas the later
                // steps carry only the change in angle.
                RotationBegan?.Invoke(InputQueue.Current.PointerPosition);
                break;
            case GestureState.Executing:
                RotationExecuted?.Invoke(_rotation.RotationDelta);
                break;
            case GestureState.Ended:
                RotationEnded?.Invoke();
                break;
        }
    }
}
