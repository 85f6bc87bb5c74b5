/*
 * Connects the flow's arguments to the post-record editor for the length of one display.
 * OnDisplayStart prepares the level manager and the page model, subscribes, and then either starts
 * a preview-only visit or loads the opening event; OnEventLoaded opens the editor, and
 * OnEditorLoaded reports the page as opened. The field _args is set exactly while a display is on,
 * and late callbacks check it. Close undoes the setup, whether hiding or cleaning up calls it
 * first.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.LevelViewPort;
using Modules.WatermarkManagement;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The editor for recorded takes. It opens no other page: each way out goes to the flow, through its arguments.</summary>
public sealed class PostRecordEditorPage : GenericPage<PostRecordEditorArgs>
{
    [Expected] private PostRecordEditorPageUI _view = null!;
    [Expected] private PostRecordEditorStateListenersInitializer _sceneStateListenersInitializer = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private LevelViewPort _levelViewPort = null!;
    [Inject] private PostRecordEditorFeaturesSetup _featuresSetup = null!;
    [Inject] private PreviewOnlyVisit _previewOnlyVisit = null!;
    [Inject] private CharacterSpawnController _characterSpawner = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private ICameraTemplatesManager _cameraTemplatesManager = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private EditorBackgroundFetch _backgroundFetch = null!;
    [Inject] private ILevelAssetsUnCompressingService _unCompressingService = null!;
    [Inject] private IMovementTypeThumbnailsProvider _movementTypeThumbnails = null!;
    [Inject] private IWatermarkService _watermarkService = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;

    /// <summary>Of the current display; null while hidden.</summary>
    private PostRecordEditorArgs? _args;

    public override PageId Id => PageId.PostRecordEditor;

    public override bool HoldsUnsavedWork => true;

    /// <summary>
    /// These handlers are never removed, so those that report to the flow read _args when they run
    /// and do nothing while the page is hidden.
    /// </summary>
    protected override void OnCreated()
    {
        _pageModel.PostRecordEditorOpened += _levelManager.StopAudio;
        _pageModel.SongSelectionOpened += _levelManager.StopAudio;
        _pageModel.CreateNewOutfitRequested += (_, _) => OnCreationNewOutfitRequested();
        _pageModel.CreateNewEventRequested += OnCreationNewEventRequested;
        _pageModel.AssetSelectionViewOpened += () => _args?.OnAssetSelectionOpened?.Invoke(_pageModel.CurrentAssetType);
        _pageModel.AssetSelectionViewClosed += OnAssetSelectionClosed;
    }

    /// <summary>The page counts as opened only when its first event has started.</summary>
    protected override void OnDisplayStart(PostRecordEditorArgs args)
    {
        // The display is already set up. Doing it again would attach the level manager's handlers
        // twice, and each report would be handled twice.
        if (_args is not null)
        {
            base.OnDisplayStart(args);
            return;
        }

        // Set before anything is started, since the callbacks of loading look at it. The base is
        // not called on this path; OnEditorLoaded reports the opening instead.
        _args = args;
        PrepareEditor(args);
        // Has to come before an event is played, or its start could be missed.
        Subscribe();
        _view.OnDisplayStart(args);
        _levelViewPort.Init();
        // Close turns the input on again.
        _inputManager.Enable(false);
        _levelManager.SetFaceTracking(false);
        if (args.IsPreviewMode) _previewOnlyVisit.Begin(args);
        else OpenOnEvent(args.OpeningState.TargetEventSequenceNumber);
        // Not awaited: the opening goes on while this runs.
        FetchAhead();
    }

    /// <summary>Stays on the screen, behind its loading cover, until the next page has come.</summary>
    protected override void OnHidingBegin(Action? onComplete)
    {
        // The editor is closed before the next page gets its turn.
        Close();
        onComplete?.Invoke();
    }

    /// <summary>Comes before the next page's scene is read: another editor must find the level manager free.</summary>
    protected override void OnCleanUp() => Close();

    private void PrepareEditor(PostRecordEditorArgs args)
    {
        var startPack = _metadata.MetadataStartPack!;
        // The first character of the first event decides for the whole level, both for the
        // camera's focus curve and for the universe.
        var genderId = args.LevelData.GetFirstEvent()!.GetCharacters()[0].GenderId;
        _levelManager.Initialize(startPack);
        _levelManager.SetupCameraFocusAnimationCurve(genderId);
        _levelManager.AllowReducingCharactersQuality = true;
        // OpenOnEvent and FetchAhead read the level from the level manager, so it must be there
        // before they run.
        _levelManager.CurrentLevel = args.LevelData;
        _cameraInputController.AutoActivateOnCameraSystemActivation = true;

        _featuresSetup.Setup(args.Settings);
        _sceneStateListenersInitializer.Initialize();
        // The exit and the editor read these from the page model, as soon as it announces the
        // opening; they must be in place before the first event has loaded.
        _pageModel.OnMovingForward = args.OnMoveForwardRequested;
        _pageModel.OnMovingBack = args.OnMovingBackRequested;
        _pageModel.AskBeforeMovingBack = args.AskBeforeMovingBack;
        _pageModel.CheckIfLevelWasModifiedBeforeExit = args.CheckIfLevelWasModifiedBeforeExit;
        _pageModel.History = args.History;
        _pageModel.Universe = startPack.GetUniverseByGenderId(genderId)!;
        _pageModel.EnableOutfitChange();
    }

    /// <summary>
    /// Whatever is added here must also be removed in Unsubscribe, or it would pile up with each
    /// display.
    /// </summary>
    private void Subscribe()
    {
        _characterSpawner.Activate();
        _levelManager.EventStarted += OnEditorLoaded;
        _levelManager.LevelPreviewStarted += OnLevelPreviewStarted;
        _levelManager.LevelPreviewCompleted += OnPreviewDone;
        _levelManager.EventPreviewCompleted += OnPreviewDone;
        _levelManager.PreviewCancelled += OnPreviewDone;
        _levelManager.TemplateApplyingCompleted += OnEventTemplateApplied;
        _levelManager.EventSaved += OnEventSaved;
    }

    /// <summary>
    /// Also removes the handlers that are attached during opening and normally remove themselves,
    /// in case the page closes before they have run.
    /// </summary>
    private void Unsubscribe()
    {
        _previewOnlyVisit.End();
        _cameraSystem.CameraUpdated -= RememberCameraStartPosition;
        _levelManager.EventSaved -= OnEventSaved;
        _levelManager.TemplateApplyingCompleted -= OnEventTemplateApplied;
        _levelManager.PreviewCancelled -= OnPreviewDone;
        _levelManager.EventPreviewCompleted -= OnPreviewDone;
        _levelManager.LevelPreviewCompleted -= OnPreviewDone;
        _levelManager.LevelPreviewStarted -= OnLevelPreviewStarted;
        _levelManager.AssetUpdateFailed -= OnOpeningFailed;
        _levelManager.EventStarted -= OnEditorLoaded;
        _characterSpawner.Deactivate();
    }

    private void OpenOnEvent(int sequenceNumber)
    {
        // The event that a flow remembers may have been deleted since.
        var events = _levelManager.GetRequiredLevel().Event;
        // If the flow remembers event 4 and only 1 to 3 are left, the first in the list opens. The
        // list is not empty here, as PrepareEditor has already used the first event.
        var target = events.FirstOrDefault(ev => ev.LevelSequence == sequenceNumber) ?? events.First();
        // Attached before playing, so that a failure reported during the call is caught.
        _levelManager.AssetUpdateFailed += OnOpeningFailed;
        _levelManager.PlayEvent(PlayMode.StayOnFirstFrame, target, OnEventLoaded);
    }

    private async void FetchAhead()
    {
        var level = _levelManager.GetRequiredLevel();
        var property = _metadata.MetadataStartPack!.GetIntellectualPropertyForLevel(level);
        // Both run side by side. A level whose property is missing or has no watermark adds a task
        // that is already complete.
        await Task.WhenAll(
            _backgroundFetch.Run(level),
            property is { Watermark: not null } ? _watermarkService.FetchWaterMark(property) : Task.CompletedTask);
    }

    private void OnEventLoaded()
    {
        // The page may have been closed while the event was loading; opening the editor then would
        // attach its handlers for a hidden page.
        if (_args is not { } args) return;

        _pageModel.OpenPostRecordEditor();
        _levelManager.SetupCameraFocusAnimationCurve();
        // A selector asked for by the flow takes the place of the default state.
        if (args.DefaultOpenedAssetSelector is { } selector) _view.ForceOpenAssetSelector(selector);
        else _pageModel.ChangeState(PostRecordEditorState.Default);
        args.OnLoadingCompleted?.Invoke();
    }

    private void OnEditorLoaded()
    {
        // Only the first start means that the page is open; later ones come from playing other
        // events and must not report it again.
        _levelManager.EventStarted -= OnEditorLoaded;
        // From here on a failed asset concerns the open editor, which handles it itself, and no
        // longer the opening.
        _levelManager.AssetUpdateFailed -= OnOpeningFailed;
        _pageModel.SetSwitchTargetCharacterId(_levelManager.GetRequiredTargetEvent().GetTargetCharacterController()!.CharacterId);
        OnPageOpened();
        _levelManager.PreventUnloadingUsedLicensedSongs();
        // Stops for a preview-only visit, and also if the page has been closed meanwhile: null
        // does not match the pattern.
        if (_args is not { IsPreviewMode: false }) return;

        _view.RefreshSelection(_levelManager.GetRequiredTargetEvent());
        _cameraSystem.CameraUpdated += RememberCameraStartPosition;
    }

    /// <summary>Only the cover is there, and the way back on it.</summary>
    private void OnOpeningFailed(DbModelType type)
    {
        _levelManager.AssetUpdateFailed -= OnOpeningFailed;
        OnPageOpeningCanceled();
        _view.OfferWayBack();
    }

    /// <summary>
    /// Takes only the first camera update after loading. Staying attached, it would overwrite the
    /// start frame with each later camera movement.
    /// </summary>
    private void RememberCameraStartPosition()
    {
        _cameraSystem.CameraUpdated -= RememberCameraStartPosition;
        _cameraTemplatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void OnLevelPreviewStarted() => _pageModel.ChangeState(PostRecordEditorState.Preview);

    /// <summary>Stopping the replay of one event is reported too; whatever panel is open then must stay.</summary>
    private void OnPreviewDone()
    {
        if (_args is null or { IsPreviewMode: true, DecompressBundlesAfterPreview: false }) return;

        // With a selector open the state is AssetSelection, so the end of a replay changes
        // nothing; only the Preview state goes back to Default.
        if (_pageModel.CurrentState == PostRecordEditorState.Preview) _pageModel.ChangeState(PostRecordEditorState.Default);
    }

    private async void OnEventSaved() => await _unCompressingService.UnCompressHeavyBundles(_levelManager.GetRequiredTargetEvent());

    private void OnEventTemplateApplied()
    {
        // The applied template may have replaced assets, so those that the target event no longer
        // uses go before it is played again.
        _levelManager.UnloadNotUsedByTargetEventAssets();
        _levelManager.PlayEvent(PlayMode.PreRecording);
        _view.RefreshSelection(_levelManager.GetRequiredTargetEvent());
    }

    /// <summary>
    /// The sequence number lets the flow name the same event in OpeningState when it opens the
    /// editor again.
    /// </summary>
    private void OnCreationNewOutfitRequested()
    {
        var controller = _levelManager.EditingCharacterController!;
        _levelManager.StopCurrentPlayMode();
        _args?.OnOutfitCreationRequested?.Invoke(new PiPOutfitCreationRequestData
        {
            TargetCharacter = controller.Character,
            CurrentOutfit = controller.Outfit,
            TargetEventSequenceNumber = _levelManager.GetRequiredTargetEvent().LevelSequence,
        });
    }

    private void OnCreationNewEventRequested() =>
        _args?.OnNewEventCreationRequested?.Invoke(
            new CreateNewEventRequestData { TemplateId = _args.Settings.EventCreationSettings?.TemplateId });

    /// <summary>
    /// The type is read while it still names the selector that was closed; the thumbnails are
    /// cleaned up whether or not the flow listens.
    /// </summary>
    private void OnAssetSelectionClosed()
    {
        _args?.OnAssetSelectionClosed?.Invoke(_pageModel.CurrentAssetType);
        _movementTypeThumbnails.Cleanup();
    }

    /// <summary>
    /// Both hiding and cleaning up come here; the check of _args lets only the first call of a
    /// display do the work.
    /// </summary>
    private void Close()
    {
        if (_args is null) return;

        // Cleared first, so that whatever the steps below set off finds no arguments and reports
        // nothing more to the flow.
        _args = null;
        _pageModel.ClosePostRecordEditor();
        // Precedes the level manager's clean-up, so that a cancelled preview no longer changes the
        // editor's state.
        Unsubscribe();
        _view.OnHidingBegin();
        _pageModel.PostRecordEventsTimelineModel.Cleanup();
        _pageModel.PreviewEventsTimelineModel.Cleanup();
        _levelManager.StopAudio();
        _levelManager.CleanUp();
        _levelManager.SetFaceTracking(false);
        _inputManager.Enable(true);
        _avatarHelper.UnloadAllUmaBundles();
        // Without a current event camera the assignment is skipped.
        _levelManager.GetCurrentEventCamera()?.Target = null;
    }
}
