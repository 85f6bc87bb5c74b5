using System.Collections;
using AssetBundleLoaders;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.Common;

namespace Modules.AssetsManaging.Loaders;

/// <summary>For assets whose file is a bundle. The bundle stays open for the asset, or closes with a load that fails.</summary>
public abstract class BundleAssetLoader<TEntity, TArgs>(IStorageRavura ravura, IAssetBundleLoader assetBundleLoader) : AssetLoader<TEntity, TArgs>
    where TEntity : class, IFilesAttachedEntity where TArgs : LoadArgsBase
{
    private bool _isUnpacked;

    protected IAssetBundleLoader AssetBundleLoader { get; } = assetBundleLoader;

    protected AssetBundle? Bundle { get; private set; }

    protected EngineObject? UnpackedObject { get; private set; }

    protected override async Task LoadAsset(TArgs args)
    {
        var result = await ravura.GetAssetAsync(Model, cacheFile: true, args.CancellationToken);
        Bundle = result.Object as AssetBundle;
        if (IsCancellationRequested)
        {
            OnCancelled();
            return;
        }

        if (Bundle is null)
        {
            OnFailed(GetErrorResult(result.ErrorMessage ?? "The file is no bundle"));
            return;
        }

        await World.Current.Routines.Start(UnpackBundleCoroutine(unpacked => (UnpackedObject, _isUnpacked) = (unpacked, true)));
        if (IsCancellationRequested) OnCancelled();
        else if (!_isUnpacked) OnFailed(GetErrorResult("Unpacking bundle failed"));
        else
        {
            InitAsset();
            OnCompleted(GetSuccessResult());
        }
    }

    /// <summary>Takes out of the bundle what the asset is made of.</summary>
    protected virtual IEnumerator UnpackBundleCoroutine(Action<EngineObject> onUnpacked) => AssetBundleLoader.LoadSceneObjectFromBundle(Bundle!, onUnpacked, onFail: null);

    protected override void ReleaseResources()
    {
        Bundle?.Unload(withObjects: true);
        Bundle = null;
    }
}
