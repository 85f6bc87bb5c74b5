using System.Diagnostics;

namespace Engine;

/// <summary>An opened film: keeps its time and holds the picture that is due. Belongs to the main thread.</summary>
internal sealed class VideoPlayback : IDisposable
{
    private const double IDLE_SECONDS = 5;
    private const double TOLERANCE = 0.001;

    private static readonly TimeSpan OPENING_LIMIT = TimeSpan.FromSeconds(20);

    private readonly AudioEngine _audio;
    private readonly VideoStream _stream;
    private long _openedAt = Stopwatch.GetTimestamp();
    private StreamVoice? _voice;
    private double _clock;
    private (double Clock, double Position, int Run) _shown;
    private double _idleSeconds;
    private float _volume = 1;
    private double _backwards;
    private bool _isSoughtShown;
    private bool _isSuspended;
    private MediaException? _failure;

    /// <summary>The first picture of the next run, while the last one still stands.</summary>
    private VideoFrame? _nextRun;
    private double _pauseLeft;

    public VideoPlayback(AudioEngine audio, DecodingOrder order, bool loops)
    {
        _audio = audio;
        _stream = new(order, loops);
    }

    /// <summary>The picture to show; none until the first one has come. Gone with the playback.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>The picture of the sought moment is still to come. There is none behind the end of the film.</summary>
    public bool IsSeeking => !_isSoughtShown && !(_clock >= _stream.EndClock - TOLERANCE);

    public VideoInfo? Info => _stream.Info;
    public bool IsPlaying { get; private set; }
    public bool HasFinished { get; private set; }
    public MediaException? Failure => _failure ??= _stream.Failure;
    public double Position => _shown.Position + Math.Max(0, _clock - _shown.Clock);

    /// <summary>Where in the film the shown picture stands.</summary>
    public double PicturePosition => _shown.Position;

    /// <summary>How fast it runs, backwards below 0. Only the usual speed is heard.</summary>
    public double Rate { get; set; } = 1;

    public bool Loops
    {
        get => _stream.Loops;
        set => _stream.Loops = value;
    }

    /// <summary>
    /// For how long the last picture stands before a looping film begins anew. Only for films without sound: theirs would run on.
    /// </summary>
    public double LoopPause { get; set; }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (_voice is { } voice) _audio.Access(() => voice.Volume = value);
        }
    }

    /// <summary>Goes on, or starts anew after the end.</summary>
    public void Play()
    {
        if (HasFinished) Seek(0);
        IsPlaying = true;
        _isSuspended = false;
        _stream.Wake();
        if (_voice is { } voice) _audio.Access(voice.Resume);
    }

    public void Pause()
    {
        IsPlaying = false;
        _idleSeconds = 0;
        if (_voice is { } voice) _audio.Access(() => voice.IsPaused = true);
    }

    /// <summary>Lets a playing film stand still, silent and without decoder, until <see cref="Resume"/>.</summary>
    public void Suspend()
    {
        if (!IsPlaying) return;

        _isSuspended = true;
        if (Texture is not null) Rest();
        if (_voice is { } voice) _audio.Access(() => voice.IsPaused = true);
    }

    /// <summary>Lets it go on, unless it was paused meanwhile.</summary>
    public void Resume()
    {
        if (_isSuspended && IsPlaying) Play();
    }

    /// <summary>Ends the decoder until the film goes on; what it has decoded stays.</summary>
    public void Rest() => _stream.Rest();

    /// <summary>Lets a picture come that <see cref="Rest"/> has kept from coming.</summary>
    public void Wake()
    {
        if (_stream.ReadyUntil > _clock) return;

        _openedAt = Stopwatch.GetTimestamp();
        _stream.Wake();
    }

    public void Seek(double position)
    {
        HasFinished = false;
        _idleSeconds = 0;
        _backwards = 0;
        _isSoughtShown = false;
        DropNextRun();
        _clock = Math.Max(0, position);
        _shown = (_clock, _clock, 0);
        ReleaseVoice();
        _stream.Seek(_clock);
    }

    /// <summary>Lets a frame of the app pass and answers whether there is a new picture.</summary>
    public bool Update(double seconds)
    {
        if (IsPlaying && _isSuspended) return false;

        if (IsPlaying) Advance(seconds);
        else Idle(seconds);

        if (Info is null && Stopwatch.GetElapsedTime(_openedAt) > OPENING_LIMIT)
            _failure ??= new(MediaError.TimedOut, "The film did not begin in time.");
        return ShowDuePicture();
    }

    public void Dispose()
    {
        ReleaseVoice();
        DropNextRun();
        _stream.Dispose();
        Texture?.Destroy();
        Texture = null;
    }

    private void Advance(double seconds)
    {
        if (_audio.IsOffline) _stream.WaitFor(_clock + seconds);
        if (Info is not { } info) return;

        if (_nextRun is not null)
        {
            _pauseLeft -= seconds;
            return;
        }

        if (Rate != 1)
        {
            AdvanceSilently(seconds * Rate);
            return;
        }

        if (info.HasSound && _voice is null) StartVoice();

        // A film whose next picture has not come yet stands still with its clock.
        _clock = _voice is { } voice
            ? _audio.Access(voice.GetHeardClock)
            : Math.Max(_clock, Math.Min(_clock + seconds, _stream.ReadyUntil));

        if (_clock >= _stream.EndClock - TOLERANCE) Finish();
    }

    private void AdvanceSilently(double seconds)
    {
        ReleaseVoice();
        if (seconds < 0)
        {
            // Films are decoded forwards only: each step back begins anew, once the picture before has come.
            _backwards -= seconds;
            if (_isSoughtShown) Seek(_clock - _backwards);
            return;
        }

        _clock = Math.Max(_clock, Math.Min(_clock + seconds, _stream.ReadyUntil));
        _stream.SkipSound(_clock);
        if (_clock >= _stream.EndClock - TOLERANCE) Finish();
    }

    private void Idle(double seconds)
    {
        _idleSeconds += seconds;
        if (_idleSeconds >= IDLE_SECONDS && _stream.ReadyUntil > _clock) Rest();
    }

    private bool ShowDuePicture()
    {
        if (TakeDuePicture() is not { } picture) return false;

        var beginsAnew = picture.Run > _shown.Run;
        if (beginsAnew && !Loops)
        {
            Finish();
            return false;
        }

        if (beginsAnew && LoopPause > 0 && _nextRun is null)
        {
            (_nextRun, _pauseLeft) = (picture, LoopPause);
            return false;
        }

        _nextRun = null;
        _shown = (picture.Clock, picture.Position, picture.Run);
        _isSoughtShown = true;
        Texture ??= new(Info!.Width, Info.Height);
        if (Texture.ExchangePixels(picture.Pixels) is { } former) FrameBufferPool.GiveBack(former);
        return true;
    }

    private VideoFrame? TakeDuePicture()
    {
        if (_nextRun is null) return _stream.TakePicture(_clock + TOLERANCE, _audio.IsOffline);
        return _pauseLeft <= 0 ? _nextRun : null;
    }

    private void DropNextRun()
    {
        if (_nextRun is not null) FrameBufferPool.GiveBack(_nextRun.Pixels);
        _nextRun = null;
    }

    private void Finish()
    {
        IsPlaying = false;
        HasFinished = true;
        ReleaseVoice();
    }

    private void StartVoice()
    {
        _voice = new(_stream, _clock, _audio) { Volume = _volume };
        _audio.Play(_voice);
    }

    private void ReleaseVoice()
    {
        if (_voice is { } voice) _audio.Access(voice.Release);
        _voice = null;
    }
}
