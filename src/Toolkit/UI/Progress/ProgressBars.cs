/*
 * Draws a progress in three ways: as a line, as a ring and as bare text. The setter in ProgressBar
 * has already clamped the value and made the text when it calls OnValueChanged, so these classes
 * only pass both on to their parts.
 */
namespace UIManaging.Common;

/// <summary>A line that fills from the left.</summary>
public sealed class HorizontalProgressBar : ProgressBar
{
    [Expected] private Slider _slider = null!;
    [Optional] private Label? _text;

    protected override void OnValueChanged(float value, string textValue)
    {
        _slider.Value = value;
        if (_text != null) _text.Text = textValue;
    }
}

/// <summary>A ring that fills clockwise, with a knob that runs along.</summary>
public sealed class RadialProgressBar : ProgressBar
{
    [Expected] private Image _progress = null!;
    [Expected] private Label _counter = null!;
    [Optional] private RectTransform? _knob;

    protected override void OnValueChanged(float value, string textValue)
    {
        _progress.FillAmount = value;
        _counter.Text = textValue;
        // Negative, so that the knob goes clockwise with the fill: 0.25 turns it to -90 degrees.
        if (_knob != null) _knob.LocalRotation = Rotations.FromEuler(0f, 0f, -360f * value);
    }
}

public sealed class TextProgressBar : ProgressBar
{
    [Expected] private Label _text = null!;

    protected override void OnValueChanged(float value, string textValue) => _text.Text = textValue;
}
