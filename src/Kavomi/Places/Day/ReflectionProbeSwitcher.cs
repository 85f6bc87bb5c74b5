/*
 * Finds the controller among the parents once, then on each update shows the night objects during
 * Night and the day objects in Morning and Day.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Exchanges what shiny surfaces mirror by day and by night.</summary>
[Downloadable]
public sealed class ReflectionProbeSwitcher : Component
{
    [Optional] private SceneObject[] _dayTimeProbe = [];
    [Optional] private SceneObject[] _nightTimeProbe = [];

    private DayNightController2? _dayNightController;

    protected override void OnCreated() => _dayNightController = GetComponentInParent<DayNightController2>(includeInactive: true);

    protected override void OnUpdate()
    {
        // None means that the controller has not worked out a status yet, so both groups stay as
        // they are.
        if (_dayNightController is not { CurrentDayStatus: not DayStatus.None and var status }) return;

        var isNight = status == DayStatus.Night;
        foreach (var probe in _dayTimeProbe) probe.SetActive(!isNight);
        foreach (var probe in _nightTimeProbe) probe.SetActive(isNight);
    }
}
