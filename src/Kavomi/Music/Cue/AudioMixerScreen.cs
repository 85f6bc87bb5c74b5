using Extensions;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Sets how loud voices and music are in the take that begins with the sound, and lets the user listen to the music so.</summary>
public sealed class AudioMixerScreen : BaseSongOptionScreen
{
    [Expected] private SongOptionScreenSwitcher _songOptionScreenSwitcher = null!;
    [Expected] private Button _applyButton = null!;
    [Expected] private Slider _voiceVolumeSlider = null!;
    [Expected] private Slider _musicVolumeSlider = null!;

    [Inject] private ILevelEditor _levelEditor = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private MusicPlayerController _musicPlayerController = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    private Action<IPlayableMusic, float>? _onPlay;

    public void Init(Action<IPlayableMusic, float> onPlay)
    {
        _onPlay = onPlay;
        _songSelectionController.Mix = null;
    }

    public void Close() => _songOptionScreenSwitcher.Hide();

    protected override void OnCreated()
    {
        _applyButton.OnClick += Close;
        _voiceVolumeSlider.OnValueChanged += _ => Mix();
        _musicVolumeSlider.OnValueChanged += _ => Mix();
    }

    protected override void OnEnabled()
    {
        var mix = _songSelectionController.Mix ?? SoundMix.Of(_levelEditor);
        _voiceVolumeSlider.SetValueWithoutNotify(mix.Voice);
        _musicVolumeSlider.SetValueWithoutNotify(mix.Music);

        var song = _songSelectionController.PlayedMusic ?? _songSelectionController.SelectedSong;
        _musicPlayerController.Stop();
        Mix();
        _songSelectionController.SelectedSongChanged += OnOtherSongSelected;
        if (song is not null) _onPlay?.Invoke(song, 0);
        _backButtonEventHandler.AddButton(SceneObject, Close);
    }

    /// <summary>Other sounds are listened to at full volume.</summary>
    protected override void OnDisabled()
    {
        _backButtonEventHandler.RemoveButton(SceneObject);
        _songSelectionController.SelectedSongChanged -= OnOtherSongSelected;
        _musicPlayerController.Stop();
        _musicPlayerController.SetVolume(1);
    }

    /// <summary>The sliders hold for what one hears while one sees them.</summary>
    private void OnOtherSongSelected(IPlayableMusic? previous, IPlayableMusic? current) => Mix();

    private void Mix()
    {
        _songSelectionController.Mix = new SoundMix(_voiceVolumeSlider.Value, _musicVolumeSlider.Value);
        _musicPlayerController.SetVolume(_musicVolumeSlider.Value);
    }
}

/// <summary>Volumes from 0 to 1 that the user has chosen together with a sound.</summary>
public sealed record SoundMix(float Voice, float Music)
{
    public int MusicPercent => ToPercent(Music);

    /// <summary>What the take has now, or would get with its first music.</summary>
    public static SoundMix Of(ILevelEditor levels) => new(
        HasVoice(levels) ? levels.VoiceVolume.ToHecto() : 1,
        levels.TargetEvent is { } ev && !ev.HasMusic() ? MusicApplier.GetUsualVolume(ev).ToHecto() : levels.GetMusicVolume());

    public void ApplyTo(ILevelEditor levels)
    {
        levels.SetMusicVolume(MusicPercent);
        // Music is recorded without a voice; the volume would wait for that of a later take.
        if (HasVoice(levels)) levels.SetVoiceVolume(ToPercent(Voice));
    }

    private static bool HasVoice(ILevelEditor levels) => levels.TargetEvent?.HasVoiceTrack() == true;

    private static int ToPercent(float volume) => (int)MathF.Round(volume * 100);
}
