/*
 * Keeps a number between two ends and shows it through the anchors of a fill and a handle. Presses
 * and drags reach Follow, which turns the pointer's place into a fraction for NormalizedValue.
 * That, the other setters of the number and changes of the ends meet in Set, which limits the
 * value, stores it and raises the event. ShowValue turns the result back into anchors; it does
 * nothing while the slider is inactive, so OnEnabled calls it again.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>A number that is set by dragging a handle along a line.</summary>
[Element("slider")]
[Needs(typeof(Image))]
public class Slider : Selectable, IPotentialDragHandler, IDragHandler
{
    private float _minValue;
    private float _maxValue = 1f;
    private float _value;
    private bool _isWhole;
    private bool _isVertical;
    private RectTransform? _fill;
    private RectTransform? _handle;

    [Optional]
    public float MinValue
    {
        get => _minValue;
        set
        {
            _minValue = value;
            Refresh();
        }
    }

    [Optional]
    public float MaxValue
    {
        get => _maxValue;
        set
        {
            _maxValue = value;
            Refresh();
        }
    }

    /// <summary>Takes only whole numbers.</summary>
    [Optional]
    public bool WholeNumbers
    {
        get => _isWhole;
        set
        {
            _isWhole = value;
            Refresh();
        }
    }

    /// <summary>Runs from the bottom to the top.</summary>
    [Optional]
    public bool IsVertical
    {
        get => _isVertical;
        set
        {
            _isVertical = value;
            ShowValue();
        }
    }

    [Optional]
    public float Value
    {
        get => _value;
        set => Set(value, isSilent: false);
    }

    /// <summary>The value between the ends, from 0 to 1.</summary>
    public float NormalizedValue
    {
        // Equal ends would divide by zero, so they count as 0.
        get => _maxValue == _minValue ? 0f : (_value - _minValue) / (_maxValue - _minValue);
        // Also works with the ends reversed: from 10 to 0, a fraction of 0.25 gives 7.5.
        set => Value = _minValue + (_maxValue - _minValue) * Math.Clamp(value, 0f, 1f);
    }

    [Optional]
    public UIEvent<float> OnValueChanged { get; set; } = new();

    /// <summary>Covers the part of its parent up to the value.</summary>
    [Optional]
    public RectTransform? Fill
    {
        get => _fill;
        set
        {
            _fill = value;
            ShowValue();
        }
    }

    /// <summary>Stands in its parent at the value; that parent is the line along which one drags.</summary>
    [Optional]
    public RectTransform? Handle
    {
        get => _handle;
        set
        {
            _handle = value;
            ShowValue();
        }
    }

    /// <summary>
    /// The handle's parent goes first, then the fill's, then the slider itself, so dragging works
    /// without either part.
    /// </summary>
    private RectTransform Line => _handle?.ParentRect ?? _fill?.ParentRect ?? (RectTransform)Transform;

    public void SetValueWithoutNotify(float value) => Set(value, isSilent: true);

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        // Lets a press alone move the value, before any drag. The base method has to run first, as
        // IsPressed is read after it.
        if (IsPressed) Follow(pointer);
    }

    public virtual void OnPotentialDrag(PointerData pointer)
    {
        // Without a drag target the event system sends no OnDrag, which is why OnDrag itself
        // doesn't ask whether the slider can be used.
        if (!CanInteract) pointer.DragTarget = null;
    }

    public virtual void OnDrag(PointerData pointer) => Follow(pointer);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowValue();
    }

    protected virtual void Follow(PointerData pointer)
    {
        var line = Line;
        var local = line.InverseTransformPoint(new Vector3(pointer.Position, 0));
        var length = _isVertical ? line.Height : line.Width;
        if (length > 0) NormalizedValue = _isVertical ? (local.Y - line.Rect.YMin) / length : (local.X - line.Rect.XMin) / length;
    }

    /// <summary>
    /// Fits the present value to changed limits and raises the event if that alters it. The old
    /// value isn't remembered: 5 becomes 3 under a maximum of 3 and stays 3 when the maximum grows
    /// to 10.
    /// </summary>
    private void Refresh() => Set(_value, isSilent: false);

    private void Set(float value, bool isSilent)
    {
        // NaN would pass through the clamp and, being unequal even to itself, count as a change at
        // each call.
        if (float.IsNaN(value)) return;

        // Math.Clamp throws when its lower limit exceeds the upper one, so reversed ends are
        // sorted first. Halves round to the even number: 2.5 becomes 2.
        value = Math.Clamp(_isWhole ? MathF.Round(value) : value, Math.Min(_minValue, _maxValue), Math.Max(_minValue, _maxValue));
        var isChanged = _value != value;
        _value = value;
        ShowValue();
        if (isChanged && !isSilent) OnValueChanged.Invoke(value);
    }

    private void ShowValue()
    {
        if (!IsActiveAndEnabled) return;

        var at = NormalizedValue;
        // Only the far anchor moves; the near one stays where the layout put it.
        if (_fill != null) _fill.AnchorMax = _isVertical ? _fill.AnchorMax with { Y = at } : _fill.AnchorMax with { X = at };
        if (_handle == null) return;

        _handle.AnchorMin = _isVertical ? _handle.AnchorMin with { Y = at } : _handle.AnchorMin with { X = at };
        _handle.AnchorMax = _isVertical ? _handle.AnchorMax with { Y = at } : _handle.AnchorMax with { X = at };
    }
}
