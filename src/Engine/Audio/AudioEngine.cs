namespace Engine;

/// <summary>
/// Mixes all that sounds. A sound device takes the mix at its own pace; without one, each frame of the app
/// takes as much as it lasts, so that positions and spectra go on all the same.
/// </summary>
public sealed class AudioEngine : IDisposable
{
    public const int FREQUENCY = 48_000;
    public const int CHANNELS = 2;
    internal const int BLOCK_FRAMES = 512;

    private const double SECONDS_BETWEEN_LOOKS = 2;

    /// <summary>More has only passed at once when the machine slept, and hours of sound take long to mix.</summary>
    private const double LONGEST_SKIP = 10;

    private const float LOUDEST = 0.98f;
    private const float LIMITER_RECOVERY = 0.005f;
    private const int LIMITER_ATTACK_FRAMES = 64;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private readonly List<AudioMixer> _mixers = [];
    private readonly SampleTap _mixTap = new();
    private readonly float[] _scratch = new float[BLOCK_FRAMES * CHANNELS];
    private AudioDevice? _device;
    private double _nextLook;
    private float _limit = 1;
    private long _renderedFrames;
    private double _framesDue;

    public AudioEngine() => World.Current.Frame.Add(FramePhase.Posted, () => Update(Time.UnscaledDeltaTime));

    public static AudioEngine Current => World.Current.Get<AudioEngine>();

    /// <summary>Seconds of sound since the start; planned ends are given on this clock.</summary>
    public double Now
    {
        get { lock (_lock) return (double)_renderedFrames / FREQUENCY; }
    }

    /// <summary>Someone else takes the sound frame by frame, so that the device stays silent.</summary>
    public bool IsOffline { get; private set; }

    /// <summary>Output frames that are mixed already but not heard yet.</summary>
    private double Lag => IsOffline ? 0 : _device?.Lag ?? 0;

    /// <summary>Sends the mix to the default sound device, as soon as there is one.</summary>
    public void OpenDevice()
    {
        _device ??= new AudioDevice(this);
        _device.TryOpen();
        _nextLook = Time.UnscaledNow + SECONDS_BETWEEN_LOOKS;
    }

    /// <summary>
    /// Takes the sound away from the device until <see cref="EndOffline"/>; meanwhile <see cref="Render"/> is the caller's.
    /// </summary>
    public void BeginOffline()
    {
        _device?.Pause();
        IsOffline = true;
    }

    public void EndOffline()
    {
        IsOffline = false;
        _device?.Resume();
    }

    /// <summary>Mixes the next moment of sound.</summary>
    public void Render(Span<float> stereo)
    {
        lock (_lock)
        {
            while (stereo.Length > 0)
            {
                var block = stereo[..Math.Min(stereo.Length, _scratch.Length)];
                RenderBlock(block);
                stereo = stereo[block.Length..];
            }
        }
    }

    /// <summary>Splits what everything together sounds like into bins from 0 Hz to half the sampling rate.</summary>
    public void GetSpectrum(Span<float> bins, int channel, SpectrumWindow window)
    {
        Span<float> samples = stackalloc float[bins.Length * 2];
        lock (_lock) _mixTap.Read(samples, channel);
        Spectrum.Measure(samples, bins, window);
    }

    public void Dispose() => _device?.Dispose();

    internal void Play(Voice voice)
    {
        lock (_lock) _voices.Add(voice);
    }

    /// <summary>Reads or changes a voice while no sound is being mixed.</summary>
    internal T Access<T>(Func<double, T> access)
    {
        lock (_lock) return access(Lag);
    }

    internal void Access(Action access)
    {
        lock (_lock) access();
    }

    /// <summary>Gives the latest values of one voice; those before the first call are 0.</summary>
    internal void ReadSamples(Voice voice, Span<float> values, int channel)
    {
        lock (_lock) (voice.Tap ??= new()).Read(values, channel);
    }

    /// <summary>Lets time pass unheard; positions and spectra go on.</summary>
    internal void Skip(double seconds)
    {
        // Steps like 1/30 s must not lose a sample to rounding.
        Span<float> unheard = stackalloc float[BLOCK_FRAMES * CHANNELS];
        for (_framesDue += Math.Min(seconds, LONGEST_SKIP) * FREQUENCY; _framesDue > 0.99;)
        {
            var frames = (int)Math.Min(Math.Round(_framesDue), BLOCK_FRAMES);
            Render(unheard[..(frames * CHANNELS)]);
            _framesDue -= frames;
        }
    }

    /// <summary>Lets a frame of the app pass where no device sets the pace. One may be plugged in at any time.</summary>
    private void Update(double seconds)
    {
        if (IsOffline) return;

        if (_device is not null && Time.UnscaledNow >= _nextLook) LookAfterDevice(_device);
        if (_device is not { IsOpen: true }) Skip(seconds);
    }

    private void LookAfterDevice(AudioDevice device)
    {
        if (device.IsLost)
        {
            device.Dispose();
            _device = null;
            SoundSystem.Stop();
        }

        OpenDevice();
    }

    private void RenderBlock(Span<float> block)
    {
        block.Clear();
        foreach (var voice in _voices) voice.Mix(GetBus(voice, block), _scratch.AsSpan(0, block.Length), _renderedFrames);
        _voices.RemoveAll(static voice => voice.IsOver);

        foreach (var mixer in _mixers) mixer.MixInto(block);
        _mixers.RemoveAll(static mixer => mixer.IsSilent);

        Limit(block);
        _mixTap.Write(block);
        _renderedFrames += block.Length / CHANNELS;
    }

    private Span<float> GetBus(Voice voice, Span<float> block)
    {
        if (voice.Mixer is not { } mixer) return block;

        if (!_mixers.Contains(mixer)) _mixers.Add(mixer);
        mixer.NoteVoice();
        return voice.Group!.Bus.AsSpan(0, block.Length);
    }

    /// <summary>Turns the whole mix down quickly where it would be too loud, and slowly up again.</summary>
    private void Limit(Span<float> block)
    {
        var allowed = Math.Min(1, LOUDEST / SampleMath.GetPeak(block));
        var next = Math.Min(allowed, _limit + LIMITER_RECOVERY);
        if (next == 1 && _limit == 1) return;

        var turn = next < _limit ? Math.Min(block.Length, LIMITER_ATTACK_FRAMES * CHANNELS) : block.Length;
        SampleMath.Ramp(block[..turn], _limit, next);
        SampleMath.Multiply(block[turn..], next);
        foreach (ref var value in block[..turn]) value = Math.Clamp(value, -1, 1);
        _limit = next;
    }
}
