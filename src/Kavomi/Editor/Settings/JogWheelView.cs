using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>An advanced setting that is a number on a wheel, with a dot at its default.</summary>
public abstract class JogWheelView : AdvancedOptionTabView
{
    private const float DEFAULT_TOLERANCE = 0.001f;

    [Expected] private JogWheelInputHandler _wheel = null!;

    private float? _savedValue;

    /// <summary>The values at the left and the right end; the left one may be the greater.</summary>
    protected abstract (float Left, float Right) Ends { get; }

    protected abstract float DefaultValue { get; }

    /// <summary>What the scene has now, if it has this setting.</summary>
    protected abstract float? CurrentValue { get; }

    public override void Setup()
    {
        base.Setup();
        _wheel.OnValueChanged += OnPositionChanged;
        _wheel.Released += () => Commit(ValueAt(_wheel.Value));
    }

    public override void Reset() => SetValue(DefaultValue);

    public override void SaveSettings() => _savedValue = CurrentValue;

    public override void Discard()
    {
        if (_savedValue is { } value) SetValue(value);
    }

    public override void UpdateViewComponents()
    {
        if (CurrentValue is { } value) Show(value);
    }

    /// <summary>The wheel is being turned.</summary>
    protected virtual void Preview(float value) { }

    /// <summary>The value is settled: the wheel was let go, reset or taken back.</summary>
    protected abstract void Commit(float value);

    protected virtual string Format(float value) => $"{value:F1}";

    private void SetValue(float value)
    {
        Show(value);
        Commit(value);
    }

    private void Show(float value)
    {
        _wheel.SetValueWithoutNotify(PositionOf(value));
        _wheel.Mark = PositionOf(DefaultValue);
        _wheel.ValueText.Text = Format(value);
    }

    private void OnPositionChanged(float position)
    {
        var value = ValueAt(position);
        _wheel.ValueText.Text = Format(value);
        Preview(value);
        if (Math.Abs(value - DefaultValue) >= DEFAULT_TOLERANCE) OnSettingChanged();
    }

    private float ValueAt(float position) => float.Lerp(Ends.Left, Ends.Right, position);

    private float PositionOf(float value) => Ends.Left == Ends.Right ? 0 : (value - Ends.Left) / (Ends.Right - Ends.Left);
}

/// <summary>How fast the day passes in the set location; at 0 it stands still.</summary>
public sealed class TimelapseTabView : JogWheelView
{
    [Inject] private IEventAssetProvider _levelManager = null!;

    protected override (float Left, float Right) Ends => (-0.5f, 0.5f);

    protected override float DefaultValue => 0;

    /// <summary>A scene may name a speed for a day that does not run.</summary>
    protected override float? CurrentValue => DayNightController is { } controller ? controller.AutoIncrement ? controller.Speed : 0 : null;

    private DayNightController2? DayNightController => _levelManager.GetTargetEventSetLocationAsset()?.DayNightController;

    protected override string Format(float value) => $"{value:F1}x";

    protected override void Commit(float value) => DayNightController?.SetSpeed(value);
}
