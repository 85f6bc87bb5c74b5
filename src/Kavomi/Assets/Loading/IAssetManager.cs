using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.AssetsManaging;

public interface IAssetTypesProvider
{
    /// <summary>The kinds that can be loaded.</summary>
    IReadOnlyCollection<DbModelType> AssetTypes { get; }
}

/// <summary>Turns records into what is seen and heard in a scene, each only once, and keeps them until they are unloaded.</summary>
public interface IAssetManager : IAssetTypesProvider
{
    event Action<DbModelType, long>? StartUpdatingAsset;

    event Action<DbModelType, long>? StopUpdatingAsset;

    event Action<IEntity>? AssetLoaded;

    event Action<IEntity>? AssetLoadingCancelled;

    event Action<IEntity>? AssetUnloaded;

    /// <summary>Set while a film is made, which must not lack its song because the line was down for a moment.</summary>
    bool WaitsForLine { get; set; }

    bool IsAssetLoaded(IEntity entity);

    bool IsLoadingAssets();

    bool IsLoadingAssetsOfType(DbModelType assetType);

    bool IsCharacterLoaded(long characterId, long? outfitId);

    /// <summary>Whether its body stands ready, shown or not.</summary>
    bool IsCharacterMeshReady(long characterId, long? outfitId);

    T[] GetActiveAssets<T>();

    T? GetActiveAssetOfType<T>(long id) where T : class, IAsset;

    IAsset[] GetAllActiveAssets();

    IAsset[] GetAllLoadedAssets();

    IAsset[] GetAllLoadedAssets(DbModelType assetType);

    T[] GetAllLoadedAssets<T>();

    /// <summary>Ends with one of the callbacks.</summary>
    void Load<TEntity, TArgs>(
        TEntity modelData, TArgs? args, Action<IAsset>? onCompleted = null, Action<string>? onFailed = null, Action? onCancelled = null)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new();

    void Load(IEntity modelData, Action<IAsset>? onCompleted = null, Action<string>? onFailed = null, Action? onCancelled = null);

    void Unload(IAsset target, Action? onCompleted = null);

    void Unload(IEntity entity, Action? onCompleted = null);

    void UnloadAll(DbModelType target, IAsset[]? targetExceptions = null);

    void UnloadAllExceptFor(ICollection<IAsset> targetExceptions);

    void UnloadAll();

    void CancelLoadingCurrentAssets();

    void DeactivateAllExceptFor(IAsset[]? targetExceptions);

    void DeactivateAll();
}
