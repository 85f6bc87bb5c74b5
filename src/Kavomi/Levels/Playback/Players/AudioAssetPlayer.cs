/*
 * Plays one audio asset on a source that other music may use too. AudioPlayerSetup passes in the
 * start time and volume from the event's music controller, and OnPlay then takes the source over.
 * Pause, resume and stop reach the source only while it still holds this asset's clip.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Plays a song, a user's sound or a licensed track.</summary>
internal sealed class AudioAssetPlayer : GenericTimeDependAssetPlayer<IAudioAsset>, IAudioAssetPlayer
{
    private float _volume;

    /// <summary>All music shares one source; null when other music has taken it over.</summary>
    private AudioSource? OwnSource => Target.AudioSource.Clip == Target.Clip ? Target.AudioSource : null;

    public void SetVolume(float volume)
    {
        _volume = volume;
        if (IsPlaying) Target.AudioSource.Volume = volume;
    }

    protected override void OnPlay()
    {
        // With no clip, or a start beyond its end, the source is not touched, so whatever it plays
        // goes on.
        if (Target.Clip is not { } clip || StartTime > clip.Length) return;

        var source = Target.AudioSource;
        source.Stop();
        source.Clip = clip;
        source.Position = StartTime;
        source.Volume = _volume;
        source.Play();
    }

    protected override void OnPause() => OwnSource?.Pause();

    protected override void OnResume() => OwnSource?.Play();

    protected override void OnStop() => OwnSource?.Stop();
}

internal sealed class AudioPlayerSetup : GenericSetup<AudioAssetPlayer>
{
    protected override void SetupPlayer(AudioAssetPlayer player, Event ev)
    {
        var music = ev.GetMusicController()!;
        player.SetStartTime(music.ActivationCue.ToKilo());
        player.SetVolume(music.LevelSoundVolume.ToHecto());
    }
}
