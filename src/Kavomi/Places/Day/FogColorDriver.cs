/*
 * Samples the controller's FogColour at its current Time in the late update and applies the result
 * to _globalFog when it differs from the colour last written.
 */
using System.Numerics;
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Gives the fog the colour that belongs to the time of day.</summary>
[Downloadable]
public sealed class FogColorDriver : Component
{
    private const float SMALLEST_CHANGE = 1e-10f;

    [Optional] private Surroundings? _globalFog;
    [Optional] private DayNightController2? _dayNightController;

    private Color _oldColor = Color.CLEAR;

    protected override void OnLateUpdate()
    {
        if (_globalFog == null || _dayNightController == null) return;

        var color = _dayNightController.FogColour.Evaluate(_dayNightController.Time);
        // The distance is squared, so 1e-10 stands for a distance of 0.00001. Smaller steps skip
        // Apply but add up, as _oldColor keeps the last colour applied.
        if (Vector4.DistanceSquared(color.ToVector(), _oldColor.ToVector()) < SMALLEST_CHANGE) return;

        (_globalFog.FogColor, _oldColor) = (color, color);
        _globalFog.Apply();
    }
}
