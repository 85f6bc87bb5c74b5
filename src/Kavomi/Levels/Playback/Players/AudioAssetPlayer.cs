using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Plays a song, a user's sound or a licensed track.</summary>
internal sealed class AudioAssetPlayer : GenericTimeDependAssetPlayer<IAudioAsset>, IAudioAssetPlayer
{
    private float _volume;

    public void SetVolume(float volume)
    {
        _volume = volume;
        if (IsPlaying) Target.AudioSource.Volume = volume;
    }

    public override void Simulate(float time) { }

    protected override void OnPlay()
    {
        if (Target.Clip is not { } clip || StartTime > clip.Length) return;

        var source = Target.AudioSource;
        source.Stop();
        source.Clip = clip;
        source.Position = StartTime;
        source.Volume = _volume;
        source.Play();
    }

    protected override void OnPause() => Target.AudioSource.Pause();

    protected override void OnResume() => Target.AudioSource.Play();

    protected override void OnStop() => Target.AudioSource.Stop();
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
