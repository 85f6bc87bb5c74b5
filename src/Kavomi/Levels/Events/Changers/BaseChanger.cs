using Extensions;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>Swaps one kind of asset in the event being edited, and tells when that starts and how it ends.</summary>
internal abstract class BaseChanger
{
    public event Action<DbModelType, long>? AssetStartedUpdating;

    public event Action<DbModelType>? AssetUpdated;

    public event Action<DbModelType>? AssetUpdatingFailed;

    public bool IsLoading => CancellationSources.Count > 0;

    /// <summary>The changes under way that can be cancelled, by the id of their record.</summary>
    protected Dictionary<long, CancellationTokenSource> CancellationSources { get; } = [];

    public void CancelAll()
    {
        var sources = CancellationSources.Values.ToArray();
        CancellationSources.Clear();
        foreach (var source in sources) source.Cancel();
    }

    protected CancellationToken MakeCancellable(long targetId) => (CancellationSources[targetId] = new CancellationTokenSource()).Token;

    protected void InvokeAssetStartedUpdating(DbModelType type, long id) => AssetStartedUpdating?.Invoke(type, id);

    protected void InvokeAssetUpdated(DbModelType type) => AssetUpdated?.Invoke(type);

    /// <param name="message">Null when the asset manager has cancelled the load.</param>
    protected void OnFail(string? message, long targetId, DbModelType type)
    {
        CancellationSources.Remove(targetId);
        Log.Warning(message ?? "Operation canceled");
        AssetUpdatingFailed?.Invoke(type);
    }

    /// <summary>Loads a record as a change of its kind; null when that has failed and was reported.</summary>
    protected async Task<IAsset?> StartAndLoad(IAssetManager assetManager, IEntity model)
    {
        InvokeAssetStartedUpdating(model.GetModelType(), model.Id);
        var (asset, error) = await assetManager.LoadAsync(model);
        if (asset is null) OnFail(error, model.Id, model.GetModelType());
        return asset;
    }
}
