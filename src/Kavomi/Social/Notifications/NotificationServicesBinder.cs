/*
 * Registers the notification services in the container, from which components such as
 * NotificationRefresher and NavigationBar receive them by injection.
 */
using Modules.Notifications;

namespace Installers;

internal sealed class NotificationServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<NotificationHandler>();
        container.Bind<NotificationProvider>();
        container.Bind<NotificationsService>();
        container.Bind<StyleBattleNotificationHelper>();
        container.Bind<NotificationsPermissionHandler>();
    }
}
