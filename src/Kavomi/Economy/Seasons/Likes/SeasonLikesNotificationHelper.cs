using Modules.Notifications;

namespace UIManaging.Pages.SeasonPage;

/// <summary>What the user has not heard of yet: goals that the season's likes have reached.</summary>
public sealed class SeasonLikesNotificationHelper(INotificationHandler notificationHandler, NotificationsService notificationsService)
{
    public static string GetNotificationText(int likes) => $"You got {likes} {(likes > 1 ? "likes" : "like")}!";

    public NotificationSeasonLikesItemModel[] GetNotifications() =>
        [.. notificationHandler.GetNotifications().OfType<NotificationSeasonLikesItemModel>().Where(model => !model.HasRead)];

    public async void MarkNotificationAsDisplayed(long notificationId)
    {
        var result = await notificationsService.MarkAsRead(notificationId);
        if (result.IsError) Log.Error($"Failed to mark like milestone notification {notificationId} as read, reason: {result.ErrorMessage}");
    }
}
