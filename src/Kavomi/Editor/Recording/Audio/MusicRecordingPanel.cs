/*
 * Keeps two views of the music side in step with the audio state, and the audio state in step with
 * the target event. Changes of state come in from the state controller and only switch which group
 * takes touches. Finished loads, song changes and failed song loads lead to RefreshState, which
 * compares the event's music with the state and fires a trigger where they differ. The trigger's
 * effect then comes back through the state handlers.
 */
using Extensions;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The music side of the audio panel. It also keeps the audio state in line with the music of the target event.</summary>
public sealed class MusicRecordingPanel : BaseContextlessPanel
{
    [Expected] private CanvasGroup _musicNonSelectedGroup = null!;
    [Expected] private CanvasGroup _musicSelectedGroup = null!;
    [Expected] private ScrollingTextManager _songTitle = null!;

    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private AudioRecordingStateController _stateController = null!;
    [Inject] private ILevelManager _levelManager = null!;

    protected override void OnInitialized()
    {
        _stateController.TransitionStarted += OnTransitionStarted;
        _stateController.RecordingStateChanged += OnRecordingStateChanged;
        _levelManager.EventLoadingCompleted += OnEventLoaded;
        _levelManager.SongChanged += RefreshState;
        _levelManager.AssetUpdateFailed += OnAssetUpdateFailed;
        _songSelectionController.SongApplied += OnSongApplied;
    }

    protected override void BeforeCleanUp()
    {
        _songSelectionController.SongApplied -= OnSongApplied;
        _levelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        _levelManager.SongChanged -= RefreshState;
        _levelManager.EventLoadingCompleted -= OnEventLoaded;
        _stateController.RecordingStateChanged -= OnRecordingStateChanged;
        _stateController.TransitionStarted -= OnTransitionStarted;
    }

    /// <summary>
    /// Both groups stop taking touches as a transition starts, and stay so until
    /// OnRecordingStateChanged opens the one that fits the new state, if either does.
    /// </summary>
    private void OnTransitionStarted(AudioRecordingState source, AudioRecordingState destination) =>
        _musicNonSelectedGroup.BlocksTouches = _musicSelectedGroup.BlocksTouches = false;

    /// <summary>A group that takes no touches lets them through to the toggle under it.</summary>
    private void OnRecordingStateChanged(AudioRecordingState source, AudioRecordingState destination)
    {
        // Each line gives one comparison to both properties. A destination such as Voice matches
        // neither line, so both groups end up closed.
        _musicNonSelectedGroup.Interactable = _musicNonSelectedGroup.BlocksTouches = destination == AudioRecordingState.MusicActivated;
        _musicSelectedGroup.Interactable = _musicSelectedGroup.BlocksTouches = destination == AudioRecordingState.MusicSelected;
    }

    private void OnEventLoaded()
    {
        // Loads in other play modes are ignored, so an event loaded for them does not move the
        // audio state.
        if (_levelManager.CurrentPlayMode is PlayMode.PreRecording or PlayMode.StayOnFirstFrame or PlayMode.PreviewLoop) RefreshState();
    }

    /// <summary>The panel shows a song as soon as it is chosen, but the event has it only once it has loaded.</summary>
    private void OnAssetUpdateFailed(DbModelType type)
    {
        if (type is DbModelType.Song or DbModelType.UserSound or DbModelType.ExternalTrack) RefreshState();
    }

    private void OnSongApplied(IPlayableMusic? selectedSong, int activationCue)
    {
        // A null song leaves the title as it is. After a failed load RefreshState writes the title
        // again from the music the event really has.
        if (selectedSong is not null) _songTitle.Show(selectedSong.GetName() ?? "");
    }

    private void RefreshState()
    {
        // The preview is ended before the state is read for the comparison below, since ending it
        // may change that state.
        if (_stateController.State == AudioRecordingState.MusicPreviewed)
            _stateController.FireAsync(AudioRecordingTrigger.StopMusicPreview);

        var isSelected = _stateController.State == AudioRecordingState.MusicSelected;
        // With music and another state, SelectMusic is fired; without music but in MusicSelected,
        // ActivateMusic is. When the two already agree no trigger is fired, so repeated calls do
        // no harm.
        if (_levelManager.GetRequiredTargetEvent().GetMusic() is { } music)
        {
            _songTitle.Show(music.GetName() ?? "");
            if (!isSelected) _stateController.FireAsync(AudioRecordingTrigger.SelectMusic);
        }
        else if (isSelected)
        {
            _stateController.FireAsync(AudioRecordingTrigger.ActivateMusic);
        }
    }
}
