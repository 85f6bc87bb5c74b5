/*
 * Puts the post-record editor on screen and keeps it in step with the level. OnDisplayStart stores
 * the args, attaches to the level's events, raises the dark loading screen and builds the
 * selectors; the first EventStarted then lifts that screen. Afterwards the page model reports
 * selection changes, which refresh the marks and the song title, while the level's preview and
 * template events drive the loading screen, the cancel button and the timeline. Level handlers
 * last from OnDisplayStart to OnHidingBegin, whereas those from OnCreated stay for the life of the
 * page. Nearly everything reads _pageArgs, so OnDisplayStart has to come first.
 */
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Navigation.Args;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The view of the post-record editor: its selectors, loading screens, and what shows during a preview.</summary>
public sealed class PostRecordEditorPageUI : LevelEditorUiBase
{
    /// <summary>
    /// Applies only when the editor has loaded; between preview pieces the screen is hidden with a
    /// duration of 0.
    /// </summary>
    private const float LOADED_FADE_DURATION = 0.75f;

    /// <summary>For the task's level, before the user may begin. What the task demands counts from when the level has come.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    [Expected] private PostRecordAssetSelectionManager _assetSelectionViewManager = null!;
    [Expected] private EventTimelinePreviewView _previewTimelineView = null!;
    [Expected] private PreviewButtonsHolder _previewButtonsHolder = null!;
    [Expected] private CancelPreviewButton _cancelPreviewButton = null!;
    [Expected] private EditPageSongTitlePanel _songTitlePanel = null!;
    [Expected] private TaskCheckList _taskCheckList = null!;
    [Expected] private TaskCheckListInfoButton _taskCheckListInfoButton = null!;
    [Expected] private SceneObject _loadingOverlayTask = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private EditingPageLoading _pageLoading = null!;
    [Inject] private LoadingOverlay _loadingOverlay = null!;
    [Inject] private SelectedEventPlayer _player = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICharactersUIManager _charactersUIManager = null!;
    [Inject] private MusicSelectionPageModel _musicSelectionPageModel = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private AudioSourceManager _audioSourceManager = null!;
    [Inject] private TaskCheckListController _taskCheckListController = null!;
    [Inject] private IVoiceFilterFeatureControl _voiceFilterFeatureControl = null!;
    [Inject] private ISetLocationSelectionFeatureControl _setLocationFeatureControl = null!;
    [Inject] private IBodyAnimationFeatureControl _bodyAnimationFeatureControl = null!;
    [Inject] private ICaptionFeatureControl _captionFeatureControl = null!;
    [Inject] private IOutfitFeatureControl _outfitFeatureControl = null!;
    [Inject] private ICameraAnimationFeatureControl _cameraAnimationFeatureControl = null!;
    [Inject] private PostRecordEditorLocalization _localization = null!;

    /// <summary>
    /// Unset until OnDisplayStart, although handlers that read it are attached earlier, in
    /// OnCreated.
    /// </summary>
    private PostRecordEditorArgs _pageArgs = null!;

    protected override BaseEditorPageModel PageModel => _pageModel;

    protected override Enum PageState => _pageModel.CurrentState;

    public void OnDisplayStart(PostRecordEditorArgs args)
    {
        // Stored before anything else, because the selectors and the task check list below are
        // built from it.
        _pageArgs = args;
        SubscribeToLevel();
        _cameraSystem.Initialize();
        _previewButtonsHolder.Init(args.EnablePreviewCancellation);
        // Inactive children are searched too, since the camera panel may be closed while the page
        // opens.
        TemplateCameraAnimationSpeedUpdater.Initialize(GetComponentInChildren<CameraAnimationSpeedAssetView>(includeInactive: true)!);
        _loadingOverlay.Hide();
        // The cancel action depends on the visit: in preview mode it cancels the level's preview,
        // otherwise it runs the action that came with the args. A missing message becomes an empty
        // text.
        _pageLoading.ShowDark(
            args.NavigationMessage ?? "", showSpinner: true, args.IsPreviewMode ? CancelPreview : args.CancelLoadingAction);
        SetupSelectors();
        SetupTaskCheckList();
    }

    /// <summary>
    /// Undoes OnDisplayStart, so that a later display does not attach the level handlers twice.
    /// </summary>
    public void OnHidingBegin()
    {
        TemplateCameraAnimationSpeedUpdater.CleanUp();
        UnsubscribeFromLevel();
        ForgetFailures();
        HideAssetLoadingSnackBar();
        // By now the level handlers are off, which has to happen even when the overlay's object is
        // already gone. Only the work on the screens is skipped in that case.
        if (_loadingOverlay.IsDestroyed) return;

        _loadingOverlay.Hide();

        // Whoever stops waiting has made the opening fail by that.
        if (!_pageLoading.IsActiveAndEnabled || _pageLoading.TellsFailure) _pageLoading.ShowDarkOverlay();
    }

    /// <summary>
    /// The caller's loading popup is dismissed first, then the page's own loading screen tells of
    /// the failure.
    /// </summary>
    public void OfferWayBack()
    {
        _pageArgs.RequestHideLoadingPopup?.Invoke();
        _pageLoading.ShowFailure(_localization.ClipNotLoaded);
    }

    /// <summary>
    /// Takes the same page model calls as a tap on the matching button. A type without a case here
    /// is logged and opens nothing.
    /// </summary>
    public void ForceOpenAssetSelector(DbModelType selectorType)
    {
        switch (selectorType)
        {
            case DbModelType.BodyAnimation: _pageModel.OnBodyAnimationsButtonClicked(); break;
            case DbModelType.SetLocation: _pageModel.OnSetLocationsButtonClicked(); break;
            case DbModelType.Vfx: _pageModel.OnVfxButtonClicked(); break;
            case DbModelType.CameraFilter: _pageModel.OnFilterClicked(); break;
            default: Log.Error("Trying to force open unsupported selector type"); break;
        }
    }

    /// <summary>Each selector marks what the event has, and opens on it.</summary>
    public void RefreshSelection(Event ev)
    {
        // Marks come before scroll positions, which are set up for the marked items. Silent
        // marking keeps the camera handler of this page from running, so showing an event does not
        // edit it.
        SetupSelectedItems(ev, silent: true);
        SetupSelectorScrollPositions(_assetSelectionViewManager);
    }

    public override void SetupSelectedItems(Event targetEvent, bool silent)
    {
        base.SetupSelectedItems(targetEvent, silent);
        // Only the first character's body animation is marked. Without a character or an animation
        // the marks stay as the base left them.
        if (targetEvent.GetFirstCharacterController()?.GetBodyAnimation() is { } move)
            BodyAnimationsAssetSelector?.SetSelectedItems([move.Id], [move.BodyAnimationCategoryId], silent);
        RefreshSelectedCameraAnimationTemplate(targetEvent, silent);
    }

    /// <summary>What is subscribed here belongs to the page, and ends with it.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        SubscribeToAssetButtons();
        _charactersUIManager.OnDisplayCharacterSelector += holder => ShowPanel(holder);
        _pageModel.PostRecordEditorEventSelectionChanged += OnEventSelectionChanged;
        _pageModel.ShowLoadingIconOverlay += (title, onLeft) => _loadingOverlay.Show(withCounter: false, title, onLeft);
        _pageModel.HideLoadingIconOverlay += _loadingOverlay.Hide;
        // The lambda reads _pageArgs when the event is raised, as there are no args yet while the
        // page is being created. Without a cancel action the user cannot turn back at this point.
        _pageModel.ShowPageLoadingOverlayRequested += () => // until the next page is there
            _pageLoading.ShowDark(_pageArgs.NavigationMessage, showProgress: false, showSpinner: true, onCancel: null);
        _pageModel.InformationMessageRequested += _popupManagerHelper.ShowInformationMessage;
        _pageModel.SetupSongSelection(_musicSelectionPageModel);
    }

    /// <summary>
    /// Narrows the full list to the categories in the settings; the optional settings object may be
    /// missing, and then Narrow receives null.
    /// </summary>
    protected override ICategory[] GetBodyAnimationCategories() =>
        Narrow(GetAllBodyAnimationCategories(), _pageArgs.Settings.BodyAnimationSettings?.Categories);

    /// <summary>Marking a template must not apply it here: the event that is marked is not the target event yet.</summary>
    protected override void SetupCameraAnimationsView(CameraAnimationTemplate[] templates)
    {
        // The base has to run first, because the selector used below comes from it.
        base.SetupCameraAnimationsView(templates);
        // Both base handlers are taken off, but only the loud change gets a replacement. A silent
        // mark from RefreshSelection therefore leaves the camera alone, while a user's choice
        // reaches OnCameraAnimationSelectedPostRecording.
        CameraAssetSelector!.OnSelectedItemChangedEvent -= OnCameraAnimationSelected;
        CameraAssetSelector.OnSelectedItemSilentChangedEvent -= OnCameraAnimationSelectedSilent;
        CameraAssetSelector.OnSelectedItemChangedEvent += OnCameraAnimationSelectedPostRecording;
    }

    protected override void ShowPanel(AssetSelectorsHolder holder, bool isPurchasable = false) =>
        _assetSelectionViewManager.Open(holder, isPurchasable);

    /// <summary>
    /// Directs the camera of the set location into the viewport's texture; SetRenderTexture does
    /// nothing while no camera is active.
    /// </summary>
    protected override void OnSetLocationShown() => _player.SetRenderTexture();

    private void SetupSelectors()
    {
        var (settings, taskId, camera) = (_pageArgs.Settings, _pageArgs.TaskId, _cameraAnimationFeatureControl);
        // Which templates are offered is decided by the camera feature control: all of them, or
        // those in its list of ids.
        SetupCameraAnimationsView(GetOfferedCameraTemplates(camera.AllowToUseAllTemplates, camera.TemplateIds));

        // Permission to switch the filter off is passed as a delegate, so it is looked up when the
        // selector asks and not fixed at this moment.
        VoiceFilterAssetSelector = new VoiceFilterAssetSelector(
            "Voice filters", GetVoiceFilterCategories(), MetaData, _audioSourceManager,
            () => _voiceFilterFeatureControl.IsVoiceFilterDisablingAllowed) { PlaySampleOnSelected = false };
        VoiceFilterAssetSelector.OnSelectedItemChangedEvent += OnVoiceFilterSelected;

        // The gender of the first character in the first event decides the outfits. The level must
        // have an event with at least one character, or the lookup throws.
        SetupOutfits(_pageArgs.LevelData.GetFirstEvent()!.GetCharacters()[0].GenderId, _outfitFeatureControl.CreationOutfitAllowed);
        SetupVfxView(OnVfxSelected, taskId, settings.VfxSettings?.Categories);
        // No categories are passed here, unlike for effects and set locations, because
        // GetBodyAnimationCategories is overridden to narrow them.
        SetupBodyAnimationsView(OnBodyAnimationSelected, taskId: taskId);
        SetupSpawnPointsView(OnSpawnPointSelected);
        SetupSetLocations(OnSetLocationSelected, allowPhoto: true, allowVideo: true, taskId, settings.SetLocationSettings?.Categories);
        SetupCameraFiltersVariants(OnCameraFilterVariantSelected);
        SetupCameraFilters(OnCameraFilterAssetSelected, taskId);
    }

    /// <summary>
    /// Runs alongside the loading of the editor and is not awaited by OnDisplayStart. Without a
    /// task the info button stays hidden and the controller is not set up.
    /// </summary>
    private async void SetupTaskCheckList()
    {
        _taskCheckListInfoButton.SetActive(false);
        if (_pageArgs.TaskFullInfo is not { } task) return;

        // The overlay covers the page only when the task's info is to be shown; the check list is
        // prepared in either case.
        _loadingOverlayTask.SetActive(_pageArgs.ShowTaskInfo);
        _taskCheckList.Initialize(task);
        var setup = _taskCheckListController.Setup(_pageArgs.CheckIfUserMadeEnoughChangesForTask, task.Id, [.. GetMandatoryAssetTypes()]);
        // Waits for whichever ends first. If the task's level takes 5 seconds, the overlay goes
        // after 3, and the setup carries on and switches the demands on at 5.
        await Task.WhenAny(setup, Task.Delay(PATIENCE));
        // The page may have been closed during the wait, and its objects must not be touched then.
        if (IsDestroyed) return;

        _taskCheckListInfoButton.SetActive(true);
        _loadingOverlayTask.SetActive(false);
    }

    /// <summary>
    /// Lists what the task can demand, limited to enabled features. With set locations and captions
    /// enabled but body animations disabled, the result is SetLocation, CharacterSpawnPosition,
    /// Caption. The first two go together because the controller accepts a change of either for
    /// both.
    /// </summary>
    private List<DbModelType> GetMandatoryAssetTypes()
    {
        List<DbModelType> types =
            _setLocationFeatureControl.IsFeatureEnabled ? [DbModelType.SetLocation, DbModelType.CharacterSpawnPosition] : [];
        if (_bodyAnimationFeatureControl.IsFeatureEnabled) types.Add(DbModelType.BodyAnimation);
        if (_captionFeatureControl.IsFeatureEnabled) types.Add(DbModelType.Caption);
        return types;
    }

    /// <summary>
    /// Each handler added here needs its counterpart in UnsubscribeFromLevel, as LevelManager would
    /// otherwise go on calling a page that is hidden.
    /// </summary>
    private void SubscribeToLevel()
    {
        LevelManager.EventStarted += OnEditorLoaded;
        // The target and the editing character share one handler, so a change of either is treated
        // alike.
        LevelManager.TargetCharacterSequenceNumberChanged += OnTargetCharacterSequenceNumberChanged;
        LevelManager.EditingCharacterSequenceNumberChanged += OnTargetCharacterSequenceNumberChanged;
        LevelManager.CharactersPositionsSwapped += OnCharactersSwapped;
        LevelManager.LevelPreviewStarted += OnLevelPreviewStarted;
        LevelManager.LevelPiecePlayingCompleted += OnPreviewOnePiecePlayed;
        LevelManager.NextLevelPiecePlayingStarted += OnNextPreviewPieceStarted;
        LevelManager.LevelPreviewCompleted += OnLevelPreviewCompleted;
        // A cancelled preview needs the same clearing up as one that ran to its end.
        LevelManager.PreviewCancelled += OnLevelPreviewCompleted;
        LevelManager.TemplateApplyingStarted += OnTemplateApplyingStarted;
        LevelManager.TemplateApplyingCompleted += OnTemplateApplyingCompleted;
        LevelManager.SetLocationChangeFinished += OnSetLocationChangeFinished;
    }

    private void UnsubscribeFromLevel()
    {
        LevelManager.SetLocationChangeFinished -= OnSetLocationChangeFinished;
        LevelManager.TemplateApplyingCompleted -= OnTemplateApplyingCompleted;
        LevelManager.TemplateApplyingStarted -= OnTemplateApplyingStarted;
        LevelManager.PreviewCancelled -= OnLevelPreviewCompleted;
        LevelManager.LevelPreviewCompleted -= OnLevelPreviewCompleted;
        LevelManager.NextLevelPiecePlayingStarted -= OnNextPreviewPieceStarted;
        LevelManager.LevelPiecePlayingCompleted -= OnPreviewOnePiecePlayed;
        LevelManager.LevelPreviewStarted -= OnLevelPreviewStarted;
        LevelManager.CharactersPositionsSwapped -= OnCharactersSwapped;
        LevelManager.EditingCharacterSequenceNumberChanged -= OnTargetCharacterSequenceNumberChanged;
        LevelManager.TargetCharacterSequenceNumberChanged -= OnTargetCharacterSequenceNumberChanged;
        // Usually gone already, since OnEditorLoaded removes itself; removing a handler that is
        // not attached does nothing. It matters when the page closes before an event has started.
        LevelManager.EventStarted -= OnEditorLoaded;
    }

    private void OnEditorLoaded()
    {
        // Events start again during editing and previews, but the opening is finished only once,
        // so the handler detaches itself before doing its work.
        LevelManager.EventStarted -= OnEditorLoaded;
        _pageArgs.RequestHideLoadingPopup?.Invoke();
        _pageLoading.Hide(LOADED_FADE_DURATION);
        if (_pageArgs is { ShowTaskInfo: true, TaskFullInfo: { } task }) _popupManagerHelper.ShowTaskInfoPopup(task, null);
        UploadingPanel.RefreshState(autoOpenGallery: false);
    }

    private void OnEventSelectionChanged(Event ev)
    {
        // Dropped before the refresh, which then marks the body animation of the newly selected
        // event.
        ResetBodyAnimationListCache();
        RefreshSelection(ev);
        _songTitlePanel.SetAppliedSong(ev.GetMusic());
        // Hints are worked out for one target event, so those on screen would be wrong for the
        // next.
        _taskCheckList.HideHints();
    }

    private void OnCameraAnimationSelectedPostRecording(AssetSelectionItemModel item)
    {
        // Being deselected is also a change of an item and must not apply its template.
        if (item is not { IsSelected: true, RepresentedObject: CameraAnimationTemplate template }) return;

        // The running animation is stopped and the camera put on its first frame before the
        // template changes, so the change does not set out from wherever the camera had got to.
        LevelManager.StopCameraAnimation();
        LevelManager.PutCameraOnFirstCameraAnimationFrame();
        OnChangeCameraAnimation(template, null);
    }

    private void OnLevelPreviewStarted()
    {
        // Playing a single event, as after an edit, brings up neither the cancel button nor the
        // timeline.
        if (LevelManager.CurrentPlayingType != PlayingType.MultipleEvents) return;

        _cancelPreviewButton.SetActive(_pageArgs.EnablePreviewCancellation);
        // A preview-only visit has no timeline. Leaving it hidden also makes
        // OnLevelPreviewCompleted return early.
        if (_pageArgs.IsPreviewMode) return;

        _previewTimelineView.Show();
        _pageModel.InitializePreviewTimeline();
    }

    private void OnLevelPreviewCompleted()
    {
        // Passes only when OnLevelPreviewStarted has shown the timeline. In a preview-only visit
        // the loading screen must stay up, because it covers the way to the next page.
        if (!_previewTimelineView.IsActiveAndEnabled) return;

        _previewTimelineView.RemoveEventViews();
        _previewTimelineView.Hide();
        _pageModel.PreviewEventsTimelineModel.Cleanup();

        // A preview can fail between two of its pieces.
        _pageLoading.Hide(0);
    }

    private void OnPreviewOnePiecePlayed()
    {
        // Covers the gap until the next piece starts. This screen offers the cancelling itself, so
        // the separate button is hidden meanwhile.
        _pageLoading.ShowDark(null, showSpinner: true, CancelPreview);
        _cancelPreviewButton.Hide();
    }

    /// <summary>Leads on as if it was over.</summary>
    private void CancelPreview() => LevelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent);

    private void OnNextPreviewPieceStarted()
    {
        // Hidden without a fade, because the next piece is already playing behind it.
        _pageLoading.Hide(0);
        if (_pageArgs.EnablePreviewCancellation) _cancelPreviewButton.Show();
    }

    /// <summary>What the template needs has been fetched by then.</summary>
    private void OnTemplateApplyingStarted() =>
        _pageLoading.Show(fadeIn: false, EditingPageLoading.DEFAULT_FADE_DURATION, onCancel: null);

    private void OnTemplateApplyingCompleted() => _pageLoading.Hide();

    private void OnSetLocationChangeFinished(ISetLocationAsset setLocation) => UploadingPanel.OnSetLocationChanged(setLocation);
}
