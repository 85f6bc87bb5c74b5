using Common;
using Modules.Notifications;
using Ravura.NotificationServer;

namespace UIManaging.Pages.Notifications;

public enum TimePeriod
{
    Today,
    ThisWeek,
    ThisMonth,
    Older,
}

/// <summary>Stands before the first notification of a period.</summary>
public sealed record NotificationTimePeriodSeparatorModel(TimePeriod Period);

/// <summary>Likes that one user has given in a row. They show below it when it is expanded.</summary>
public sealed class NotificationsGroupModel(NotificationItemModel[] groupedModels)
    : NotificationItemModel(groupedModels[0].Id, groupedModels[0].Type, groupedModels[0].GroupId, groupedModels[0].TimeStamp)
{
    public NotificationItemModel[] GroupedModels => groupedModels;

    public bool Expanded { get; set; }
}

/// <summary>The rows of a list of notifications.</summary>
public sealed class NotificationListModel
{
    private static readonly TimeSpan WEEK = TimeSpan.FromDays(7);
    private static readonly TimeSpan MONTH = TimeSpan.FromDays(30);

    /// <param name="notifications">Newest first.</param>
    /// <param name="currentTime">In UTC, as the notifications are.</param>
    public NotificationListModel(NotificationItemModel[] notifications, DateTime currentTime)
    {
        var groups = SelectNotificationsThatShouldBeGrouped(notifications);
        var grouped = groups.SelectMany(group => group).ToHashSet();
        TimePeriod? period = null;
        foreach (var notification in notifications)
        {
            if (PeriodOf(notification.TimeStamp, currentTime) is var current && current != period)
                ListItemModels.Add(new NotificationTimePeriodSeparatorModel((period = current).Value));

            if (groups.Find(group => group[0] == notification) is { } group) ListItemModels.Add(new NotificationsGroupModel([.. group]));
            else if (!grouped.Contains(notification)) ListItemModels.Add(notification);
        }
    }

    /// <summary>Separators, notifications and groups of them.</summary>
    public List<object> ListItemModels { get; } = [];

    private static TimePeriod PeriodOf(DateTime time, DateTime now)
    {
        if (time.Date >= now.Date) return TimePeriod.Today;
        if (now - time < WEEK) return TimePeriod.ThisWeek;
        return now - time < MONTH ? TimePeriod.ThisMonth : TimePeriod.Older;
    }

    /// <summary>A group may last long; only between two neighbours there is no long pause.</summary>
    private static List<List<NotificationItemModel>> SelectNotificationsThatShouldBeGrouped(NotificationItemModel[] notifications)
    {
        var runs = new List<List<NotificationItemModel>>();
        foreach (var likes in notifications.Where(model => model.Type == NotificationType.NewLikeOnVideo).GroupBy(model => model.GroupId))
        {
            NotificationItemModel? former = null;
            foreach (var like in likes)
            {
                if (former is null
                    || (former.TimeStamp - like.TimeStamp).Duration() > Constants.Notifications.GROUP_NOTIFICATIONS_THRESHOLD) runs.Add([]);
                runs[^1].Add(former = like);
            }
        }

        return runs.FindAll(run => run.Count >= Constants.Notifications.GROUP_SIZE_MIN);
    }
}
