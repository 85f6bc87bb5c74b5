/*
 * Looks up the loading profile of a model type in a dictionary built once from the given profiles,
 * and reaches loaders and unloaders through it. Two profiles of one type make construction throw.
 */
using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.AssetsManaging.Unloaders;
using Ravura.Models.Common;

namespace Modules.AssetsManaging;

/// <summary>Finds the loading profile of a kind.</summary>
public sealed class AssetServicesProvider(IAssetLoadProfile[] profiles)
{
    private readonly Dictionary<DbModelType, IAssetLoadProfile> _assetServiceProviders = profiles.ToDictionary(
        profile => profile.ModelType);

    public IReadOnlyCollection<DbModelType> SupportedTypes { get; } = [.. profiles.Select(profile => profile.ModelType)];

    public IAssetLoadProfile GetProfile(DbModelType modelType) => _assetServiceProviders[modelType];

    /// <summary>
    /// The cast throws unless the profile found under TEntity's model type was declared with
    /// exactly these TArgs.
    /// </summary>
    public AssetLoadProfile<TEntity, TArgs> GetProfile<TEntity, TArgs>()
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new() =>
        (AssetLoadProfile<TEntity, TArgs>)GetProfile(DbModelExtensions.GetModelType<TEntity>());

    public AssetUnloader GeAssetUnloader(DbModelType modelType) => GetProfile(modelType).GetUnloader();
}
