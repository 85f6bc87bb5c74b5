/*
 * Makes visual effect assets from instantiated bundle objects. The profile hands out a fresh
 * loader per request, as a loader keeps the state of a single load, and the loader's CreateAsset
 * wraps the copy in a VfxAsset.
 */
using AssetBundleLoaders;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.AssetsManaging.LoadingProfiles;

public sealed class VfxLoadProfile(IStorageRavura ravura, IAssetBundleLoader bundleLoader, ISceneObjectHelper sceneObjectHelper)
    : AssetLoadProfile<VfxInfo, VfxLoadArgs>
{
    public override AssetLoader<VfxInfo, VfxLoadArgs> GetAssetLoader() => new VfxLoader(ravura, bundleLoader, sceneObjectHelper);
}

public sealed class VfxLoader(IStorageRavura ravura, IAssetBundleLoader bundleLoader, ISceneObjectHelper sceneObjectHelper)
    : InstantiatableBundleAssetLoader<VfxInfo, VfxLoadArgs>(ravura, bundleLoader, sceneObjectHelper)
{
    protected override IAttachableAsset CreateAsset(SceneObject copy)
    {
        var asset = new VfxAsset();

        // An effect that belongs to a body animation waits for its moment in it.
        asset.Init(Model, copy, Bundle, stopOnLoad: Model.BodyAnimationAndVfx is not null);
        // Has to follow Init, which collects the audio sources; before that there would be nothing
        // to switch.
        asset.EnableAudio(!LoadArgs.StopVfxAudioOnLoad);
        return asset;
    }
}
