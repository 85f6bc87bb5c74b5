/*
 * Applies new arguments to an asset that is already loaded and reports the outcome through
 * callbacks. Load awaits the subclass's LoadDependencies, turns an exception into a LoadResult,
 * and then picks one of the three callbacks. HasDependenciesToLoad is a separate question for the
 * caller, as Load does not ask it.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.AssetsManaging.Loaders.DependencyLoading;

public readonly record struct LoadResult(bool IsSuccess, bool IsCancelled = false, string? ErrorMessage = null);

/// <summary>Brings an asset that is loaded already up to date with new arguments.</summary>
public abstract class DependencyLoader<TEntity, TArgs> where TEntity : class, IEntity where TArgs : LoadArgsBase
{
    public abstract bool HasDependenciesToLoad(IAsset asset, TArgs args);

    /// <summary>
    /// Returns at the first unfinished await, so only the callbacks tell when the work is over.
    /// </summary>
    public async void Load(TEntity entity, TArgs args, IAsset asset, Action? onComplete, Action<string>? onFailed, Action? onCancelled)
    {
        LoadResult result;
        try
        {
            result = await LoadDependencies(entity, args, asset);
        }
        catch (OperationCanceledException)
        {
            result = new LoadResult(IsSuccess: false, IsCancelled: true);
        }
        catch (Exception exception)
        {
            result = new LoadResult(IsSuccess: false, ErrorMessage: exception.Message);
        }

        // The callbacks run outside the try, so an exception from onComplete does not lead to
        // onFailed as well. Cancellation is tested first and wins even over IsSuccess.
        if (result.IsCancelled) onCancelled?.Invoke();
        else if (result.IsSuccess) onComplete?.Invoke();
        else onFailed?.Invoke(result.ErrorMessage ?? "");
    }

    protected abstract Task<LoadResult> LoadDependencies(TEntity entity, TArgs args, IAsset asset);
}

/// <summary>For the kinds whose arguments change nothing later.</summary>
public sealed class NoDependencyLoader<TEntity, TArgs> : DependencyLoader<TEntity, TArgs>
    where TEntity : class, IEntity where TArgs : LoadArgsBase
{
    public override bool HasDependenciesToLoad(IAsset asset, TArgs args) => false;

    protected override Task<LoadResult> LoadDependencies(TEntity entity, TArgs args, IAsset asset) =>
        Task.FromResult(new LoadResult(IsSuccess: true));
}
