using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Finds what is loaded for the target event, and unloads what is not needed.
internal sealed partial class LevelManager
{
    public bool IsLoadingAssets() => assetManager.IsLoadingAssets();

    public bool IsLoadingAssetsOfType(DbModelType assetType) => assetManager.IsLoadingAssetsOfType(assetType);

    public bool IsAssetLoaded(IEntity entity) => assetManager.IsAssetLoaded(entity);

    public ISetLocationAsset? GetTargetEventSetLocationAsset() =>
        FindLoaded<ISetLocationAsset>(eventEditor.TargetEvent?.GetSetLocationId());

    public ICameraAnimationAsset? GetCurrentCameraAnimationAsset() =>
        FindLoaded<ICameraAnimationAsset>(eventEditor.TargetEvent?.GetCameraController()?.CameraAnimationId);

    public ISetLocationAsset? GetCurrentActiveSetLocationAsset() => assetManager.GetActiveAssets<ISetLocationAsset>().FirstOrDefault();

    public IVfxAsset? GetCurrentVfxAsset() => assetManager.GetActiveAssets<IVfxAsset>().FirstOrDefault();

    public IAudioAsset? GetCurrentAudioAsset() => assetManager.GetActiveAssets<IAudioAsset>().FirstOrDefault();

    public ICharacterAsset[] GetCurrentCharactersAssets() => GetTargetEventAssets<ICharacterAsset>(DbModelType.Character);

    public ICaptionAsset[] GetCurrentCaptionAssets() => GetTargetEventAssets<ICaptionAsset>(DbModelType.Caption);

    public void UnloadFaceAndVoice()
    {
        eventEditor.UnloadFaceAndVoice();
        RefreshAssetsOnScene(DbModelType.FaceAnimation, DbModelType.VoiceTrack);
    }

    public void UnloadNotUsedByLevelAssets(Level? level = null) => UnloadNotUsedByEventsAssets([.. (level ?? CurrentLevel).Event]);

    public void UnloadNotUsedByTargetEventAssets() => UnloadNotUsedByEventsAssets(TargetEvent);

    public void UnloadNotUsedByEventsAssets(params Event[] events) => notUsedAssetsUnloader.UnloadNotUsedAssets(events);

    public void UnloadAllAssets() => assetManager.UnloadAll();

    public void UnloadAllAssets(params IAsset[] except) => assetManager.UnloadAllExceptFor(except);

    public void UnloadAsset(IAsset asset) => assetManager.Unload(asset);

    public void DeactivateAllAssets() => assetManager.DeactivateAll();

    public void CancelLoadingCurrentAssets()
    {
        // One that still waits for clothes has no asset to lose yet, and would go on to build its scene behind the next page.
        eventLoads.Latest?.Stop();
        assetManager.CancelLoadingCurrentAssets();
    }

    private T? FindLoaded<T>(long? id) where T : class, IAsset => Array.Find(assetManager.GetAllLoadedAssets<T>(), asset => asset.Id == id);

    private T[] GetTargetEventAssets<T>(DbModelType type) =>
        HasTargetEvent ? [.. eventAssetProvider.GetLoadedAssets(TargetEvent, [type]).OfType<T>()] : [];
}
