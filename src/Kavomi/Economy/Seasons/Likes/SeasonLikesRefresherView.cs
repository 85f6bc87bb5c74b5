/*
 * Shows a snack bar for each likes notification that the helper returns, once on enabling and
 * again whenever the handler reports a new unread one. The subscription lasts only while the
 * component is enabled.
 */
using Modules.Notifications;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Tells of each goal that the season's likes have reached, while its page is shown.</summary>
public sealed class SeasonLikesRefresherView : Component
{
    [Inject] private SeasonLikesNotificationHelper _helper = null!;
    [Inject] private INotificationHandler _notificationHandler = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected override void OnEnabled()
    {
        _notificationHandler.UnreadNotificationAdded += CheckLikesMilestones;
        // The event tells only of later arrivals, so what the helper already holds is shown here.
        CheckLikesMilestones();
    }

    protected override void OnDisabled() => _notificationHandler.UnreadNotificationAdded -= CheckLikesMilestones;

    private void CheckLikesMilestones()
    {
        // Snack bars are requested from the lowest goal to the highest.
        foreach (var reached in _helper.GetNotifications().OrderBy(notification => notification.Likes))
        {
            _snackBarHelper.ShowSeasonLikesSnackBar(
                reached.Id, reached.QuestId, SeasonLikesNotificationHelper.GetNotificationText(reached.Likes));
        }
    }
}
