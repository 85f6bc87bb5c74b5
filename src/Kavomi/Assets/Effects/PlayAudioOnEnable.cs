namespace Modules.LevelManaging.Assets;

/// <summary>Starts a sound of a bundle's object when the object is first enabled.</summary>
[Downloadable]
public sealed class PlayAudioOnEnable : Component
{
    [Expected] public AudioSource AudioSource { get; set; } = null!;

    [Optional] public bool PlayOnEnableOnce { get; set; }

    protected override void OnEnabled()
    {
        if (!PlayOnEnableOnce) return;

        PlayOnEnableOnce = false;
        AudioSource.Play();
    }
}
