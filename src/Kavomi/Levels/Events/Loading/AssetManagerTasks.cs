using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>How a load has ended: with an asset, with an error, or, without either, cancelled.</summary>
internal readonly record struct AssetLoadOutcome(IAsset? Asset, string? Error);

internal static class AssetManagerTasks
{
    /// <summary>Ends inside the call when the asset is loaded already, and as soon as the token of the arguments is cancelled.</summary>
    public static async Task<AssetLoadOutcome> LoadAsync<TEntity, TArgs>(this IAssetManager assetManager, TEntity model, TArgs args)
        where TEntity : class, IEntity where TArgs : LoadAssetArgs<TEntity>, new()
    {
        var ended = new TaskCompletionSource<AssetLoadOutcome>();
        using var cancellation = args.CancellationToken.Register(() => ended.TrySetResult(default));
        if (!ended.Task.IsCompleted) assetManager.Load(model, args, OnLoaded, OnFailed, () => ended.TrySetResult(default));
        return await ended.Task;

        void OnLoaded(IAsset asset) => ended.TrySetResult(new AssetLoadOutcome(asset, null));

        void OnFailed(string message) => ended.TrySetResult(new AssetLoadOutcome(null, message));
    }

    public static Task<AssetLoadOutcome> LoadAsync(this IAssetManager assetManager, IEntity model)
    {
        var ended = new TaskCompletionSource<AssetLoadOutcome>();
        assetManager.Load(
            model,
            asset => ended.TrySetResult(new AssetLoadOutcome(asset, null)),
            message => ended.TrySetResult(new AssetLoadOutcome(null, message)),
            () => ended.TrySetResult(default));
        return ended.Task;
    }

    /// <summary>For kinds of which an event shows one at a time.</summary>
    public static void UnloadActiveExcept<T>(this IAssetManager assetManager, IAsset? kept) where T : IAsset
    {
        foreach (var asset in assetManager.GetActiveAssets<T>().Where(asset => !ReferenceEquals(asset, kept))) assetManager.Unload(asset);
    }
}
