using AppStart;
using Common.ApplicationCore;
using Engine.Files;
using Engine.Injection;
using Installers;
using Modules.AssetsStoraging.Core;
using Ravura;
using Ravura.Authorization;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Gallery;

/// <summary>The services that the shared pieces need, without a server or a user.</summary>
public sealed class GalleryInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInstance(new ServerRavura(RavuraOptions.ForApp(BackendSettings.Read(ContentFolder.PathOf("app/settings/backend.json")))));
        Container.Bind<AppEventsSource>().FromNewObject(nameof(AppEventsSource));
        AmplitudeServicesBinder.BindAmplitudeServices(Container);
        ErrorTrackingBinder.BindErrorTracking(Container);
        InputServicesBinder.BindInputServices(Container);
        CommonUIServicesBinder.BindCommonUIServices(Container);
        Container.Bind<UserProfileFetcher>();
        Container.Bind<LocalUserDataHolder>();
        Container.Bind<UsersManager>();
        Container.Bind<FetcherConfig>();
        Container.Bind<CriticalDataFetcher>();
        Container.Bind<LocalizationSetup>();
        Container.Bind<DataFetcher>();
        PortraitServicesBinder.BindPortraitServices(Container);
        SeasonServicesBinder.BindSeasonServices(Container);
        LocalizationServiceBinder.BindTexts(Container);
    }
}
