/*
 * Connects the audio state controller with the toggle, the song selection and the level manager. A
 * toggle change or an applied song fires a trigger; the controller changes its state at once and
 * announces it in later frames, and this panel answers by asking for the microphone or opening the
 * music page. Takes and previews move a selected song to the previewed state and back. Cleanup
 * undoes the subscriptions and resets the state to None, which BeginWith has to leave at the next
 * visit.
 */
using Extensions;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The pill at the top of the editor in which the user chooses between his voice and music.</summary>
public sealed class AudioRecordingPanel : BaseContextlessPanel
{
    [Expected] private AudioRecordingPanelAnimator _panelAnimator = null!;
    [Expected] private MusicRecordingPanel _musicRecordingPanel = null!;
    [Expected] private AudioRecordingPanelToggle _toggle = null!;
    [Expected] private VoiceRecordingPanelIndicator _voiceRecordingPanelIndicator = null!;
    [Expected] private OpenSongsMenuButton _songsMenuButton = null!;

    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private AudioRecordingStateController _stateController = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private MicrophonePermissionHelper _microphonePermissionHelper = null!;
    [Inject] private LevelEditorPageModel _pageModel = null!;

    private BaseContextlessPanel[] Parts => [_panelAnimator, _musicRecordingPanel, _toggle, _voiceRecordingPanelIndicator];

    /// <summary>A visit of the editor begins with this song, or with the voice.</summary>
    public void BeginWith(IPlayableMusic? song, int activationCue)
    {
        // From None the controller accepts only these two triggers. Firing before the song is
        // applied also means that OnSongApplied finds MusicSelected already set and has nothing to
        // fire.
        _stateController.FireAsync(song is null ? AudioRecordingTrigger.ActiveVoice : AudioRecordingTrigger.SelectMusic);
        if (song is null) return;

        _songSelectionController.IsSelectionForEventRecording = true;
        _songSelectionController.ApplySong(song, activationCue, ignoreMusicUsageError: true);
    }

    protected override void OnInitialized()
    {
        // The parts subscribe to the state controller before the panel does, so the toggle already
        // shows the new state when the panel's own handler opens a page or asks for permission.
        foreach (var part in Parts) part.Initialize();
        _toggle.ValueChanged += OnToggleValueChanged;
        _stateController.RecordingStateChanged += OnRecordingStateChanged;
        _songSelectionController.SongApplied += OnSongApplied;
        _levelManager.RecordingStarted += EnablePreviewMode;
        _levelManager.RecordingEnded += DisablePreviewMode;
        _levelManager.RecordingCancelled += DisablePreviewMode;
        _levelManager.LevelPreviewStarted += EnablePreviewMode;
        _levelManager.LevelPreviewCompleted += DisablePreviewMode;
    }

    protected override void BeforeCleanUp()
    {
        _levelManager.LevelPreviewCompleted -= DisablePreviewMode;
        _levelManager.LevelPreviewStarted -= EnablePreviewMode;
        _levelManager.RecordingCancelled -= DisablePreviewMode;
        _levelManager.RecordingEnded -= DisablePreviewMode;
        _levelManager.RecordingStarted -= EnablePreviewMode;
        _songSelectionController.SongApplied -= OnSongApplied;
        _stateController.RecordingStateChanged -= OnRecordingStateChanged;
        _toggle.ValueChanged -= OnToggleValueChanged;
        // A part that is not initialized, for instance because it was cleaned up on its own, is
        // passed over.
        foreach (var part in Parts.Where(part => part.IsInitialized)) part.CleanUp();
        _stateController.Reset();
    }

    private void EnablePreviewMode()
    {
        // The controller takes this trigger only from MusicSelected and logs a warning otherwise.
        // A take with the voice therefore leaves the state alone.
        if (_stateController.State == AudioRecordingState.MusicSelected)
            _stateController.FireAsync(AudioRecordingTrigger.StartMusicPreview);
    }

    private void DisablePreviewMode()
    {
        // Several end events share this handler. If two of them come for one take, the second
        // finds MusicSelected and fires nothing.
        if (_stateController.State == AudioRecordingState.MusicPreviewed)
            _stateController.FireAsync(AudioRecordingTrigger.StopMusicPreview);
    }

    private void OnToggleValueChanged(bool isMusic)
    {
        _stateController.FireAsync(isMusic ? AudioRecordingTrigger.ActivateMusic : AudioRecordingTrigger.ActiveVoice);

        // The song of a template or of an earlier take was never selected in the music page.
        var hasSong = _songSelectionController.SelectedSong is not null || _levelManager.IsSongSelected;
        // Must follow the voice trigger: the SongApplied that results then meets a change towards
        // Voice and is ignored in OnSongApplied.
        if (!isMusic && hasSong) _songSelectionController.ApplySong(null, activationCue: -1);
    }

    private void OnSongApplied(IPlayableMusic? selectedSong, int activationCue)
    {
        // In this case a new song changes no state here, and a removed one leads to Voice, whereas
        // further down it leads to MusicActivated.
        if (_pageModel.PrevState == LevelEditorState.TemplateSetup)
        {
            // The sounds of that step come by way of the event. One that is taken back leaves the voice, as before it.
            if (selectedSong is null && _stateController.State == AudioRecordingState.MusicSelected)
                _stateController.FireAsync(AudioRecordingTrigger.ActiveVoice);
            return;
        }

        // A song dropped by the switch to the voice arrives here while that switch is still being
        // announced. Without this return, the null song would ask for MusicActivated, which the
        // controller allows from Voice, and the switch would be undone.
        if (_stateController is { IsTransitioning: true, DestinationState: AudioRecordingState.Voice }) return;

        // Without a song the panel stays in music mode, ready for another choice, and does not
        // fall back to the voice.
        var (wanted, trigger) = selectedSong is null
            ? (AudioRecordingState.MusicActivated, AudioRecordingTrigger.ActivateMusic)
            : (AudioRecordingState.MusicSelected, AudioRecordingTrigger.SelectMusic);
        // Replacing one song by another keeps MusicSelected, from which the controller would
        // refuse a second SelectMusic with a warning.
        if (_stateController.State != wanted) _stateController.FireAsync(trigger);
    }

    private void OnRecordingStateChanged(AudioRecordingState source, AudioRecordingState destination)
    {
        // The first change of a visit, from None to Voice, does not ask for permission; a return
        // from MusicSelected or MusicActivated does.
        var isBackToVoice = destination == AudioRecordingState.Voice && source != AudioRecordingState.None;
        if (isBackToVoice && _microphonePermissionHelper is { IsPermissionGranted: false, HasMicrophone: true })
            RoutineSource.Instance.ExecuteWithFramesDelay(2, () => _microphonePermissionHelper.RequestPermission(null));

        // The user may have begun something else while the panel moved.
        var isUndisturbed = _pageModel.EditorState is LevelEditorState.Default or LevelEditorState.TemplateSetup;
        // Only the step from Voice opens the page. MusicActivated is also reached from
        // MusicSelected, when a song has been taken out, and then the page stays closed.
        if (source == AudioRecordingState.Voice && destination == AudioRecordingState.MusicActivated && isUndisturbed)
            _songsMenuButton.OpenMusicSelection();
    }
}
