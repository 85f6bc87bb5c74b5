using Common;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadingProfiles;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.LevelManaging.Assets;

namespace Installers;

internal sealed class AssetManagerServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<AssetBundleLoaders.AssetBundleLoader>();
        container.Bind<Modules.FaceAndVoice.Face.Core.FaceBlendShapeMap>();
        container.Bind<AudioSourceManager>().FromScene();
        container.Bind<BodyAnimationLoadProfile>();
        container.Bind<CharacterLoadProfile>();
        container.Bind<AssetServicesProvider>();
        container.Bind<VfxBinder>();
        container.Bind<VoiceFilterController>();
        container.Bind<Modules.AssetsManaging.Loaders.SetLocationBackgroundInMemoryCache>();
        container.Bind<Modules.Sound.LicensedMusicProvider>();
        container.Bind<Modules.MemoryManaging.CacheManager>();
        container.Bind<Modules.MemoryManaging.MemoryManagerAndroid>();
        container.Bind<AssetManager>();
        container.Bind<UncompressedBundlesManager>();
        container.Bind<SceneObjectHelper>().WithArguments(Constants.PERSISTENT_SCENE_INDEX);
    }
}
