/*
 * Switches its badge objects on while the shared badge model counts above 0, and off otherwise. It
 * listens only while enabled.
 */
namespace Modules.AccountVerification.LoginMethods;

/// <summary>Shows its badges only while the user has no way to log in again.</summary>
public sealed class UnverifiedAccountNotificationBadge : Component
{
    [Expected] private SceneObject[] _badges = [];

    [Inject] private LoginMethodsNotificationBadgeDataProvider _notificationBadgeDataProvider = null!;

    protected override void OnEnabled()
    {
        var model = _notificationBadgeDataProvider.NotificationBadgeModel;
        model.NotificationCountChanged += Show;
        // Changes made while this was disabled went unheard, so the present count is drawn by
        // hand.
        Show(model.NotificationCount);
    }

    protected override void OnDisabled() => _notificationBadgeDataProvider.NotificationBadgeModel.NotificationCountChanged -= Show;

    private void Show(int count)
    {
        foreach (var badge in _badges) badge.SetActive(count > 0);
    }
}
