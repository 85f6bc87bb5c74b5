using Engine.Files;
using Extensions;
using Modules.AssetsManaging;

namespace Modules.LevelManaging.Editing;

/// <summary>Brings all assets of some events into memory: first the characters, then the set locations, then the rest at once.</summary>
internal abstract class EventAssetsLoaderBase(
    IAssetManager assetManager, ReusedAssetsAlgorithm reusedAssets, EventLoadTracker tracker, IConcreteAssetTypeLoader[] loaders)
{
    private static readonly DbModelType[] HEAVY_TYPES = [DbModelType.Character, DbModelType.SetLocation];

    protected IAssetManager AssetManager => assetManager;

    protected ReusedAssetsAlgorithm ReusedAssets => reusedAssets;

    protected EventLoadTracker Tracker => tracker;

    /// <summary>Ends with what has arrived, whatever failed; inside the call when there is nothing to wait for.</summary>
    protected async Task RunLoaders(EventLoad load, bool unloadAllNotUsedAssets)
    {
        try
        {
            load.Assets.AddRange(reusedAssets.GetAlreadyLoadedAssetsUsedBy(load.Events));
            if (unloadAllNotUsedAssets) assetManager.UnloadAllExceptFor(load.Assets);

            foreach (var type in HEAVY_TYPES)
            {
                await RunAlone(loaders.First(loader => loader.Type == type), load);
                if (load.IsStopped) return;
            }

            await Task.WhenAll(loaders.Where(loader => !HEAVY_TYPES.Contains(loader.Type)).Select(loader => loader.RunAsync(load)));
        }
        catch (Exception exception)
        {
            if (!load.IsAbandoned) Log.Exception(exception);
        }
    }

    private static async Task RunAlone(IConcreteAssetTypeLoader loader, EventLoad load)
    {
        var run = loader.RunAsync(load);
        var isLoadingFiles = !run.IsCompleted;
        await run;
        if (isLoadingFiles && !load.IsAbandoned) Resources.UnloadUnused();
    }
}
