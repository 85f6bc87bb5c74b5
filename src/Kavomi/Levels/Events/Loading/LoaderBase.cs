using Common;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>Loads the assets of one kind that some events use.</summary>
internal interface IConcreteAssetTypeLoader
{
    DbModelType Type { get; }

    /// <summary>Ends when each missing asset has arrived or failed; inside the call when there is nothing to wait for.</summary>
    Task RunAsync(EventLoad load);
}

internal abstract class LoaderBase<T, TArgs>(IAssetManager assetManager) : IConcreteAssetTypeLoader
    where T : class, IEntity where TArgs : LoadAssetArgs<T>, new()
{
    public DbModelType Type { get; } = DbModelExtensions.GetModelType<T>();

    protected static bool OptimizeMemory => AppSettings.UseOptimizedMemory;

    protected IAssetManager AssetManager => assetManager;

    public abstract Task RunAsync(EventLoad load);

    protected async Task<IAsset?> LoadAssetAsync(EventLoad load, T entity, TArgs args)
    {
        var (asset, error) = await assetManager.LoadAsync(entity, args);
        if (asset is not null)
        {
            load.Add(asset);
            return asset;
        }

        load.Failed.Add(entity);
        if (error is not null) Log.Error(error);
        else load.Stop();
        return null;
    }
}

/// <summary>Starts all loads of its kind at once. The assets arrive inactive.</summary>
internal abstract class DefaultLoader<T, TArgs>(IAssetManager assetManager) : LoaderBase<T, TArgs>(assetManager)
    where T : class, IEntity where TArgs : LoadAssetArgs<T>, new()
{
    public override Task RunAsync(EventLoad load) => Task.WhenAll(CollectAssetsToLoad(load).Select(model =>
        LoadAssetAsync(load, model, new TArgs { DeactivateOnLoad = true, CancellationToken = load.Cancellation })));

    protected abstract IEnumerable<T?> ExtractAssetModels(Event ev);

    protected List<T> CollectAssetsToLoad(EventLoad load) => load.Events
        .SelectMany(ExtractAssetModels)
        .OfType<T>()
        .Where(model => !AssetManager.IsAssetLoaded(model) && !load.IsGivenUp(model))
        .ToList()
        .Unique();
}
