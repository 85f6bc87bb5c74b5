namespace Engine;

/// <summary>Something that sounds at the moment. Its members are only touched under the lock of its <see cref="AudioEngine"/>.</summary>
internal abstract class Voice
{
    /// <summary>A jump in loudness is spread over this many frames, since it would be heard as a click.</summary>
    private const int FADE_FRAMES = 256;

    private float? _gain;
    private bool _isReleased;

    public AudioMixer? Mixer { get; init; }
    public AudioMixerGroup? Group { get; init; }
    public float Volume { get; set; } = 1;
    public bool IsPaused { get; set; }

    /// <summary>A sound that begins in its middle would click, too.</summary>
    public bool FadesIn { init => _gain = value ? 0 : null; }

    /// <summary>The output frame at which the voice falls silent.</summary>
    public long EndsAt { get; set; } = long.MaxValue;

    /// <summary>Nothing more will be heard of this voice.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Present once somebody has asked what the voice sounds like.</summary>
    public SampleTap? Tap { get; set; }

    /// <summary>Ends the voice with a fade too short to be heard as one.</summary>
    public void Release() => _isReleased = true;

    /// <summary>Adds the voice's next frames to the bus, which begins at the given output frame.</summary>
    public void Mix(Span<float> bus, Span<float> scratch, long outputFrame)
    {
        var isFadingOut = IsPaused || _isReleased;
        if (isFadingOut && _gain is null or 0)
        {
            IsOver |= _isReleased;
            return;
        }

        var length = bus.Length / AudioEngine.CHANNELS;
        var frames = (int)Math.Clamp(EndsAt - outputFrame, 0, isFadingOut ? Math.Min(length, FADE_FRAMES) : length);
        var filled = Fill(scratch[..(frames * AudioEngine.CHANNELS)], out var hasEnded);
        var samples = scratch[..(filled * AudioEngine.CHANNELS)];
        // Echoes and the limiter would remember a value that is no number, and nothing would be heard any more.
        if (!SampleMath.AreFinite(samples)) samples.Clear();
        ApplyGain(samples, isFadingOut ? 0 : Volume);
        SampleMath.Add(bus, samples);
        Tap?.Write(samples);

        IsOver = hasEnded || _isReleased || EndsAt <= outputFrame + length;
    }

    /// <summary>Writes stereo frames at the engine's rate and answers how many there were.</summary>
    protected abstract int Fill(Span<float> stereo, out bool hasEnded);

    private void ApplyGain(Span<float> samples, float target)
    {
        if (samples.IsEmpty) return;

        if (_gain is { } gain && gain != target)
        {
            var fade = samples[..Math.Min(samples.Length, FADE_FRAMES * AudioEngine.CHANNELS)];
            SampleMath.Ramp(fade, gain, target);
            samples = samples[fade.Length..];
        }
        _gain = target;
        if (target != 1) SampleMath.Multiply(samples, target);
    }
}
