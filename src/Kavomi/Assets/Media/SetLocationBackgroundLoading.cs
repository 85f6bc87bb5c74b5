/*
 * Loads set location backgrounds through an in-memory texture cache. The loader tries the cache
 * before downloading, then marks the texture as shown; the unloader clears that mark. Eviction
 * destroys only unmarked textures.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.Unloaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class SetLocationBackgroundLoadProfile(IStorageRavura ravura, ISetLocationBackgroundInMemoryCache inMemoryCache)
    : AssetLoadProfile<SetLocationBackground, SetLocationBackgroundLoadArgs>
{
    public override AssetLoader<SetLocationBackground, SetLocationBackgroundLoadArgs> GetAssetLoader() =>
        new SetLocationBackgroundLoader(ravura, inMemoryCache);

    public override AssetUnloader GetUnloader() => new SetLocationBackgroundUnloader(inMemoryCache);
}

public sealed class SetLocationBackgroundLoader(IStorageRavura ravura, ISetLocationBackgroundInMemoryCache inMemoryCache)
    : FileAssetLoader<SetLocationBackground, SetLocationBackgroundLoadArgs, Texture>(ravura)
{
    private Texture? _cached;

    /// <summary>
    /// A load that fails must not destroy a texture taken from the cache, which still holds it.
    /// </summary>
    protected override bool OwnsTarget => _cached is null;

    protected override async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken) =>
        inMemoryCache.TryGetBackgroundTexture(Model.Id, out _cached) ? (_cached, null) : await base.Download(cancellationToken);

    protected override void InitAsset()
    {
        var asset = new SetLocationBackgroundAsset();
        asset.Init(Model, Target);
        // Marked before Add, because Add may evict at once: with capacity 0 it would destroy the
        // texture this asset is about to show.
        inMemoryCache.SetShown(Target, isShown: true);
        inMemoryCache.Add(Model.Id, Target);
        Asset = asset;
    }
}

/// <summary>Hands the texture back to the cache instead of destroying it.</summary>
public sealed class SetLocationBackgroundUnloader(ISetLocationBackgroundInMemoryCache inMemoryCache) : AssetUnloader
{
    public override void Unload(IAsset asset, Action? onSuccess)
    {
        var texture = ((ISetLocationBackgroundAsset)asset).Texture!;
        // Unmarked before Add, so that with capacity 0 the eviction destroys the texture instead
        // of just dropping it.
        inMemoryCache.SetShown(texture, isShown: false);
        // Changes nothing unless the entry was evicted while shown.
        inMemoryCache.Add(asset.Id, texture);
        onSuccess?.Invoke();
    }
}
