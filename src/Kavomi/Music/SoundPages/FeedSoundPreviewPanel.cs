using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A play button outside the editors. It goes off by itself when the sound ends or another one begins.</summary>
public sealed class FeedSoundPreviewPanel : BaseContextDataView<IPlayableMusic>
{
    [Expected] private Toggle _playbackToggle = null!;

    [Inject] private MusicPlayerController _musicPlayerController = null!;

    protected override void OnCreated() => _playbackToggle.OnValueChanged += OnPlaybackChanged;

    protected override void OnInitialized() => _musicPlayerController.PlayingSoundChanged += OnPlayingSoundChanged;

    protected override void BeforeCleanup()
    {
        if (!IsInitialized) return;

        if (_playbackToggle.IsOn) _musicPlayerController.Stop();
        _musicPlayerController.PlayingSoundChanged -= OnPlayingSoundChanged;
    }

    private void OnPlaybackChanged(bool isOn)
    {
        if (!isOn || ContextData is not { } sound)
        {
            _musicPlayerController.Stop();
            return;
        }

        _musicPlayerController.PrepareMusicForPlaying(sound);
        _musicPlayerController.PlayMusic(sound, activationCue: 0);
    }

    private void OnPlayingSoundChanged(IPlayableMusic? sound) => _playbackToggle.SetIsOnWithoutNotify(sound.IsSameSound(ContextData));
}

/// <summary>Gives the scene of a page outside the editors its preview player.</summary>
public sealed class SoundPageInstaller : Installer
{
    public override void InstallBindings() => Container.Bind<MusicPlayerController>();
}

/// <summary>A sound whose row leads to the videos that use it.</summary>
public abstract class FeedSoundItemBase : SoundItemBase<UsedSoundItemModel>
{
    public event Action<UsedSoundItemModel>? OpenSoundPageRequested;

    protected override void OnUIInteracted() => OpenSoundPageRequested?.Invoke(ContextData!);
}
