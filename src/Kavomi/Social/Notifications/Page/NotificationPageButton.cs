/*
 * Opens the notification page and shows a mark while the handler holds unread notifications. The
 * mark follows the handler's events while the button is enabled, and is also taken off when the
 * transition to the page has finished.
 */
using Modules.Notifications;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.Notifications;

/// <summary>Leads to the notifications, and tells when something there is unread.</summary>
public sealed class NotificationPageButton : ButtonBase
{
    [Expected] private SceneObject _unreadMark = null!;

    [Inject] private INotificationHandler _notificationHandler = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _notificationHandler.NotificationsCleared += SetUnreadNotificationState;
        _notificationHandler.UnreadNotificationAdded += SetUnreadNotificationState;
        // Events raised while the button was disabled have been missed, so the state is read anew
        // here.
        SetUnreadNotificationState();
    }

    protected override void OnDisabled()
    {
        _notificationHandler.UnreadNotificationAdded -= SetUnreadNotificationState;
        _notificationHandler.NotificationsCleared -= SetUnreadNotificationState;
        base.OnDisabled();
    }

    protected override void OnClick() => Manager.MoveNext(
        new NotificationPageArgs(),
        new PageTransitionArgs { SaveCurrentPageToHistory = true, TransitionFinishedCallback = OnAllNotificationsRead });

    private void SetUnreadNotificationState() => _unreadMark.SetActive(_notificationHandler.HasUnreadNotifications);

    private void OnAllNotificationsRead()
    {
        // The callback comes after the page of this button has been left, and the button may be
        // gone by then.
        if (!IsDestroyed) _unreadMark.SetActive(false);
    }
}
