/*
 * Switches its own light on while the controller's Time lies between _timeNegative and
 * _timePositive, and copies colour and rotation from _directionalLight on each update, even while
 * its own light is off.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A light that stands in for the sun between two times of day.</summary>
[Needs(typeof(Light))]
[Downloadable]
public sealed class LightColorChange : Component
{
    [Optional] private DayNightController2? _dayNightController;
    [Optional] private Light? _directionalLight;
    [Optional] private float _timePositive;
    [Optional] private float _timeNegative;

    private Light _thisLight = null!;

    protected override void OnCreated() => _thisLight = GetComponent<Light>()!;

    protected override void OnUpdate()
    {
        if (_dayNightController == null) return;

        // Both ends are excluded: with 0.2 and 0.3 the light is on at 0.25 and off at 0.2.
        // _timeNegative must be the smaller, or no time fits.
        _thisLight.Enabled = _timeNegative < _dayNightController.Time && _dayNightController.Time < _timePositive;
        if (_directionalLight == null) return;

        _thisLight.Color = _directionalLight.Color;
        Transform.Rotation = _directionalLight.Transform.Rotation;
    }
}
