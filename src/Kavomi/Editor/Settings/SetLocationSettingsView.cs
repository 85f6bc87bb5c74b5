using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>The time of day of a set location that has one, and the way to its timelapse.</summary>
public sealed class SetLocationSettingsView : AdvancedAssetSettingsView
{
    [Expected] private TimeOfDayView _timeOfDayView = null!;

    public override void Setup()
    {
        _timeOfDayView.Setup();
        base.Setup();
    }

    public override void PartialDisplay() => _timeOfDayView.Display(_timeOfDayView.HasDayNightController());

    public override void PartialHide() => _timeOfDayView.Display(false);
}

public sealed class TimeOfDayView : AssetViewJogWheel
{
    private const float START_TIME = 12;
    private const float HOURS_PER_DAY = 24;

    [Inject] private IEventAssetProvider _levelManager = null!;

    protected override float MaxValue => HOURS_PER_DAY;

    protected override float DefaultValue => START_TIME;

    private DayNightController2? DayNightController => _levelManager.GetCurrentActiveSetLocationAsset()?.DayNightController;

    public bool HasDayNightController() => DayNightController != null;

    /// <summary>An event stores thousandths of a day. The text goes by them, so that it says the same when they are read again.</summary>
    public static string Describe(float timeOfDay) => $"{timeOfDay.ToNearestMilli().ToKilo() * HOURS_PER_DAY:F0}:00";

    public override void Display(bool visible)
    {
        base.Display(visible);
        UpdateValue();
    }

    public void UpdateValue()
    {
        if (DayNightController is { } controller) SetValueSilent(controller.Time * HOURS_PER_DAY);
    }

    public override void Reset()
    {
        if (HasDayNightController()) base.Reset();
    }

    protected override string GetTextFormat(float value) => Describe(value / HOURS_PER_DAY);

    protected override void Apply(float value)
    {
        if (DayNightController is not { } controller) return;

        controller.SetTime(value / HOURS_PER_DAY);
        // A day that passes goes on from here.
        if (controller.AutoIncrement) controller.SetSpeed(controller.Speed);
    }
}
