namespace Modules.Sound;

/// <summary>Something that must hold for a song to play.</summary>
public abstract class SongCondition
{
    public abstract bool CheckCondition();
}

/// <summary>No other song plays while the user has one selected.</summary>
public sealed class SongSelectedCondition : SongCondition
{
    public bool IsSongSelected { get; set; }

    public override bool CheckCondition() => !IsSongSelected;
}

/// <summary>Stops a song that has started although one of its conditions does not hold.</summary>
public sealed class SongController : Component
{
    private AudioSource? _audioSource;

    public event Action? SongStarted;

    public event Action? SongPaused;

    public List<SongCondition> Conditions { get; } = [];

    public void Setup(AudioSource source)
    {
        _audioSource = source;
        Conditions.Add(new SongSelectedCondition());
    }

    public void OnSongStarted()
    {
        SongStarted?.Invoke();
        if (Conditions.TrueForAll(condition => condition.CheckCondition())) return;

        _audioSource?.Stop();
        SongPaused?.Invoke();
    }
}
