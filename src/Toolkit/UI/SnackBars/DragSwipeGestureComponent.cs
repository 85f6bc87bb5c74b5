/*
 * Turns the states of a pan gesture into a moving target and two events. When the gesture begins,
 * the gap between target and finger is noted; while it runs, the target follows or SwipeUp is
 * raised; when it ends soon enough, Tap is raised.
 */
using System.Numerics;
using UIManaging.Common;

namespace UIManaging.SnackBarSystem;

/// <summary>Lets a finger drag something up and away. A short touch is a tap.</summary>
public sealed class DragSwipeGestureComponent : Component, IInitializable
{
    [Expected] private PanGestureComponent _panGesture = null!;
    [Expected] private RectTransform _target = null!;

    /// <summary>How far up is away, and how far down it can be pulled; both from the middle of the target.</summary>
    [Optional] private Vector2 _boundsY = new(100f, 150f);

    [Optional] private float _swipeAwaySpeed = 15f;
    [Optional] private float _smoothTime = 0.05f;
    [Optional] private float _tapThresholdTime = 0.25f;

    private double _startTime;
    private float _initialPosition;
    private float _dragOffset;
    private float _currentVelocity;

    public event Action? SwipeUp;

    public event Action? Tap;

    public bool IsInitialized { get; private set; }

    /// <summary>
    /// Call it while the target is at rest, since both bounds are measured from this height, and
    /// only once before CleanUp: a second subscription would handle each state twice.
    /// </summary>
    public void Initialize()
    {
        _initialPosition = _target.Position.Y;
        _panGesture.Gesture.StateUpdated += OnStateUpdated;
        IsInitialized = true;
    }

    public void CleanUp()
    {
        _panGesture.Gesture.StateUpdated -= OnStateUpdated;
        IsInitialized = false;
    }

    private void OnStateUpdated(GestureRecognizer gesture)
    {
        switch (gesture.State)
        {
            case GestureState.Began:
                // Keeps the target from jumping to the finger: with the target at 500 and the
                // finger at 480 the gap is 20, so a finger at 510 asks for 530.
                _dragOffset = _target.Position.Y - gesture.FocusPoint.Y;
                _startTime = Time.UnscaledNow;
                break;
            case GestureState.Executing:
                Follow(gesture);
                break;
            case GestureState.Ended:
                // Only the time counts, not the way the finger has gone.
                if (Time.UnscaledNow - _startTime <= _tapThresholdTime) Tap?.Invoke();
                break;
        }
    }

    private void Follow(GestureRecognizer gesture)
    {
        var goal = gesture.FocusPoint.Y + _dragOffset;
        var half = _target.Height / 2f;
        // The speed is taken over both directions, so a fast slanting move is a flick too, as long
        // as part of it goes up.
        var isFlicked = gesture.Velocity.Y > 0f && gesture.Velocity.Length() > _swipeAwaySpeed;
        // The half height is added to the way from rest: a target 80 high is away once its goal is
        // 60 above rest, as 60 + 40 reaches 100.
        if (isFlicked || goal - _initialPosition + half >= _boundsY.X)
        {
            SwipeUp?.Invoke();
            gesture.Reset();
            return;
        }

        // Only the way down needs a limit here, as the check above has ended the way up. A target
        // 80 high stops 110 below rest: -150 + 40.
        var height = Smoothing.SmoothDamp(_target.Position.Y, MathF.Max(goal, _initialPosition - _boundsY.Y + half), ref _currentVelocity,
            _smoothTime, Time.DeltaTime);
        _target.Position = _target.Position with { Y = height, Z = 0f };
    }
}
