/*
 * Turns the movement of a slider into two events: one for steps along the way and one for the
 * whole edit. The first movement opens an edit by noting _startValue; it closes when no touch is
 * left or the item is disabled. Until then SetValue is ignored, so the character cannot pull the
 * slider away.
 */
using System.Globalization;
using Engine.Input;
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The slider for one measure of the body. It reports each move, and the whole way when the finger leaves.</summary>
public sealed class AdjustmentItemWithSlider : TextWardrobeUIItem<UmaAdjustment>
{
    private const float THRESHOLD = 0.01f;
    private const float UI_MIN_VALUE = -100;
    private const float UI_MAX_VALUE = 100;

    [Expected] private Slider _slider = null!;
    [Expected] private Label _valueText = null!;
    [Expected] private RectTransform _defaultMark = null!;

    private float _previousValue = 0.5f;
    private float? _startValue;

    public event Action<float>? AdjustmentChanged;
    public event Action<float, float>? AdjustmentChangedDiff;

    /// <summary>Follows the character, except under the user's finger.</summary>
    public void SetValue(float value)
    {
        if (_startValue is not null || (value == _slider.Value && value == _previousValue)) return;

        _slider.SetValueWithoutNotify(_previousValue = value);
        ShowValue(value);
    }

    public void SetDefaultValue(float value) =>
        (_defaultMark.AnchorMin, _defaultMark.AnchorMax) =
            (_defaultMark.AnchorMin with { X = value }, _defaultMark.AnchorMax with { X = value });

    protected override void OnCreated() => _slider.OnValueChanged += OnSliderMoved;

    protected override void OnUpdate()
    {
        if (_startValue is not null && InputQueue.Current.Touches.Count == 0) EndEdit();
    }

    /// <summary>
    /// An item hidden in the middle of a drag still reports it.
    /// </summary>
    protected override void OnDisabled() => EndEdit();

    private void OnSliderMoved(float value)
    {
        ShowValue(value);
        _startValue ??= _previousValue;
        // Measured from the last reported value, so small moves add up: from 0.5, a move to 0.506
        // is silent and 0.512 is reported.
        if (Math.Abs(value - _previousValue) >= THRESHOLD) AdjustmentChanged?.Invoke(_previousValue = value);
    }

    private void EndEdit()
    {
        if (_startValue is not { } start) return;

        (_startValue, _previousValue) = (null, _slider.Value);
        // Ignores THRESHOLD, so the exact end is reported even after a tiny move. The edit is
        // already closed, so a listener may call SetValue.
        if (start != _slider.Value) AdjustmentChangedDiff?.Invoke(start, _slider.Value);
    }

    /// <summary>
    /// Maps 0 to 1 onto -100 to 100: 0.75 shows +50, 0.5 shows 0.
    /// </summary>
    private void ShowValue(float value) =>
        _valueText.Text = ((int)(UI_MIN_VALUE + (UI_MAX_VALUE - UI_MIN_VALUE) * value)).ToString("+0;-0;0", CultureInfo.InvariantCulture);
}
