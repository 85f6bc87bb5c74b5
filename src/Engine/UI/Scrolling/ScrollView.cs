using System.Numerics;
using Engine.Input;
using Engine.Tweens;

namespace Engine.UI;

/// <summary>
/// Moves its content under the finger and lets it glide on. A drag across its own direction goes to the scroll view around it.
/// The content is a child; it is docked to the start of the view, and its length decides how far it scrolls.
/// </summary>
[Element("scroll")]
[Needs(typeof(Mask))]
public class ScrollView : Component, IPressInsideHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IWheelHandler
{
    internal const float USUAL_WHEEL_STEP = 180f;

    /// <summary>The content moves about twice as far as the fingers on a touchpad, since it doesn't glide on when they leave.</summary>
    private const float TOUCHPAD_STEP = 45f;

    private const float FASTEST = 20_000f;
    private const float REVEAL_ROOM = 48f;

    /// <summary>A finger that lands on content faster than this stops it, and taps nothing.</summary>
    private const float CATCH_SPEED = 100f;

    /// <summary>A touchpad doesn't tell when the fingers have left; a pause stands for it.</summary>
    private const double TOUCHPAD_PAUSE = 0.12;

    private readonly VelocityTracker _finger = new();
    [Optional] private RectTransform? _content;
    private Glide _glideX;
    private Glide _glideY;
    private Motion? _tween;
    private Vector2 _reported;
    private Vector2 _tweenStart;
    private Vector2 _dragStart;
    private Vector2 _fingerStart;
    private long? _heldBy;
    private double? _slidAt;
    private bool _isHorizontal;
    private bool _isVertical = true;
    private bool _isDocked;

    [Optional]
    public bool Horizontal
    {
        get => _isHorizontal;
        set
        {
            if (_isHorizontal == value) return;

            _isHorizontal = value;
            if (_isDocked) Dock();
        }
    }

    [Optional]
    public bool Vertical
    {
        get => _isVertical;
        set
        {
            if (_isVertical == value) return;

            _isVertical = value;
            if (_isDocked) Dock();
        }
    }

    /// <summary>Glides on when the finger leaves.</summary>
    [Optional] public bool HasInertia { get; set; } = true;

    /// <summary>Can be pulled past its ends, and springs back.</summary>
    [Optional] public bool IsElastic { get; set; } = true;

    /// <summary>How much of the view's top lies under a bar that is drawn over it.</summary>
    [Optional] public float CoveredTop { get; set; }

    /// <summary>Raised whenever the content has moved, by the finger or by code, with the normalized position.</summary>
    [Optional] public UIEvent<Vector2> OnScrolled { get; set; } = new();

    /// <summary>Only for drags that this view follows, not for those that it hands outwards.</summary>
    public event Action<PointerData>? OnBeginDragEvent;

    public event Action<PointerData>? OnDragEvent;

    public event Action<PointerData>? OnEndDragEvent;

    public bool IsDragging { get; private set; }

    /// <summary>On the way to a place that code asked for.</summary>
    public bool IsTweening => _tween is { IsPlaying: true };

    /// <summary>The given object, else the first active one inside, else a new one.</summary>
    public RectTransform Content
    {
        get
        {
            if (_isDocked && !_content!.IsDestroyed) return _content;

            _content = _content == null ? FindContent() : _content;
            _isDocked = true;
            Dock();
            return _content;
        }
    }

    /// <summary>How far the content is scrolled from its upper left corner; beyond 0 or the range while pulled past an edge.</summary>
    public Vector2 Position
    {
        get
        {
            var (view, content, place) = (Viewport.Rect, Content.Rect, Content.LocalPosition);
            return new Vector2(
                view.XMin - place.X - content.XMin * Content.LocalScale.X, place.Y + content.YMax * Content.LocalScale.Y - view.YMax);
        }

        set
        {
            var way = value - Position;
            if (way != Vector2.Zero) Content.AnchoredPosition += new Vector2(-way.X, way.Y);
            Report();
        }
    }

    /// <summary>How far the content can be scrolled.</summary>
    public Vector2 Range =>
        Vector2.Max(Content.Size * new Vector2(Content.LocalScale.X, Content.LocalScale.Y) - Viewport.Size, Vector2.Zero);

    /// <summary>0 is left and below, 1 right and above. It leaves these bounds while the content is pulled past an edge.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (position, range, view) = (Position, Range, Viewport.Size);
            return new Vector2(Fraction(position.X, range.X, view.X), 1 - Fraction(position.Y, range.Y, view.Y));
        }

        set
        {
            value = Vector2.Clamp(value, Vector2.Zero, Vector2.One);
            Position = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    /// <summary>How fast the content moves over the screen, in units a second; right and up are positive.</summary>
    public Vector2 Velocity
    {
        get => new(-_glideX.Speed, _glideY.Speed);
        set => (_glideX, _glideY) = (new Glide { Speed = -value.X }, new Glide { Speed = value.Y });
    }

    /// <summary>The content never ends: its owner fills in whatever comes into view.</summary>
    internal bool IsEndless { get; set; }

    /// <summary>Asked when the finger lets the content go, with the place where it would come to rest; may answer another one.</summary>
    internal Func<Vector2, Vector2?>? ChooseRest { get; set; }

    /// <summary>Called when the content has reached the place that was chosen.</summary>
    internal Action? Arrived { get; set; }

    /// <summary>Each gesture on a touchpad moves it as far as one step of the wheel.</summary>
    internal bool MovesByNotch { get; set; }

    /// <summary>How far one step of the wheel goes.</summary>
    internal float WheelStep { get; set; } = USUAL_WHEEL_STEP;

    private bool HasGoal => _glideX.Goal is not null || _glideY.Goal is not null;

    /// <summary>Whether something inside has been scrolled out of view.</summary>
    public bool Hides(RectTransform inside) => !FreeArea.Contains(inside.GetWorldRect().Center);

    private RectTransform Viewport => (RectTransform)Content.Parent!;

    private Rect FreeArea
    {
        get
        {
            var view = Viewport.GetWorldRect();
            return view with { Height = view.Height - CoveredTop };
        }
    }

    /// <summary>Moves to a place; a touch stops it on the way.</summary>
    /// <param name="goal">Asked in every frame, since the content can grow meanwhile.</param>
    /// <param name="seconds">0 jumps at once.</param>
    /// <param name="ease">How the way is spread over the time.</param>
    /// <param name="onComplete">Called on arrival only.</param>
    public void ScrollTo(Func<Vector2> goal, double seconds, Ease ease, Action? onComplete = null)
    {
        Stop();
        if (seconds <= 0)
        {
            Position = goal();
            onComplete?.Invoke();
            return;
        }

        _tweenStart = Position;
        _tween = Tween.To(() => 0f, passed => Position = Vector2.Lerp(_tweenStart, goal(), passed), 1f, seconds).With(ease).For(this)
            .InRealTime();
        if (onComplete is not null) _tween.OnComplete(onComplete);
        _tween.Play();
    }

    /// <summary>Moves as little as needed to have something inside in view, with some room around it.</summary>
    public void Reveal(RectTransform inside, double seconds)
    {
        var (view, area) = (FreeArea, inside.GetWorldRect());
        var way = new Vector2(WayInto(area.XMin, area.XMax, view.XMin, view.XMax), -WayInto(area.YMin, area.YMax, view.YMin, view.YMax));
        if (way == Vector2.Zero) return;

        var goal = Vector2.Clamp(Position - way, Vector2.Zero, Range);
        ScrollTo(() => goal, seconds, Ease.OutCubic);
    }

    public void Stop()
    {
        _tween?.Kill();
        _tween = null;
        _slidAt = null;
        Velocity = Vector2.Zero;
    }

    public void OnPressInside(PointerData pointer)
    {
        if (Velocity.Length() > CATCH_SPEED || IsTweening) pointer.IsClickAllowed = false;
        Stop();
        _heldBy = pointer.Id;
        _finger.Start(pointer.Position);
    }

    public virtual void OnBeginDrag(PointerData pointer)
    {
        if (FindTaker(pointer.Position - pointer.PressPosition) is { } taker)
        {
            pointer.DragTarget = taker;
            return;
        }

        Stop();
        IsDragging = true;
        _heldBy = pointer.Id;
        _fingerStart = pointer.Position;
        var (position, range, view) = (Position, Range, Viewport.Size);
        _dragStart = IsEndless
            ? position
            : new Vector2(RubberBand.Release(position.X, range.X, view.X), RubberBand.Release(position.Y, range.Y, view.Y));
        _finger.Follow(pointer.Position);
        OnBeginDragEvent?.Invoke(pointer);
    }

    public virtual void OnDrag(PointerData pointer)
    {
        if (!IsDragging) return;

        Drag(pointer);
        OnDragEvent?.Invoke(pointer);
    }

    public virtual void OnEndDrag(PointerData pointer)
    {
        if (!IsDragging) return;

        Drag(pointer);
        IsDragging = false;
        _heldBy = null;
        var velocity = HasInertia ? _finger.Velocity : Vector2.Zero;
        if (velocity.Length() > FASTEST) velocity *= FASTEST / velocity.Length();
        var (position, range, view) = (Position, Range, Viewport.Size);
        if (!IsEndless)
            velocity *= new Vector2(RubberBand.SpeedAt(position.X, range.X, view.X), RubberBand.SpeedAt(position.Y, range.Y, view.Y));
        Velocity = new Vector2(Horizontal ? velocity.X : 0, Vertical ? velocity.Y : 0);
        HeadForRest(new Vector2(_glideX.RestFrom(position.X), _glideY.RestFrom(position.Y)));
        OnEndDragEvent?.Invoke(pointer);
    }

    public virtual void OnWheel(PointerData pointer)
    {
        var steps = pointer.WheelSteps;
        var isSideways = Math.Abs(steps.X) > Math.Abs(steps.Y);
        if (!(isSideways ? Horizontal : Vertical) && FindOuter<IWheelHandler>() is { } outer)
        {
            EventSystem.Send<IWheelHandler>(outer, pointer, static (handler, data) => handler.OnWheel(data));
            return;
        }

        if (!isSideways && steps.Y > 0 && Position.Y <= 0 && FindOuter<IPullDownHandler>() is { } pulled)
        {
            EventSystem.Send<IWheelHandler>(pulled, pointer, static (handler, data) => handler.OnWheel(data));
            return;
        }

        if (MovesByNotch) steps = pointer.WheelNotches;
        if (steps == Vector2.Zero) return;

        _tween?.Kill();
        var way = (isSideways ? steps.X : -steps.Y) * (pointer.IsTouchpad && !MovesByNotch ? TOUCHPAD_STEP : WheelStep);
        var goal = new Vector2(_glideX.Goal ?? Position.X, _glideY.Goal ?? Position.Y);
        if (Vertical && !(isSideways && Horizontal)) goal.Y += way;
        else goal.X += way;

        if (!IsEndless) goal = Vector2.Clamp(goal, Vector2.Zero, Range);
        if (Horizontal) _glideX.Goal = goal.X;
        if (Vertical) _glideY.Goal = goal.Y;
        _slidAt = steps == pointer.WheelNotches ? null : Time.UnscaledNow;
        if (_slidAt is null) HeadForRest(goal);
    }

    protected internal override void OnUpdate()
    {
        if (Time.UnscaledNow - _slidAt > TOUCHPAD_PAUSE)
        {
            _slidAt = null;
            HeadForRest(new Vector2(_glideX.Goal ?? Position.X, _glideY.Goal ?? Position.Y));
        }

        if (_heldBy is { } finger && !IsOnScreen(finger)) LetGo();
        if (_heldBy is null && !IsTweening) Advance(Time.UnscaledDeltaTime);
        else Report();
    }

    protected internal override void OnLateUpdate() => Report();

    protected override void OnReset()
    {
        if (GetComponent<Graphic>() is null) SceneObject.AddComponent<TouchArea>();
    }

    protected override void OnCreated() => _ = Content;

    protected override void OnDisabled()
    {
        (IsDragging, _heldBy) = (false, null);
        Stop();
    }

    /// <summary>Moves the content without anyone noticing: a drag or glide goes on from the new place.</summary>
    internal void Shift(Vector2 way)
    {
        if (way == Vector2.Zero) return;

        _dragStart += way;
        _tweenStart += way;
        _glideX.Goal += way.X;
        _glideY.Goal += way.Y;
        Content.AnchoredPosition += new Vector2(-way.X, way.Y);
    }

    private static bool IsOnScreen(long finger)
    {
        foreach (var touch in InputQueue.Current.Touches)
        {
            if (touch.Id == finger && !touch.IsOver) return true;
        }

        return false;
    }

    private static float Fraction(float position, float range, float view)
    {
        if (range > 0) return position / range;

        // Content that fits stands at both of its ends; only pulling it tells one from the other.
        return position > 0 ? 1 + position / view : position / view;
    }

    private void Drag(PointerData pointer)
    {
        _finger.Follow(pointer.Position);
        var way = pointer.Position - _fingerStart;
        var (position, range, view) = (Position, Range, Viewport.Size);
        if (Horizontal) position.X = Follow(_dragStart.X - way.X, range.X, view.X);
        if (Vertical) position.Y = Follow(_dragStart.Y + way.Y, range.Y, view.Y);
        Position = position;
    }

    private float Follow(float position, float range, float view) =>
        IsEndless ? position : IsElastic ? RubberBand.Stretch(position, range, view) : Math.Clamp(position, 0, range);

    private void Advance(float seconds)
    {
        var (position, hasGoal) = (Position, HasGoal);
        var start = IsEndless ? new Vector2(float.NegativeInfinity) : Vector2.Zero;
        var end = IsEndless ? new Vector2(float.PositiveInfinity) : Range;
        if (Horizontal) position.X = _glideX.Step(position.X, start.X, end.X, IsElastic, seconds);
        if (Vertical) position.Y = _glideY.Step(position.Y, start.Y, end.Y, IsElastic, seconds);
        Position = position;
        if (hasGoal && !HasGoal && _slidAt is null) Arrived?.Invoke();
    }

    /// <summary>The finger left without a drag. What it stopped on its way still has to find its place.</summary>
    private void LetGo()
    {
        (_heldBy, IsDragging) = (null, false);
        if (IsTweening) return;

        if (ChooseRest?.Invoke(Position) is { } place && Vector2.Distance(place, Position) > 1) HeadForRest(Position);
    }

    private void HeadForRest(Vector2 rest)
    {
        if (ChooseRest?.Invoke(rest) is not { } chosen) return;

        if (Horizontal) _glideX.Goal = chosen.X;
        if (Vertical) _glideY.Goal = chosen.Y;
    }

    private void Report()
    {
        var position = Position;
        if (position == _reported) return;

        _reported = position;
        OnScrolled.Invoke(NormalizedPosition);
    }

    /// <summary>Who else should follow a drag in this direction.</summary>
    private SceneObject? FindTaker(Vector2 way)
    {
        var (x, y) = (Math.Abs(way.X), Math.Abs(way.Y));
        if (x > y ? !Horizontal : x < y && !Vertical) return FindOuter<IDragHandler>();
        if (IsEndless || x > y || way.Y > 0 || Position.Y > 0) return null;

        return FindOuter<IPullDownHandler>();
    }

    private SceneObject? FindOuter<T>() where T : class => EventSystem.FindHandler<T>(Transform.Parent?.SceneObject);

    private RectTransform FindContent()
    {
        foreach (var child in Transform.Children)
        {
            if (child is RectTransform rect && rect.SceneObject.IsActive) return rect;
        }

        return SceneObject.CreateRect("Content", Transform).Rect!;
    }

    /// <summary>Fills the view across the direction of scrolling, and begins at its start along it.</summary>
    private void Dock()
    {
        var content = _content!;
        var size = content.Size;
        content.AnchorMin = new Vector2(0, Vertical ? 1 : 0);
        content.AnchorMax = new Vector2(Horizontal ? 0 : 1, 1);
        content.Pivot = new Vector2(Horizontal ? 0 : 0.5f, Vertical ? 1 : 0.5f);
        content.SizeDelta = new Vector2(Horizontal ? size.X : 0, Vertical ? size.Y : 0);
        content.AnchoredPosition = Vector2.Zero;
        SizeFitter.AddTo(content.SceneObject, fitsWidth: Horizontal, fitsHeight: Vertical);
    }

    private static float WayInto(float start, float end, float viewStart, float viewEnd)
    {
        if (start - REVEAL_ROOM < viewStart) return viewStart - start + REVEAL_ROOM;
        return end + REVEAL_ROOM > viewEnd ? viewEnd - end - REVEAL_ROOM : 0;
    }
}
