/*
 * Moves a slider from the model's start to its target and writes "value/maximum" on an optional
 * label. Play clamps the target, jumps to the start through UpdateSliderValue and then runs a
 * tween that hands its values to Show. Set SliderMaxValue before Play, since both the clamp and
 * the label read it.
 */
using System.Globalization;
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

public sealed class AnimateSliderModel
{
    public float StartValue { get; set; }

    public float TargetValue { get; set; }
}

/// <summary>Sweeps a slider from one value to another, while a label counts along.</summary>
public sealed class AnimateSliderBehaviour : Component
{
    [Expected] private Slider _slider = null!;
    [Optional] private Label? _progressText;
    [Optional] private float _time = 1;

    public float SliderMaxValue { get => _slider.MaxValue; set => _slider.MaxValue = value; }

    public AnimateSliderModel Model { get; set; } = new();

    /// <summary>Takes the place of a running sweep, whose end is then not reported.</summary>
    public void Play(Action? onAnimationFinished = null)
    {
        // The clamped target is written back to the model too: 120 on a slider from 0 to 100
        // becomes 100.
        var target = Model.TargetValue = Math.Clamp(Model.TargetValue, _slider.MinValue, _slider.MaxValue);
        UpdateSliderValue(Model.StartValue);
        Tween.To(() => _slider.Value, value => Show(value, MathF.Floor(value)), target, _time).For(this).OnComplete(() =>
        {
            // On the way the label counts whole numbers, 12.7 as 12; the end shows the target
            // itself, so 40.5 isn't left standing as 40.
            Show(target, target);
            onAnimationFinished?.Invoke();
        }).Play();
    }

    public void UpdateSliderValue(float value)
    {
        // Without this a running sweep would go on and overwrite the value set here.
        MotionRunner.KillAllOf(this);
        Show(value, value);
    }

    private void Show(float value, float counted)
    {
        _slider.Value = value;
        if (_progressText != null) _progressText.Text = string.Format(CultureInfo.InvariantCulture, "{0}/{1}", counted, _slider.MaxValue);
    }
}
