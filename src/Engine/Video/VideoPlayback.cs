using System.Diagnostics;

namespace Engine;

/// <summary>An opened film: keeps its time and holds the picture that is due. Belongs to the main thread.</summary>
internal sealed class VideoPlayback : IDisposable
{
    private const double IDLE_SECONDS = 5;

    private static readonly TimeSpan OPENING_LIMIT = TimeSpan.FromSeconds(20);

    private readonly AudioEngine _audio;
    private readonly VideoStream _stream;
    private readonly long _openedAt = Stopwatch.GetTimestamp();
    private StreamVoice? _voice;
    private double _clock;
    private double _idleSeconds;
    private float _volume = 1;
    private MediaException? _failure;

    public VideoPlayback(AudioEngine audio, DecodingOrder order)
    {
        _audio = audio;
        _stream = new(order);
    }

    /// <summary>The picture to show; its pixels are good until the next <see cref="Update"/>.</summary>
    public VideoFrame? Picture { get; private set; }

    public VideoInfo? Info => _stream.Info;
    public bool IsPlaying { get; private set; }
    public bool HasFinished { get; private set; }
    public MediaException? Failure => _failure ??= _stream.Failure;
    public double Position => Picture is null ? 0 : Picture.Position + Math.Max(0, _clock - Picture.Clock);

    public bool Loops
    {
        get => _stream.Loops;
        set => _stream.Loops = value;
    }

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
        _stream.Wake();
        if (_voice is { } voice) _audio.Access(voice.Resume);
    }

    public void Pause()
    {
        IsPlaying = false;
        _idleSeconds = 0;
        if (_voice is { } voice) _audio.Access(() => voice.IsPaused = true);
    }

    public void Seek(double position)
    {
        HasFinished = false;
        _idleSeconds = 0;
        _clock = Math.Max(0, position);
        ReleaseVoice();
        _stream.Seek(_clock);
    }

    /// <summary>Lets a frame of the app pass and answers whether there is a new picture.</summary>
    public bool Update(double seconds)
    {
        if (Info is null)
        {
            if (Stopwatch.GetElapsedTime(_openedAt) > OPENING_LIMIT) _failure ??= new(MediaError.TimedOut, "The film did not begin in time.");
            if (!_audio.IsOffline) return false;
        }

        if (IsPlaying) Advance(seconds);
        else Idle(seconds);
        return ShowDuePicture();
    }

    public void Dispose()
    {
        ReleaseVoice();
        _stream.Dispose();
        Picture?.Dispose();
        Picture = null;
    }

    private void Advance(double seconds)
    {
        if (_audio.IsOffline) _stream.WaitFor(_clock + seconds);
        if (Info is { HasSound: true } && _voice is null) StartVoice();

        // A film whose next picture has not come yet stands still with its clock.
        _clock = _voice is { } voice
            ? _audio.Access(voice.GetHeardClock)
            : Math.Max(_clock, Math.Min(_clock + seconds, _stream.ReadyUntil));

        if (_clock >= _stream.EndClock - 0.001) Finish();
    }

    private void Idle(double seconds)
    {
        _idleSeconds += seconds;
        if (_idleSeconds >= IDLE_SECONDS && Picture is not null) _stream.Rest();
    }

    private bool ShowDuePicture()
    {
        if (_stream.TakePicture(_clock) is not { } picture) return false;

        if (Picture is not null && picture.Run > Picture.Run && !Loops) Finish();
        Picture?.Dispose();
        Picture = picture;
        return true;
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
