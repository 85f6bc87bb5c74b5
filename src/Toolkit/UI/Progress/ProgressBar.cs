/*
 * Keeps a progress between 0 and 1 and passes a change on, first to the subclass, which draws it,
 * then to the listeners of ValueChanged.
 */
using Extensions;

namespace UIManaging.Common;

public interface IProgressBar
{
    event Action<float> ValueChanged;

    float Value { get; set; }

    float Min { get; }

    float Max { get; }
}

/// <summary>Shows how far something has come, from 0 to 1.</summary>
public abstract class ProgressBar : Component, IProgressBar
{
    private const float MIN_PROGRESS_VALUE = 0f;
    private const float MAX_PROGRESS_VALUE = 1f;

    private float _value;

    public event Action<float>? ValueChanged;

    public float Min => MIN_PROGRESS_VALUE;

    public float Max => MAX_PROGRESS_VALUE;

    public float Value
    {
        get => _value;
        set
        {
            // Compared before clamping: 1.2 on a full bar is drawn and announced again as 1, while
            // 0 on a new bar does nothing.
            if (value.IsApproximately(_value)) return;

            _value = Math.Clamp(value, MIN_PROGRESS_VALUE, MAX_PROGRESS_VALUE);
            // Halves go to the even number: 0.125 gives "12%".
            OnValueChanged(_value, $"{MathF.Round(_value * 100f)}%");
            ValueChanged?.Invoke(_value);
        }
    }

    public void Reset() => Value = MIN_PROGRESS_VALUE;

    protected abstract void OnValueChanged(float value, string textValue);
}
