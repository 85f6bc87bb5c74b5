/*
 * Polls the controller's status on each update and writes the result to all lights, so with a
 * controller set, a change made through EnableLights lasts only until the next update.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lights that shine only at night.</summary>
[Downloadable]
public sealed class NightTimeLightsController : Component
{
    [Optional] private DayNightController2? _dayNightController;
    [Optional] private Light[] _lights = [];

    public void EnableLights(bool enable)
    {
        foreach (var light in _lights) light.Enabled = enable;
    }

    protected override void OnUpdate()
    {
        if (_dayNightController != null) EnableLights(_dayNightController.CurrentDayStatus == DayStatus.Night);
    }
}
