namespace Engine;

/// <summary>Chops a voice with a low tone, so that it sounds like a machine's.</summary>
internal sealed class RingModulator
{
    private const float TONE_HERTZ = 70;
    private const float MAKE_UP_GAIN = 1.4f;

    private float _phase;

    public void Process(Span<float> stereo, float amount)
    {
        if (amount == 0) return;

        for (var i = 0; i < stereo.Length; i += 2)
        {
            _phase = (_phase + TONE_HERTZ / AudioEngine.FREQUENCY) % 1;
            var factor = 1 + amount * (MAKE_UP_GAIN * MathF.Sin(_phase * MathF.Tau) - 1);
            stereo[i] *= factor;
            stereo[i + 1] *= factor;
        }
    }
}
