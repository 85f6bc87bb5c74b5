
namespace Modules.LevelManaging.Assets;

/// <summary>The three audio sources through which events are heard.</summary>
public sealed class AudioSourceManager : Component
{
    /// <summary>Recorded voices; it plays through the voice filters.</summary>
    [Expected] public AudioSource CharacterAudioSource { get; private set; } = null!;

    /// <summary>The event's music.</summary>
    [Expected] public AudioSource SongAudioSource { get; private set; } = null!;

    [Expected] public AudioSource SongPreviewAudioSource { get; private set; } = null!;
}
