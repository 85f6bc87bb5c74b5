using Engine.Files;

namespace Engine;

/// <summary>Plays a local film into a texture of the 3D scene. An enabled player prepares a new address by itself.</summary>
public sealed class VideoPlayer : Component
{
    [Optional] private string _address = "";
    [Optional] private bool _loop;
    [Optional] private bool _hasSound = true;

    private VideoPlayback? _playback;
    private bool _hasToldPreparation;

    /// <summary>Starts by itself once it is prepared.</summary>
    [Optional] public bool PlaysOnEnable { get; set; }

    /// <summary>Gets every picture, stretched to its size.</summary>
    [Optional] public RenderTexture? Target { get; set; }

    /// <summary>The first picture is there, and with it the size.</summary>
    [Optional] public UIEvent OnPrepared { get; set; } = new();

    /// <summary>A file's path; a relative one lies in the streaming assets.</summary>
    public string Address
    {
        get => _address;
        set
        {
            if (_address == value) return;

            _address = value;
            Close();
            if (IsActiveAndEnabled) Prepare();
        }
    }

    public bool IsPrepared => _playback?.Texture is not null;

    public bool IsPlaying => _playback is { IsPlaying: true };

    public int Width => _playback?.Texture?.Width ?? 0;

    public int Height => _playback?.Texture?.Height ?? 0;

    /// <summary>Length in seconds; 0 until it is known.</summary>
    public double Duration => _playback?.Info?.Seconds ?? 0;

    public Texture? Texture => _playback?.Texture;

    /// <summary>Where in the film it is, in seconds. A paused player shows the picture of a new position.</summary>
    public double Position
    {
        get => _playback?.Position ?? 0;
        set => _playback?.Seek(value);
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (_playback is not null) _playback.Loops = value;
        }
    }

    public bool HasSound
    {
        get => _hasSound;
        set
        {
            _hasSound = value;
            if (_playback is not null) _playback.Volume = value ? 1 : 0;
        }
    }

    /// <summary>Opens the film and decodes its first picture.</summary>
    public void Prepare()
    {
        if (_playback is not null || _address.Length == 0) return;

        var path = Path.Combine(ContentFolder.StreamingAssets, _address);
        _playback = new(AudioEngine.Current, new(MediaSource.Check(path, MediaLocation.File, []), new(1080, 1080), true))
        {
            Loops = _loop,
            Volume = _hasSound ? 1 : 0,
        };
    }

    public void Play()
    {
        Prepare();
        _playback?.Play();
    }

    public void Pause() => _playback?.Pause();

    /// <summary>Pauses at the beginning.</summary>
    public void Stop()
    {
        Pause();
        _playback?.Seek(0);
    }

    protected override void OnEnabled()
    {
        Prepare();
        if (PlaysOnEnable) Play();
    }

    protected internal override void OnUpdate()
    {
        if (_playback is not { } playback) return;

        if (playback.Update(Time.UnscaledDeltaTime) && Target != null) Target!.Draw(playback.Texture!);
        if (playback.Failure is { } failure)
        {
            Log.Error($"The film '{_address}' cannot be played: {failure.Error}");
            Close();
        }
        else if (IsPrepared && !_hasToldPreparation)
        {
            _hasToldPreparation = true;
            OnPrepared.Invoke();
        }
    }

    protected override void OnDisabled() => Pause();

    protected override void OnDestroyed() => Close();

    private void Close()
    {
        _playback?.Dispose();
        _playback = null;
        _hasToldPreparation = false;
    }
}
