/*
 * Turns a count of finished steps into a slider position and a text. Initialising comes first:
 * until the model has given Max, it is 0 and any value is clamped to 0.
 */
namespace UIManaging.Common;

public sealed record IntegerProgressBarModel(int MaxValue);

/// <summary>Shows how many of some steps are done, such as "3/10".</summary>
public class IntegerProgressBar : BaseContextDataView<IntegerProgressBarModel>, IProgressBar
{
    [Expected] private Slider _slider = null!;
    [Optional] private Label? _text;

    private int _value;

    public event Action<float>? ValueChanged;

    public float Min => 0;

    public float Max { get; private set; }

    public float Value
    {
        get => _value;
        set
        {
            var progress = Math.Clamp(value, Min, Max);
            // The cast cuts the fraction off, while the slider and the event get it: 3.7 of 10
            // reads "3/10".
            _value = (int)progress;
            _slider.Value = progress;
            if (_text != null) _text.Text = $"{_value}/{(int)Max}";
            ValueChanged?.Invoke(progress);
        }
    }

    protected override void OnInitialized()
    {
        // A negative count becomes 0, because Math.Clamp throws when the maximum is below the
        // minimum.
        Max = Math.Max(ContextData!.MaxValue, 0);
        (_slider.MinValue, _slider.MaxValue) = (Min, Max);
    }
}
