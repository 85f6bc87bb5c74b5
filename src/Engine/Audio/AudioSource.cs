namespace Engine;

/// <summary>Plays clips. Without a sound device it is merely silent: position, end and spectrum go on.</summary>
[Downloadable]
public sealed class AudioSource : Component
{
    [Optional] private AudioClip? _clip;
    [Optional] private float _volume = 1;
    [Optional] private bool _loop;

    private readonly List<(ClipVoice Voice, float Volume)> _oneShots = [];
    private AudioEngine? _engine;
    private ClipVoice? _voice;

    /// <summary>The position asked for in this frame; a start in the same frame begins there.</summary>
    private double? _soughtFrame;

    /// <summary>Starts by itself whenever the object becomes active.</summary>
    [Optional] public bool PlaysOnEnable { get; set; }

    [Optional] public AudioMixer? Mixer { get; set; }

    /// <summary>The mixer's group to play into; the first one when empty.</summary>
    [Optional] public string MixerGroup { get; set; } = "";

    /// <summary>The clip has played to its end or to the planned one.</summary>
    [Optional] public UIEvent OnFinished { get; set; } = new();

    /// <summary>Another clip stops the former one.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;

            Stop();
            _clip = value;
        }
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            Change(voice => voice.Volume = _volume);
            foreach (var (voice, volume) in _oneShots) Engine.Access(() => voice.Volume = volume * _volume);
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            Change(voice => voice.Loops = value);
        }
    }

    /// <summary>The clip sounds now; false while paused.</summary>
    public bool IsPlaying => _voice is { IsPaused: false, IsOver: false };

    /// <summary>Where in the clip the listener is, in seconds.</summary>
    public float Position
    {
        get => _clip != null ? (float)(GetHeardFrame() / _clip.Frequency) : 0;
        set => PositionInSamples = _clip != null ? (int)Math.Round((double)value * _clip.Frequency) : 0;
    }

    /// <summary>Where in the clip the listener is, in samples of each channel.</summary>
    public int PositionInSamples
    {
        get => (int)GetHeardFrame();
        set
        {
            var frame = Math.Clamp(value, 0, _clip != null ? _clip.Samples : 0);
            _soughtFrame = frame;
            Change(voice => voice.Seek(frame));
        }
    }

    private AudioEngine Engine => _engine ??= AudioEngine.Current;

    /// <summary>Goes on after a pause, else starts at the position set before.</summary>
    public void Play()
    {
        if (_clip == null || !IsActiveAndEnabled) return;

        if (_voice is { IsPaused: true, IsOver: false })
        {
            Change(voice => voice.Resume());
            return;
        }

        End(_voice);
        _voice = MakeVoice(_clip!, _soughtFrame ?? 0, _loop, _volume);
        _soughtFrame = null;
        Engine.Play(_voice);
    }

    public void Pause() => Change(voice => voice.IsPaused = true);

    /// <summary>Silent at once; playing starts anew.</summary>
    public void Stop()
    {
        End(_voice);
        _voice = null;
        _soughtFrame = null;
        foreach (var (voice, _) in _oneShots) End(voice);
        _oneShots.Clear();
    }

    /// <summary>Ends the running clip at a moment of <see cref="AudioEngine.Now"/>.</summary>
    public void StopAt(double moment) => Change(voice => voice.EndsAt = (long)Math.Round(moment * AudioEngine.FREQUENCY));

    /// <summary>Plays a clip once beside whatever else this source plays.</summary>
    public void PlayOnce(AudioClip clip, float volume = 1)
    {
        if (!IsActiveAndEnabled) return;

        var voice = MakeVoice(clip, 0, false, volume * _volume);
        _oneShots.RemoveAll(static known => known.Voice.IsOver);
        _oneShots.Add((voice, volume));
        Engine.Play(voice);
    }

    /// <summary>Splits what the source sounds like now into bins from 0 Hz to half the sampling rate; all 0 in silence.</summary>
    public void GetSpectrum(Span<float> bins, int channel, SpectrumWindow window)
    {
        Span<float> samples = stackalloc float[bins.Length * 2];
        GetSamples(samples, channel);
        Spectrum.Measure(samples, bins, window);
    }

    /// <summary>Gives the latest values of one channel; all 0 in silence.</summary>
    public void GetSamples(Span<float> values, int channel)
    {
        values.Clear();
        if (IsPlaying) Engine.ReadSamples(_voice!, values, channel);
    }

    protected override void OnEnabled()
    {
        if (PlaysOnEnable) Play();
    }

    protected internal override void OnUpdate()
    {
        if (_voice is null) return;

        _soughtFrame = null;
        if (_clip == null) Stop();
        else if (_voice.IsOver)
        {
            _voice = null;
            OnFinished.Invoke();
        }
    }

    protected override void OnDisabled() => Stop();

    private ClipVoice MakeVoice(AudioClip clip, double from, bool loops, float volume) =>
        new(clip.Buffer, from, loops) { Mixer = Mixer, Group = Mixer?.FindGroup(MixerGroup), Volume = volume, FadesIn = from > 0 };

    private double GetHeardFrame() => _voice is { } voice ? Engine.Access(voice.GetHeardFrame) : _soughtFrame ?? 0;

    private void Change(Action<ClipVoice> change)
    {
        if (_voice is { } voice) Engine.Access(() => change(voice));
    }

    private void End(ClipVoice? voice)
    {
        if (voice is not null) Engine.Access(voice.Release);
    }
}
