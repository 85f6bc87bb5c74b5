using AppStart;
using Common;
using Common.ApplicationCore;
using Common.TimeManaging;
using Engine.Injection;
using Modules.TempSaves.Manager;

namespace Installers;

internal static class MiscellaneousServicesBinder
{
    public static void BindMiscellaneousServices(Container container)
    {
        container.Bind<TempFileManager>();
        container.Bind<TemplateManagingService>();
        container.Bind<UiInitializer>();
        container.Bind<StopWatchProvider>();
        container.Bind<SessionInfo>().FromNewObject("SessionInfo").Eager();
        container.Bind<AppEventsSource>().FromNewObject("AppEventsSource");
    }
}
