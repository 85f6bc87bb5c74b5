/*
 * Drives a light from the loudness of one channel: from the threshold upwards the intensity jumps
 * to the scaled loudness at once, and below it eases back to the resting level a little each
 * frame.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Flares up with one frequency of the music.</summary>
[Needs(typeof(Light))]
[Downloadable]
public sealed class SpectrumLight : Component
{
    private const float RESTING_INTENSITY = 1;

    [Optional] private int _audioChannel = 4;
    [Optional] private float _audioSensibility = 0.15f;
    [Optional] private float _intensity = 3;
    [Optional] private float _lerpTime = 2;

    private Light _lt = null!;

    protected override void OnStarted() => _lt = GetComponent<Light>()!;

    protected override void OnUpdate()
    {
        var loudness = SpectrumKernel.GetLoudness(_audioChannel);
        // At the default factor of 3 a loudness of 0.5 gives an intensity of 1.5.
        if (loudness >= _audioSensibility) _lt.Intensity = loudness * _intensity;
        else _lt.Intensity += (RESTING_INTENSITY - _lt.Intensity) * Math.Clamp(_lerpTime * Time.DeltaTime, 0, 1);
    }
}
