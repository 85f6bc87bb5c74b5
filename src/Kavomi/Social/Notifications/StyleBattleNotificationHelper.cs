using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace Modules.Notifications;

/// <summary>Tells the user once that a style battle has been decided.</summary>
public sealed class StyleBattleNotificationHelper(
    IClientServerRavura ravura, INotificationHandler notificationHandler, NotificationsService notificationsService, SnackBarManager snackBarManager,
    SnackBarHelper snackBarHelper, PageManager pageManager)
{
    /// <summary>One message for all that are new; it leads to the latest.</summary>
    public void HandleStyleBattleNotification()
    {
        var notifications = GetNotifications();
        if (notifications is not [var latest, ..]) return;

        snackBarManager.Show(new StyleBattleResultCompletedSnackbarConfiguration(() => OpenResult(latest.GroupId)));
        foreach (var notification in notifications) MarkNotificationAsDisplayed(notification.Id);
    }

    /// <summary>Leads to the results of a task, unless the user has gone on to another page meanwhile.</summary>
    public async void OpenResult(long taskId)
    {
        var isStillHere = pageManager.RememberPlace();
        var result = await ravura.GetTaskFullInfoAsync(taskId);
        if (!isStillHere()) return;

        snackBarHelper.ShowIfFailed(result, "Failed to open the results of a battle: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (result.IsSuccess) pageManager.MoveNext(new VotingResultPageArgs(result.Model.Id, result.Model.Name));
    }

    private NotificationStyleBattleResultItemModel[] GetNotifications() =>
        [.. notificationHandler.GetNotifications().OfType<NotificationStyleBattleResultItemModel>().Where(model => !model.HasRead)];

    private async void MarkNotificationAsDisplayed(long notificationId)
    {
        var result = await notificationsService.MarkAsRead(notificationId);
        if (result.IsError) Log.Error($"Failed to mark style battle notification {notificationId} as read\nreason: {result.ErrorMessage}");
    }
}
