using System.Collections;
using AssetBundleLoaders;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;

namespace Modules.AssetsManaging.Loaders;

/// <summary>For assets whose file is a bundle. The bundle stays open for the asset, or closes with a load that fails.</summary>
public abstract class BundleAssetLoader<TEntity, TArgs>(IStorageRavura ravura, IAssetBundleLoader assetBundleLoader)
    : FileAssetLoader<TEntity, TArgs, AssetBundle>(ravura) where TEntity : class, IFilesAttachedEntity where TArgs : LoadArgsBase
{
    protected IAssetBundleLoader AssetBundleLoader { get; } = assetBundleLoader;

    protected AssetBundle Bundle => Target;

    /// <summary>What the asset is made of: an object, a clip or a scene.</summary>
    protected object? UnpackedObject { get; private set; }

    protected override async Task OnFileLoaded()
    {
        await World.Current.Routines.Start(UnpackBundleCoroutine(unpacked => UnpackedObject = unpacked));
        if (IsCancellationRequested) OnCancelled();
        else if (UnpackedObject is null) await OnUnpackingFailed();
        else Complete();
    }

    protected virtual Task OnUnpackingFailed()
    {
        OnFailed(GetErrorResult("Unpacking bundle failed"));
        return Task.CompletedTask;
    }

    protected virtual IEnumerator UnpackBundleCoroutine(Action<object> onUnpacked) =>
        AssetBundleLoader.LoadSceneObjectFromBundle(Bundle, onUnpacked, onFail: null);

    protected override void ReleaseResources() => Target?.Unload(withObjects: true);
}

/// <summary>For assets that are a copy of their bundle's first object, parked in the main scene.</summary>
public abstract class InstantiatableBundleAssetLoader<TEntity, TArgs>(
    IStorageRavura ravura, IAssetBundleLoader assetBundleLoader, ISceneObjectHelper sceneObjectHelper)
    : BundleAssetLoader<TEntity, TArgs>(ravura, assetBundleLoader) where TEntity : class, IFilesAttachedEntity where TArgs : LoadArgsBase
{
    private SceneObject? _instantiatedObject;

    protected sealed override void InitAsset()
    {
        _instantiatedObject = ((SceneObject)UnpackedObject!).Copy();
        var asset = CreateAsset(_instantiatedObject);
        sceneObjectHelper.MoveAssetToPersistantScene(asset);
        Asset = asset;
    }

    protected abstract IAttachableAsset CreateAsset(SceneObject copy);

    protected override void ReleaseResources()
    {
        _instantiatedObject?.Destroy();
        base.ReleaseResources();
    }
}
