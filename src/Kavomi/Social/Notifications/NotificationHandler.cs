using Ravura.NotificationServer;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.Notifications;

/// <summary>What the app knows of the user's notifications. Those of blocked users are held, but not told of.</summary>
public interface INotificationHandler
{
    event Action NotificationAdded;

    event Action NotificationsCleared;

    /// <summary>Something unread is among what was just added.</summary>
    event Action UnreadNotificationAdded;

    bool HasUnreadNotifications { get; }

    int UnreadNotificationsCount { get; }

    void AddNotifications(IReadOnlyCollection<NotificationItemModel> models);

    void ClearNotifications();

    /// <summary>Newest first. The array is the caller's; the models are shared.</summary>
    NotificationItemModel[] GetNotifications();
}

public sealed class NotificationHandler(IBlockedAccountsManager blockedAccountsManager) : INotificationHandler, IUserDataOwner
{
    private readonly List<NotificationItemModel> _notificationModels = [];

    public event Action? NotificationAdded;

    public event Action? NotificationsCleared;

    public event Action? UnreadNotificationAdded;

    public bool HasUnreadNotifications => UnreadNotificationsCount > 0;

    public int UnreadNotificationsCount => GetNotifications().Count(model => !model.HasRead);

    public void AddNotifications(IReadOnlyCollection<NotificationItemModel> models)
    {
        _notificationModels.AddRange(models);
        NotificationAdded?.Invoke();
        if (models.Any(model => !model.HasRead)) UnreadNotificationAdded?.Invoke();
    }

    public void ClearNotifications()
    {
        _notificationModels.Clear();
        NotificationsCleared?.Invoke();
    }

    public NotificationItemModel[] GetNotifications() =>
        [.. _notificationModels.Where(model => model.IsValid() && !IsFromBlockedUser(model))];

    void IUserDataOwner.ClearUserData() => ClearNotifications();

    /// <summary>Results of style battles hold a task's number where others name a user.</summary>
    private bool IsFromBlockedUser(NotificationItemModel model) =>
        model.Type != NotificationType.BattleResultCompleted && blockedAccountsManager.IsUserBlocked(model.GroupId);
}
