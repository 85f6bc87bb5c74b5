/*
 * Gathers one group's voices on a bus, which MixInto scales, adds to the mixer's sum and clears,
 * so that the next block starts empty.
 */
namespace Engine;

/// <summary>Sources of a mixer that are made louder or softer together.</summary>
internal sealed class AudioMixerGroup
{
    private const float SILENCE_DECIBELS = -80;

    private volatile float _decibels;
    private float _gain = 1;

    public float Decibels
    {
        get => _decibels;
        set => _decibels = value;
    }

    public float[] Bus { get; } = new float[AudioEngine.BLOCK_FRAMES * AudioEngine.CHANNELS];

    public void MixInto(Span<float> output)
    {
        var samples = Bus.AsSpan(0, output.Length);
        var gain = _decibels <= SILENCE_DECIBELS ? 0 : MathF.Pow(10, _decibels / 20);
        // Glides from the last block's gain to the new one, since a jump would click.
        if (gain != 1 || _gain != 1) SampleMath.Ramp(samples, _gain, gain);
        SampleMath.Add(output, samples);
        samples.Clear();
        _gain = gain;
    }
}
