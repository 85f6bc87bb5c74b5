using System.Numerics;
using Engine.Input;
using Engine.Windowing;

namespace Engine.UI;

/// <summary>An element that can be selected, and then gets what is typed.</summary>
public interface ISelectHandler
{
    /// <summary>True keeps it selected when the user taps elsewhere, unless another element is selected there.</summary>
    bool KeepsSelection => false;

    void OnSelect();

    void OnDeselect();
}

public interface IKeyHandler
{
    /// <summary>True when the key has had its effect here; else it goes on, the Escape key to the page behind.</summary>
    bool OnKey(KeyDown key);

    void OnText(string text);

    /// <summary>Text that an input method still composes.</summary>
    void OnComposition(TextComposed composition);
}

/// <summary>Leads touches, keys and text to the elements of the user interface.</summary>
public sealed class EventSystem
{
    /// <summary>A finger that moves less than this still taps.</summary>
    public const float DRAG_THRESHOLD = 24f;

    /// <summary>As desktops count it.</summary>
    private const double CLICK_SERIES_SECONDS = 0.5;

    /// <summary>Nobody sees what has come up under the finger and means it any sooner.</summary>
    private const double REACTION_SECONDS = 0.3;

    private readonly Dictionary<long, PointerData> _pointers = [];
    private readonly List<Hit> _hits = [];
    private SceneObject? _lastClicked;
    private SceneObject? _lastClickTarget;
    private Vector2 _lastClickPosition;
    private double _lastClickTime;
    private SceneObject? _targetAtLastClick;
    private double _targetChangeTime;
    private int _clickCount;
    private double _ignoresPressesUntil;
    private string? _ignoredText;

    public static EventSystem Current => World.Current.Get<EventSystem>();

    /// <summary>The element that gets keys and text.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>A change of the selection is under way.</summary>
    public bool IsSelecting { get; private set; }

    public bool IsIgnoringPresses => Time.UnscaledNow < _ignoresPressesUntil;

    /// <summary>Called at each press before the selection is given up; answering true keeps it.</summary>
    public Func<SceneObject?, bool>? KeepsSelection { get; set; }

    /// <summary>Raised when an element has been selected or nothing is any more.</summary>
    public event Action<SceneObject?>? SelectionChanged;

    /// <summary>All touch targets under a point, the topmost first.</summary>
    public IReadOnlyList<Hit> HitsAt(Vector2 position)
    {
        var hits = new List<Hit>();
        CanvasList.Current.FindHits(position, hits);
        return hits;
    }

    public void Select(SceneObject? target)
    {
        if (IsSelecting || ReferenceEquals(target, Selected)) return;

        IsSelecting = true;
        var former = Selected;
        Selected = target;
        if (former != null)
        {
            Call<ISelectHandler>(former, static handler => handler.OnDeselect());
            if (target == null && former.GetComponents<ISelectHandler>().Any(static handler => handler.KeepsSelection))
            {
                (Selected, IsSelecting) = (former, false);
                return;
            }
        }

        if (target != null) Call<ISelectHandler>(target, static handler => handler.OnSelect());
        IsSelecting = false;
        SelectionChanged?.Invoke(target);
    }

    /// <summary>For what comes up under the finger: a hasty second tap was meant for what lay there before.</summary>
    public void IgnorePresses(double seconds) => _ignoresPressesUntil = Math.Max(_ignoresPressesUntil, Time.UnscaledNow + seconds);

    /// <summary>For what a field has taken over while it was composed: some input methods hand it in too when they are stopped.</summary>
    public void IgnoreOnce(string text) => _ignoredText = text;

    /// <summary>
    /// Since the click before, something else has come under the finger. A press there was meant for what is gone when it is the second half
    /// of a double click, or when the other thing has only just come, as a page does on a slow machine.
    /// </summary>
    public bool IsHasty(Vector2 position) => IsHasty(position, TopmostAt(position));

    /// <summary>Calls all handlers of one kind on an object; one that throws does not stop the rest.</summary>
    public static bool Send<T>(SceneObject target, PointerData pointer, Action<T, PointerData> call) where T : class, IPointerHandler =>
        Call<T>(target, handler => call(handler, pointer));

    /// <summary>Calls the handlers on the object or on the nearest one above that has some; says which one that was.</summary>
    public static SceneObject? SendUp<T>(SceneObject? target, PointerData pointer, Action<T, PointerData> call) where T : class, IPointerHandler
    {
        var receiver = FindHandler<T>(target);
        if (receiver is not null) Send(receiver, pointer, call);
        return receiver;
    }

    /// <summary>The object itself or the nearest one above it with an enabled handler of this kind.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? target) where T : class
    {
        for (var node = target != null ? target.Transform : null; node is not null; node = node.Parent)
        {
            foreach (var component in node.SceneObject.Components)
            {
                if (component is T && component.IsActiveAndEnabled) return node.SceneObject;
            }
        }

        return null;
    }

    internal void Step(IReadOnlyList<Touch> touches)
    {
        if (Selected is not null && (Selected == null || !Selected.IsActiveInHierarchy)) Select(null);
        WatchLastClick();
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (touch.Phase == TouchPhase.Began) Press(touch);
            else if (touch.IsOver) Release(touch);
            else if (touch.Phase == TouchPhase.Moved) Move(touch);
        }
    }

    internal bool Scroll(Vector2 position, Vector2 steps, Vector2 notches, bool isTouchpad)
    {
        var data = new PointerData
        {
            Position = position, PressPosition = position, CurrentObject = TopmostAt(position),
            WheelSteps = steps, WheelNotches = notches, IsTouchpad = isTouchpad,
        };
        return SendUp<IWheelHandler>(data.CurrentObject, data, static (handler, pointer) => handler.OnWheel(pointer)) is not null;
    }

    internal bool Press(KeyDown key)
    {
        _ignoredText = null;
        var isUsed = false;
        if (Selected != null) Call<IKeyHandler>(Selected, handler => isUsed |= handler.OnKey(key));
        return isUsed;
    }

    internal void Type(string text)
    {
        var isIgnored = text == _ignoredText;
        _ignoredText = null;
        if (!isIgnored && Selected != null) Call<IKeyHandler>(Selected, handler => handler.OnText(text));
    }

    internal void Compose(TextComposed composition)
    {
        if (composition.Text.Length > 0) _ignoredText = null;
        if (Selected != null) Call<IKeyHandler>(Selected, handler => handler.OnComposition(composition));
    }

    private static bool Call<T>(SceneObject target, Action<T> call) where T : class
    {
        var isCalled = false;
        foreach (var component in target.Components.ToArray())
        {
            if (component is not T handler || !component.IsActiveAndEnabled) continue;

            isCalled = true;
            Guarded.Run(() => call(handler), component);
        }

        return isCalled;
    }

    private bool FollowsClick => World.Current.Clock.UnscaledNow - _lastClickTime < CLICK_SERIES_SECONDS;

    private void WatchLastClick()
    {
        if (_lastClickTarget is null) return;

        var target = FindControl(TopmostAt(_lastClickPosition));
        if (target != _targetAtLastClick) (_targetAtLastClick, _targetChangeTime) = (target, Time.UnscaledNow);
    }

    private SceneObject? TopmostAt(Vector2 position)
    {
        CanvasList.Current.FindHits(position, _hits);
        return _hits.Count > 0 ? _hits[0].SceneObject : null;
    }

    private void Press(Touch touch)
    {
        if (IsIgnoringPresses) return;

        var target = TopmostAt(touch.Position);
        if (touch.IsFromWheel)
        {
            _pointers[touch.Id] = new PointerData { Id = touch.Id, Position = touch.Position, PressPosition = touch.Position, CurrentObject = target };
            return;
        }

        var pointer = new PointerData
        {
            Id = touch.Id, Position = touch.Position, PressPosition = touch.Position, PressedObject = target, CurrentObject = target,
            ClickCount = NextClickCount(target), IsClickAllowed = !IsHasty(touch.Position, target),
        };
        _pointers[touch.Id] = pointer;

        for (var place = FindHandler<IPressInsideHandler>(target); place is not null;
            place = FindHandler<IPressInsideHandler>(place.Transform.Parent?.SceneObject))
            Send<IPressInsideHandler>(place, pointer, static (handler, data) => handler.OnPressInside(data));

        if (pointer.IsClickAllowed)
        {
            var selectable = FindHandler<ISelectHandler>(target);
            if (selectable != Selected && KeepsSelection?.Invoke(target) != true) Select(selectable);
            SendUp<IPointerDownHandler>(target, pointer, static (handler, data) => handler.OnPointerDown(data));
        }

        pointer.DragTarget ??= FindHandler<IDragHandler>(target);
        if (pointer.DragTarget != null)
            Send<IPotentialDragHandler>(pointer.DragTarget, pointer, static (handler, data) => handler.OnPotentialDrag(data));
    }

    private void Move(Touch touch)
    {
        if (!_pointers.TryGetValue(touch.Id, out var pointer)) return;

        pointer.Delta = touch.Position - pointer.Position;
        pointer.Position = touch.Position;
        pointer.CurrentObject = TopmostAt(touch.Position);
        if (!pointer.IsDragging && Vector2.Distance(touch.Position, pointer.PressPosition) < DRAG_THRESHOLD) return;

        if (!pointer.IsDragging) BeginDrag(pointer);
        if (pointer.DragTarget != null) Send<IDragHandler>(pointer.DragTarget, pointer, static (handler, data) => handler.OnDrag(data));
    }

    private static void BeginDrag(PointerData pointer)
    {
        pointer.IsDragging = true;
        if (pointer.DragTarget == null) return;

        if (FindHandler<IPointerDownHandler>(pointer.PressedObject) != pointer.DragTarget) SendRelease(pointer);
        pointer.IsClickAllowed = false;
        for (SceneObject? told = null; pointer.DragTarget != null && pointer.DragTarget != told;)
        {
            told = pointer.DragTarget;
            Send<IBeginDragHandler>(told, pointer, static (handler, data) => handler.OnBeginDrag(data));
        }
    }

    private static void SendRelease(PointerData pointer)
    {
        if (FindHandler<IPointerDownHandler>(pointer.PressedObject) is { } pressed)
            Send<IPointerUpHandler>(pressed, pointer, static (handler, data) => handler.OnPointerUp(data));
    }

    private void Release(Touch touch)
    {
        // A very quick flick is over before any frame has seen it move.
        if (touch.Phase == TouchPhase.Ended && _pointers.TryGetValue(touch.Id, out var held) && !held.IsDragging) Move(touch);
        if (!_pointers.Remove(touch.Id, out var pointer)) return;

        pointer.Delta = touch.Position - pointer.Position;
        pointer.Position = touch.Position;
        pointer.CurrentObject = TopmostAt(touch.Position);

        var hasLostPress = pointer.IsDragging && pointer.DragTarget != null
            && FindHandler<IPointerDownHandler>(pointer.PressedObject) != pointer.DragTarget;
        pointer.IsCanceled = touch.Phase == TouchPhase.Canceled;
        pointer.IsClickAllowed &= !pointer.IsCanceled;
        if (!hasLostPress) SendRelease(pointer);
        if (pointer.IsClickAllowed) Click(pointer);
        if (pointer.IsDragging && pointer.DragTarget != null)
            Send<IEndDragHandler>(pointer.DragTarget, pointer, static (handler, data) => handler.OnEndDrag(data));
    }

    private void Click(PointerData pointer)
    {
        (_lastClicked, _lastClickTime, _clickCount) = (pointer.PressedObject, World.Current.Clock.UnscaledNow, pointer.ClickCount);
        var target = FindHandler<IPointerClickHandler>(pointer.PressedObject);
        if (FindHandler<IPointerClickHandler>(pointer.CurrentObject) != target) target = null;
        (_lastClickTarget, _targetAtLastClick, _lastClickPosition) = (target, target, pointer.Position);
        if (target == null) return;

        Send<IPointerClickHandler>(target, pointer, static (handler, data) => handler.OnPointerClick(data));
    }

    private int NextClickCount(SceneObject? target)
    {
        var isSeries = target != null && target == _lastClicked && FollowsClick;
        return isSeries ? _clickCount + 1 : 1;
    }

    private bool IsHasty(Vector2 position, SceneObject? target)
    {
        if (_lastClickTarget is null || Vector2.Distance(position, _lastClickPosition) >= DRAG_THRESHOLD) return false;

        var isTooSoon = FollowsClick || Time.UnscaledNow - _targetChangeTime < REACTION_SECONDS;
        return isTooSoon && FindControl(target) is { } control && control != _lastClickTarget;
    }

    /// <summary>What a tap there has an effect on: some, such as the record button, answer the press already.</summary>
    private static SceneObject? FindControl(SceneObject? target) =>
        FindHandler<IPointerClickHandler>(target) ?? FindHandler<IPointerDownHandler>(target);
}
