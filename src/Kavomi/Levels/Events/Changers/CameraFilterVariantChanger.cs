using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal sealed class CameraFilterVariantChanger(IAssetManager assetManager) : BaseChanger
{
    /// <param name="cameraFilter">Null takes the filter off.</param>
    public void Run(CameraFilterInfo? cameraFilter, long variantId, Action<IAsset?>? onCompleted, Action onFailed)
    {
        CancelAll();
        if (cameraFilter is null) Remove(onCompleted);
        else Load(cameraFilter, cameraFilter.CameraFilterVariants.First(variant => variant.Id == variantId), onCompleted, onFailed);
    }

    private void Remove(Action<IAsset?>? onCompleted)
    {
        UnloadActiveExcept(null);
        onCompleted?.Invoke(null);
        InvokeAssetUpdated(DbModelType.CameraFilterVariant);
    }

    private async void Load(CameraFilterInfo filter, CameraFilterVariantInfo variant, Action<IAsset?>? onCompleted, Action onFailed)
    {
        var token = MakeCancellable(variant.Id);
        InvokeAssetStartedUpdating(DbModelType.CameraFilterVariant, filter.Id);
        var (asset, error) = await assetManager.LoadAsync(variant, new CameraFilterVariantLoadArgs { CancellationToken = token });
        if (token.IsCancellationRequested) return;

        if (asset is null)
        {
            onFailed();
            InvokeAssetUpdated(DbModelType.CameraFilterVariant);
            OnFail(error, variant.Id, DbModelType.CameraFilterVariant);
            return;
        }

        CancellationSources.Remove(variant.Id);
        onCompleted?.Invoke(asset);
        asset.SetActive(true);
        UnloadActiveExcept(asset);
        InvokeAssetUpdated(DbModelType.CameraFilterVariant);
    }

    private void UnloadActiveExcept(IAsset? kept)
    {
        foreach (var filter in assetManager.GetActiveAssets<ICameraFilterVariantAsset>())
        {
            if (!ReferenceEquals(filter, kept)) assetManager.Unload(filter);
        }
    }
}
