/*
 * Listens to the page for as long as it exists, and to the level manager, templates and song
 * selection only between SubscribeToEvents and UnsubscribeFromEvents. Opening a selector stores
 * the event's settings. Edits then arrive as events, which hold the selector open while something
 * loads and replay the result. Closing compares with the stored settings, regenerates the camera
 * move if it is outdated, marks the thumbnail, saves and freezes the picture. Songs take a path of
 * their own through OnSongApplied, which saves by itself.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Answers each edit of the selected event: replays it, and when its selector closes confirms and keeps the change.</summary>
public sealed partial class EventEditReactions : Component
{
    /// <summary>
    /// A change in one of these outdates the thumbnail. The camera template is not listed, because
    /// OnAssetSelectionProcessFinished marks the thumbnail itself when the camera is outdated.
    /// </summary>
    private static readonly DbModelType[] RETAKE_THUMBNAIL_ASSET_TYPES =
    [
        DbModelType.CameraFilter, DbModelType.CameraFilterVariant, DbModelType.SpawnFormation, DbModelType.Character,
        DbModelType.CharacterSpawnPosition, DbModelType.SetLocation, DbModelType.Outfit, DbModelType.Vfx, DbModelType.Caption,
        DbModelType.BodyAnimation, DbModelType.SetLocationController,
    ];

    /// <summary>
    /// The recorded camera move no longer fits once one of these has changed, so closing the
    /// selector runs the confirm handler.
    /// </summary>
    private static readonly DbModelType[] REGENERATE_CAMERA_ASSET_TYPES =
        [DbModelType.CharacterSpawnPosition, DbModelType.SetLocation, DbModelType.CameraAnimationTemplate, DbModelType.BodyAnimation];

    /// <summary>Each of these has an event of its own, which replays.</summary>
    private static readonly DbModelType[] REPLAYED_ELSEWHERE =
    [
        DbModelType.BodyAnimation, DbModelType.CameraAnimation, DbModelType.CameraAnimationTemplate, DbModelType.CharacterSpawnPosition,
        DbModelType.SetLocation, DbModelType.Outfit, DbModelType.SpawnFormation,
    ];

    [Expected] private PostRecordEditor _editor = null!;
    [Expected] private PostRecordAssetSelectionManager _assetSelectionViewManager = null!;
    [Expected] private PointerDownButton _backgroundButton = null!;

    [Inject] private PostRecordEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private SelectedEventPlayer _player = null!;
    [Inject] private EventSettingsStateChecker _stateChecker = null!;
    [Inject] private ConfirmAssetChangesHandlerProvider _confirmHandlers = null!;
    [Inject] private ICharactersUIManager _charactersUIManager = null!;
    [Inject] private SongSelectionController _songSelectionController = null!;
    [Inject] private PostRecordEditorPageCacheControl _cacheControl = null!;

    private bool _isSubscribedToEvents;

    private Event TargetEvent => _levelManager.GetRequiredTargetEvent();

    private BaseCharactersUIHandler SwitchCharactersUiHandler =>
        _charactersUIManager.GetCharacterUIHandler(CharacterUIHandlerType.SwitchCharacters);

    public void SubscribeToEvents()
    {
        // A second subscription would attach each handler twice, and one edit would then replay
        // twice.
        if (_isSubscribedToEvents) return;

        _isSubscribedToEvents = true;
        _levelManager.AssetUpdateStarted += OnAssetStartedUpdating;
        _levelManager.AssetUpdateCompleted += OnAssetUpdated;
        _levelManager.AssetUpdateFailed += OnAssetUpdateAborted;
        _levelManager.AssetUpdateCancelled += OnAssetUpdateAborted;
        _levelManager.CharacterReplacementStarted += OnCharacterReplacementStarted;
        _levelManager.CharacterReplaced += OnCharacterReplaced;
        _levelManager.CharactersOutfitsUpdated += Replay;
        _levelManager.CharactersPositionsSwapped += Replay;
        _levelManager.UseSameFaceFxChanged += OnUseSameFaceFxChanged;
        _levelManager.SpawnFormationChanged += OnSpawnFormationChanged;
        _levelManager.BodyAnimationChanged += OnBodyAnimationChanged;
        _levelManager.SpawnPositionChanged += ReplayWithCameraTemplate;
        _levelManager.SetLocationChangeFinished += OnSetLocationFinishedLoading;
        _templatesManager.TemplateAnimationChanged += OnCameraTemplateAnimationChanged;
        _songSelectionController.SongApplied += OnSongApplied;
        SwitchCharactersUiHandler.Initialize();
    }

    /// <summary>
    /// Must mirror SubscribeToEvents: a handler added there and not removed here would go on
    /// answering and be attached again at the next subscription. Removing one that is not attached
    /// does nothing, so the flag needs no check.
    /// </summary>
    public void UnsubscribeFromEvents()
    {
        _isSubscribedToEvents = false;
        SwitchCharactersUiHandler.CleanUp();
        _songSelectionController.SongApplied -= OnSongApplied;
        _templatesManager.TemplateAnimationChanged -= OnCameraTemplateAnimationChanged;
        _levelManager.SetLocationChangeFinished -= OnSetLocationFinishedLoading;
        _levelManager.SpawnPositionChanged -= ReplayWithCameraTemplate;
        _levelManager.BodyAnimationChanged -= OnBodyAnimationChanged;
        _levelManager.SpawnFormationChanged -= OnSpawnFormationChanged;
        _levelManager.UseSameFaceFxChanged -= OnUseSameFaceFxChanged;
        _levelManager.CharactersPositionsSwapped -= Replay;
        _levelManager.CharactersOutfitsUpdated -= Replay;
        _levelManager.CharacterReplaced -= OnCharacterReplaced;
        _levelManager.CharacterReplacementStarted -= OnCharacterReplacementStarted;
        _levelManager.AssetUpdateCancelled -= OnAssetUpdateAborted;
        _levelManager.AssetUpdateFailed -= OnAssetUpdateAborted;
        _levelManager.AssetUpdateCompleted -= OnAssetUpdated;
        _levelManager.AssetUpdateStarted -= OnAssetStartedUpdating;
    }

    /// <summary>What is subscribed here belongs to the page, and ends with it.</summary>
    protected override void OnCreated()
    {
        _pageModel.PostRecordEditorSubscribe += SubscribeToEvents;
        _pageModel.PostRecordEditorUnsubscribe += UnsubscribeFromEvents;
        _pageModel.AssetSelectionViewOpened += OnAssetSelectionViewOpened;
        _pageModel.AssetSelectionViewClosed += OnAssetSelectionProcessFinished;
        _pageModel.LevelAudioPanelClosed += _levelManager.SaveEditingEvent;
        _pageModel.CreateNewOutfitRequested += (_, _) => OutdateThumbnailIfNeeded(); // leads away over the open selector
        _pageModel.VoiceFilterClicked += _ => Replay();
        _pageModel.SwitchCharacterButtonClicked += () =>
            _charactersUIManager.DisplayTargetCharactersUiHandlerView(CharacterUIHandlerType.SwitchCharacters, _pageModel.Universe.Id);
        _pageModel.CharacterToSwitchClicked += BlockClosingAssetSelectionView;
        _pageModel.OutfitChangingBegun += BlockClosingAssetSelectionView;
        _pageModel.CharacterLoaded += AllowClosingAssetSelectionView;
        _pageModel.OutfitChangingEnded += AllowClosingAssetSelectionView;
        _backgroundButton.OnPointerDown += _ => OnBackgroundPointerDown();
        SubscribeToSettings();
    }

    /// <summary>Loading an event also reports changes, such as its voice filter; only those in a selector are the user's.</summary>
    private void Replay(PlayMode mode)
    {
        if (_assetSelectionViewManager.IsOpened) _player.PlayPreview(mode);
    }

    private void Replay() => Replay(PlayMode.Preview);

    private void ReplayWithCameraTemplate() => Replay(PlayMode.PreviewWithCameraTemplate);

    /// <summary>
    /// Raised when a load, a character switch or an outfit change begins. Completion, failure and
    /// cancellation must each lower it again, or the selector goes on waiting for a change that has
    /// ended.
    /// </summary>
    private void BlockClosingAssetSelectionView() => _assetSelectionViewManager.IsChangeAwaited = true;

    private void AllowClosingAssetSelectionView() => _assetSelectionViewManager.IsChangeAwaited = false;

    private void OnBackgroundPointerDown()
    {
        if (_assetSelectionViewManager.IsOpened) _assetSelectionViewManager.OnTapOutsideView();
    }

    private void OnAssetSelectionViewOpened()
    {
        // Stored before the user can edit, as the baseline for the comparisons made on closing.
        _stateChecker.StoreSettings(TargetEvent);
        _player.KeepsRendering = true;
        _player.ResumeRendering();
    }

    private void OnAssetSelectionProcessFinished()
    {
        _player.KeepsRendering = false;
        _player.StopPreview();
        // A changed filter alone gives false here: the camera move stays, and only
        // OutdateThumbnailIfNeeded below marks the thumbnail.
        var isCameraOutdated = _stateChecker.HasAnyAssetsChanged(REGENERATE_CAMERA_ASSET_TYPES);
        if (isCameraOutdated)
        {
            ConfirmChange();
            TargetEvent.HasActualThumbnail = false;
        }

        OutdateThumbnailIfNeeded();
        // Saving follows the regeneration and the thumbnail flag, so that both are in place by
        // then. The thumbnail is refreshed last, from the callback of the freeze.
        _levelManager.SaveEditingEvent();
        _player.Freeze(_editor.RefreshThumbnailForEventIfNeeded);
    }

    private void OutdateThumbnailIfNeeded()
    {
        // Only ever lowers the flag, so a thumbnail already outdated stays so. Settings must have
        // been stored before, or the checker throws.
        if (_stateChecker.HasAnyAssetsChanged(RETAKE_THUMBNAIL_ASSET_TYPES)) TargetEvent.HasActualThumbnail = false;
    }

    /// <summary>On a full disk the camera keeps its old move; the editor must come back all the same.</summary>
    private void ConfirmChange()
    {
        try
        {
            // Chosen by the page's current asset type, not by the type that was found changed. A
            // type without a handler runs nothing.
            _confirmHandlers.GetHandler(_pageModel.CurrentAssetType)?.Run(_stateChecker);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception);
        }
    }

    private void OnAssetStartedUpdating(DbModelType type, long id)
    {
        BlockClosingAssetSelectionView();
        if (type != DbModelType.SetLocation) return;

        // Has to happen before the new place arrives, because OnSetLocationFinishedLoading takes
        // the template's start from wherever the camera stands.
        PutCameraOnTemplateStart();
        _cacheControl.TryToClearCache();
    }

    private void OnAssetUpdated(DbModelType type)
    {
        AllowClosingAssetSelectionView();
        // Audio is stopped and not replayed. A voice filter replays from its click in OnCreated,
        // and the listed types from their own events, so replaying them here would start the
        // preview twice. A Vfx, for example, has no other trigger and replays here.
        if (type.IsAudioType()) _levelManager.StopAudio();
        else if (!REPLAYED_ELSEWHERE.Contains(type) && type != DbModelType.VoiceFilter) Replay();
    }

    private void OnAssetUpdateAborted(DbModelType type)
    {
        AllowClosingAssetSelectionView();
        // No replay follows an aborted update, so rendering has to be resumed here, though only
        // while a selector is open.
        if (_assetSelectionViewManager.IsOpened) _player.ResumeRendering();
    }

    private void OnCharacterReplacementStarted(CharacterFullInfo from, CharacterFullInfo to)
    {
        // The preview must not run on while a character is being exchanged; OnCharacterReplaced
        // starts it again.
        _player.StopPreview();
        _player.PauseRendering();
    }

    private void OnCharacterReplaced(ICharacterAsset character)
    {
        AllowClosingAssetSelectionView();
        Replay();
    }

    private void OnSpawnFormationChanged(long? formationId)
    {
        // While a new place is loading, a formation reported along with it is neither stored nor
        // replayed; the end of the place change brings its own replay.
        if (_pageModel.CurrentAssetType == DbModelType.SetLocation && _assetSelectionViewManager.IsChangeAwaited) return;

        TargetEvent.CharacterSpawnPositionFormationId = formationId;
        Replay();
    }

    private void OnBodyAnimationChanged()
    {
        // With one animation for everybody, or no single character being edited (a negative number
        // such as -1), all moves begin at 0 together. When only character 1 is edited, the cues
        // stay as they are.
        if (_levelManager.UseSameBodyAnimation || _levelManager.EditingCharacterSequenceNumber < 0)
        {
            foreach (var move in TargetEvent.GetCharacterBodyAnimationControllers()) move.ActivationCue = 0;
        }

        // The recorded camera move is regenerated only when the selector closes, so until then the
        // preview uses the template.
        ReplayWithCameraTemplate();
    }

    private void OnUseSameFaceFxChanged()
    {
        if (!_assetSelectionViewManager.IsOpened) return;

        if (_levelManager.UseSameFaceFx) ShareFaceAnimation();
        else ResetFaceAnimationToOriginal();
        Replay();
    }

    private void ShareFaceAnimation()
    {
        var actors = TargetEvent.CharacterController;
        // The target character takes precedence. Only without one does the first actor with a face
        // animation serve as the source, and if there is none either, nothing changes.
        var source = _levelManager.TargetCharacterController ?? actors.FirstOrDefault(actor => actor.GetFaceAnimation() is not null);
        if (source?.GetCharacterControllerFaceVoiceController() is not { } face) return;

        foreach (var actor in actors) actor.GetCharacterControllerFaceVoiceController().SetFaceAnimation(face.FaceAnimation);
    }

    private void ResetFaceAnimationToOriginal()
    {
        // Events and actors are matched by id. An event missing from the original level gives an
        // empty list, and an actor without a counterpart keeps its present animation.
        var originals = _pageModel.OriginalPostRecordLevel.Event.FirstOrDefault(ev => ev.Id == TargetEvent.Id)?.CharacterController ?? [];
        foreach (var actor in TargetEvent.CharacterController)
        {
            if (originals.FirstOrDefault(original => original.Id == actor.Id) is { } original)
                actor.GetCharacterControllerFaceVoiceController().SetFaceAnimation(original.GetFaceAnimation());
        }
    }

    /// <summary>The song of the event before goes on where it stopped there, if enough of it is left, and no louder.</summary>
    private void OnSongApplied(IPlayableMusic? song, int activationCue)
    {
        // Null when the user has set no volume in the mix; only then may the volume of the event
        // before take its place below.
        var volume = _songSelectionController.Mix?.MusicPercent;
        var before = _levelManager.GetRequiredLevel().GetEventBefore(TargetEvent);
        if (song is not null && before?.HasMusic(song) == true && !AudioCueManager.HasRunOut(before))
        {
            var former = before.GetMusicController()!;
            // If the event before stopped at 12000 and the song may be used from there, 12000
            // replaces the cue passed in; otherwise that cue stands. For the volume, with none set
            // and a usual one of 60, a former 40 is carried over, while a former 60 leaves it
            // null.
            if (_levelManager.CanUseForReplacing(song, former.EndCue, out _)) activationCue = former.EndCue;

            // The usual one depends on whether somebody speaks.
            if (former.LevelSoundVolume != MusicApplier.GetUsualVolume(before)) volume ??= former.LevelSoundVolume;
        }

        _levelManager.ApplySongStartingFromTargetEvent(song, activationCue, () =>
        {
            // Songs in use have to be protected before the unused ones are released.
            _levelManager.PreventUnloadingUsedLicensedSongs();
            _levelManager.ReleaseNotUsedLicensedSongs();
        }, volume);
        // Removing the song, which arrives as null, leaves the mix unapplied, but the event is
        // still saved.
        if (song is not null) _songSelectionController.Mix?.ApplyTo(_levelManager);
        _levelManager.SaveEditingEvent();
    }
}
