/*
 * Runs the screen where takes are recorded. OnDisplayStart readies the shared services, puts a
 * level into the level manager, fills the audio panel and has the first or next event set up.
 * Input stays blocked until the page model reports the loading overlay hidden; OnEditorLoaded then
 * starts the steps flow. After that, level manager events become state changes and indicator
 * updates, while requests from the page model become calls to the callbacks in the arguments.
 * Close undoes a display. The order in OnDisplayStart matters, since later steps read the level
 * and the copied arguments that earlier ones store.
 */
using Extensions;
using Modules.AppsFlyerManaging;
using Modules.AssetsStoraging.Core;
using Modules.FaceAndVoice.Face.Facade;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// The recording editor. It opens no other page: each way out goes back to the flow, through the callbacks of its arguments.
/// </summary>
public sealed class LevelEditorPage : GenericPage<LevelEditorArgs>
{
    /// <summary>
    /// Written into the level at every opening, whether it was just created or passed in.
    /// </summary>
    private const long LEVEL_TYPE_ID = 1;

    [Expected] private LevelEditorPageUI _view = null!;
    [Expected] private LevelEditorStateListenersInitializer _stateListeners = null!;
    [Expected] private LevelDurationProgressUI _levelDuration = null!;
    [Expected] private InputBlocker _inputBlocker = null!;
    [Expected] private AudioRecordingPanel _audioPanel = null!;
    [Expected] private LevelEditorPageWardrobeHelper _wardrobe = null!;
    [Expected] private EditingStepsFlowController _stepsFlow = null!;

    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private LevelEditorFeaturesSetup _featuresSetup = null!;
    [Inject] private RecordingEventSetup _eventSetup = null!;
    [Inject] private LiveSceneController _liveScene = null!;
    [Inject] private CharacterSpawnController _characterSpawner = null!;
    [Inject] private EventRecordingService _recordingService = null!;
    [Inject] private LevelEditorExit _exit = null!;
    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private EditorBackgroundFetch _backgroundFetch = null!;
    [Inject] private IMovementTypeThumbnailsProvider _movementTypeThumbnails = null!;
    [Inject] private LevelEditorPageCacheControl _cacheControl = null!;
    [Inject] private IArSessionManager _arSession = null!;
    [Inject] private AvatarHelper _avatarHelper = null!;
    [Inject] private IAttributionClient _attribution = null!;

    /// <summary>Of the current display; null while hidden. Whatever has waited looks here whether its display still lasts.</summary>
    private LevelEditorArgs? _args;

    public override PageId Id => PageId.LevelEditor;

    /// <summary>
    /// Constant, so it holds even before the first take and without a look at the level.
    /// </summary>
    public override bool HoldsUnsavedWork => true;

    /// <summary>During a take.</summary>
    public override bool KeepsScreenFree => _pageModel.EditorState == LevelEditorState.Recording;

    /// <summary>
    /// These handlers stay attached from one display to the next, as Unsubscribe does not touch
    /// them. The lambdas therefore look up _args when the event is raised: they reach the callbacks
    /// of the current display and do nothing while the page is hidden.
    /// </summary>
    protected override void OnCreated()
    {
        _pageModel.CreateNewOutfitRequested += _wardrobe.ShowWardrobe;
        _pageModel.ExitRequested += Leave;
        _pageModel.StartOverRequested += () => _args?.OnStartOverRequested?.Invoke();
        _pageModel.EnterVideoMessageEditorRequested += () => _args?.OnCreateVideoMessageRequested?.Invoke();
        _pageModel.UploadVideoRequested += video => _args?.OnOpenVideoUploadPageRequested?.Invoke(video);
    }

    protected override void OnDisplayStart(LevelEditorArgs args)
    {
        base.OnDisplayStart(args);
        // A second start during a running display is ignored; otherwise Subscribe would attach
        // each handler twice.
        if (_args is not null) return;

        _args = args;
        // No level and a level that is empty both count as new, so an empty draft goes through
        // SetupFirstEvent although it already exists.
        var isNewLevel = args.LevelData?.IsEmpty() ?? true;
        var genderId = GetGenderId(args, isNewLevel);
        PrepareEditor(args, genderId);
        _attribution.SendEvent("create_video");
        PrepareLevel(args, isNewLevel);
        _view.OnDisplayStart(args, genderId);
        _levelDuration.ShowLevelDuration();
        SetupAudioPanel(args, isNewLevel); // first: an event whose assets are still there loads at once, and the panel follows its music
        if (isNewLevel)
        {
            _view.SetupDefaultRecordingMode();
            _eventSetup.SetupFirstEvent(args);
        }
        else
        {
            _eventSetup.SetupNextEvent(args);
        }

        FetchAhead(args);
    }

    /// <summary>Stays on the screen, behind its loading cover, until the next page has come.</summary>
    protected override void OnHidingBegin(Action? onComplete)
    {
        Close();
        onComplete?.Invoke();
    }

    /// <summary>Comes before the next page's scene is read: another editor must find the level manager free.</summary>
    protected override void OnCleanUp() => Close();

    /// <summary>
    /// A new level has no event to ask, so the first replacement character decides, then the first
    /// one of the draft event. An opened level goes by its own first event and ignores both.
    /// Without any character it throws, since the universe and the camera focus curve are chosen by
    /// this gender.
    /// </summary>
    private static long GetGenderId(LevelEditorArgs args, bool isNewLevel)
    {
        var character = isNewLevel
            ? args.ReplaceCharactersData?.FirstOrDefault().ReplaceByCharacter ?? args.DraftEventData.Event?.GetCharacters().FirstOrDefault()
            : args.LevelData!.GetFirstEvent()!.GetCharacters().FirstOrDefault();
        return character?.GenderId ?? throw new ArgumentException("The level editor needs a character to begin with.");
    }

    /// <summary>
    /// Default is always the last step. With both flags set the steps are TemplateSetup, Dressing,
    /// Default: an empty level begins at TemplateSetup, while one that has takes begins at Default
    /// with the same steps.
    /// </summary>
    private static EditingFlowModel CreateFlowModel(LevelEditorArgs args, bool isLevelEmpty)
    {
        List<LevelEditorState> steps = [];
        if (args.ShowTemplateCreationStep) steps.Add(LevelEditorState.TemplateSetup);
        if (args.ShowDressingStep) steps.Add(LevelEditorState.Dressing);
        steps.Add(LevelEditorState.Default);
        return new EditingFlowModel([.. steps], isLevelEmpty ? steps[0] : LevelEditorState.Default);
    }

    private void PrepareEditor(LevelEditorArgs args, long genderId)
    {
        var startPack = _metadata.MetadataStartPack!;
        // Copied before anything can edit the level, because the copy's LevelData serves as the
        // original to compare with. PrepareLevel relies on this having run.
        _pageModel.OpeningPageArgs = (LevelEditorArgs)args.Clone();
        _pageModel.Universe = startPack.GetUniverseByGenderId(genderId)!;
        _levelManager.Initialize(startPack);
        _levelManager.SetupCameraFocusAnimationCurve(genderId);
        _levelManager.AllowReducingCharactersQuality = true;

        _featuresSetup.Setup(args.Settings);
        // Comes before ResetState, which announces the state None, so that the listeners are set
        // up when that is raised.
        _stateListeners.Initialize();
        _pageModel.ResetState();
        // Held until OnEditorLoaded, so the user cannot act on a scene that is still loading.
        _inputBlocker.Block();
        _liveScene.Activate();
        _characterSpawner.Activate();
        Subscribe();
    }

    private void PrepareLevel(LevelEditorArgs args, bool isNewLevel)
    {
        var level = args.LevelData ?? _levelManager.CreateLevelInstance(); // one without clips may be a draft, or for somebody
        level.LevelTypeId = LEVEL_TYPE_ID;
        _levelManager.CurrentLevel = level;
        // A new level is cloned here, as the opening arguments may hold none. For an opened one
        // the copy made in PrepareEditor is taken, not the instance that is about to be edited.
        _pageModel.OriginalEditorLevel = isNewLevel ? level.Clone() : _pageModel.OpeningPageArgs.LevelData;

        _levelDuration.SetupEventIndicators();
        // Both branches act, since the page can be displayed again and would otherwise keep the
        // look of the previous visit.
        if (args.NewEventsDeletionOnly) _levelDuration.PaleAllEvents();
        else _levelDuration.UnPaleAllEvents();
        _recordingService.Activate();
    }

    /// <summary>
    /// Music from the arguments wins over that of the event and begins at cue 0; only the event's
    /// own music brings its activation cue along. With neither, the panel begins with no song.
    /// GetLastEvent needs the current level, so PrepareLevel must have run.
    /// </summary>
    private void SetupAudioPanel(LevelEditorArgs args, bool isNewLevel)
    {
        // Not the level manager's target event: until ours has loaded, that is still the one of the last visit.
        var firstEvent = args.DraftEventData.Event ?? (isNewLevel ? null : _levelManager.GetLastEvent());
        var song = args.Music ?? firstEvent?.GetMusic();
        var activationCue = args.Music is null ? firstEvent?.GetMusicController()?.ActivationCue ?? 0 : 0;

        _audioPanel.Initialize();
        _audioPanel.BeginWith(song, activationCue);
        _liveScene.FollowSongSelection();
    }

    /// <summary>
    /// The fetch is started first and awaited last, so it runs while the dressing animations load,
    /// and a failure in it surfaces here instead of staying in a forgotten task.
    /// </summary>
    private async void FetchAhead(LevelEditorArgs args)
    {
        var fetching = _backgroundFetch.Run(_levelManager.GetRequiredLevel());
        if (args.ShowDressingStep) await _levelManager.LoadAndKeepEditingAnimations();
        await fetching;
    }

    private void Subscribe()
    {
        _pageModel.LoadingOverlayHidden += OnEditorLoaded;
        _levelManager.RecordingStarted += OnRecordingStarted;
        _levelManager.RecordingEnded += OnRecordingStopped;
        _levelManager.RecordingCancelled += OnRecordingStopped;
        _levelManager.CurrentLevelChanged += OnLevelChanged;
        _levelManager.EventDeletionStarted += OnEventDeletionStarted;
        _levelManager.EventDeleted += OnEventDeleted;
        _levelManager.ShufflingBegun += _inputBlocker.Block;
        _levelManager.ShufflingDone += _inputBlocker.UnBlock;
        _levelManager.ShufflingFailed += _inputBlocker.UnBlock;
        _levelManager.OnTrySavingEmptyOutfit += _view.ShowEmptyOutfitSnackbar;
    }

    /// <summary>
    /// Removes what Subscribe added. LoadingOverlayHidden is included for a page that closes before
    /// loading ends; if OnEditorLoaded has already removed itself, this does nothing.
    /// </summary>
    private void Unsubscribe()
    {
        _levelManager.OnTrySavingEmptyOutfit -= _view.ShowEmptyOutfitSnackbar;
        _levelManager.ShufflingFailed -= _inputBlocker.UnBlock;
        _levelManager.ShufflingDone -= _inputBlocker.UnBlock;
        _levelManager.ShufflingBegun -= _inputBlocker.Block;
        _levelManager.EventDeleted -= OnEventDeleted;
        _levelManager.EventDeletionStarted -= OnEventDeletionStarted;
        _levelManager.CurrentLevelChanged -= OnLevelChanged;
        _levelManager.RecordingCancelled -= OnRecordingStopped;
        _levelManager.RecordingEnded -= OnRecordingStopped;
        _levelManager.RecordingStarted -= OnRecordingStarted;
        _pageModel.LoadingOverlayHidden -= OnEditorLoaded;
    }

    private async void OnEditorLoaded()
    {
        var args = _args!;
        // Once per display: a later hiding of the overlay must not start the steps flow again.
        _pageModel.LoadingOverlayHidden -= OnEditorLoaded;
        _inputBlocker.UnBlock();
        _pageModel.SetSwitchTargetCharacterId(_levelManager.GetRequiredTargetEvent().GetTargetCharacterController()!.CharacterId);
        args.OnLevelEditorLoaded?.Invoke();
        _liveScene.OnEditorLoaded();
        // The audio panel has shown this song since the start, but the event gets it only now that
        // it has loaded.
        if (args.Music is not null) _levelManager.ChangeSong(args.Music);

        // Attached before the flow starts, so that going back from its first step is heard even
        // while InitializeAsync is still running.
        _stepsFlow.ExitRequested += _exit.Request;
        await _stepsFlow.InitializeAsync(CreateFlowModel(args, _levelManager.IsLevelEmpty));
    }

    private void OnRecordingStarted() => _pageModel.ChangeState(LevelEditorState.Recording);

    /// <summary>
    /// Serves finished and cancelled takes alike, so the state leaves Recording either way.
    /// </summary>
    private void OnRecordingStopped()
    {
        _pageModel.ChangeState(LevelEditorState.Default);
        UnsavedWork.Current.Ease();
    }

    private void OnLevelChanged()
    {
        if (_levelManager.IsLevelEmpty) _args?.OnLevelEmptied?.Invoke(_levelManager.GetRequiredLevel());
    }

    /// <summary>
    /// Runs when the deletion starts, while the last event can still be read from the level for its
    /// sequence number.
    /// </summary>
    private void OnEventDeletionStarted() => _levelDuration.RemoveEventIndicator(_levelManager.GetLastEvent()!.LevelSequence);

    /// <summary>
    /// The indicators and the duration are built anew from the events that remain, after the
    /// deletion animation has been stopped.
    /// </summary>
    private void OnEventDeleted()
    {
        _levelDuration.StopDeleteLastEventAnimation();
        _levelDuration.SetupEventIndicators();
        _levelDuration.ShowLevelDuration();
    }

    /// <summary>
    /// Closes nothing itself: the callback lets the flow decide where to go, and Close follows when
    /// the page is hidden or cleaned up. Until then _args still holds the callback.
    /// </summary>
    private void Leave(LevelEditorExitArgs exit)
    {
        _arSession.SetARActive(false);
        _levelManager.UseSameFaceFx = false;
        _args?.OnExitRequested?.Invoke(exit);
    }

    private void Close()
    {
        // Both hiding and cleaning up lead here, and only the first of them does the work.
        if (_args is null) return;

        // Cleared before the teardown, so that events raised by the steps below find no arguments
        // and call nothing in the flow.
        _args = null;
        // The flow is initialized only after loading, so a page that is left earlier has nothing
        // to clean up here.
        if (_stepsFlow.IsInitialized) _stepsFlow.CleanUp();
        _stepsFlow.ExitRequested -= _exit.Request;
        Unsubscribe();
        _eventSetup.Cancel();
        _characterSpawner.Deactivate();
        _liveScene.Deactivate();
        _recordingService.Deactivate();
        _view.OnHidingBegin();
        if (_audioPanel.IsInitialized) _audioPanel.CleanUp();
        _wardrobe.CleanUp();
        _pageModel.ResetState();

        _levelManager.CleanUp();
        _levelManager.ReleaseEditingAnimations();
        _levelManager.SetFaceTracking(false);
        _cacheControl.TryToClearCache();
        _movementTypeThumbnails.Cleanup();
        _avatarHelper.UnloadAllUmaBundles();
    }
}
