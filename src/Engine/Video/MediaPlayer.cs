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
public sealed class MediaPlayer : FilmPlayer
{
    [Optional] private float _volume = 1;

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

    public bool IsOpen => Playback is not null;

    /// <summary>Where in the film it is, in seconds.</summary>
    public double Position => Playback?.Position ?? 0;

    /// <summary>
    /// The position of the shown picture. What follows it changes no more often than the film does, and so costs no frames of its own.
    /// </summary>
    public double PicturePosition => Playback?.PicturePosition ?? 0;

    /// <summary>How fast films run, backwards below 0. Only the usual speed is heard.</summary>
    public double Rate
    {
        get => _rate;
        set
        {
            _rate = value;
            if (Playback is not null) Playback.Rate = value;
        }
    }

    /// <summary>
    /// For how long the last picture stands before a looping film without sound begins anew. Counts from the next opening on.
    /// </summary>
    public double LoopPause { get; set; }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (Playback is not null) Playback.Volume = value;
        }
    }

    /// <summary>Closes what was open. Without auto-play the first picture still comes.</summary>
    public void Open(string address, MediaLocation location, bool autoPlay)
    {
        Close();
        try
        {
            var source = MediaSource.Check(address, location, Headers);
            var playback = Begin(new(source, PictureSize, HasSound));
            (playback.Volume, playback.Rate, playback.LoopPause) = (_volume, _rate, HasSound ? 0 : LoopPause);
            if (autoPlay) Start(playback);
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
        if (Playback is null or { IsPlaying: true }) return;

        _hasToldStart = false;
        Start(Playback);
    }

    public void Rewind(bool pauses)
    {
        if (pauses) Pause();
        Playback?.Seek(0);
    }

    /// <summary>Ends the film; nothing is told of it any more.</summary>
    public override void Close()
    {
        base.Close();
        _refusal = null;
        _hasToldPicture = _hasToldStart = _resumesOnEnable = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_resumesOnEnable && Playback is not null) Start(Playback);
    }

    protected internal override void OnUpdate()
    {
        var wasPlaying = IsPlaying;
        Playback?.Update(Time.UnscaledDeltaTime);
        if ((_refusal ?? Playback?.Failure) is { } failure) Fail(failure);
        else if (Playback is { Texture: not null } playback) TellProgress(playback, wasPlaying);
    }

    protected override void OnDisabled()
    {
        _resumesOnEnable = IsPlaying;
        base.OnDisabled();
    }

    /// <summary>The rare frames of a minimised program would tear a film's sound apart.</summary>
    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) Playback?.Suspend();
        else Playback?.Resume();
    }

    /// <summary>What begins in a minimised program waits for the user.</summary>
    private static void Start(VideoPlayback playback)
    {
        playback.Play();
        if (World.Current.IsMinimized) playback.Suspend();
    }

    private void Fail(MediaException failure)
    {
        var complaint = $"A film cannot be played: {failure.Error}";
        if (failure.Error == MediaError.ProgramMissing) Log.Error(complaint); // no film can
        else Log.Warning(complaint);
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
        if (Playback == playback) Events.Invoke(new(this, type, MediaError.None));
    }
}
