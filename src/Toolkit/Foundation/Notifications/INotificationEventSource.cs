using Ravura.NotificationServer;

namespace Common.Notifications;

/// <summary>Announces each new notification as it arrives.</summary>
public interface INotificationEventSource
{
    event Action<NotificationBase> NewNotificationReceived;
}
