using System.Globalization;
using Engine.Tweens;
using UIManaging.Common;

namespace UIManaging.Animated;

public sealed record TextIncrementAnimationModel(int From, int To);

/// <summary>Tells a counting step from where to where it counts.</summary>
public class TextIncrementAnimationDataProvider : BaseContextPanel<TextIncrementAnimationModel>
{
    public TextIncrementAnimationModel? AnimationModel => ContextData;

    protected override void OnInitialized() { }
}

/// <summary>A step that counts a number up in a text. The numbers are read when it runs, so each showing can have its own.</summary>
public sealed class TextValueIncrementTweenAction : SequencerStep
{
    [Expected] private Label _targetText = null!;
    [Expected] private TextIncrementAnimationDataProvider _animationDataProvider = null!;
    [Optional] private float _duration = 1;

    private string? _initialText;

    public override void AddTo(Sequence sequence, double start)
    {
        if (_animationDataProvider.AnimationModel is null) Log.Error($"{SceneObject} TextIncrementAnimationDataProvider has empty model");
        _initialText = _targetText.Text;
        sequence.Insert(start, Tween.To(() => 0f, Show, 1f, _duration));
    }

    public override void ResetToInitialState() => _targetText.Text = _initialText ?? _targetText.Text;

    private void Show(float passed)
    {
        if (_animationDataProvider.AnimationModel is not var (from, to)) return;

        _targetText.Text = Math.Round(from + ((double)to - from) * passed).ToString(CultureInfo.InvariantCulture);
    }
}

public static class TweenExtensitons
{
    /// <summary>Counts in a text, which is first written with the first step.</summary>
    public static Tween<int> DOValueAsTextChange(this Label text, int startValue, int endValue, float duration)
    {
        var tween = Tween.To(() => startValue, value => text.Text = value.ToString(CultureInfo.InvariantCulture), endValue, duration);
        tween.For(text);
        return tween;
    }
}
