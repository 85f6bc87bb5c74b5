/*
 * Runs the notification page: picks the tab, decides between what is held and a download, and
 * fills the list. OnDisplayStart shows the loading state and starts ShowNotifications, which
 * either downloads or lists at once and then listens for added notifications. Every way to show
 * rows ends in RefreshNotificationList, which also sets the tab counts and reports the shown
 * notifications as read. _download and _listing let a later attempt, or leaving the page, end an
 * earlier one that still waits. _isUnknown keeps a tab from being called empty before the server
 * has answered.
 */
using Extensions;
using Modules.Notifications;
using Navigation.Args;
using Navigation.Core;
using Ravura.NotificationServer;
using UIManaging.Common;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Pages.Notifications;

/// <summary>Tells the user in three tabs what has happened. What a tab shows counts as read.</summary>
public sealed class NotificationPage : GenericPage<NotificationPageArgs>
{
    [Expected] private NotificationListView _notificationListView = null!;
    [Expected] private NotificationTab[] _notificationTabs = [];
    [Expected] private ContentStates _states = null!;

    [Inject] private INotificationHandler _notificationHandler = null!;
    [Inject] private NotificationsService _notificationsService = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private INotificationsRavura _ravura = null!;

    private readonly LatestAttempt _download = new();
    private readonly LatestAttempt _listing = new();
    private NotificationTabType _currentTab;

    /// <summary>The server has yet to tell whether there is anything.</summary>
    private bool _isUnknown;

    public override PageId Id => PageId.NotificationPage;

    protected override NotificationPageArgs BackToPageArgs
    {
        // The place in the list is stored in the arguments the page was opened with, from where
        // OnDisplayStart hands it back to the list.
        get
        {
            OpenPageArgs.Bookmark = _notificationListView.Bookmark;
            return OpenPageArgs;
        }
    }

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager)
    {
        _states.RetryRequested += Download;
        foreach (var tab in _notificationTabs) tab.Clicked += OnNotificationTabClicked;
    }

    protected override void OnDisplayStart(NotificationPageArgs args)
    {
        _isUnknown = true;
        _notificationListView.Bookmark = args.Bookmark;
        _states.Show(ContentState.Loading);
        // Must be set before Select. Turning the toggle on raises Clicked, and the handler ignores
        // it just because the tab is already the current one; otherwise it would clean up the list
        // and lose the bookmark set above. Without a ShownTab the page keeps the tab it had last.
        _currentTab = args.ShownTab ?? _currentTab;
        Array.Find(_notificationTabs, tab => tab.Type == _currentTab)!.Select();
        base.OnDisplayStart(args);
        ShowNotifications(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Detached and cancelled before the cleanup, so that neither a new notification nor a
        // download or refresh that still waits fills the list of a hidden page.
        _notificationHandler.NotificationAdded -= RefreshNotificationList;
        _download.Cancel();
        _listing.Cancel();
        _notificationListView.Cleanup();
        base.OnHidingBegin(onComplete);
    }

    private async void ShowNotifications(NotificationPageArgs args)
    {
        await _followersManager.PrefetchDataForLocalUser();
        // The user may have left, or opened the page with other arguments, during the prefetch.
        if (!IsShowing(args)) return;

        if (args.ForceRefresh || GetTargetNotifications().Length == 0) Download();
        else RefreshNotificationList();
        // Removing first keeps the handler attached once, even when the page is shown again
        // without having been hidden. Twice attached, it would refresh twice for each
        // notification.
        _notificationHandler.NotificationAdded -= RefreshNotificationList;
        _notificationHandler.NotificationAdded += RefreshNotificationList;
    }

    private async void Download()
    {
        _isUnknown = true;
        _states.Show(ContentState.Loading);
        var token = _download.Begin();
        var isDone = await _notificationsService.GetLatestNotifications(token);
        // Notifications that arrive during the download reach RefreshNotificationList through
        // NotificationAdded, and that clears _isUnknown. The list is then up to date and needs no
        // second refresh.
        if (token.IsCancellationRequested || !_isUnknown) return; // what is new has shown itself

        // A download can succeed without adding anything, so the refresh is called here too and
        // may end in the empty state. After a failure, three held notifications in this tab are
        // still shown; with none, the failed state offers a retry.
        if (isDone || GetTargetNotifications().Length > 0) RefreshNotificationList();
        else _states.Show(ContentState.Failed);
    }

    private void OnNotificationTabClicked(NotificationTabType tabType)
    {
        if (tabType == _currentTab) return;

        // Also kept in the page arguments, so that a way back opens this tab. The cleanup that
        // follows stops the new tab from taking over the old one's scroll position.
        OpenPageArgs.ShownTab = _currentTab = tabType;
        _notificationListView.Cleanup();

        // While nothing is known, this tab cannot be called empty either.
        if (!_isUnknown || GetTargetNotifications().Length > 0) RefreshNotificationList();
    }

    /// <summary>Newest first.</summary>
    private NotificationItemModel[] GetTargetNotifications() =>
        [.. _notificationHandler.GetNotifications().Where(model => model.Type.IsTypeOf(_currentTab))];

    /// <summary>The latest refresh wins over those that still wait.</summary>
    private async void RefreshNotificationList()
    {
        // Begun before the empty check, so that a refresh with nothing to show also ends an older
        // one that waits for followers and would put its rows back.
        var token = _listing.Begin();
        _isUnknown = false;
        var models = GetTargetNotifications();
        if (models.Length == 0)
        {
            _states.Show(ContentState.Empty);
            return;
        }

        if (Array.Exists(models, model => model.Type is NotificationType.NewFollower or NotificationType.FirstFollower))
        {
            // Rows already on show stay visible while the followers load; the loading state is for
            // an empty list.
            if (_notificationListView.IsEmpty) _states.Show(ContentState.Loading);
            await _followersManager.LocalUserFollower.RefreshListFromBackend();
            if (token.IsCancellationRequested) return;
        }

        _states.Show(ContentState.Content);
        _notificationListView.Initialize(new NotificationListModel(models, Time.UtcNow));
        // Counted before the shown notifications are marked, so the open tab's badge still tells
        // how many of them were unread: with three unread ones it says 3.
        foreach (var tab in _notificationTabs) tab.SetCount(GetNonReadNotificationsCount(tab.Type));
        UpdateHasReadOnAllNotifications(models);
    }

    private int GetNonReadNotificationsCount(NotificationTabType tabType) =>
        _notificationHandler.GetNotifications().Count(model => !model.HasRead && model.Type.IsTypeOf(tabType));

    /// <summary>
    /// Works on the models that were shown, even if the tab changes during the request. HasRead is
    /// set after the server has agreed, so a failed request leaves them unread and the next refresh
    /// sends them again.
    /// </summary>
    private async void UpdateHasReadOnAllNotifications(NotificationItemModel[] models)
    {
        var unread = Array.FindAll(models, model => !model.HasRead);
        var result = await _ravura.MarkNotificationsAsRead([.. unread.Select(model => model.Id)]);
        if (result.IsError) Log.Error("Failed to update mark as read unreadNotifications. Reason: " + result.ErrorMessage);
        if (!result.IsSuccess) return;

        foreach (var model in unread) model.HasRead = true;
    }
}
