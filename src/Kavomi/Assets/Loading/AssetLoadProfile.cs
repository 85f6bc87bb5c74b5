/*
 * Gathers what is needed to load and unload one kind of asset: loader, unloader, default arguments
 * and dependency loader. A concrete profile must name its loader and may replace the other
 * defaults. The untyped interface lets callers who hold a mere IEntity reach the typed load.
 */
using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.Loaders.DependencyLoading;
using Modules.AssetsManaging.Unloaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.AssetsManaging.LoadingProfiles;

/// <summary>Knows who loads and unloads assets of one kind. Bound in the container, it makes the kind known.</summary>
public interface IAssetLoadProfile
{
    DbModelType ModelType { get; }

    AssetUnloader GetUnloader();

    /// <summary>Loads with the kind's default arguments.</summary>
    void Load(IAssetManager assetManager, IEntity model, Action<IAsset>? onCompleted, Action<string>? onFailed, Action? onCancelled);
}

public abstract class AssetLoadProfile<TEntity, TArgs> : IAssetLoadProfile
    where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
{
    public DbModelType ModelType => DbModelExtensions.GetModelType<TEntity>();

    public abstract AssetLoader<TEntity, TArgs> GetAssetLoader();

    public virtual AssetUnloader GetUnloader() => new CleanUpUnloader();

    public virtual TArgs GetDefaultLoadArgs() => new();

    public virtual DependencyLoader<TEntity, TArgs> GetDependencyLoader() => new NoDependencyLoader<TEntity, TArgs>();

    /// <summary>
    /// Restores the type that the caller did not know and goes back to the manager's generic Load.
    /// The cast throws if the record is not of this profile's kind.
    /// </summary>
    public void Load(
        IAssetManager assetManager, IEntity model, Action<IAsset>? onCompleted, Action<string>? onFailed, Action? onCancelled) =>
        assetManager.Load((TEntity)model, GetDefaultLoadArgs(), onCompleted, onFailed, onCancelled);
}
