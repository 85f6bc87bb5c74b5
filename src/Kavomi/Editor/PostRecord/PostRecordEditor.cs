/*
 * Follows the timeline's selection while the editor is open: a newly selected event goes to the
 * player, and EventShown or EventNotShown then decides whether it stays or the last loaded event
 * comes back. The handlers added in OnCreated stay attached, while those added on opening are
 * removed on closing. A level preview suspends the reactions to edits, and when it ends or is
 * cancelled the selected event is loaded again. The buttons act only while IsIdle holds.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelViewPort;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>
/// Drives the post-record editor: follows the timeline's selection, previews the level, and keeps the thumbnails
/// current.
/// </summary>
public sealed class PostRecordEditor : Component
{
    [Expected] private Button _backButton = null!;
    [Expected] private Button _previewButton = null!;
    [Expected] private Button _createEventButton = null!;
    [Expected] private EventEditReactions _editReactions = null!;

    [Inject] private PostRecordEditorPageModel _editorPageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private SelectedEventPlayer _player = null!;
    [Inject] private PostRecordEditorExit _exit = null!;
    [Inject] private LoadingOverlay _loadingOverlay = null!;
    [Inject] private LevelViewPort _levelViewPort = null!;
    [Inject] private EventThumbnailCapture _eventThumbnailCapture = null!;
    [Inject] private PostRecordEditorPageCacheControl _cacheControl = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private PostRecordEditorLocalization _localization = null!;

    /// <summary>
    /// Set as soon as the selection changes, so it runs ahead of _shownEvent until the player
    /// reports the event as shown.
    /// </summary>
    private EventTimelineItemModel? _selectedEvent;

    /// <summary>The last one that has loaded: where to go back to when another does not.</summary>
    private EventTimelineItemModel? _shownEvent;

    /// <summary>The selected event is on its way, also when the user no longer waits for it.</summary>
    private bool _isEventComing;

    private bool _isOpened;
    private bool _isPreviewingLevel;

    private EventsTimelineModel Timeline => _editorPageModel.PostRecordEventsTimelineModel;

    /// <summary>
    /// A level preview, a switch between events or an open panel each make this false, so a click
    /// that comes then is dropped and not queued.
    /// </summary>
    private bool IsIdle =>
        _isOpened && !_isPreviewingLevel && !_player.IsSwitchingEvents && _editorPageModel.CurrentState == PostRecordEditorState.Default;

    /// <summary>
    /// Prepares the preview, then starts it at the selected event. The overlay covers the time
    /// until LevelPreviewStarted, and leaving it cancels the preview, which ends in
    /// OnLevelPreviewFinished too.
    /// </summary>
    public void OnPreviewButtonClicked()
    {
        if (!IsIdle) return;

        _isPreviewingLevel = true;
        _loadingOverlay.Show(
            withCounter: false, Terms.Current.Get("POST_RECORD_PREVIEW"),
            onLeft: () => _levelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent));
        _player.StopPreview();
        _player.ResumeRendering();
        // OnLevelPreviewFinished subscribes again, after the selected event has been requested
        // anew.
        _editReactions.UnsubscribeFromEvents();
        _eventThumbnailCapture.RefreshThumbnailsDuringNextLevelPreview(RefreshEventIcon);
        // Whichever of completion and cancellation comes first removes all three handlers, so a
        // preview is finished only once.
        _levelManager.LevelPreviewStarted += _loadingOverlay.Hide;
        _levelManager.LevelPreviewCompleted += OnLevelPreviewFinished;
        _levelManager.PreviewCancelled += OnLevelPreviewFinished;

        // Turns the sequence number into an index: number 3 gives 2. With no selected event the
        // subtraction yields null, and the preview starts at 0.
        var firstEventIndex = _selectedEvent?.Event.LevelSequence - 1 ?? 0;
        _levelManager.PlayLevelPreview(firstEventIndex, MemoryConsumingMode.UseFullMemory, PreviewCleanMode.KeepAll,
            _levelViewPort.RenderTexture);
        _amplitudeManager.LogEvent("level_preview_button_clicked");
    }

    public void OnCreateEventButtonClicked()
    {
        if (IsIdle) _editorPageModel.RequestCreationOfNewEvent();
    }

    public async void OnBackButtonClicked()
    {
        // The check for a way back is needed although the button is hidden without one, since the
        // back button handler calls this method too.
        if (IsIdle && _editorPageModel.OnMovingBack is not null) await _exit.GoBack();
    }

    /// <summary>Takes the target event's thumbnails anew if an edit has outdated them.</summary>
    public void RefreshThumbnailForEventIfNeeded() => _eventThumbnailCapture.RefreshTargetEventThumbnail(RefreshEventIcon);

    protected override void OnCreated()
    {
        _editorPageModel.PostRecordEditorOpened += OnPostRecordEditorOpened;
        _editorPageModel.PostRecordEditorClosed += OnPostRecordEditorClosed;
        _backButton.OnClick += OnBackButtonClicked;
        _previewButton.OnClick += OnPreviewButtonClicked;
        _createEventButton.OnClick += OnCreateEventButtonClicked;
    }

    private void OnPostRecordEditorOpened()
    {
        _isOpened = true;
        _backButton.SetActive(_editorPageModel.OnMovingBack is not null);
        // Must come before face recording is turned off, because it notes the setting that is put
        // back on returning to the recording editor.
        _exit.RememberOpeningState();
        _levelManager.SetFaceRecording(false);
        _levelManager.SetFaceTracking(false);
        _player.SetRenderTexture();

        _backButtonEventHandler.AddButton(SceneObject, OnBackButtonClicked, persistent: true);
        // The page model raises its opened event before it selects the target event, so this
        // handler already catches the first selection.
        Timeline.SelectedEventChanged += SetupSelectedEvent;
        _levelViewPort.Resized += DrawAgain;
        _player.EventShown += OnEventShown;
        _player.EventNotShown += OnEventNotShown;
        _levelManager.EventDeletionStarted += ShowLoadingOverlay;
        _levelManager.EventDeleted += _levelManager.SaveEditingEvent;
        _levelManager.AssetUpdateFailed += OnAssetUpdateFailed;
        _editReactions.SubscribeToEvents();
    }

    private void OnPostRecordEditorClosed()
    {
        // Closing can be announced twice, first by the exit and then by the page as it hides; the
        // second call ends here.
        if (!_isOpened) return;

        // Closing can come in the middle of a level preview, whose end must then not load an event
        // again.
        StopFollowingLevelPreview();
        _editReactions.UnsubscribeFromEvents();
        _levelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        _levelManager.EventDeleted -= _levelManager.SaveEditingEvent;
        _levelManager.EventDeletionStarted -= ShowLoadingOverlay;
        _player.EventNotShown -= OnEventNotShown;
        _player.EventShown -= OnEventShown;
        _levelViewPort.Resized -= DrawAgain;
        Timeline.SelectedEventChanged -= SetupSelectedEvent;
        _backButtonEventHandler.RemoveButton(SceneObject);
        _player.Reset();
        (_isOpened, _isEventComing, _selectedEvent, _shownEvent) = (false, false, null, null);
    }

    private void DrawAgain()
    {
        if (!_player.IsPlayingPreview && !_isPreviewingLevel) _player.DrawOnce();
    }

    private void SetupSelectedEvent()
    {
        var item = Timeline.SelectedEvent!;
        ShowLoadingOverlay();
        // The same item comes again after a level preview. The page model hears only of a real
        // change, but the player loads the event either way.
        if (item != _selectedEvent)
        {
            _selectedEvent = item;
            _editorPageModel.OnPostRecordEditorEventSelectionChanged(item.Event);
        }

        // Set before the switch, so that a result reported during that call is not overwritten
        // afterwards.
        _isEventComing = true;
        _player.SwitchTo(item.Event);
    }

    /// <summary>Whoever doesn't want to wait for an event goes on with the one before.</summary>
    private void ShowLoadingOverlay() => _loadingOverlay.Show(withCounter: false, title: null, onLeft: ReturnToShownEvent);

    /// <summary>
    /// Only now does the event count as one to go back to.
    /// </summary>
    private void OnEventShown()
    {
        (_shownEvent, _isEventComing) = (_selectedEvent, false);
        _selectedEvent!.HasFailed = false;
        _loadingOverlay.Hide();
        RefreshThumbnailForEventIfNeeded();
        _cacheControl.TryToClearCache();
    }

    private void OnAssetUpdateFailed(DbModelType type)
    {
        // An edit of an event already shown can fail as well, and that must not throw the user out
        // of the event.
        if (_isEventComing) OnEventNotShown();
    }

    private void OnEventNotShown()
    {
        _isEventComing = false;
        // If B fails while A was shown, A comes back. If A itself fails on being loaded again,
        // nothing is left to return to, and it is not selected over and over.
        if (_shownEvent == _selectedEvent) _shownEvent = null;
        _selectedEvent!.HasFailed = true;
        _selectedEvent.SetIsSelected(false); // a tap on it loads it again
        ReturnToShownEvent();
        _snackBarHelper.ShowFailSnackBar(_localization.ClipNotLoaded);
    }

    private void ReturnToShownEvent()
    {
        _player.Reset();
        _loadingOverlay.Hide();
        // The event from before may have left the timeline, for example by deletion; then nothing
        // is selected.
        if (_shownEvent is { } shown && Timeline.EventTimelineItemModels.Contains(shown)) shown.SetIsSelected(true);
    }

    /// <summary>The timeline's selection has not followed the preview, so the event from before comes back.</summary>
    private void OnLevelPreviewFinished()
    {
        StopFollowingLevelPreview();
        SetupSelectedEvent();
        _editReactions.SubscribeToEvents();
    }

    /// <summary>
    /// Also runs when no preview is on, since removing a handler that is not attached does nothing.
    /// </summary>
    private void StopFollowingLevelPreview()
    {
        _levelManager.PreviewCancelled -= OnLevelPreviewFinished;
        _levelManager.LevelPreviewCompleted -= OnLevelPreviewFinished;
        _levelManager.LevelPreviewStarted -= _loadingOverlay.Hide;
        _isPreviewingLevel = false;
    }

    /// <summary>
    /// Looks the item up by the event's id, and does nothing if the timeline has no such item.
    /// </summary>
    private void RefreshEventIcon(Event ev) =>
        Array.Find(Timeline.EventTimelineItemModels, item => item.Event.Id == ev.Id)?.ReloadThumbnail();
}
