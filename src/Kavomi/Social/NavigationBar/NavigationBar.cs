/*
 * Keeps the toggles and the two bubbles of the bar in step with the app. Each displayed page
 * switches the toggles and, if it belongs to one of them, refreshes the style count and then the
 * crew count. The crew count is also refreshed by the periodic updater, and the style bubble
 * follows the notification events. Results go into the shared NavigationBarCounts, from which
 * OnEnabled fills the bubbles before any request has answered.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.Notifications;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;

namespace Navigation.Bar;

/// <summary>The main buttons below a page. It lights the one of the present page, and counts what waits behind them.</summary>
public sealed class NavigationBar : Component
{
    [Expected] private List<NavigationBarToggle> _toggles = [];
    [Expected] private NavBarNotificationBubble _styleNotifications = null!;
    [Expected] private NavBarNotificationBubble _crewNotifications = null!;
    [Expected] private PeriodicUpdater _updater = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private SeasonRewardsHelper _seasonRewardsHelper = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IMetadataProvider _catalogue = null!;
    [Inject] private NavigationBarCounts _counts = null!;
    [Inject] private INotificationHandler _notificationHandler = null!;

    private readonly LatestAttempt _counting = new();

    protected override void OnEnabled()
    {
        _pageManager.PageDisplayed += SwitchToggles;
        _notificationHandler.NotificationsCleared += ShowStyleCount;
        _notificationHandler.UnreadNotificationAdded += ShowStyleCount;
        ShowStyleCount();
        Show(_crewNotifications, _counts.Crew);
        // A count under way makes this false, whether the updater or a page change began it.
        _updater.IsRefreshing = () => !_counting.IsUnderWay;
        _updater.CallUpdateFunc = RefreshCrewButtonBubble;
    }

    protected override void OnDisabled()
    {
        _updater.CallUpdateFunc = null;
        _notificationHandler.UnreadNotificationAdded -= ShowStyleCount;
        _notificationHandler.NotificationsCleared -= ShowStyleCount;
        _pageManager.PageDisplayed -= SwitchToggles;
        // A count still waiting for its answer finds its token cancelled and leaves the bubble
        // alone.
        _counting.Cancel();
    }

    /// <summary>
    /// Only zero hides the bubble. A negative count is passed on, and the bubble then appears
    /// without a number.
    /// </summary>
    private static void Show(NavBarNotificationBubble bubble, int count)
    {
        if (count == 0) bubble.Hide();
        else bubble.Show(count);
    }

    /// <summary>The notifications are reached from the home page, as the rewards are.</summary>
    private void ShowStyleCount() => Show(_styleNotifications, _counts.Style + _notificationHandler.UnreadNotificationsCount);

    private async void SwitchToggles(PageData page)
    {
        foreach (var toggle in _toggles) toggle.Switch(toggle.TargetPages.Contains(page.PageId));
        if (!_toggles.Exists(toggle => toggle.TargetPages.Contains(page.PageId))) return;

        await RefreshStyleButtonBubble();
        // The bar may have been disabled during the await, and a count begun now would come after
        // the cancelling in OnDisabled.
        if (IsActiveAndEnabled) await RefreshCrewButtonBubble();
    }

    private async Task RefreshStyleButtonBubble()
    {
        var rewards = await _seasonRewardsHelper.IsClaimableRewardAvailable(forceUpdate: true);
        // Stored even if the bar is disabled by now, so that the next one to be enabled starts
        // from the new number.
        _counts.Style = rewards + CountReachedBadges();
        if (IsActiveAndEnabled) ShowStyleCount();
    }

    /// <summary>
    /// Counts badges above the user's present one whose score is already reached. With badge 1 and
    /// a score of 250, and badges 2 and 3 needing 200 and 300, the result is 1. Without progress or
    /// badge data it is 0.
    /// </summary>
    private int CountReachedBadges() =>
        _localUser.LevelingProgress is { } progress && _catalogue.MetadataStartPack?.CreatorBadges is { } badges
            ? badges.Count(badge => badge.Level > progress.CreatorScoreBadge && badge.CreatorScoreRequired <= progress.CreatorScore)
            : 0;

    /// <summary>False when the number could not be had; it is asked for more rarely then.</summary>
    private async Task<bool> RefreshCrewButtonBubble()
    {
        var token = _counting.Begin();
        var result = await _ravura.GetChatUnreadMessagesCount(token);
        // Comes before everything else, so a cancelled count neither ends an attempt, nor logs,
        // nor changes the number. It returns true because being cancelled is no failure.
        if (token.IsCancellationRequested) return true;

        _counting.Cancel();
        if (result.IsError) Log.Error(result.ErrorMessage ?? "The number of unread messages could not be read.");
        if (!result.IsSuccess) return !result.IsError;

        _counts.Crew = result.Count;
        Show(_crewNotifications, result.Count);
        return true;
    }
}
