using System.Numerics;
using Engine.Input;

namespace Engine.UI;

public enum GestureState
{
    /// <summary>Fingers may lie on the screen, but the gesture has not shown yet.</summary>
    Possible,
    Began,
    Executing,
    Ended,

    /// <summary>Recognized, but its fingers are still on the screen.</summary>
    EndPending,
    Failed,
}

/// <summary>
/// Watches fingers for one kind of movement. It gets them from the <see cref="GestureDispatcher"/>, once it is added there.
/// Lengths are screen units, thresholds and speeds inches, so that they feel alike on any screen.
/// </summary>
public abstract class GestureRecognizer : IDisposable
{
    private readonly List<Touch> _touches = [];
    private readonly VelocityTracker _velocity = new();
    private bool _isTogetherWithAll;
    private bool _isEnabled = true;

    /// <summary>Raised at each change of the state, and for each movement while executing.</summary>
    public event Action<GestureRecognizer>? StateUpdated;

    public GestureState State { get; private set; }

    /// <summary>Switching off drops the fingers without a word.</summary>
    public bool Enabled
    {
        get => _isEnabled;
        set
        {
            _isEnabled = value;
            if (!value) Reset();
        }
    }

    /// <summary>Where fingers must begin; everywhere when null.</summary>
    public RectTransform? View { get; set; }

    public int MinimumTouches { get; set; } = 1;

    public int MaximumTouches { get; set; } = int.MaxValue;

    /// <summary>The middle between the fingers.</summary>
    public Vector2 FocusPoint { get; private set; }

    /// <summary>How far the focus has moved since the last update; up is positive.</summary>
    public Vector2 Delta { get; protected set; }

    /// <summary>Inches a second.</summary>
    public Vector2 Velocity => _velocity.Velocity / Screen.PIXELS_PER_INCH;

    public bool IsActive => State is GestureState.Began or GestureState.Executing;

    public int TouchCount => _touches.Count;

    protected IReadOnlyList<Touch> Touches => _touches;

    /// <summary>Lets others run at the same time.</summary>
    public void AllowTogetherWithAll() => _isTogetherWithAll = true;

    /// <summary>Drops the fingers and reports nothing more of them.</summary>
    public void Reset()
    {
        _touches.Clear();
        State = GestureState.Possible;
    }

    public void Dispose()
    {
        Reset();
        GC.SuppressFinalize(this);
    }

    internal bool IsAllowedWith(GestureRecognizer other) => _isTogetherWithAll || other._isTogetherWithAll;

    internal void Add(Touch touch)
    {
        if (_touches.Count >= MaximumTouches) return;

        if (State is GestureState.Ended or GestureState.Failed) State = GestureState.Possible;
        _touches.Add(touch);
        FocusPoint = FindFocus();
        _velocity.Start(FocusPoint);
        OnTouchesChanged();
    }

    /// <summary>Looks at what the fingers did in this frame.</summary>
    /// <param name="mayBegin">False while another gesture runs that allows none beside it.</param>
    internal void Step(bool mayBegin)
    {
        if (_touches.Count == 0)
        {
            State = GestureState.Possible;
            return;
        }

        var focus = FindFocus();
        Delta = focus - FocusPoint;
        FocusPoint = focus;
        _velocity.Follow(focus);
        if (!mayBegin && State == GestureState.Possible) Enter(GestureState.Failed);
        else if (_touches.Count >= MinimumTouches) OnMoved();

        if (!_touches.Exists(static touch => touch.IsOver)) return;

        var isLifted = _touches.TrueForAll(static touch => touch.IsOver) || _touches.Count(static touch => !touch.IsOver) < MinimumTouches;
        if (isLifted && State is not (GestureState.Failed or GestureState.Ended))
            OnLifted(_touches.Count >= MinimumTouches && !_touches.Exists(static touch => touch.Phase == TouchPhase.Canceled));
        _touches.RemoveAll(static touch => touch.IsOver);
        if (_touches.Count == 0) return;

        FocusPoint = FindFocus();
        OnTouchesChanged();
    }

    /// <summary>A finger came or went, and the measures start anew.</summary>
    protected virtual void OnTouchesChanged() { }

    /// <summary>Called in each frame while enough fingers lie on the screen.</summary>
    protected abstract void OnMoved();

    /// <summary>Too few fingers are left.</summary>
    /// <param name="canCount">There were enough until now, and the system has taken none of them away.</param>
    protected virtual void OnLifted(bool canCount) => Enter(IsActive ? GestureState.Ended : GestureState.Failed);

    protected void Enter(GestureState state)
    {
        State = state;
        Guarded.RunAll(StateUpdated, this);
    }

    /// <summary>Begins once the way is far enough, then reports each further movement.</summary>
    protected void Advance(bool hasShown, bool hasMoved)
    {
        if (!IsActive)
        {
            if (State == GestureState.Possible && hasShown) Enter(GestureState.Began);
        }
        else if (hasMoved) Enter(GestureState.Executing);
    }

    private Vector2 FindFocus()
    {
        var sum = Vector2.Zero;
        foreach (var touch in _touches) sum += touch.Position;
        return sum / _touches.Count;
    }
}
