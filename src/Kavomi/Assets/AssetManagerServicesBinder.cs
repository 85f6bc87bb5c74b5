/*
 * Registers what loading, playing and releasing assets needs in the container. Bind adds the load
 * profiles first, through BindProfiles, and then the loaders, managers and helpers. The profiles
 * take their services through their constructors, as CaptionLoadProfile does with its
 * ISceneObjectHelper, and make a loader for their kind of asset.
 */
using Common;
using Modules.AssetsManaging;
using Modules.AssetsManaging.Loaders;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.FaceAndVoice.Face.Core;
using Modules.LevelManaging.Assets;
using Modules.MemoryManaging;
using Modules.Sound;

namespace Installers;

/// <summary>
/// A class without state: all it does is fill the container that it is given.
/// </summary>
internal sealed class AssetManagerServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        BindProfiles(container);
        container.Bind<AssetServicesProvider>();
        container.Bind<AssetManager>();
        container.Bind<AssetBundleLoaders.AssetBundleLoader>();
        container.Bind<UncompressedBundlesManager>();
        // The scene index is a plain number, so it is handed over here instead of being bound as a
        // service of its own.
        container.Bind<SceneObjectHelper>().WithArguments(Constants.PERSISTENT_SCENE_INDEX);
        // Unlike its neighbours, this one is marked to come from the scene.
        container.Bind<AudioSourceManager>().FromScene();
        container.Bind<FaceBlendShapeMap>();
        container.Bind<VfxBinder>();
        container.Bind<VfxCategoryRuntimeAdjuster>();
        container.Bind<VoiceFilterController>();
        container.Bind<SetLocationBackgroundInMemoryCache>();
        container.Bind<LicensedMusicProvider>();
        container.Bind<CacheManager>();
        container.Bind<MemoryManagerAndroid>();
    }

    /// <summary>Playback goes through the kinds in this order.</summary>
    private static void BindProfiles(Container container)
    {
        // Body animations come first and captions last. A new kind needs its line at the place
        // where playback should reach it, since sorting these lines, by name for instance, would
        // change that order.
        container.Bind<BodyAnimationLoadProfile>();
        container.Bind<CharacterLoadProfile>();
        container.Bind<SongLoadProfile>();
        container.Bind<VfxLoadProfile>();
        container.Bind<CameraAnimationLoadProfile>();
        container.Bind<FaceAnimationLoadProfile>();
        container.Bind<SetLocationLoadProfile>();
        container.Bind<PhotoLoadProfile>();
        container.Bind<SetLocationBackgroundLoadProfile>();
        container.Bind<VideoClipLoadProfile>();
        container.Bind<VoiceTrackLoadProfile>();
        container.Bind<CameraFilterVariantLoadProfile>();
        container.Bind<UserSoundLoadProfile>();
        container.Bind<ExternalTrackLoadProfile>();
        container.Bind<CaptionLoadProfile>();
    }
}
