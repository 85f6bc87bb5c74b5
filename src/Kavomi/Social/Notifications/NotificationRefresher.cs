/*
 * Starts and stops the notification services as the conditions for them change. Login, fetched
 * data, regained focus and enabling all lead to StartRefreshingNotifications, which checks for
 * itself whether it may begin; logout, lost focus and disabling lead to
 * StopRefreshingNotifications.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Modules.Notifications;

/// <summary>Keeps the notifications fresh while somebody is signed in and the window has the focus.</summary>
public sealed class NotificationRefresher : Component
{
    [Inject] private NotificationsService _notificationsService = null!;
    [Inject] private StyleBattleNotificationHelper _battleNotificationHelper = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;

    private readonly LatestAttempt _download = new();

    protected override void OnEnabled()
    {
        _userAccountManager.OnUserLoggedIn += StartRefreshingNotifications;
        _userAccountManager.OnUserLoggedOut += StopRefreshingNotifications;
        _dataFetcher.OnDataFetched += StartRefreshingNotifications;
        // Login and data may both have come before this component was enabled, and then no event
        // would start it.
        StartRefreshingNotifications();
    }

    protected override void OnDisabled()
    {
        _dataFetcher.OnDataFetched -= StartRefreshingNotifications;
        _userAccountManager.OnUserLoggedOut -= StopRefreshingNotifications;
        _userAccountManager.OnUserLoggedIn -= StartRefreshingNotifications;
        StopRefreshingNotifications();
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        if (hasFocus) StartRefreshingNotifications();
        else StopRefreshingNotifications();
    }

    /// <summary>What is shown depends on the season and on the user's crew, so the data comes first.</summary>
    private void StartRefreshingNotifications()
    {
        // Several triggers can follow one another, so the earlier download is cancelled before a
        // new one begins.
        StopRefreshingNotifications();
        // Login and data may come in either order: the first event ends here, and the second gets
        // through.
        if (!_userAccountManager.IsLoggedIn || !_dataFetcher.IsFetched) return;

        // Not awaited, so the periodic refresh and the battle notification do not wait for this
        // download.
        _ = _notificationsService.GetLatestNotifications(_download.Begin());
        _notificationsService.Start();
        _battleNotificationHelper.HandleStyleBattleNotification();
    }

    private void StopRefreshingNotifications()
    {
        _download.Cancel();
        _notificationsService.StopRefreshing();
    }
}
