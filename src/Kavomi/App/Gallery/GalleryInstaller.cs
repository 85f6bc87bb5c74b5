using Common.ApplicationCore;
using Engine.Files;
using Modules.AssetsStoraging.Core;
using Ravura.Authorization;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Gallery;

/// <summary>Lets the program's services work without a server and a user.</summary>
public sealed class GalleryInstaller : Installer
{
    public override void InstallBindings()
    {
        var context = AppEntryContext.Current;
        context.Ravura ??= new ServerRavura(RavuraOptions.ForApp(BackendSettings.Read(ContentFolder.PathOf("app/settings/backend.json"))));
        context.UserProfileFetcher = new UserProfileFetcher(context.Ravura);
        context.CriticalDataFetcher = new CriticalDataFetcher(context.Ravura);
        context.LocalizationSetup = new LocalizationSetup(context.Ravura);
    }
}
