/*
 * Joins song selection, playback and the cue screen while the gallery is shown. Rows post a
 * SongSelectedEvent and the cue and mixer screens call back; these mostly end in TogglePlay, which
 * stops the sound being played or starts another. Play writes the selection to the
 * SongSelectionController, whose change event comes back here and opens the cue screen. On
 * showing, the selection is taken from the level's target event, which may need a request for a
 * user sound.
 */
using Extensions;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.MusicSelection;

/// <summary>While shown, a gallery plays what any row of the page asks for, and opens the cue screen for it.</summary>
public abstract class MusicTypeGalleryViewBase : BaseContextlessView
{
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private MusicPlayerController _musicPlayerController = null!;
    [Inject] private MusicCueScreen _musicCueScreen = null!;
    [Inject] private AudioMixerScreen _audioMixerScreen = null!;
    [Inject] private LocalUserDataHolder _userDataHolder = null!;
    [Inject] private IMusicRavura _ravura = null!;

    /// <summary>Grows with each change of the selection and each hiding; an answer from before then is stale.</summary>
    private int _selectionVersion;

    [Inject] protected MusicDataProvider MusicDataProvider { get; private set; } = null!;
    [Inject] protected MusicSelectionStateController StateController { get; private set; } = null!;

    protected override void OnShow()
    {
        _cameraInputController.Activate(false);
        // Runs up to its first real wait before the handlers below are attached. A song set by
        // then does not reach OnSelectedSongChanged, hence the direct call of ShowCueScreen. With
        // the handler attached earlier, clearing the selection could raise the version and make
        // the method's own answer stale.
        SetupSelectedSong();
        ShowCueScreen(_songSelectionController.SelectedSong);
        _audioMixerScreen.Init(TogglePlay);
        _songSelectionController.SelectedSongChanged += OnSelectedSongChanged;
        _songSelectionController.SongApplied += OnSongApplied;
        EventBus<SongSelectedEvent>.Subscribe(OnSongSelected);
    }

    protected override void OnHide()
    {
        // Comes first, so that nothing done below can reach the handlers.
        StopListening();
        _cameraInputController.Activate(true);
        _audioMixerScreen.Close();
        _musicCueScreen.Hide();
        _musicPlayerController.Stop();
    }

    protected override void BeforeCleanUp() => StopListening();

    private void StopListening()
    {
        _selectionVersion++;
        EventBus<SongSelectedEvent>.Unsubscribe(OnSongSelected);
        _songSelectionController.SongApplied -= OnSongApplied;
        _songSelectionController.SelectedSongChanged -= OnSelectedSongChanged;
    }

    private async void SetupSelectedSong()
    {
        // The version is read before the wait and compared after it. Without a target event or
        // music the selection becomes null.
        var (version, music) = (_selectionVersion, _levelManager.TargetEvent?.GetMusic());
        if (music is UserSoundFullInfo userSound)
        {
            _songSelectionController.SelectedSong = null;
            music = await GetUserSoundAsync(userSound);
        }

        if (version == _selectionVersion) _songSelectionController.SelectedSong = music;
    }

    private async Task<IPlayableMusic?> GetUserSoundAsync(UserSoundFullInfo sound)
    {
        // A sound that comes without its owner is fetched again by its id; if that fails, nothing
        // is selected.
        if (sound.Owner is null)
        {
            var result = await _ravura.GetUserSoundAsync(sound.Id);
            if (!result.IsSuccess) return null;

            sound = result.Model;
        }

        // The user's own sound is used as it is; another's is wrapped together with its owner.
        var isOwn = sound.Owner?.Id == _userDataHolder.GroupId;
        return isOwn ? sound : new PlayableTrendingUserSound(new TrendingUserSound { UserSound = sound, Owner = sound.Owner });
    }

    private void OnSelectedSongChanged(IPlayableMusic? previous, IPlayableMusic? current)
    {
        _selectionVersion++;
        ShowCueScreen(current);

        // A decoded song takes tens of megabytes; in the background, so that the new one need not wait.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    private void ShowCueScreen(IPlayableMusic? sound)
    {
        if (sound is null)
        {
            _musicCueScreen.Hide();
            return;
        }

        _musicCueScreen.Show();
        _musicCueScreen.Init(sound, TogglePlay, Play);
    }

    private void OnSongSelected(SongSelectedEvent selected) => TogglePlay(selected.Playable, selected.ActivationCue);

    private void OnSongApplied(IPlayableMusic? song, int activationCue) => _musicPlayerController.Stop();

    private void TogglePlay(IPlayableMusic sound, float activationCue)
    {
        // Compared with the player's sound, not with the selection, so a song that is selected but
        // not in the player starts at a tap.
        if (sound.IsSameSound(_musicPlayerController.PlayedMusic)) _musicPlayerController.Stop();
        else Play(sound, activationCue);
    }

    private void Play(IPlayableMusic sound, float activationCue)
    {
        _musicPlayerController.PrepareMusicForPlaying(sound);
        // The change event raises the version, so an answer still awaited by SetupSelectedSong
        // cannot replace what the user has just tapped.
        _songSelectionController.SelectedSong = sound;
        _songSelectionController.PlayedMusic = sound;
        _musicPlayerController.PlayMusic(sound, activationCue);
    }
}
