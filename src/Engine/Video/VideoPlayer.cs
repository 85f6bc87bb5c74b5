using Engine.Files;

namespace Engine;

/// <summary>Plays a local film into a texture of the 3D scene. An enabled player prepares a new address by itself.</summary>
[Downloadable]
public sealed class VideoPlayer : FilmPlayer
{
    [Optional] private bool _hasSound = true;

    // Never from a document: a downloaded place must not choose files of this machine.
    private string _address = "";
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

    public bool IsPrepared => Playback?.Texture is not null;

    /// <summary>The first picture, or that of a new position, is on its way.</summary>
    public bool IsSeeking => IsActiveAndEnabled && Playback is { IsSeeking: true };

    public int Width => Playback?.Texture?.Width ?? 0;

    public int Height => Playback?.Texture?.Height ?? 0;

    /// <summary>Where in the film it is, in seconds. A paused player shows the picture of a new position.</summary>
    public double Position
    {
        get => Playback?.Position ?? 0;
        set => Playback?.Seek(value);
    }

    public bool HasSound
    {
        get => _hasSound;
        set
        {
            _hasSound = value;
            if (Playback is not null) Playback.Volume = value ? 1 : 0;
        }
    }

    /// <summary>Opens the film and decodes its first picture.</summary>
    public void Prepare()
    {
        if (Playback is not null || _address.Length == 0) return;

        var path = Path.Combine(ContentFolder.StreamingAssets, _address);
        Begin(new(MediaSource.Check(path, MediaLocation.File, []), new(1080, 1080), true)).Volume = _hasSound ? 1 : 0;
    }

    public void Play()
    {
        Prepare();
        Playback?.Play();
    }

    /// <summary>Pauses at the beginning.</summary>
    public void Stop()
    {
        Pause();
        Playback?.Seek(0);
    }

    public override void Close()
    {
        base.Close();
        _hasToldPreparation = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Prepare();
        if (PlaysOnEnable) Play();
    }

    protected internal override void OnUpdate()
    {
        if (Playback is not { } playback) return;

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
}
