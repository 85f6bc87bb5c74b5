/*
 * Loads a movement from an asset bundle. The profile makes a new loader at each request and passes
 * on its two services; the loader unpacks the clip from the bundle and wraps both in a
 * BodyAnimationAsset.
 */
using System.Collections;
using AssetBundleLoaders;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class BodyAnimationLoadProfile(IStorageRavura ravura, IAssetBundleLoader assetBundleLoader)
    : AssetLoadProfile<BodyAnimationInfo, BodyAnimationLoadArgs>
{
    public override AssetLoader<BodyAnimationInfo, BodyAnimationLoadArgs> GetAssetLoader() =>
        new BodyAnimationLoader(ravura, assetBundleLoader);
}

public sealed class BodyAnimationLoader(IStorageRavura ravura, IAssetBundleLoader assetBundleLoader)
    : BundleAssetLoader<BodyAnimationInfo, BodyAnimationLoadArgs>(ravura, assetBundleLoader)
{
    /// <summary>
    /// Errors are only logged through the callback given here.
    /// </summary>
    protected override IEnumerator UnpackBundleCoroutine(Action<object> onUnpacked) =>
        AssetBundleLoader.LoadAnimationFromBundle(Bundle, onUnpacked, Log.Error);

    protected override void InitAsset()
    {
        var asset = new BodyAnimationAsset();
        // Relies on the unpacking having finished: the cast needs the clip, and the asset takes
        // the bundle along to unload it later.
        asset.Init(Model, (AnimationClip)UnpackedObject!, Bundle);
        Asset = asset;
    }
}
