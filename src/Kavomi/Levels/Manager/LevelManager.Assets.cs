using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Finds what is loaded for the target event, and unloads what is not needed.
internal sealed partial class LevelManager
{
    /// <summary>Also while a change waits for another one to end.</summary>
    public bool IsLoadingAssets() => assetManager.IsLoadingAssets() || eventEditor.IsChangingAsset;

    public bool IsLoadingAssetsOfType(DbModelType assetType) => assetManager.IsLoadingAssetsOfType(assetType);

    public bool IsAssetLoaded(IEntity entity) => assetManager.IsAssetLoaded(entity);

    public ISetLocationAsset? GetTargetEventSetLocationAsset() => scene.SetLocation;

    public ICameraAnimationAsset? GetCurrentCameraAnimationAsset() => camera.Animation;

    public ISetLocationAsset? GetCurrentActiveSetLocationAsset() => assetManager.GetActiveAssets<ISetLocationAsset>().FirstOrDefault();

    public IVfxAsset? GetCurrentVfxAsset() => assetManager.GetActiveAssets<IVfxAsset>().FirstOrDefault();

    public IAudioAsset? GetCurrentAudioAsset() => assetManager.GetActiveAssets<IAudioAsset>().FirstOrDefault();

    public ICharacterAsset[] GetCurrentCharactersAssets() => scene.Characters;

    public ICaptionAsset[] GetCurrentCaptionAssets() => scene.Captions;

    public void UnloadFaceAndVoice() => scene.UnloadFaceAndVoice();

    public void UnloadNotUsedByLevelAssets(Level? level = null) =>
        UnloadNotUsedByEventsAssets([.. (level ?? this.GetRequiredLevel()).Event]);

    public void UnloadNotUsedByTargetEventAssets() => UnloadNotUsedByEventsAssets(scene.Event);

    public void UnloadNotUsedByEventsAssets(params Event[] events) => notUsedAssetsUnloader.UnloadNotUsedAssets(events);

    public void UnloadAllAssets() => assetManager.UnloadAll();

    public void UnloadAllAssets(params IAsset[] except) => assetManager.UnloadAllExceptFor(except);

    public void UnloadAsset(IAsset asset) => assetManager.Unload(asset);

    public void DeactivateAllAssets() => assetManager.DeactivateAll();

    public void CancelLoadingCurrentAssets()
    {
        // A load ends with what has arrived, and whoever heard of it would go on in an editor that is being left.
        eventEditor.ResetEventLoadingCallback();

        // One that still waits for clothes has no asset to lose yet, and would go on to build its scene behind the next page.
        eventLoads.Latest?.Stop();
        assetManager.CancelLoadingCurrentAssets();
    }
}
