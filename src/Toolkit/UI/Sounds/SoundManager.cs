/*
 * Plays clips from the SoundBank over one of two sources and keeps a volume for each channel.
 * MuteChannel writes that volume to the preferences and to the mixer under the same key. OnStarted
 * reads the preferences back into the mixer, which makes a mute outlast a restart.
 */
using Engine.Files;

namespace Modules.Sound;

/// <summary>Sounds that the user can switch off apart from each other.</summary>
public enum MixerChannel
{
    Button = 0,
    SpecialEffects = 1,
}

public interface ISoundManager
{
    void Play(SoundType soundType, MixerChannel mixerChannel);

    void MuteChannel(bool mute, MixerChannel mixerChannel);
}

/// <summary>Plays the sounds of the interface, as many at once as come. What was muted stays so after a restart.</summary>
public sealed class SoundManager : Component, ISoundManager
{
    private const string BUTTON_VOLUME = "ButtonVolume";
    private const string SFX_VOLUME = "SfxVolume";
    private const float SILENCE = -80f;

    [Expected] private SoundBank _bank = null!;
    [Expected] private AudioMixer _mixer = null!;
    [Expected] private AudioSource _buttonSource = null!;
    [Expected] private AudioSource _specialEffectsSource = null!;

    public void Play(SoundType soundType, MixerChannel mixerChannel)
    {
        var source = mixerChannel == MixerChannel.Button ? _buttonSource : _specialEffectsSource;
        // A sound without a clip in the bank is passed over.
        if (_bank.Find(soundType) is { } clip) source.PlayOnce(clip);
    }

    public void MuteChannel(bool mute, MixerChannel mixerChannel)
    {
        var volume = mute ? SILENCE : 0f;
        Preferences.Current.Set(KeyOf(mixerChannel), volume);
        _mixer.SetVolume(KeyOf(mixerChannel), volume);
    }

    /// <summary>
    /// The exact comparison works because MuteChannel stores the very constant SILENCE.
    /// </summary>
    public bool IsChannelMuted(MixerChannel mixerChannel) => Preferences.Current.GetFloat(KeyOf(mixerChannel)) == SILENCE;

    protected override void OnStarted()
    {
        // Goes through all channels, so a new one without a case in KeyOf throws here at the
        // start.
        foreach (var channel in Enum.GetValues<MixerChannel>())
            _mixer.SetVolume(KeyOf(channel), Preferences.Current.GetFloat(KeyOf(channel)));
    }

    private static string KeyOf(MixerChannel channel) => channel switch
    {
        MixerChannel.Button => BUTTON_VOLUME,
        MixerChannel.SpecialEffects => SFX_VOLUME,
        _ => throw new NotImplementedException($"There is no channel {channel}."),
    };
}
