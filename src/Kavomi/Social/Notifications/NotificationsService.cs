using Common.Notifications;
using Extensions;
using Ravura.NotificationServer;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.Notifications;

/// <summary>Asks the server what has happened to the user, again and again while it is started.</summary>
public sealed class NotificationsService(
    INotificationHandler notificationHandler, IRavura ravura, NotificationProvider provider, IBlockedAccountsManager blockedAccounts)
    : INotificationEventSource, IUserDataOwner
{
    /// <summary>In milliseconds, from the end of one download to the next.</summary>
    private const int REFRESH_WAIT_TIME = 30000;

    private readonly LatestAttempt _refreshing = new();

    /// <summary>Of all that the server has told, shown or not.</summary>
    private long? _newestId;

    /// <summary>What the server told last is held.</summary>
    private bool _isHeld;

    public event Action<NotificationBase>? NewNotificationReceived;

    public async void Start()
    {
        try
        {
            await KeepRefreshing(_refreshing.Begin());
        }
        catch (OperationCanceledException)
        {
            // Stopped, or started anew.
        }
    }

    public void StopRefreshing() => _refreshing.Cancel();

    /// <summary>False when nothing could be had; what is held stays then.</summary>
    public async Task<bool> GetLatestNotifications(CancellationToken token)
    {
        var result = await ravura.MyLatestNotifications(top: null, token);
        if (token.IsCancellationRequested) return false;

        if (result.IsError) Log.Error("Failed to download latest notifications [Reason] " + result.ErrorMessage);
        if (result.IsSuccess) Take(result.Models ?? []);
        return result.IsSuccess;
    }

    /// <summary>It counts as read at once, and as unread again when the server does not hear of it.</summary>
    public async Task<Result> MarkAsRead(long notificationId)
    {
        Set(true);
        var result = await ravura.MarkNotificationsAsRead([notificationId]);
        if (!result.IsSuccess) Set(false);
        return result;

        void Set(bool hasRead)
        {
            if (Array.Find(notificationHandler.GetNotifications(), model => model.Id == notificationId) is { } model)
                model.HasRead = hasRead;
        }
    }

    void IUserDataOwner.ClearUserData() => _newestId = null;

    [Inject]
    private void Construct()
    {
        notificationHandler.NotificationsCleared += () => _isHeld = false;
        blockedAccounts.AccountUnblocked += _ => _isHeld = false;
    }

    private async Task KeepRefreshing(CancellationToken token)
    {
        while (true)
        {
            await Task.Delay(REFRESH_WAIT_TIME, token);
            if (!ravura.IsLoggedIn) return;

            try
            {
                await GetLatestNotifications(token);
            }
            catch (Exception exception) when (exception is not OperationCanceledException)
            {
                Log.Exception(exception);
            }
        }
    }

    private void Take(NotificationBase[] notifications)
    {
        var (known, newest) = (_newestId, notifications.FirstOrDefault()?.Id);
        if (known == newest && _isHeld) return;

        var models = notifications.Select(provider.GetNotificationItemModel).OfType<NotificationItemModel>().ToArray();
        _newestId = newest;
        var news = notifications.TakeWhile(notification => notification.Id != known);
        foreach (var notification in news.Where(notification => !notification.HasRead))
            Guarded.Run(notification, each => NewNotificationReceived?.Invoke(each));

        notificationHandler.ClearNotifications();
        _isHeld = true;
        if (models.Length > 0) notificationHandler.AddNotifications(models);
    }
}
