namespace Engine;

public enum MediaEventType
{
    /// <summary>Size and length are known.</summary>
    ReadyToPlay = 1,
    Started = 2,
    FirstFrameReady = 3,
    FinishedPlaying = 4,
    Error = 5,
}

/// <summary>What happened to a player; the error says why, or <see cref="MediaError.None"/>.</summary>
public readonly record struct MediaEvent(MediaPlayer Player, MediaEventType Type, MediaError Error);

/// <summary>Plays the films of lists and feeds. Opening takes no time of the frame; what comes of it is told by events.</summary>
public sealed class MediaPlayer : Component
{
    [Optional] private bool _loop;
    [Optional] private float _volume = 1;

    private VideoPlayback? _playback;
    private MediaException? _refusal;
    private double _rate = 1;
    private bool _hasToldStart;
    private bool _hasToldPicture;
    private bool _resumesOnEnable;

    /// <summary>A silent player spares the decoder the sound.</summary>
    [Optional] public bool HasSound { get; set; } = true;

    /// <summary>Pictures are decoded near this size, as the display needs them; counts from the next opening on.</summary>
    [Optional] public PictureSize PictureSize { get; set; } = new(1080, 1920);

    /// <summary>Headers of the next request.</summary>
    public List<KeyValuePair<string, string>> Headers { get; } = [];

    public UIEvent<MediaEvent> Events { get; set; } = new();

    public bool IsOpen => _playback is not null;

    public bool IsPlaying => _playback is { IsPlaying: true };

    /// <summary>Length in seconds; 0 until it is known.</summary>
    public double Duration => _playback?.Info?.Seconds ?? 0;

    /// <summary>Where in the film it is, in seconds.</summary>
    public double Position => _playback?.Position ?? 0;

    public Texture? Texture => _playback?.Texture;

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (_playback is not null) _playback.Loops = value;
        }
    }

    /// <summary>How fast films run, backwards below 0. Only the usual speed is heard.</summary>
    public double Rate
    {
        get => _rate;
        set
        {
            _rate = value;
            if (_playback is not null) _playback.Rate = value;
        }
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (_playback is not null) _playback.Volume = value;
        }
    }

    /// <summary>Closes what was open. Without auto-play the first picture still comes.</summary>
    public void Open(string address, MediaLocation location, bool autoPlay)
    {
        Close();
        try
        {
            var source = MediaSource.Check(address, location, Headers);
            _playback = new(AudioEngine.Current, new(source, PictureSize, HasSound)) { Loops = _loop, Volume = _volume, Rate = _rate };
            if (autoPlay) _playback.Play();
        }
        catch (MediaException e)
        {
            // Listeners may be added after this call, so they hear of it in the next frame.
            _refusal = e;
        }
    }

    /// <summary>Goes on, or from the start after the end.</summary>
    public void Play()
    {
        if (_playback is null or { IsPlaying: true }) return;

        _hasToldStart = false;
        _playback.Play();
    }

    /// <summary>Keeps position and picture.</summary>
    public void Pause() => _playback?.Pause();

    public void Rewind(bool pauses)
    {
        if (pauses) Pause();
        _playback?.Seek(0);
    }

    /// <summary>Ends the film; nothing is told of it any more.</summary>
    public void Close()
    {
        _playback?.Dispose();
        _playback = null;
        _refusal = null;
        _hasToldPicture = _hasToldStart = _resumesOnEnable = false;
    }

    protected override void OnEnabled()
    {
        if (_resumesOnEnable) _playback?.Play();
    }

    protected internal override void OnUpdate()
    {
        var wasPlaying = IsPlaying;
        _playback?.Update(Time.UnscaledDeltaTime);
        if ((_refusal ?? _playback?.Failure) is { } failure) Fail(failure);
        else if (_playback is { Texture: not null } playback) TellProgress(playback, wasPlaying);
    }

    protected override void OnDisabled()
    {
        _resumesOnEnable = IsPlaying;
        Pause();
    }

    protected override void OnDestroyed() => Close();

    private void Fail(MediaException failure)
    {
        Log.Warning($"A film cannot be played: {failure.Error}");
        Close();
        Events.Invoke(new(this, MediaEventType.Error, failure.Error));
    }

    private void TellProgress(VideoPlayback playback, bool wasPlaying)
    {
        if (!_hasToldPicture)
        {
            _hasToldPicture = true;
            Tell(playback, MediaEventType.ReadyToPlay);
            Tell(playback, MediaEventType.FirstFrameReady);
        }
        if (wasPlaying && !_hasToldStart)
        {
            _hasToldStart = true;
            Tell(playback, MediaEventType.Started);
        }
        if (wasPlaying && playback.HasFinished) Tell(playback, MediaEventType.FinishedPlaying);
    }

    /// <summary>A listener may have closed the film in answer to the event before.</summary>
    private void Tell(VideoPlayback playback, MediaEventType type)
    {
        if (_playback == playback) Events.Invoke(new(this, type, MediaError.None));
    }
}
