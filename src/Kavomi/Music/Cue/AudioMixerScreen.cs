using Modules.LevelManaging.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Sets the volumes of voices and music on their audio sources. Nothing stores them.</summary>
public sealed class AudioMixerScreen : BaseSongOptionScreen
{
    [Expected] private SongOptionScreenSwitcher _songOptionScreenSwitcher = null!;
    [Expected] private Button _applyButton = null!;
    [Expected] private Slider _voiceVolumeSlider = null!;
    [Expected] private Slider _musicVolumeSlider = null!;

    [Inject] private AudioSourceManager _audioSources = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private MusicPlayerController _musicPlayerController = null!;

    private Action<IPlayableMusic, float>? _onPlay;

    public void Init(Action<IPlayableMusic, float> onPlay)
    {
        _onPlay = onPlay;
        _audioSources.CharacterAudioSource.Volume = 1;
        if (_songSelectionController.SelectedSong is null) SetMusicVolume(1);
    }

    public void Close() => _songOptionScreenSwitcher.Hide();

    protected override void OnCreated()
    {
        _applyButton.OnClick += Close;
        _voiceVolumeSlider.OnValueChanged += volume => _audioSources.CharacterAudioSource.Volume = volume;
        _musicVolumeSlider.OnValueChanged += SetMusicVolume;
    }

    protected override void OnEnabled()
    {
        _voiceVolumeSlider.SetValueWithoutNotify(_audioSources.CharacterAudioSource.Volume);
        _musicVolumeSlider.SetValueWithoutNotify(_audioSources.SongAudioSource.Volume);

        var song = _songSelectionController.PlayedMusic ?? _songSelectionController.SelectedSong;
        _musicPlayerController.Stop();
        if (song is not null) _onPlay?.Invoke(song, 0);
    }

    private void SetMusicVolume(float volume) =>
        _audioSources.SongAudioSource.Volume = _audioSources.SongPreviewAudioSource.Volume = volume;
}
