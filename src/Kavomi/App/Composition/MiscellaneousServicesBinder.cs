/*
 * Binds services that belong to no other area. SessionInfo and AppEventsSource each get a new
 * object named after them, but only SessionInfo is marked eager. BindingsInstaller creates this
 * class through Activator, so its constructor must take no parameters.
 */
using AppStart;
using Common;
using Common.ApplicationCore;
using Common.TimeManaging;
using Modules.DeepLinking;
using Modules.TempSaves.Manager;

namespace Installers;

internal sealed class MiscellaneousServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<TempFileManager>();
        container.Bind<UnfinishedVideos>();
        container.Bind<UnsentVideoMessages>();
        container.Bind<TemplateManagingService>();
        container.Bind<UserTaskProvider>();
        container.Bind<UiInitializer>();
        container.Bind<StopWatchProvider>();
        container.Bind<BrowserFailureNotice>();
        container.Bind<SessionInfo>().FromNewObject("SessionInfo").Eager();
        container.Bind<AppEventsSource>().FromNewObject("AppEventsSource");
    }
}
