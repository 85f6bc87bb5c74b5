/*
 * Plays the last take over the live scene and puts that scene back afterwards. PlayPreview notes
 * the target event and the edited character, then starts the preview behind a loading screen. Its
 * completion, its cancellation or a failed load all end in ReturnToRecordingMode, which restores
 * both and plays the noted event again. Init and CleanUp frame the use of the button, whose
 * visibility follows whether the level is empty and whose touches follow CanReplayNow.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Replays the last take, then returns to the live scene as the user has prepared it since.</summary>
public sealed class LastEventPreviewButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private CanvasGroup _body = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private IPreviewLastEventFeatureControl _featureControl = null!;
    [Inject] private EditingPageLoading _loadingScreen = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    /// <summary>From the tap until the take plays.</summary>
    private bool _isLoading;

    /// <summary>
    /// Follows the feature control whenever an event starts, and is closed while an event is being
    /// deleted.
    /// </summary>
    private bool _canReplay = true;
    /// <summary>
    /// The target event at the time of the tap, which is played again after the preview.
    /// </summary>
    private Event? _preparedEvent;
    private int _editingCharacter;

    /// <summary>Not while somebody or something is still on the way into the scene.</summary>
    private bool CanReplayNow => _canReplay && !_levelManager.IsLoadingAssets();

    /// <summary>The preview is over, and the event of the next take is the target again.</summary>
    public event Action? ReturnedToRecording;

    public void Init()
    {
        _button.OnClick += PlayPreview;
        _levelManager.RecordingStarted += Hide;
        _levelManager.RecordingEnded += EnableButton;
        _levelManager.RecordingCancelled += RefreshVisibility;
        _levelManager.EventSaved += RefreshVisibility;
        _levelManager.EventStarted += OnEventStarted;
        _levelManager.EventLoadingCompleted += OnEventLoaded;
        _levelManager.EventDeletionStarted += DisableButton;
        _levelManager.EventDeleted += EnableButton;
    }

    public void CleanUp()
    {
        _isLoading = false;
        // Subscribed by PlayPreview and not by Init, but removed here too, as the clean-up may
        // come in the middle of a preview.
        _levelManager.PreviewCancelled -= ReturnToRecordingMode;
        _levelManager.EventDeleted -= EnableButton;
        _levelManager.EventDeletionStarted -= DisableButton;
        _levelManager.EventLoadingCompleted -= OnEventLoaded;
        _levelManager.EventStarted -= OnEventStarted;
        _levelManager.EventSaved -= RefreshVisibility;
        _levelManager.RecordingCancelled -= RefreshVisibility;
        _levelManager.RecordingEnded -= EnableButton;
        _levelManager.RecordingStarted -= Hide;
        _button.OnClick -= PlayPreview;
    }

    protected override void OnUpdate() => _button.Interactable = CanReplayNow;

    private void PlayPreview()
    {
        if (_levelManager.GetLastEvent() is not { } lastEvent || !CanReplayNow) return;

        _cameraInputController.Activate(false);
        _loadingScreen.ShowDark(Terms.Current.Get("PREVIEW_LOADING"), showSpinner: true, onCancel: null); // all of it is on this device
        // Subscribed for one preview only; ReturnToRecordingMode removes it, so cancellations at
        // other times do nothing here.
        _levelManager.PreviewCancelled += ReturnToRecordingMode;
        _levelManager.SaveDayNightControllerValues();
        (_preparedEvent, _editingCharacter) = (_levelManager.GetRequiredTargetEvent(), _levelManager.EditingCharacterSequenceNumber);
        // Changed only after the old number was noted, or the return would restore the take's
        // character instead of the user's.
        _levelManager.EditingCharacterSequenceNumber = lastEvent.TargetCharacterSequenceNumber;
        // Both events are passed, so that what the prepared one uses is still there for the
        // return.
        _levelManager.UnloadNotUsedByEventsAssets(lastEvent, _preparedEvent);
        // Set before the preview is asked for, so a load that ends within that call is already
        // recognised by OnEventLoaded.
        _isLoading = true;
        _levelManager.PlayEventPreview(lastEvent, onStarted: EndLoading, onCompleted: ReturnToRecordingMode);
        _amplitudeManager.LogEvent("last_event_preview_button_clicked");
    }

    /// <summary>A take whose scene cannot be built never starts.</summary>
    private void OnEventLoaded()
    {
        // When the take starts, EndLoading clears the flag, and later loads pass by here. If it is
        // still set when a load completes, the take has not started.
        if (_isLoading) ReturnToRecordingMode();
    }

    private void EndLoading()
    {
        _isLoading = false;
        _loadingScreen.Hide(0);
    }

    private void ReturnToRecordingMode()
    {
        _levelManager.PreviewCancelled -= ReturnToRecordingMode;
        // Has to come before PlayEvent below: with the flag still set, the load of the prepared
        // event would lead from OnEventLoaded back into this method.
        EndLoading();
        _cameraInputController.Activate(true);

        // Before the event starts, for whoever hears of that puts this character, or the group, into the picture.
        _levelManager.EditingCharacterSequenceNumber = _editingCharacter;
        _levelManager.PlayEvent(PlayMode.PreRecording, _preparedEvent, _levelManager.UnloadNotUsedByTargetEventAssets);
        ReturnedToRecording?.Invoke();
    }

    private void OnEventStarted()
    {
        // False when there is no last event or the feature control refuses it.
        _canReplay = _levelManager.GetLastEvent() is { } last && _featureControl.CanPreviewEvent(last);
        RefreshVisibility();
    }

    /// <summary>
    /// Sets only whether the body shows; whether it can be pressed is decided apart, in OnUpdate.
    /// </summary>
    private void RefreshVisibility() => _body.SetEnable(!_levelManager.IsLevelEmpty);

    private void Hide() => _body.Disable();

    /// <summary>
    /// Does not ask the feature control; the next OnEventStarted does.
    /// </summary>
    private void EnableButton() => _canReplay = true;

    private void DisableButton() => _canReplay = false;
}
