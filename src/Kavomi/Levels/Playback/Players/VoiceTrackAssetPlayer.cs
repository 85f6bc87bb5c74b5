/*
 * Plays an event's voice track through the characters' audio source, at the volume of the first
 * controller that has a voice. The setup must run before playing and throws if no controller has
 * one.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

internal sealed class VoiceTrackAssetPlayer(AudioSourceManager audioSources) : AssetPlayerBase<IVoiceTrackAsset>
{
    /// <summary>
    /// Stays 0, and so silent, until the setup has run.
    /// </summary>
    private float _volume;

    private AudioSource Source => audioSources.CharacterAudioSource;

    public void SetVoiceSoundVolume(float value) => _volume = value;

    protected override void OnPlay()
    {
        // The source is not this player's own, so whatever it plays is stopped first, and clip,
        // position and volume are all set anew.
        Source.Stop();
        Source.Clip = Target.VoiceClip.AudioClip;
        Source.Position = 0;
        Source.Volume = _volume;
        Source.Play();
    }

    protected override void OnPause() => Source.Pause();

    protected override void OnResume() => OnPlay();

    protected override void OnStop() => Source.Stop();
}

internal sealed class VoiceTrackPlayerSetup : GenericSetup<VoiceTrackAssetPlayer>
{
    protected override void SetupPlayer(VoiceTrackAssetPlayer player, Event ev)
    {
        var speaker = ev.GetCharacterFaceVoiceControllers().First(controller => controller.VoiceTrack is not null);
        player.SetVoiceSoundVolume(speaker.VoiceSoundVolume.ToHecto());
    }
}
