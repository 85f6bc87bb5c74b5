/*
 * Moves a keyboard focus through the selectable elements and works the focused one. InputQueue
 * offers it the keys that the EventSystem has not used, and calls Leave whenever a touch begins.
 * Move collects the reachable elements anew for each Tab, sorts them and goes one on. Text fields
 * become the EventSystem's selection, while other elements are held in _current and surrounded by
 * the FocusFrame, which checks in each late update that its target can still be used.
 */
using System.Numerics;
using Engine.UI;
using Engine.Windowing;
using SDL;
using SkiaSharp;

namespace Engine.Input;

/// <summary>
/// Lets people without a mouse use every element: Tab goes from one to the next, Space and Enter press it, the arrow keys
/// move a slider. A frame shows where one is; it goes with the next touch.
/// </summary>
internal sealed class KeyboardFocus
{
    private const int SORTING_ORDER = 9_000;
    private const float SLIDER_STEP = 0.05f;
    private const double REVEAL_SECONDS = 0.2;

    /// <summary>
    /// Null while nothing is focused, and also while a text field has the EventSystem's selection.
    /// </summary>
    private Selectable? _current;
    private FocusFrame? _frame;

    public static KeyboardFocus Current => World.Current.Get<KeyboardFocus>();

    /// <summary>True when the key has had its effect here.</summary>
    public bool Press(KeyDown key)
    {
        // The element may have been covered or switched off since the last key, and must not be
        // clicked or moved then.
        if (_current is not null && !IsStillThere(_current)) Leave();
        switch (key.Key)
        {
            case SDL_Keycode.SDLK_TAB:
                Move((key.Modifiers & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? -1 : 1);
                return true;
            case SDL_Keycode.SDLK_SPACE or SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER when _current is IPointerClickHandler:
                // A held key clicks once; its repeats are still reported as used, so they do not
                // reach KeyPressed.
                if (!key.IsRepeat) _current.Click();
                return true;
            case SDL_Keycode.SDLK_LEFT or SDL_Keycode.SDLK_DOWN when _current is Slider slider:
                slider.NormalizedValue -= StepOf(slider);
                return true;
            case SDL_Keycode.SDLK_RIGHT or SDL_Keycode.SDLK_UP when _current is Slider slider:
                slider.NormalizedValue += StepOf(slider);
                return true;
            default:
                return false;
        }
    }

    public void Leave()
    {
        _current = null;
        if (_frame != null) _frame.SceneObject.SetActive(false);
    }

    /// <summary>
    /// In normalized units. A whole-number slider from 0 to 10 moves by 1 / 10, which is one whole
    /// value; the lower bound of 1 keeps an empty range from dividing by zero.
    /// </summary>
    private static float StepOf(Slider slider) => slider.WholeNumbers ? 1f / Math.Max(slider.MaxValue - slider.MinValue, 1f) : SLIDER_STEP;

    /// <summary>False when it is gone or switched off, or when a popup has come above it.</summary>
    private static bool IsStillThere(Selectable element) => element != null && element.CanInteract && IsReachable(element);

    private void Move(int step)
    {
        var elements = FindElements();
        if (elements.Count == 0) return;

        // A selected text field comes before _current as the starting point, because entering the
        // field has cleared _current.
        var typing = EventSystem.Current.Selected != null ? EventSystem.Current.Selected!.GetComponent<Selectable>() : null;
        var from = elements.IndexOf(typing ?? _current!);
        // Wraps around at both ends: of 4 elements, 3 + 1 leads to 0 and 0 - 1 to 3. Adding the
        // count keeps the remainder from going negative. Without a starting point Tab begins at
        // the first element and Shift+Tab at the last.
        var next = elements[from < 0 ? (step > 0 ? 0 : elements.Count - 1) : (from + step + elements.Count) % elements.Count];
        next.GetComponentInParent<ScrollView>()?.Reveal((RectTransform)next.Transform, REVEAL_SECONDS);
        if (next is TextField field)
        {
            Leave();
            EventSystem.Current.Select(field.SceneObject);
            return;
        }

        // Ends any typing; a field left selected would be the starting point of the next Tab
        // again.
        EventSystem.Current.Select(null);
        _current = next;
        if (_frame == null) _frame = FocusFrame.Create();
        _frame.Surround(next);
    }

    /// <summary>All that a finger could reach now or after scrolling, in reading order.</summary>
    private static List<Selectable> FindElements()
    {
        var found = new List<Selectable>();
        foreach (var canvas in CanvasList.Current.Sorted)
        {
            foreach (var element in canvas.SceneObject.GetComponentsInChildren<Selectable>())
            {
                // An element below nested canvases is met once for each of them, hence the check
                // for duplicates.
                if (element.CanInteract && !found.Contains(element) && IsReachable(element)) found.Add(element);
            }
        }

        return InReadingOrder(found);
    }

    /// <summary>Line by line from the top, and from left to right in each.</summary>
    private static List<Selectable> InReadingOrder(List<Selectable> elements)
    {
        var fromTop = elements.Select(element => (Element: element, Area: ((RectTransform)element.Transform).GetWorldRect()))
            .OrderByDescending(each => each.Area.Center.Y);
        var lines = new List<List<(Selectable Element, Rect Area)>>();
        foreach (var next in fromTop)
        {
            // Compared with the first element of the line, not the last, so slightly staggered
            // elements cannot chain into one long line.
            if (lines.Count == 0 || !IsSameLine(lines[^1][0].Area, next.Area)) lines.Add([]);
            lines[^1].Add(next);
        }

        return [.. lines.SelectMany(line => line.OrderBy(each => each.Area.XMin)).Select(each => each.Element)];
    }

    /// <summary>Each reaches over the middle of the other; a tall element is on no line with all that stands beside it.</summary>
    private static bool IsSameLine(Rect a, Rect b) => Math.Abs(a.Center.Y - b.Center.Y) < Math.Min(a.Height, b.Height) / 2;

    private static bool IsReachable(Selectable element)
    {
        if (element.GetComponentInParent<Overlay>() is { IsOpen: false }) return false; // it slides away

        var area = (RectTransform)element.Transform;
        // An element scrolled out of sight cannot be hit itself, so the middle of its view is
        // tested instead: it counts if nothing foreign covers the view there.
        if (element.GetComponentInParent<ScrollView>() is { } view && view.Hides(area))
            return TopmostAt((RectTransform)view.Transform) is { } top && top.GetComponentInParent<ScrollView>() == view;

        // A touch on the middle must end up at this very element, which rules out those beneath a
        // popup.
        return EventSystem.FindHandler<IPointerDownHandler>(TopmostAt(area)) == element.SceneObject;
    }

    private static SceneObject? TopmostAt(RectTransform area) => EventSystem.Current.HitsAt(area.GetWorldRect().Center) is [var top, ..]
        ? top.SceneObject
        : null;

    private sealed class FocusFrame : Graphic
    {
        private const float DISTANCE = 8f;

        private Selectable? _target;

        internal override float Overhang => DISTANCE * 2;

        public static FocusFrame Create()
        {
            var canvas = SceneObject.CreateRect(nameof(FocusFrame)).AddComponent<Canvas>();
            canvas.SortingOrder = SORTING_ORDER;
            canvas.SceneObject.SurviveSceneLoads();
            var frame = SceneObject.CreateRect("Frame", canvas.Transform).AddComponent<FocusFrame>();
            // The frame lies over its target; as a touch target it could be the topmost hit there
            // and make the target seem unreachable.
            frame.IsTouchTarget = false;
            return frame;
        }

        public void Surround(Selectable target)
        {
            // Set before Follow, which reads it to check and measure the target.
            _target = target;
            SceneObject.SetActive(true);
            Follow();
        }

        protected internal override void OnLateUpdate() => Follow();

        protected override void Draw(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 6, Color = SKColors.White };
            // Half the shorter side, at most 48: a size of 60 by 200 gets a radius of 30, and 200
            // by 200 gets 48.
            var radius = Math.Min(Math.Min(size.X, size.Y) / 2, 48);
            canvas.DrawRoundRect(SKRect.Create(size.X, size.Y), radius, radius, paint);
        }

        private void Follow()
        {
            if (!IsStillThere(_target!))
            {
                Current.Leave();
                return;
            }

            var area = ((RectTransform)_target!.Transform).GetWorldRect();
            // Adds the distance on both sides: a target of 100 by 40 gets a frame of 116 by 56
            // around the same center.
            Rect.SizeDelta = area.Size + new Vector2(2 * DISTANCE);
            Rect.Position = new Vector3(area.Center, 0);
        }
    }
}
