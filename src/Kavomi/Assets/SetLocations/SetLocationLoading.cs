/*
 * Gets the bundle of a set location and turns the scene in it into a SetLocationAsset. Download
 * prefers the decompressed copy and otherwise asks the storage for the file that suits the
 * platform. UnpackBundleCoroutine then brings in the scene with its roots switched off, and
 * InitAsset builds the asset and lets go of the bundle. When unpacking fails and a decompressed
 * copy could be dropped, the whole load runs once more.
 */
using System.Collections;
using AssetBundleLoaders;
using Extensions;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Assets.AssetDependencies.AssetSceneMovers;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class SetLocationLoadProfile(
    IStorageRavura ravura, IAssetBundleLoader bundleLoader, UncompressedBundlesManager uncompressedBundles, ISceneObjectHelper sceneObjects)
    : AssetLoadProfile<SetLocationFullInfo, SetLocationLoadArgs>
{
    public override AssetLoader<SetLocationFullInfo, SetLocationLoadArgs> GetAssetLoader() =>
        new SetLocationLoader(ravura, bundleLoader, uncompressedBundles, sceneObjects);
}

/// <summary>Brings in the scene of a set location's bundle, from the decompressed copy where there is one.</summary>
public sealed class SetLocationLoader(
    IStorageRavura ravura, IAssetBundleLoader bundleLoader, UncompressedBundlesManager uncompressedBundles, ISceneObjectHelper sceneObjects)
    : BundleAssetLoader<SetLocationFullInfo, SetLocationLoadArgs>(ravura, bundleLoader)
{
    private static readonly TimeSpan POLL = TimeSpan.FromMilliseconds(50);

    protected override async Task<(object? Content, string? Error)> Download(CancellationToken cancellationToken)
    {
        // Waits until a running decompression is over, so that its result can be used by the
        // lookup that follows.
        var bundle = Model.SetLocationBundle;
        while (uncompressedBundles.IsDecompressingNow(bundle)) await Task.Delay(POLL, cancellationToken);
        if (await uncompressedBundles.GetUncompressedBundleIfExists(bundle, cancellationToken) is { } stored) return (stored, null);
        if (bundle.GetCompatibleBundle() is not { } file) return (null, "There is no bundle for this platform");

        var result = await AskForFile(
            () => Ravura.GetAssetAsync(bundle, file, true, cancellationToken), answer => answer.IsLineDown, cancellationToken);
        return (result.Object, result.ErrorMessage);
    }

    protected override IEnumerator UnpackBundleCoroutine(Action<object> onUnpacked)
    {
        yield return AssetBundleLoader.LoadSceneAsyncFromBundle(
            Bundle,
            scene =>
            {
                // Another set location may be on show until the asset manager switches this one on.
                SetLocationAsset.SetRootsActive(scene, false);
                // Hands over the scene that InitAsset later reads as UnpackedObject.
                onUnpacked(scene);
            },
            onFail: null);

        // Making the scene and drawing it for the first time both take long: each gets a frame of its own.
        yield return null;
    }

    /// <summary>The download may be good where the decompressed copy is damaged.</summary>
    protected override async Task OnUnpackingFailed()
    {
        // Only a dropped copy justifies another try, as the next Download can then turn to the
        // storage. Otherwise the base deals with the failure.
        if (await uncompressedBundles.DropCopy(Model.SetLocationBundle))
        {
            // The failed bundle goes with its objects, so that the new load does not meet
            // leftovers of the first.
            Bundle.Unload(withObjects: true);
            await LoadAsset(LoadArgs);
        }
        else
        {
            await base.OnUnpackingFailed();
        }
    }

    protected override void InitAsset()
    {
        var scene = (Scene)UnpackedObject!;
        // The loaded assets are taken from the bundle before it is unloaded, and the new asset
        // becomes responsible for destroying them.
        var asset = new SetLocationAsset(new AssetAttachingControlProvider(scene, sceneObjects), Bundle.LoadedAssets);
        asset.Init(Model, scene, LoadArgs.PictureInPictureLayerMask, SetLocationLoadArgs.PictureInPictureRenderScale);
        // Unloading with the objects would take the meshes, materials and textures from the scene
        // that was just set up.
        Bundle.Unload(withObjects: false);
        Asset = asset;
    }

    protected override void ReleaseResources()
    {
        // The type test fails while no scene has been unpacked; then only the base has something
        // to release.
        if (UnpackedObject is Scene scene) World.Current.Scenes.Unload(scene);
        base.ReleaseResources();
    }
}
