/*
 * Acts as the single entry to level editing: calls go down to the class that does the work, and
 * the events of those classes come back up as the manager's own. Construct attaches the handlers
 * for this. Most of them only raise the matching event again, but a failed asset update also tells
 * shuffler, and the end of event loading first reaches takes and faceMirror. CleanUp drops what is
 * running or pending, and CancelLoading goes through it as well.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.Players;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The one face of the level that is being made. It hands everything on, and has a file for each who does the work.</summary>
internal sealed partial class LevelManager(
    IEventEditor eventEditor, IAssetManager assetManager, IPreviewManager previewManager, TargetEventScene scene, TargetEventCamera camera,
    IContext context, EditedLevel level, TakeRecorder recorder, TakeKeeper takes, NextTakeSetup nextTake, LevelPlayer player,
    LevelMusic music, EventCast cast, EventSurroundings surroundings, OutfitEditor outfits, DressingStage dressingStage,
    FaceMirror faceMirror, EventShuffler shuffler, LevelSaver levelSaver, NotUsedAssetsUnloader notUsedAssetsUnloader,
    EventLoadTracker eventLoads, CameraSettingProvider cameraSettingProvider, AvatarHelper avatarHelper) : ILevelManager
{
    public event Action? EventLoadingStarted;
    public event Action? EventLoadingCompleted;
    public event Action<Event>? TargetEventChanged;
    /// <summary>
    /// Comes from assetManager together with StopUpdatingAsset, whereas AssetUpdateStarted and its
    /// kin come from eventEditor; the two groups aren't interchangeable.
    /// </summary>
    public event Action<DbModelType, long>? StartUpdatingAsset;
    public event Action<DbModelType, long>? StopUpdatingAsset;
    public event Action<IEntity>? AssetLoaded;
    public event Action<DbModelType, long>? AssetUpdateStarted;
    public event Action<DbModelType>? AssetUpdateCompleted;
    public event Action<DbModelType>? AssetUpdateFailed;
    /// <summary>
    /// Has two sources: a cancelled update in eventEditor and a cancelled load in assetManager. A
    /// listener gets the type alone and can't tell which one it was.
    /// </summary>
    public event Action<DbModelType>? AssetUpdateCancelled;
    public event Action<long?>? SpawnFormationSetup;
    public event Action<long?>? SpawnFormationChanged;

    /// <summary>
    /// Null while eventEditor has no target event, so callers have to check.
    /// </summary>
    public Event? TargetEvent => eventEditor.TargetEvent;

    public bool IsChangingAsset => eventEditor.IsChangingAsset;

    /// <summary>
    /// Hands the spawn position sizes to cameraSettingProvider; nothing else in the start pack is
    /// used here.
    /// </summary>
    public void Initialize(MetadataStartPack metadataStartPack) =>
        cameraSettingProvider.Initialize(metadataStartPack.SpawnPositionSpaceSizes);

    /// <summary>
    /// The three classes that play, film and load are cleaned first, and only then are the pending
    /// deletion and shuffle dropped, since those would otherwise wait for a result that no longer
    /// comes.
    /// </summary>
    public void CleanUp()
    {
        previewManager.CleanUp();
        camera.CleanUp();
        eventEditor.Cleanup();

        // What these wait for has just been dropped.
        takes.DropDeletion();
        shuffler.Drop();
    }

    /// <summary>
    /// Loading is cancelled before the cleaning, so that CleanUp finds no load still under way from
    /// here.
    /// </summary>
    public void CancelLoading()
    {
        CancelLoadingCurrentAssets();
        CleanUp();
    }

    public void ClearTempFiles()
    {
        // When level answers false, the camera's files and the outfits remembered by levelSaver
        // stay as well, so the three are either all cleared or all left.
        if (!level.TryDeleteFiles()) return;

        camera.DeleteFiles();
        levelSaver.ForgetOutfits();
    }

    /// <summary>
    /// Called by the container through the attribute. It has to run once: a second run would attach
    /// the handlers again, and each event would then reach its listeners twice.
    /// </summary>
    [Inject]
    private void Construct()
    {
        ListenToEventEditor();
        ListenToAssetManager();
        ListenToTakes();
        ListenToPlayback();
        ListenToCast();
        ListenToSurroundings();
    }

    /// <summary>
    /// The lambdas look up the manager's event at the moment they run, so listeners that subscribe
    /// after Construct are reached too, and with no listener the call is skipped.
    /// </summary>
    private void ListenToEventEditor()
    {
        eventEditor.Updated += type => AssetUpdateCompleted?.Invoke(type);
        // A named handler, because a failure has to reach shuffler before it is passed on.
        eventEditor.AssetUpdatingFailed += OnAssetUpdatingFailed;
        eventEditor.AssetUpdatingCancelled += type => AssetUpdateCancelled?.Invoke(type);
        eventEditor.AssetStartedUpdating += (type, id) => AssetUpdateStarted?.Invoke(type, id);
        eventEditor.TargetEventChanged += target => TargetEventChanged?.Invoke(target);
        eventEditor.EventLoadingStarted += () => EventLoadingStarted?.Invoke();
        // Also more than a repeat: OnEventLoadingComplete finishes work in takes and faceMirror
        // first.
        eventEditor.EventLoadingComplete += OnEventLoadingComplete;
        eventEditor.UseSameFaceFxChanged += () => UseSameFaceFxChanged?.Invoke();
        eventEditor.CharactersOutfitsUpdatingBegan += () => CharactersOutfitsUpdatingBegan?.Invoke();
        eventEditor.SpawnFormationSetup += formationId => SpawnFormationSetup?.Invoke(formationId);
        eventEditor.SpawnFormationChanged += formationId => SpawnFormationChanged?.Invoke(formationId);
    }

    private void ListenToAssetManager()
    {
        assetManager.StartUpdatingAsset += (type, id) => StartUpdatingAsset?.Invoke(type, id);
        assetManager.StopUpdatingAsset += (type, id) => StopUpdatingAsset?.Invoke(type, id);
        assetManager.AssetLoaded += entity => AssetLoaded?.Invoke(entity);
        // The loader reports an entity while listeners expect a type, so it is turned into its
        // DbModelType, and the id is lost on the way.
        assetManager.AssetLoadingCancelled += entity => AssetUpdateCancelled?.Invoke(entity.GetModelType());
    }

    /// <summary>
    /// Joins the events of level, takes, nextTake and recorder, which together cover a take from
    /// its preparation to its saving or deletion.
    /// </summary>
    private void ListenToTakes()
    {
        level.Changed += () => CurrentLevelChanged?.Invoke();
        takes.Saved += () => EventSaved?.Invoke();
        takes.DeletionStarted += () => EventDeletionStarted?.Invoke();
        takes.Deleted += () => EventDeleted?.Invoke();
        nextTake.TemplateApplyingStarted += () => TemplateApplyingStarted?.Invoke();
        nextTake.TemplateApplyingCompleted += () => TemplateApplyingCompleted?.Invoke();
        nextTake.TemplateApplied += args => TemplateApplied?.Invoke(args);
        recorder.EventForRecordingSetup += () => EventForRecordingSetup?.Invoke();
        recorder.RecordingStarted += () => RecordingStarted?.Invoke();
        recorder.RecordingEnded += () => RecordingEnded?.Invoke();
        recorder.RecordingCancelled += () => RecordingCancelled?.Invoke();
    }

    /// <summary>
    /// Starts and ends of previews come from player, but the steps within a level preview come
    /// straight from previewManager.
    /// </summary>
    private void ListenToPlayback()
    {
        player.EventStarted += () => EventStarted?.Invoke();
        player.EventPreviewStarted += () => EventPreviewStarted?.Invoke();
        player.EventPreviewCompleted += () => EventPreviewCompleted?.Invoke();
        player.LevelPreviewStarted += () => LevelPreviewStarted?.Invoke();
        player.LevelPreviewCompleted += () => LevelPreviewCompleted?.Invoke();
        player.PreviewCancelled += () => PreviewCancelled?.Invoke();
        previewManager.PlayingEventSwitched += () => PlayingEventSwitched?.Invoke();
        previewManager.NextLevelPiecePlayingStarted += () => NextLevelPiecePlayingStarted?.Invoke();
        previewManager.LevelPiecePlayingCompleted += () => LevelPiecePlayingCompleted?.Invoke();
    }

    /// <summary>
    /// Covers the characters with their outfits and faces, so cast, outfits and faceMirror are all
    /// attached here.
    /// </summary>
    private void ListenToCast()
    {
        cast.SpawnStarted += () => CharacterSpawnStarted?.Invoke();
        cast.Spawned += character => CharacterSpawned?.Invoke(character);
        cast.ReplacementStarted += (former, next) => CharacterReplacementStarted?.Invoke(former, next);
        cast.Replaced += character => CharacterReplaced?.Invoke(character);
        cast.Destroyed += () => CharacterDestroyed?.Invoke();
        cast.PositionsSwapped += () => CharactersPositionsSwapped?.Invoke();
        cast.TargetNumberChanged += () => TargetCharacterSequenceNumberChanged?.Invoke();
        cast.EditingNumberChanged += () => EditingCharacterSequenceNumberChanged?.Invoke();
        // Names change on the way up: OutfitsChanged becomes CharactersOutfitsUpdated, and the
        // next two lines rename theirs as well. Search for both names when tracing an outfit
        // event.
        outfits.OutfitsChanged += () => CharactersOutfitsUpdated?.Invoke();
        outfits.WornItemsChanged += items => OnOutfitUpdated?.Invoke(items);
        outfits.NothingToSave += () => OnTrySavingEmptyOutfit?.Invoke();
        faceMirror.RecordingStateChanged += () => FaceRecordingStateChanged?.Invoke();
        faceMirror.CenterFaceStarted += () => RequestPlayerCenterFaceStarted?.Invoke();
        faceMirror.CenterFaceFinished += () => RequestPlayerCenterFaceFinished?.Invoke();
        faceMirror.BetterLightingStarted += () => RequestPlayerNeedsBetterLightingStarted?.Invoke();
        faceMirror.BetterLightingFinished += () => RequestPlayerNeedsBetterLightingFinished?.Invoke();
    }

    /// <summary>
    /// Besides surroundings, this also attaches music and shuffler.
    /// </summary>
    private void ListenToSurroundings()
    {
        surroundings.SetLocationChanged += setLocation => SetLocationChangeFinished?.Invoke(setLocation);
        surroundings.PhotoChanged += () => PhotoOnSetLocationChanged?.Invoke();
        music.SongChanged += () => SongChanged?.Invoke();
        shuffler.Begun += () => ShufflingBegun?.Invoke();
        shuffler.Done += () => ShufflingDone?.Invoke();
        shuffler.Failed += () => ShufflingFailed?.Invoke();
    }

    private void OnAssetUpdatingFailed(DbModelType type)
    {
        // A shuffle is failed for these three types alone: a failed BodyAnimation calls Fail, a
        // failed Song doesn't. The call isn't tied to IsShuffling, so Fail is also reached when no
        // shuffle runs.
        if (type is DbModelType.SetLocation or DbModelType.CharacterSpawnPosition or DbModelType.BodyAnimation) shuffler.Fail();
        // Raised for every type, after shuffler has been told.
        AssetUpdateFailed?.Invoke(type);
    }

    /// <summary>
    /// The order matters to listeners: takes and faceMirror are brought up to date first, so
    /// whoever handles EventLoadingCompleted sees their state after the load.
    /// </summary>
    private void OnEventLoadingComplete()
    {
        takes.FinishFailedDeletion();
        faceMirror.Refresh();
        EventLoadingCompleted?.Invoke();
    }
}
