/*
 * Makes camera filter assets from instantiated bundle objects. The profile supplies the loader,
 * and the loader's CreateAsset is given the copy and ties it to its record and bundle.
 */
using AssetBundleLoaders;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class CameraFilterVariantLoadProfile(IStorageRavura ravura, IAssetBundleLoader bundleLoader, ISceneObjectHelper sceneObjects)
    : AssetLoadProfile<CameraFilterVariantInfo, CameraFilterVariantLoadArgs>
{
    /// <summary>
    /// A loader remembers its record, callbacks and whether it has reported, so each call has to
    /// give a new one.
    /// </summary>
    public override AssetLoader<CameraFilterVariantInfo, CameraFilterVariantLoadArgs> GetAssetLoader() =>
        new CameraFilterVariantLoader(ravura, bundleLoader, sceneObjects);
}

public sealed class CameraFilterVariantLoader(IStorageRavura ravura, IAssetBundleLoader bundleLoader, ISceneObjectHelper sceneObjects)
    : InstantiatableBundleAssetLoader<CameraFilterVariantInfo, CameraFilterVariantLoadArgs>(ravura, bundleLoader, sceneObjects)
{
    protected override IAttachableAsset CreateAsset(SceneObject copy)
    {
        var asset = new CameraFilterVariantAsset();
        asset.Init(Model, copy, Bundle);
        return asset;
    }
}
