/*
 * Runs a single load from record to asset and turns its end into one of three callbacks. Load
 * stores the request and awaits the subclass's LoadAsset, which calls Complete when it has what it
 * needs; exceptions become a failure or a cancellation. The flag _isReported is never reset, so a
 * loader serves one load.
 */
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.AssetsManaging.Loaders;

/// <summary>
/// Holds either an asset or an error message, depending on the constructor; the other one stays
/// null.
/// </summary>
public sealed class AssetResult
{
    public AssetResult(IAsset asset) => (Asset, IsSuccess) = (asset, true);

    public AssetResult(string errorMessage) => (ErrorMessage, IsError) = (errorMessage, true);

    public bool IsSuccess { get; }

    public bool IsError { get; }

    public string? ErrorMessage { get; }

    public IAsset? Asset { get; }
}

/// <summary>Turns one record into one asset, and tells once how that ended.</summary>
public abstract class AssetLoader<TEntity, TArgs> where TEntity : class, IEntity where TArgs : LoadArgsBase
{
    private Action<AssetResult>? _onCompleteCallback;
    private Action<AssetResult>? _onFailCallback;
    private Action? _onCancelledCallback;
    private bool _isReported;

    protected TEntity Model { get; private set; } = null!;

    protected TArgs LoadArgs { get; private set; } = null!;

    protected IAsset? Asset { get; set; }

    protected bool IsCancellationRequested => LoadArgs.CancellationToken.IsCancellationRequested;

    public async Task Load(TEntity data, TArgs args, Action<AssetResult>? onComplete, Action<AssetResult>? onFail, Action? onCancelled)
    {
        (Model, LoadArgs, _onCompleteCallback, _onFailCallback, _onCancelledCallback) = (data, args, onComplete, onFail, onCancelled);
        try
        {
            await LoadAsset(args);
        }
        catch (OperationCanceledException) when (!_isReported)
        {
            // Reached when the load was given up before its end was reported, so a cancellation
            // does not appear as an error.
            OnCancelled();
        }
        catch (Exception exception) when (!_isReported)
        {
            OnFailed(GetErrorResult(exception.Message));
        }
        catch (Exception exception)
        {
            // A caller's own, raised after it has heard how the load ended.
            Log.Exception(exception);
        }
    }

    protected abstract Task LoadAsset(TArgs args);

    protected abstract void InitAsset();

    protected virtual void ReleaseResources() { }

    protected AssetResult GetErrorResult(string message) => new($"Failed to load asset: {Model}. Reason: {message}");

    /// <summary>Builds the asset and hands it over.</summary>
    protected void Complete()
    {
        // Runs before the flag is set, so that an exception while building the asset is still
        // reported as a failure. One thrown by the callback below comes after it and is logged
        // instead.
        InitAsset();
        _isReported = true;
        _onCompleteCallback?.Invoke(new AssetResult(Asset!));
    }

    protected void OnFailed(AssetResult result)
    {
        _isReported = true;
        // What was acquired is released before the caller hears of the failure, who may start
        // another load from the callback.
        ReleaseResources();
        _onFailCallback?.Invoke(result);
    }

    protected void OnCancelled()
    {
        _isReported = true;
        ReleaseResources();
        _onCancelledCallback?.Invoke();
    }
}
