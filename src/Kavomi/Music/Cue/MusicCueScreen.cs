/*
 * Loads the sound given to Init, measures its waveform for the cue slider and, on apply, hands
 * sound and cue to SongSelectionController. Init must come before playing or applying, as it sets
 * the sound and both play callbacks. Load begins an attempt whose token follows the download into
 * OnAudioLoaded; success, failure and disabling end it. The slider's cue is in milliseconds, while
 * the play callbacks and the waveform use seconds.
 */
using Extensions;
using Modules.Amplitude;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Shows the selected sound, lets the user choose where it starts, and applies it.</summary>
public sealed class MusicCueScreen : BaseSongOptionScreen
{
    [Expected] private MusicCueSlider _musicCueSlider = null!;
    [Expected] private Button _applyButton = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private Button _playButton = null!;
    [Expected] private SoundThumbnail _soundThumbnail = null!;
    [Expected] private SoundInfoPanel _soundInfoPanel = null!;
    [Expected] private SoundSelectionLook _selectionLook = null!;
    [Expected] private FavoriteSoundToggleHandler _favoriteSoundToggleHandler = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;
    [Inject] private SongPlayer _songPlayer = null!;
    [Inject] private SignalBus _signalBus = null!;

    private readonly LatestAttempt _download = new();
    private IPlayableMusic? _currentSong;
    private AudioClip? _currentAudioClip;
    private Action<IPlayableMusic, float>? _onPlay;
    private Action<IPlayableMusic, float>? _onPlayFromCue;

    /// <summary>
    /// False after a failed or interrupted load, which lets Init and OnPlayedSongChanged load the
    /// same sound again.
    /// </summary>
    private bool IsLoadedOrLoading => _currentAudioClip != null || _download.IsUnderWay;

    /// <param name="onPlay">Plays or stops; it gets the sound and the cue in seconds.</param>
    /// <param name="onPlayFromCue">The same, but it always plays.</param>
    public void Init(IPlayableMusic song, Action<IPlayableMusic, float> onPlay, Action<IPlayableMusic, float> onPlayFromCue)
    {
        (_onPlay, _onPlayFromCue) = (onPlay, onPlayFromCue);
        // The callbacks are replaced even for the same sound; only the load is skipped, so its
        // clip and the slider stay as they are.
        if (song.IsSameSound(_currentSong) && IsLoadedOrLoading) return;

        _currentSong = song is FavouriteMusicInfo favourite ? favourite.GetSoundAsset() : song.Unwrap();
        _soundThumbnail.Initialize(song);
        _soundInfoPanel.UpdateSoundInfo(_currentSong);
        _selectionLook.Initialize(_currentSong);
        _favoriteSoundToggleHandler.Initialize(_currentSong);
        Load(_currentSong);
    }

    protected override void OnCreated()
    {
        _applyButton.OnClick += Apply;
        _cancelButton.OnClick += Cancel;
        // The field is read at the click, so a later Init can exchange the callback without
        // subscribing again.
        _playButton.OnClick += () => Play(_onPlay);
        _musicCueSlider.OnActivationCueChanged += () => Play(_onPlayFromCue);
        _states.RetryRequested += () =>
        {
            if (_currentSong is { } song) Load(song);
        };
        // Held until OnDestroyed, so that a rename is also heard while the screen is disabled.
        EventBus<UserSoundUpdatedEvent>.Subscribe(OnSoundRenamed);
    }

    protected override void OnDestroyed() => EventBus<UserSoundUpdatedEvent>.Unsubscribe(OnSoundRenamed);

    protected override void OnEnabled() => _songSelectionController.PlayedSongChanged += OnPlayedSongChanged;

    protected override void OnDisabled()
    {
        _songSelectionController.PlayedSongChanged -= OnPlayedSongChanged;
        // Drops a load that is still running; a clip that is already there stays for the next Init
        // with the same sound.
        _download.Cancel();
    }

    protected override void OnUpdate()
    {
        var isPlaying = _selectionLook.IsPlayed;
        _musicCueSlider.UpdatePlayerTime(isPlaying ? _songPlayer.GetCurrentTime() : _musicCueSlider.ActivationCue / 1000f);
    }

    private void Load(IPlayableMusic song)
    {
        var token = _download.Begin();
        _currentAudioClip = null;
        _musicCueSlider.Init(0, []);
        Show(ContentState.Loading);
        _musicDownloadHelper.DownloadSound(song, clip => OnAudioLoaded(song, clip, token), reason => OnFailed(song, reason), token);
    }

    private async void OnAudioLoaded(IPlayableMusic song, AudioClip clip, CancellationToken token)
    {
        if (song is ExternalTrackInfo) _signalBus.Fire(new AmplitudeEventSignal(new ExternalTrackDownloadedEvent(song.Id)));

        // In seconds, the shorter of clip and stated duration: with Duration 30000, a clip of 31.2
        // s gives 30 and one of 28 s gives 28. A Duration of 0 is replaced by the maximum clip
        // length.
        var length = Math.Min(clip.Length, (song.Duration != 0 ? song.Duration : ExternalTrackInfo.MAX_CLIP_LENGTH) / 1000f);
        var bars = await Task.Run(() => Waveform.Measure(clip, length));
        // The attempt may have been cancelled during the measuring, and its clip must not be shown
        // then. This has to be checked before the Cancel below, which ends this very attempt.
        if (token.IsCancellationRequested) return;

        _download.Cancel();
        _currentAudioClip = clip;
        Show(ContentState.Content);
        _musicCueSlider.Init(length, bars);
    }

    private void OnFailed(IPlayableMusic song, string? reason)
    {
        Log.Error($"Fail to load music {song.Id}: {reason}");
        _download.Cancel();
        Show(ContentState.Failed);
    }

    /// <summary>Playing a sound again that has failed is the way to try again.</summary>
    private void OnPlayedSongChanged(IPlayableMusic? previous, IPlayableMusic? current)
    {
        if (current.IsSameSound(_currentSong) && !IsLoadedOrLoading) Load(_currentSong!);
    }

    private void OnSoundRenamed(UserSoundUpdatedEvent updated)
    {
        if (!updated.UserSoundFullInfo.IsSameSound(_currentSong)) return;

        // Play and Apply pass on the updated object from now on; clip and cue stay, since the
        // sound is the same.
        _currentSong = updated.UserSoundFullInfo;
        _soundInfoPanel.UpdateSoundInfo(_currentSong);
    }

    private void Show(ContentState state)
    {
        _states.Show(state);
        // Neither while loading nor after a failure can a cue be applied, as the slider has no
        // length then.
        _applyButton.Interactable = state == ContentState.Content;
    }

    private void Play(Action<IPlayableMusic, float>? play)
    {
        if (_currentSong is not null) play?.Invoke(_currentSong, _musicCueSlider.ActivationCue / 1000f);
    }

    private void Apply()
    {
        if (_currentSong is ExternalTrackInfo track && _currentAudioClip != null)
            _musicDownloadHelper.KeepInCache(track.Id, _currentAudioClip);
        _songSelectionController.ApplySong(_currentSong, _musicCueSlider.ActivationCue);
    }

    /// <summary>
    /// Clearing song and clip makes the next Init load afresh, even for the same sound.
    /// </summary>
    private void Cancel()
    {
        _songSelectionController.ApplySong(null, activationCue: -1);
        _songPlayer.Stop();
        (_currentSong, _currentAudioClip) = (null, null);
        Hide();
    }
}
