using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

internal interface ILevelEditorEventAssetsLoader
{
    /// <summary>Afterwards exactly the event's assets are active. A load that is overtaken calls nobody.</summary>
    void LoadAssets(Event ev, bool unloadAllNotUsedAssets, Action<List<IAsset>> onComplete);
}

internal sealed class LevelEditorEventAssetsLoader(
    IAssetManager assetManager, ReusedAssetsAlgorithm reusedAssets, EventLoadTracker tracker, IConcreteAssetTypeLoader[] loaders)
    : EventAssetsLoaderBase(assetManager, reusedAssets, tracker, loaders), ILevelEditorEventAssetsLoader
{
    public async void LoadAssets(Event ev, bool unloadAllNotUsedAssets, Action<List<IAsset>> onComplete)
    {
        var load = Tracker.Begin([ev]);
        await RunLoaders(load, unloadAllNotUsedAssets);
        if (load.IsAbandoned) return;

        // Something may have been unloaded while the rest was on its way.
        var loaded = AssetManager.GetAllLoadedAssets();
        load.Assets.RemoveAll(asset => !loaded.Contains(asset, ReferenceEqualityComparer.Instance));

        AssetManager.DeactivateAllExceptFor([.. load.Assets]);
        foreach (var asset in load.Assets) asset.SetActive(true);
        onComplete(load.Assets);
    }
}
