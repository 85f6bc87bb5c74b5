/*
 * Feeds one bin of the audio spectrum into the wave properties of the spiral on the same object.
 * OnStarted stores their values as a base, and each frame OnUpdate moves the swing, and if wanted
 * two frequencies, towards base times loudness. SpiralGenerator reads the results when it next
 * computes its points.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Lets a spiral breathe with everything that sounds.</summary>
[Needs(typeof(SpiralGenerator))]
[Downloadable]
public sealed class uSpectrumData : Component
{
    private const int FEWEST_SAMPLES = 64, MOST_SAMPLES = 2048;

    /// <summary>A step may go beyond its goal, but from 2 on each would end farther away than the last.</summary>
    private const float LARGEST_STEP = 1.5f;

    [Optional] private float _growSpeed = 10;
    [Optional] private bool _useFrequency = true;
    [Optional] private float _growFrequency = 5;
    [Optional] private float _growFrequencySpeed = 5;
    [Optional] private int _channel = 1;
    [Optional] private int _numSamples = 256;
    [Optional] private int _freq = 2;

    private SpiralGenerator _spiral = null!;
    private float[] _bins = [];
    private float _multiBuffer, _heightBuffer, _depthBuffer;

    protected override void OnStarted()
    {
        _spiral = GetComponent<SpiralGenerator>()!;
        (_multiBuffer, _heightBuffer, _depthBuffer) = (_spiral.SineGrowMultiplier, _spiral.SineHeightFrequency, _spiral.SineDepthFrequency);
        // The length is clamped first and then rounded up to a power of two: 300 becomes 512, and
        // 256 stays. The bin index is limited by this length, so the array must exist before that.
        _bins = new float[BitOperations.RoundUpToPowerOf2((uint)Math.Clamp(_numSamples, FEWEST_SAMPLES, MOST_SAMPLES))];
        (_freq, _channel) = (Math.Clamp(_freq, 0, _bins.Length - 1), Math.Clamp(_channel, 0, 1));
    }

    protected override void OnUpdate()
    {
        AudioEngine.Current.GetSpectrum(_bins, _channel, SpectrumWindow.Rectangular);
        var loudness = _bins[_freq];
        var grow = MathF.Min(Time.DeltaTime * _growSpeed, LARGEST_STEP);
        // From a base of 250, a loudness of 0.1 aims at 250 * 0.1 * 10 = 250, and silence aims at
        // 0.
        _spiral.SineGrowMultiplier += (_multiBuffer * loudness * 10 - _spiral.SineGrowMultiplier) * grow;
        if (!_useFrequency) return;

        var follow = MathF.Min(Time.DeltaTime * _growFrequencySpeed, LARGEST_STEP);
        _spiral.SineHeightFrequency += (_heightBuffer * loudness * _growFrequency - _spiral.SineHeightFrequency) * follow;
        _spiral.SineDepthFrequency += (_depthBuffer * loudness * _growFrequency - _spiral.SineDepthFrequency) * follow;
    }
}
