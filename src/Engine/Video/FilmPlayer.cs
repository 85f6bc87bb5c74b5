namespace Engine;

/// <summary>What players of films have in common.</summary>
public abstract class FilmPlayer : Component
{
    private bool _loop;

    public bool IsPlaying => Playback is { IsPlaying: true };

    /// <summary>Length in seconds; 0 until it is known.</summary>
    public double Duration => Playback?.Info?.Seconds ?? 0;

    /// <summary>The picture that is due; none until the first one has come.</summary>
    public Texture? Texture => Playback?.Texture;

    [Optional]
    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            if (Playback is not null) Playback.Loops = value;
        }
    }

    private protected VideoPlayback? Playback { get; private set; }

    /// <summary>Keeps position and picture.</summary>
    public void Pause() => Playback?.Pause();

    /// <summary>Ends the film.</summary>
    public virtual void Close()
    {
        Playback?.Dispose();
        Playback = null;
    }

    protected override void OnEnabled() => Playback?.Wake();

    /// <summary>A film that nobody can see needs no decoder.</summary>
    protected override void OnDisabled()
    {
        Pause();
        Playback?.Rest();
    }

    protected override void OnDestroyed() => Close();

    private protected VideoPlayback Begin(DecodingOrder order)
    {
        Playback = World.Current.Get<FilmAhead>().Take(order) ?? new VideoPlayback(AudioEngine.Current, order, _loop);
        Playback.Loops = _loop;
        return Playback;
    }
}
