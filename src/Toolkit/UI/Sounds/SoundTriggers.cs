/*
 * Asks the ISoundManager for sounds at set moments: when an object is created or enabled, when a
 * button is pressed, and while a reward is claimed. The triggers only pick a SoundType and a
 * channel; finding the clip and playing it is left to the manager.
 */
using System.Collections;

namespace Modules.Sound;

public enum AutoplayType
{
    /// <summary>
    /// Plays only when other code calls PlaySound.
    /// </summary>
    Manual = 0,
    OnCreation = 1,
    OnActivation = 2,
}

/// <summary>Plays a sound when its object appears.</summary>
public sealed class AutoplaySoundTrigger : Component
{
    [Expected] private SoundType _soundType;
    [Optional] private MixerChannel _mixerChannel = MixerChannel.SpecialEffects;
    [Optional] private AutoplayType _autoplayType = AutoplayType.OnCreation;
    [Optional] private bool _playOnce;

    [Inject] private ISoundManager _soundManager = null!;

    /// <summary>
    /// Not reset on disabling, so with _playOnce an object that is activated again stays silent.
    /// </summary>
    private bool _hasPlayed;

    public void PlaySound()
    {
        if (_playOnce && _hasPlayed) return;

        _hasPlayed = true;
        _soundManager.Play(_soundType, _mixerChannel);
    }

    protected override void OnCreated()
    {
        if (_autoplayType == AutoplayType.OnCreation) PlaySound();
    }

    protected override void OnEnabled()
    {
        if (_autoplayType == AutoplayType.OnActivation) PlaySound();
    }
}

public enum ButtonSoundType
{
    Primary = 0,
    Secondary = 1,
    Claim = 2,
}

/// <summary>Lets a button sound when it is pressed. Where there is no sound manager, it is silent.</summary>
public sealed class ButtonSoundTrigger : Component
{
    [Optional] private ButtonSoundType _buttonSound;
    [Expected] private Button _button = null!;

    [Inject(IsOptional = true)] private ISoundManager? _soundManager;

    public void ChangeSoundType(ButtonSoundType soundType) => _buttonSound = soundType;

    /// <summary>
    /// The kind and Enabled are read at the press, so ChangeSoundType works from the next one, and
    /// a disabled trigger is silent though its handler stays attached. A value other than Primary
    /// or Secondary gives the claim sound.
    /// </summary>
    protected override void OnCreated() => _button.OnClick += () => (Enabled ? _soundManager : null)?.Play(_buttonSound switch
    {
        ButtonSoundType.Primary => SoundType.Button1,
        ButtonSoundType.Secondary => SoundType.Button2,
        _ => SoundType.ClaimButton,
    }, MixerChannel.Button);
}

/// <summary>The sounds of a reward that is claimed.</summary>
public sealed class ClaimPopupSoundsTrigger(ISoundManager soundManager)
{
    private const double TIME_TILL_REWARDS_SHOW_UP = 0.41;

    public void PlayClaimPopupSound() => soundManager.Play(SoundType.ClaimPopup, MixerChannel.Button);

    public IEnumerator PlayRewardAnimationSounds(Action? onCompleted = null)
    {
        yield return Wait.RealSeconds(TIME_TILL_REWARDS_SHOW_UP);
        soundManager.Play(SoundType.WhooshCurrency, MixerChannel.SpecialEffects);
        soundManager.Play(SoundType.Applause, MixerChannel.SpecialEffects);
        // Called as soon as both sounds have been started, not when they have ended.
        onCompleted?.Invoke();
    }
}
