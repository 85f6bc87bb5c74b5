/*
 * Translates between a wheel position from 0 to 1 and a value from 0 to MaxValue. A turn of the
 * wheel and a call of SetValue both end in Report, which applies the value before it raises the
 * two events. SetValueSilent only moves the wheel, its mark and its text. Setup has to run first,
 * or turns and releases reach nobody.
 */
namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>The wheel that stands above a selector and sets one value of its kind of asset. Its range begins at 0.</summary>
public abstract class AssetViewJogWheel : Component
{
    [Expected] private JogWheelInputHandler _wheel = null!;

    private Action? _pointerDown;
    private Action? _pointerUp;
    private bool _isSetUp;

    public event Action<float>? ScrollbarValueChanged;

    /// <summary>Told the wheel's position, from 0 to 1.</summary>
    public event Action<float>? ScrollBarHorizontalPositionUpdated;

    protected abstract float MaxValue { get; }

    protected abstract float DefaultValue { get; }

    public void Setup()
    {
        // A second subscription would apply each turn twice.
        if (_isSetUp) return;

        _isSetUp = true;
        _wheel.OnValueChanged += OnPositionChanged;
        _wheel.Pressed += () => _pointerDown?.Invoke();
        // The listener is looked up at each release, so one set after Setup still counts, and
        // clearing it brings OnPointerUp back.
        _wheel.Released += () => (_pointerUp ?? OnPointerUp)();
    }

    public virtual void Display(bool visible) => SceneObject.SetActive(visible);

    public void SetValue(float value)
    {
        SetValueSilent(value);
        Report(Math.Clamp(value, 0, MaxValue), _wheel.Value);
    }

    public virtual void SetValueSilent(float value)
    {
        _wheel.SetValueWithoutNotify(PositionOf(value));
        _wheel.Mark = PositionOf(DefaultValue);
        SetDisplayText(Math.Clamp(value, 0, MaxValue));
    }

    public virtual void Reset() => SetValue(DefaultValue);

    public void SetDisplayText(float value) => _wheel.ValueText.Text = GetTextFormat(value);

    public void SetOnPointerDownListener(Action? listener) => _pointerDown = listener;

    /// <summary>The listener runs in place of the wheel's own answer to a release.</summary>
    public void SetOnPointerUpListener(Action? listener) => _pointerUp = listener;

    public void ResetEvents() => _pointerDown = _pointerUp = null;

    protected abstract string GetTextFormat(float value);

    protected abstract void Apply(float value);

    protected virtual void OnPointerUp() { }

    /// <summary>
    /// With a MaxValue of 24, a value of 12 gives 0.5. An empty range gives 0, which avoids a
    /// division by zero.
    /// </summary>
    private float PositionOf(float value) => MaxValue > 0 ? value / MaxValue : 0;

    private void OnPositionChanged(float position)
    {
        SetDisplayText(position * MaxValue);
        Report(position * MaxValue, position);
    }

    private void Report(float value, float position)
    {
        Apply(value);
        ScrollbarValueChanged?.Invoke(value);
        ScrollBarHorizontalPositionUpdated?.Invoke(position);
    }
}
