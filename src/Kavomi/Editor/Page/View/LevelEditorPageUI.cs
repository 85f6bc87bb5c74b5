/*
 * Connects the level manager's events, the page model and the panels of the recording editor while
 * the page is displayed. OnCreated makes the subscriptions that last as long as the page;
 * OnDisplayStart makes those of one display and initialises the panels, and OnHidingBegin has to
 * undo that before the next display. In between, the page waits for the first EventStarted:
 * OnEditorLoaded then fills the selectors from the target event and lifts the loading screens,
 * while a failed asset before it leads to OnOpeningFailed. Later events mostly read the target
 * event again through RefreshSelection or switch the editor state.
 */
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelViewPort;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.MusicSelection;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The view of the recording editor: its panels, loading screens and messages.</summary>
public sealed partial class LevelEditorPageUI : LevelEditorUiBase
{
    private const float LOADED_FADE_DURATION = 0.75f;
    /// <summary>
    /// Looked up at each use. The text is also the key in _openFaceAdvice, so the start and the
    /// finish of an advice must get the same string to find each other.
    /// </summary>
    private static string CenterFaceAdvice => Terms.Current.Get("FACE_CENTER_ADVICE");
    private static string LightingAdvice => Terms.Current.Get("FACE_LIGHT_ADVICE");

    [Expected] private LevelEditorAssetSelectionManager _assetSelectionViewManager = null!;
    [Expected] private DeleteLastEventUIManager _deleteLastEventUiManager = null!;
    [Expected] private CharactersControlPanel _charactersControlPanel = null!;
    [Expected] private CharacterOverlaysPanel _characterOverlaysPanel = null!;
    [Expected] private EventRecordingUIManager _eventRecordingUIManager = null!;
    [Expected] private LoadingOverlay _loadingOverlay = null!;
    [Expected] private SceneObject _levelEditorUI = null!;
    [Expected] private PreviewButtonsHolder _previewButtonsHolder = null!;
    [Expected] private LastEventPreviewButton _lastEventPreviewButton = null!;
    [Expected] private SwitchEditorOptionsPanel _switchEditorOptionsPanel = null!;
    [Expected] private Button _openSwitchSelectionButton = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private EditingPageLoading _pageLoading = null!;
    [Inject] private LevelViewPort _levelViewPort = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICharactersUIManager _charactersUIManager = null!;
    [Inject] private MusicSelectionPageModel _musicSelectionPageModel = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    /// <summary>
    /// Advice texts that were asked for and not yet finished, whether or not they are on the screen
    /// at the moment.
    /// </summary>
    private readonly HashSet<string> _openFaceAdvice = [];
    private LevelEditorArgs _args = null!;
    /// <summary>
    /// Comes with the arguments of each display and is run at most once for it; HideLoadingPopup
    /// sets it to null.
    /// </summary>
    private Action? _hideLoadingPopup;
    /// <summary>
    /// True when the arguments bring no level or an empty one; OnEditorLoaded uses it to decide
    /// whether there is a choice worth scrolling to.
    /// </summary>
    private bool _isNewLevel;

    protected override BaseEditorPageModel PageModel => _pageModel;

    protected override Enum PageState => _pageModel.EditorState;

    private BaseCharactersUIHandler AddCharactersUiHandler =>
        _charactersUIManager.GetCharacterUIHandler(CharacterUIHandlerType.AddCharacters);

    public void OnDisplayStart(LevelEditorArgs args, long genderId)
    {
        (_args, _hideLoadingPopup, _isNewLevel) = (args, args.HideLoadingPopupRequested, args.LevelData?.IsEmpty() ?? true);
        // Needs UnsubscribeFromLevel before the next display, as event handlers add up: a second
        // start without hiding would run each handler twice.
        SubscribeToLevel();
        _charactersControlPanel.Initialize();
        _characterOverlaysPanel.Initialize();
        AddCharactersUiHandler.Initialize();
        _cameraSystem.Initialize();
        // Inactive children are searched too, because the speed view may sit in a panel that is
        // closed now. The view has to exist somewhere below this page.
        TemplateCameraAnimationSpeedUpdater.Initialize(GetComponentInChildren<CameraAnimationSpeedAssetView>(includeInactive: true)!);

        _loadingOverlay.Hide();
        // Without a message no dark screen is put up here, and the flow's own loading popup may be
        // the only thing that covers the editor until the first event starts.
        if (!string.IsNullOrEmpty(args.NavigationMessage)) _pageLoading.ShowDark(args.NavigationMessage, true, args.CancelLoadingAction);

        _deleteLastEventUiManager.Initialize();
        _eventRecordingUIManager.Initialize();
        SetupSelectors(genderId);
        _previewButtonsHolder.Init(allowPreviewCancellation: true);
        _lastEventPreviewButton.Init();
        // The button is shown only if the panel could be set up from these arguments; otherwise a
        // click would open a panel that has nothing to switch.
        _openSwitchSelectionButton.SceneObject.SetActive(_switchEditorOptionsPanel.TryInit(args));
        _levelViewPort.Init();
    }

    public void OnHidingBegin()
    {
        // The event may have no camera, for instance when its assets were not loaded, so the
        // target is released only if there is one.
        if (LevelManager.GetCurrentEventCamera() is { } camera) camera.Target = null;
        AddCharactersUiHandler.CleanUp();
        _deleteLastEventUiManager.CleanUp();
        _lastEventPreviewButton.CleanUp();
        TemplateCameraAnimationSpeedUpdater.CleanUp();
        // Hiding can also come when these panels are not initialised, so each is asked before it
        // is cleaned up.
        if (_characterOverlaysPanel.IsInitialized) _characterOverlaysPanel.CleanUp();
        if (_charactersControlPanel.IsInitialized) _charactersControlPanel.CleanUp();
        // Goes before the snack bars are hidden: with the face handlers gone, no new picture from
        // the camera can bring an advice back on the way out.
        UnsubscribeFromLevel();
        ForgetFailures();
        HideAssetLoadingSnackBar();
        HideInformationSnackBar();

        // Whoever stops waiting has made the opening fail by that.
        if (_pageLoading is { IsActiveAndEnabled: true, TellsFailure: true }) _pageLoading.ShowDarkOverlay();
    }

    public void SetupDefaultRecordingMode() => LevelManager.ChangeRecordingMode(RecordingMode.Story);

    public void ShowEmptyOutfitSnackbar() => SnackBarHelper.ShowInformationSnackBar(Terms.Current.Get("OUTFIT_EMPTY"));

    public override void SetupSelectedItems(Event targetEvent, bool silent)
    {
        // The base selection comes first, then the two selections this page adds. The render
        // texture is set again at the end because the event that is now shown may come with
        // another active camera.
        base.SetupSelectedItems(targetEvent, silent);
        RefreshSelectedBodyAnimation(targetEvent, silent);
        RefreshSelectedCameraAnimationTemplate(targetEvent, silent);
        SetRenderTexture();
    }

    /// <summary>What is subscribed here belongs to the page, and ends with it.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        SubscribeToPanels();
        // Lambdas like this one cannot be removed with -= later, so these subscriptions must be
        // made once per page object and not once per display.
        _pageModel.ShowLoadingIconOverlay += (title, onLeft) => _loadingOverlay.Show(withCounter: false, title, onLeft);
        _pageModel.HideLoadingIconOverlay += _loadingOverlay.Hide;
        _pageModel.ExitRequested += _ => _pageLoading.ShowDarkOverlay();
        _pageModel.InformationMessageRequested += _popupManagerHelper.ShowInformationMessage;
        _pageModel.SetupSongSelection(_musicSelectionPageModel);
        _musicSelectionPageModel.PageOpened += OnMusicPageOpened;
        // Counterpart of OnMusicPageOpened, which switches the editor's interface off while the
        // music page covers it.
        _musicSelectionPageModel.PageCloseRequested += () => _levelEditorUI.SetActive(true);
        _lastEventPreviewButton.ReturnedToRecording += RefreshSelection;
        _openSwitchSelectionButton.OnClick += _switchEditorOptionsPanel.Show;
    }

    private void SubscribeToLevel()
    {
        // The first EventStarted is the sign that the editor is loaded. A handler added in this
        // method also needs its line in UnsubscribeFromLevel, or it would go on running after the
        // page is hidden.
        LevelManager.EventStarted += OnEditorLoaded;
        LevelManager.AssetUpdateFailed += OnOpeningFailed;
        LevelManager.TargetCharacterSequenceNumberChanged += OnTargetCharacterSequenceNumberChanged;
        LevelManager.EditingCharacterSequenceNumberChanged += OnTargetCharacterSequenceNumberChanged;
        LevelManager.CharactersPositionsSwapped += OnCharactersSwapped;
        LevelManager.LevelPreviewStarted += OnPreviewStarted;
        LevelManager.LevelPreviewCompleted += OnPreviewEnded;
        LevelManager.EventPreviewCompleted += OnPreviewEnded;
        LevelManager.PreviewCancelled += OnPreviewEnded;
        LevelManager.LevelPiecePlayingCompleted += OnLevelPiecePlayingCompleted;
        LevelManager.NextLevelPiecePlayingStarted += HidePageLoadingOverlay;
        LevelManager.TemplateApplyingCompleted += OnTemplateApplied;
        LevelManager.ShufflingDone += OnShufflingDone;
        LevelManager.SetLocationChangeFinished += OnSetLocationChangeFinished;
        LevelManager.EventDeletionStarted += LockAllItems;
        LevelManager.EventDeleted += OnEventDeleted;
        LevelManager.RequestPlayerCenterFaceStarted += AskToCenterFace;
        LevelManager.RequestPlayerNeedsBetterLightingStarted += AskForBetterLighting;
        LevelManager.RequestPlayerCenterFaceFinished += OnFaceCentered;
        LevelManager.RequestPlayerNeedsBetterLightingFinished += OnLightingImproved;
    }

    private void UnsubscribeFromLevel()
    {
        // Works whether or not the opening was finished: removing a handler that OnEditorLoaded or
        // OnOpeningFailed has already taken off does nothing.
        LevelManager.RequestPlayerNeedsBetterLightingFinished -= OnLightingImproved;
        LevelManager.RequestPlayerCenterFaceFinished -= OnFaceCentered;
        LevelManager.RequestPlayerNeedsBetterLightingStarted -= AskForBetterLighting;
        LevelManager.RequestPlayerCenterFaceStarted -= AskToCenterFace;
        LevelManager.EventDeleted -= OnEventDeleted;
        LevelManager.EventDeletionStarted -= LockAllItems;
        LevelManager.SetLocationChangeFinished -= OnSetLocationChangeFinished;
        LevelManager.ShufflingDone -= OnShufflingDone;
        LevelManager.TemplateApplyingCompleted -= OnTemplateApplied;
        LevelManager.NextLevelPiecePlayingStarted -= HidePageLoadingOverlay;
        LevelManager.LevelPiecePlayingCompleted -= OnLevelPiecePlayingCompleted;
        LevelManager.PreviewCancelled -= OnPreviewEnded;
        LevelManager.EventPreviewCompleted -= OnPreviewEnded;
        LevelManager.LevelPreviewCompleted -= OnPreviewEnded;
        LevelManager.LevelPreviewStarted -= OnPreviewStarted;
        LevelManager.CharactersPositionsSwapped -= OnCharactersSwapped;
        LevelManager.EditingCharacterSequenceNumberChanged -= OnTargetCharacterSequenceNumberChanged;
        LevelManager.TargetCharacterSequenceNumberChanged -= OnTargetCharacterSequenceNumberChanged;
        LevelManager.AssetUpdateFailed -= OnOpeningFailed;
        LevelManager.EventStarted -= OnEditorLoaded;
        // Otherwise an advice left open now would count as repeated in the next display and could
        // stay unseen behind another message.
        _openFaceAdvice.Clear();
    }

    private void OnEditorLoaded()
    {
        // Runs once per display. Taking off the failure handler as well keeps an asset that fails
        // later, during editing, from covering the editor with the screen for a failed opening.
        LevelManager.EventStarted -= OnEditorLoaded;
        LevelManager.AssetUpdateFailed -= OnOpeningFailed;
        RefreshSelection();

        var (level, ev) = (LevelManager.GetRequiredLevel(), LevelManager.GetRequiredTargetEvent());
        // False only for a new level that is neither a remix nor based on a template. A new level
        // whose event has TemplateId 7 gives true, so the selectors scroll to the template's
        // assets; a blank one leaves them at the start.
        var hasChosenAssets = !_isNewLevel || level.RemixedFromLevelId.HasValue || ev.TemplateId.HasValue;
        if (hasChosenAssets) SetupSelectorScrollPositions(_assetSelectionViewManager);

        UploadingPanel.RefreshState(autoOpenGallery: false);
        HidePageLoadingOverlay();
        if (_args is { ShowTaskInfo: true, TaskFullInfo: { } task }) _popupManagerHelper.ShowTaskInfoPopup(task, null);
    }

    /// <summary>Without its first event the editor has nothing to show but the way back.</summary>
    private void OnOpeningFailed(DbModelType type)
    {
        // Only the first failure is shown. OnEditorLoaded stays subscribed, so an event that
        // starts after all still completes the opening and hides this screen.
        LevelManager.AssetUpdateFailed -= OnOpeningFailed;
        HideLoadingPopup();
        // The dark screen comes without a spinner, since nothing is being waited for, but with the
        // cancel action, which is the way back.
        _pageLoading.ShowDark("", showSpinner: false, _args.CancelLoadingAction);
        _pageLoading.ShowFailure(Terms.Current.Get("DRAFT_NOT_OPENED"));
    }

    /// <summary>
    /// The flow's loading popup and our own screen can both be up. The guided steps wait until everybody has heard of the loaded event:
    /// one of them picks a single character, and the character controls would turn the camera from the whole cast to him.
    /// </summary>
    private void HidePageLoadingOverlay()
    {
        // Also called before each further piece of a preview, when the popup is usually gone
        // already and this does nothing.
        HideLoadingPopup();
        // The page model is told in both cases: after the fade if our screen is up, otherwise by a
        // post to the main thread, which runs after the present event has reached its other
        // handlers.
        if (_pageLoading.IsActiveAndEnabled) _pageLoading.Hide(LOADED_FADE_DURATION, _pageModel.OnLoadingOverlayHidden);
        else World.Current.MainThread.Post(_pageModel.OnLoadingOverlayHidden);
    }

    private void HideLoadingPopup()
    {
        // The field is emptied before the call, so a popup that leads back here while it closes is
        // not closed a second time.
        var hideLoadingPopup = _hideLoadingPopup;
        _hideLoadingPopup = null;
        hideLoadingPopup?.Invoke();
    }

    /// <summary>
    /// Covers the gap while the next piece of the level loads; NextLevelPiecePlayingStarted takes
    /// the screen away again.
    /// </summary>
    private void OnLevelPiecePlayingCompleted() =>
        _pageLoading.ShowDark(null, showSpinner: true, onCancel: () => LevelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent));

    private void OnPreviewStarted()
    {
        SetRenderTexture();
        _pageModel.ChangeState(LevelEditorState.Preview);
    }

    private void OnPreviewEnded() => _pageModel.ChangeState(LevelEditorState.Default);

    private void OnTemplateApplied()
    {
        // A template can replace many assets at once, so the whole selection is read again and the
        // selectors scroll to it without the condition that OnEditorLoaded has.
        RefreshSelection();
        SetupSelectorScrollPositions(_assetSelectionViewManager);
        _loadingOverlay.Hide();
    }

    private void OnShufflingDone()
    {
        RefreshSelectedSetLocation();
        SetRenderTexture();
    }

    private void OnSetLocationChangeFinished(ISetLocationAsset setLocation) => UploadingPanel.OnSetLocationChanged(setLocation);

    private void OnEventDeleted()
    {
        // Ends the lock that began with EventDeletionStarted, then shows the event that is the
        // target after the deletion.
        UnlockAllItems();
        RefreshSelection();
    }

    private void OnMusicPageOpened()
    {
        _levelEditorUI.SetActive(false);
        // The advice stays in _openFaceAdvice. If it is asked for again after the music page has
        // closed, it counts as repeated, but as no information is showing, it appears once more.
        HideInformationSnackBar();
    }

    /// <summary>
    /// Needs a target event. Silent, because the selectors only follow what the event already
    /// holds.
    /// </summary>
    private void RefreshSelection() => SetupSelectedItems(LevelManager.GetRequiredTargetEvent(), silent: true);

    /// <summary>There is no camera while the place of the event could not be loaded.</summary>
    private void SetRenderTexture()
    {
        if (LevelManager.GetActiveCamera() is not null) LevelManager.ApplyRenderTextureToSetLocationCamera(_levelViewPort.RenderTexture);
    }

    private void AskToCenterFace() => ShowFaceAdvice(CenterFaceAdvice);

    private void OnFaceCentered() => EndFaceAdvice(CenterFaceAdvice);

    private void AskForBetterLighting() => ShowFaceAdvice(LightingAdvice);

    private void OnLightingImproved() => EndFaceAdvice(LightingAdvice);

    /// <summary>The state of the light is told with every picture of the camera.</summary>
    private void ShowFaceAdvice(string advice)
    {
        // Add returns false for a text that is already open. The first picture with poor light
        // shows the advice, the following ones stop at the next line, and if another message has
        // meanwhile taken its place and gone, the advice is shown again.
        var isRepeated = !_openFaceAdvice.Add(advice);
        if (_musicSelectionPageModel.IsOpened || isRepeated && SnackBarHelper.IsInformationShowing) return;

        // Stays until EndFaceAdvice takes it down, as nobody knows how long the user needs.
        SnackBarHelper.ShowInformationSnackBar(advice, float.PositiveInfinity);
    }

    private void EndFaceAdvice(string advice)
    {
        // A finish without a start is ignored; otherwise it would hide an information message that
        // has nothing to do with the face.
        if (!_openFaceAdvice.Remove(advice)) return;

        HideInformationSnackBar();
        // The other advice is still in the set and so counts as repeated. It gets through only
        // because the snack bar was hidden first.
        if (_openFaceAdvice.Count > 0) ShowFaceAdvice(_openFaceAdvice.First());
    }

    private void HideInformationSnackBar() => SnackBarHelper.HideSnackBar(SnackBarType.Information);
}
