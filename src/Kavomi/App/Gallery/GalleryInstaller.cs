using Common.ApplicationCore;
using Engine.Files;
using Ravura.Authorization;

namespace Kavomi.Gallery;

/// <summary>Lets the program's services work without a server and a user.</summary>
public sealed class GalleryInstaller : Installer
{
    public override void InstallBindings()
    {
        var context = AppEntryContext.Current;
        context.UseBackend(context.Ravura
            ?? new ServerRavura(RavuraOptions.ForApp(BackendSettings.Read(ContentFolder.PathOf("app/settings/backend.json")))));
    }
}
