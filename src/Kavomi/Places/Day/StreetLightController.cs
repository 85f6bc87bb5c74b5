/*
 * Writes to the material _streetLight on each update: black with the emission keyword off while
 * Time lies strictly between _timeNegative and _timePositive, otherwise its first colour with the
 * keyword on.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Puts out the street lamps between two times of day. All that share their material go with them.</summary>
[Downloadable]
public sealed class StreetLightController : Component
{
    private const string EMISSION = "_EMISSION";

    [Optional] private DayNightController2? _dayNightController;
    [Optional] private Material? _streetLight;
    [Optional] private float _timePositive;
    [Optional] private float _timeNegative;

    private Color _originalColor;

    /// <summary>
    /// Read before the first update, because OnUpdate overwrites the material's colour and could
    /// not get it back from black.
    /// </summary>
    protected override void OnCreated() => _originalColor = _streetLight?.Color ?? Color.WHITE;

    protected override void OnUpdate()
    {
        if (_dayNightController == null || _streetLight == null) return;

        var isOff = _timeNegative < _dayNightController.Time && _dayNightController.Time < _timePositive;
        _streetLight.Color = isOff ? Color.BLACK : _originalColor;
        if (isOff) _streetLight.DisableKeyword(EMISSION);
        else _streetLight.EnableKeyword(EMISSION);
    }
}
