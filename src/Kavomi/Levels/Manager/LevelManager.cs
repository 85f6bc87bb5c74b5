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
    public event Action<DbModelType, long>? StartUpdatingAsset;
    public event Action<DbModelType, long>? StopUpdatingAsset;
    public event Action<IEntity>? AssetLoaded;
    public event Action<DbModelType, long>? AssetUpdateStarted;
    public event Action<DbModelType>? AssetUpdateCompleted;
    public event Action<DbModelType>? AssetUpdateFailed;
    public event Action<DbModelType>? AssetUpdateCancelled;
    public event Action<long?>? SpawnFormationSetup;
    public event Action<long?>? SpawnFormationChanged;

    public Event? TargetEvent => eventEditor.TargetEvent;

    public bool IsChangingAsset => eventEditor.IsChangingAsset;

    public void Initialize(MetadataStartPack metadataStartPack) =>
        cameraSettingProvider.Initialize(metadataStartPack.SpawnPositionSpaceSizes);

    public void CleanUp()
    {
        previewManager.CleanUp();
        camera.CleanUp();
        eventEditor.Cleanup();

        // What these wait for has just been dropped.
        takes.DropDeletion();
        shuffler.Drop();
    }

    public void CancelLoading()
    {
        CancelLoadingCurrentAssets();
        CleanUp();
    }

    public void ClearTempFiles()
    {
        if (!level.TryDeleteFiles()) return;

        camera.DeleteFiles();
        levelSaver.ForgetOutfits();
    }

    [Inject]
    private void Construct()
    {
        ListenToEventEditor();
        ListenToAssetManager();
    }

    private void ListenToEventEditor()
    {
        eventEditor.Updated += type => AssetUpdateCompleted?.Invoke(type);
        eventEditor.AssetUpdatingFailed += OnAssetUpdatingFailed;
        eventEditor.AssetUpdatingCancelled += type => AssetUpdateCancelled?.Invoke(type);
        eventEditor.AssetStartedUpdating += (type, id) => AssetUpdateStarted?.Invoke(type, id);
        eventEditor.TargetEventChanged += target => TargetEventChanged?.Invoke(target);
        eventEditor.EventLoadingStarted += () => EventLoadingStarted?.Invoke();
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
        assetManager.AssetLoadingCancelled += entity => AssetUpdateCancelled?.Invoke(entity.GetModelType());
    }

    private void OnAssetUpdatingFailed(DbModelType type)
    {
        if (type is DbModelType.SetLocation or DbModelType.CharacterSpawnPosition or DbModelType.BodyAnimation) shuffler.Fail();
        AssetUpdateFailed?.Invoke(type);
    }

    private void OnEventLoadingComplete()
    {
        takes.FinishFailedDeletion();
        faceMirror.Refresh();
        EventLoadingCompleted?.Invoke();
    }
}
