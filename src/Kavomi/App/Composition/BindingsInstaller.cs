using AppStart;
using Engine;
using Engine.Injection;
using Modules.AssetsStoraging.Core;

namespace Installers;

/// <summary>
/// Makes the program's services known, which live as long as the main scene. Each area writes down its own in a binder;
/// services of later binders may rely on earlier ones.
/// </summary>
public sealed class BindingsInstaller : Installer
{
    [Expected] private FetcherConfig _fetcherConfig = null!;

    public override void InstallBindings()
    {
        RavuraBinder.BindAndSetupRavura(Container);
        AmplitudeServicesBinder.BindAmplitudeServices(Container);
        ErrorTrackingBinder.BindErrorTracking(Container);
        RenderingPipelineManagerBinder.BindRenderingPipelineManager(Container);
        InputServicesBinder.BindInputServices(Container);
        FetchingServicesBinder.BindFetchingServices(Container, _fetcherConfig);
        MiscellaneousServicesBinder.BindMiscellaneousServices(Container);
        UserServicesBinder.BindUserServices(Container);
        CommonUIServicesBinder.BindCommonUIServices(Container);
        VideoServicesBinder.BindVideoServices(Container);
        AssetManagerServicesBinder.BindAssetManager(Container);
        CharacterServicesBinder.BindCharacterServices(Container);
        UMAServicesBinder.BindUMAServices(Container);
        PortraitServicesBinder.BindPortraitServices(Container);
        SeasonServicesBinder.BindSeasonServices(Container);
        UserScenarioBinder.BindUserScenarioManaging(Container);
        SoundServicesBinder.BindSoundServices(Container);
        FrameRateServicesBinder.BindFrameRateServices(Container);
        LocalizationServiceBinder.BindLocalizationServices(Container);
    }
}
