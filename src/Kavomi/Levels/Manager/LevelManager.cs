using Common;
using Common.Exceptions;
using Common.Permissions;
using Configs;
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.AssetsManaging;
using Modules.CameraCapturing;
using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Facade;
using Modules.FaceAndVoice.Face.Recording;
using Modules.KavomiUMA;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.Players;
using Modules.LocalStorage;
using Modules.Sound;
using Modules.TempSaves.Manager;
using Modules.WatermarkManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>
/// Holds the current level, hands the work on to the event editor, the players, the camera and the asset manager, and reports
/// what they do as its own events.
/// </summary>
internal sealed partial class LevelManager(
    IRavura ravura, IAssetManager assetManager, ICameraSystem cameraSystem, IEventEditor eventEditor, IPreviewManager previewManager,
    IContextControl context, EventAssetsProvider eventAssetProvider, NotUsedAssetsUnloader notUsedAssetsUnloader,
    EventLoadTracker eventLoads, ITemplateProvider templateProvider, EventRecorder eventRecorder, ActivationCueManager activationCueManager,
    EventThumbnailsCreatorManager eventThumbnailsCreator, EventSaver eventSaver, EventDeleter eventDeleter, LevelSaver levelSaver,
    TempFileManager tempFileManager, CameraFocusManager cameraFocusManager, CameraSettingProvider cameraSettingProvider,
    ICameraTemplatesManager cameraTemplatesManager, CameraSpawnFormationControl cameraSpawnFormationControl,
    PreviousEventLastCameraFrameProvider previousEventLastCameraFrameProvider,
    ICameraFocusAnimationCurveProvider cameraFocusAnimationCurveProvider, CharacterSpawnFormationChanger characterSpawnFormationChanger,
    MusicApplier musicApplier, ILicensedMusicUsageManager licensedMusicManager, ILicensedMusicProvider licensedMusicProvider,
    ICharacterEditor characterEditor, CharacterViewContainer characterViewContainer, CharacterManagerConfig characterManagerConfig,
    AvatarHelper avatarHelper, ARFaceManager faceManager, IArSessionManager sessionManager, IFaceAnimRecorder faceAnimRecorder,
    IPermissionsHelper permissionsService, WatermarkControl watermarkControl, IWatermarkService watermarkService,
    LocalUserDataHolder dataHolder, AmplitudeManager amplitudeManager, IExceptionCatcher exceptionCatcher) : ILevelManager
{
    private const int GROUP_FOCUS = -1;

    private MetadataStartPack _metadataStartPack = null!;

    public event Action? EventLoadingStarted;
    public event Action? EventLoadingCompleted;
    public event Action<Event>? TargetEventChanged;
    public event Action<DbModelType, long>? StartUpdatingAsset;
    public event Action<DbModelType, long>? StopUpdatingAsset;
    public event Action<IEntity>? AssetLoaded;
    public event Action<DbModelType, long>? AssetUpdateStarted;
    public event Action<DbModelType>? AssetUpdateCompleted;
    public event Action<DbModelType>? AssetUpdateFailed;
    public event Action<DbModelType>? AssetUpdateCancelled;
    public event Action<long?>? SpawnFormationSetup;
    public event Action<long?>? SpawnFormationChanged;

    public Event TargetEvent => eventEditor.TargetEvent!;

    public bool IsChangingAsset => eventEditor.IsChangingAsset;

    private bool HasTargetEvent => eventEditor.TargetEvent is not null;

    public void Initialize(MetadataStartPack metadataStartPack)
    {
        _metadataStartPack = metadataStartPack;
        cameraSettingProvider.Initialize(metadataStartPack.SpawnPositionSpaceSizes);
    }

    public void CleanUp()
    {
        previewManager.CleanUp();
        cameraSystem.CleanUp();
        cameraSystem.Enable(false);
        eventEditor.Cleanup();
        previousEventLastCameraFrameProvider.ClearCache();

        // What these wait for has just been dropped.
        IsDeletingEvent = false;
        _runningShuffle = null;
        _undoReplacement = null;
    }

    public void CancelLoading()
    {
        _eventLoadingCancellationSource?.Cancel();
        _isEventStartAwaited = false;
        CleanUp();
    }

    public void ClearTempFiles()
    {
        LocalStorageManager.DeleteFiles();
        tempFileManager.RemoveTempFile(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
        _ = cameraSystem.ClearCachedFilesAsync();
        _ = ravura.ClearCacheAsync(deleteUserLoginData: false, cachesToClear: CacheType.TranscodingFiles);
    }

    [Inject]
    private void Construct()
    {
        ListenToEventEditor();
        ListenToAssetManager();
        ListenToPreviewManager();
        licensedMusicProvider.Initialize();
    }

    private void ListenToEventEditor()
    {
        eventEditor.Updated += type => AssetUpdateCompleted?.Invoke(type);
        eventEditor.AssetUpdatingFailed += OnAssetUpdatingFailed;
        eventEditor.AssetStartedUpdating += (type, id) => AssetUpdateStarted?.Invoke(type, id);
        eventEditor.TargetEventChanged += target => TargetEventChanged?.Invoke(target);
        eventEditor.EventLoadingStarted += () => EventLoadingStarted?.Invoke();
        eventEditor.EventLoadingComplete += OnEventLoadingComplete;
        eventEditor.UseSameFaceFxChanged += () => UseSameFaceFxChanged?.Invoke();
        eventEditor.CharactersOutfitsUpdatingBegan += () => CharactersOutfitsUpdatingBegan?.Invoke();
        eventEditor.SpawnFormationSetup += formationId => SpawnFormationSetup?.Invoke(formationId);
        eventEditor.SpawnFormationChanged += OnSpawnFormationChanged;
    }

    private void ListenToAssetManager()
    {
        assetManager.StartUpdatingAsset += (type, id) => StartUpdatingAsset?.Invoke(type, id);
        assetManager.StopUpdatingAsset += (type, id) => StopUpdatingAsset?.Invoke(type, id);
        assetManager.AssetLoaded += entity => AssetLoaded?.Invoke(entity);
        assetManager.AssetLoadingCancelled += entity => AssetUpdateCancelled?.Invoke(entity.GetModelType());
    }

    private void OnAssetUpdatingFailed(DbModelType type)
    {
        if (type == DbModelType.Character) UndoFailedReplacement();
        if (type is DbModelType.SetLocation or DbModelType.CharacterSpawnPosition or DbModelType.BodyAnimation) FailShuffle();
        AssetUpdateFailed?.Invoke(type);
    }

    private void OnEventLoadingComplete()
    {
        // The deleted event could not be shown once more; the next take must be possible all the same.
        if (IsDeletingEvent && TargetEvent.LevelSequence == 0) FinishDeletion(null);
        RefreshFaceTrackingTarget();
        EventLoadingCompleted?.Invoke();
    }

    private void OnSpawnFormationChanged(long? formationId)
    {
        SetupCameraOnDefaultPosition();
        SpawnFormationChanged?.Invoke(formationId);
    }
}
