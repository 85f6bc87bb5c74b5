/*
 * Picks the unread likes notifications, words their text and reports them to the server as read.
 */
using Modules.Notifications;
using UIManaging.Localization;

namespace UIManaging.Pages.SeasonPage;

/// <summary>What the user has not heard of yet: goals that the season's likes have reached.</summary>
public sealed class SeasonLikesNotificationHelper(INotificationHandler notificationHandler, NotificationsService notificationsService)
{
    public static string GetNotificationText(int likes) =>
        string.Format(Terms.Current.Get(likes > 1 ? "SEASON_LIKES_FORMAT" : "SEASON_LIKES_ONE_FORMAT"), likes);

    public NotificationSeasonLikesItemModel[] GetNotifications() =>
        [.. notificationHandler.GetNotifications().OfType<NotificationSeasonLikesItemModel>().Where(model => !model.HasRead)];

    /// <summary>
    /// Callers don't wait for it, and a failure only goes to the log.
    /// </summary>
    public async void MarkNotificationAsDisplayed(long notificationId)
    {
        // Only a notification known to be read is skipped. One that is missing from the list is
        // still reported.
        if (Array.Find(notificationHandler.GetNotifications(), model => model.Id == notificationId) is { HasRead: true }) return;

        var result = await notificationsService.MarkAsRead(notificationId);
        if (result.IsError)
            Log.Error($"Failed to mark like milestone notification {notificationId} as read, reason: {result.ErrorMessage}");
    }
}
