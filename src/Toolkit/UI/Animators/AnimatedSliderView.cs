/*
 * Feeds a slider sweep from a context model and reports its end through AnimationFinished.
 * Initialization passes the model's start, end and maximum to Play, which either jumps to the
 * target or leaves the sweep to AnimateSliderBehaviour. On a jump the event is raised before Play
 * returns, so listeners must subscribe before the view is initialized.
 */
using Modules.Sound;
using UIManaging.Animated.Behaviours;
using UIManaging.Common;

namespace UIManaging.Animated;

public interface IAnimatedSliderModel
{
    float StartValue { get; }

    float EndValue { get; }

    int MaxValue { get; }
}

/// <summary>A bar that sweeps, with a sound, from where the user stood to where he stands now.</summary>
public class AnimatedSliderView<TAnimatedSliderModel> : BaseContextDataView<TAnimatedSliderModel>
    where TAnimatedSliderModel : IAnimatedSliderModel
{
    /// <summary>
    /// In the slider's own units: from 3 to 3.005 is a jump, from 3 to 3.5 a sweep.
    /// </summary>
    private const float SMALLEST_SWEEP = 0.01f;

    [Expected] private AnimateSliderBehaviour _animateSliderBehaviour = null!;

    [Inject] private ISoundManager _soundManager = null!;

    public event Action? AnimationFinished;

    protected override void OnInitialized() => Play(ContextData!.StartValue, ContextData.EndValue, ContextData.MaxValue);

    protected void Play(float startValue, float targetValue, int maxValue)
    {
        if (startValue != targetValue) _soundManager.Play(SoundType.XpBarSweep, MixerChannel.SpecialEffects);
        // Comes before the values, because the sweep clamps its target to this maximum and the
        // label prints it.
        _animateSliderBehaviour.SliderMaxValue = maxValue;
        if (Math.Abs(targetValue - startValue) < SMALLEST_SWEEP)
        {
            _animateSliderBehaviour.UpdateSliderValue(targetValue);
            AnimationFinished?.Invoke();
            return;
        }

        _animateSliderBehaviour.Model = new AnimateSliderModel { StartValue = startValue, TargetValue = targetValue };
        // A second Play during a sweep replaces it, and the event is then raised only for the
        // later one.
        _animateSliderBehaviour.Play(() => AnimationFinished?.Invoke());
    }
}

public sealed class AnimatedSliderView : AnimatedSliderView<IAnimatedSliderModel>;
