namespace Common.Notifications;

/// <summary>A view that shows one notification, so that parts placed on it can read which one.</summary>
public interface INotificationSource
{
    event Action NotificationReceived;

    long? NotificationId { get; }

    long? QuestId { get; }

    /// <summary>Whether showing the notification also marks it as read.</summary>
    bool ShouldRead { get; }
}
