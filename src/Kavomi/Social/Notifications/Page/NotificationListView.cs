/*
 * Turns the rows of a NotificationListModel into a recycling list and keeps the reader's place in
 * it. Initialize lays the members of open groups below their group, compares the outcome with the
 * rows on show and replaces them when something differs. KeyOf gives a row an identity that
 * outlasts a new model; open groups, bookmarks and scrolling all rest on it. A bookmark that is
 * set waits in _bookmark until the next Initialize uses it up, and Cleanup drops it together with
 * the rows.
 */
using Modules.Notifications;
using UIManaging.Localization;

namespace UIManaging.Pages.Notifications;

/// <summary>What somebody was reading: the groups that he had opened, and the row at the top of the view.</summary>
/// <param name="TopRow">Null at the start of the list.</param>
/// <param name="TopPoint">How much of that row was scrolled out of view.</param>
public sealed record NotificationBookmark(HashSet<object?> OpenGroups, object? TopRow, float TopPoint);

/// <summary>Shows notifications below headings of time. Each kind has a row of its own, as long as its text.</summary>
public sealed class NotificationListView : ListAdapter<object, NotificationRowHolder>
{
    [Expected] private NotificationCellView[] _notificationCellViews = [];
    [Expected] private NotificationCellView _notificationsGroupCellView = null!;
    [Expected] private NotificationTimePeriodSeparatorView _separatorView = null!;

    private NotificationBookmark? _bookmark;

    public bool IsEmpty => Items.Count == 0;

    /// <summary>Set after a way back, the list opens there.</summary>
    public NotificationBookmark? Bookmark
    {
        // A bookmark that still waits for its rows is handed back unchanged, so leaving before the
        // list has loaded does not lose the place. At scroll position 0 the search starts at
        // Items.Count, which skips the loop and gives a null TopRow. Otherwise separators are
        // passed over, since they have no key to be found by: with a separator at index 4 on top,
        // the notification or group at index 5 becomes the top row.
        get
        {
            if (_bookmark is not null) return _bookmark;

            var top = ScrollPosition > 0 ? Math.Max(FirstVisibleIndex, 0) : Items.Count;
            while (top < Items.Count && KeyOf(Items[top]) is null) top++;
            return top < Items.Count
                ? new NotificationBookmark(OpenGroups, KeyOf(Items[top]), PointAtStart(top))
                : new NotificationBookmark(OpenGroups, null, 0);
        }
        set => _bookmark = value;
    }

    private HashSet<object?> OpenGroups => Items.OfType<NotificationsGroupModel>().Where(group => group.Expanded).Select(KeyOf).ToHashSet();

    /// <summary>When something new comes, what one reads stays in place and open groups stay open.</summary>
    public void Initialize(NotificationListModel model)
    {
        // On a way back the list is still empty, so the open groups come from the bookmark; on a
        // later refresh they are read from the rows on show. This has to happen before the rows
        // are replaced.
        var open = _bookmark?.OpenGroups ?? OpenGroups;
        List<object> rows = [];
        foreach (var row in model.ListItemModels)
        {
            rows.Add(row);
            if (row is not NotificationsGroupModel group || !open.Contains(KeyOf(group))) continue;

            // The new model starts with its groups closed. The flag and the member rows must go
            // together, because a click later decides by the flag whether to insert or to remove
            // rows.
            group.Expanded = true;
            rows.AddRange(group.GroupedModels);
        }

        // Equal states leave the old row objects in place, so a refresh that brings nothing new
        // does not disturb the list. A further like in a group changes the group's Id but not its
        // key, which makes the states differ while the group still counts as the same row.
        if (!rows.Select(StateOf).SequenceEqual(Items.Select(StateOf))) ReplaceItems(rows, KeyOf);
        if (_bookmark is { TopRow: { } top } bookmark)
        {
            LayoutQueue.RebuildAll(); // the list may only just have come into view
            ScrollTo(rows.FindIndex(row => top.Equals(KeyOf(row))), itemPoint: bookmark.TopPoint);
        }

        _bookmark = null;
    }

    public void Cleanup()
    {
        _bookmark = null;
        ResetItems([]);
    }

    /// <summary>
    /// A holder's views come from its template, so a row scrolled out of view can serve another
    /// item of the same template, but not, say, a separator in place of a notification.
    /// </summary>
    protected override bool IsRecyclable(NotificationRowHolder holder, int index) => holder.Template == TemplateFor(Items[index]);

    protected override NotificationRowHolder CreateHolder(int index)
    {
        var template = TemplateFor(Items[index]);
        var holder = Prepare(new NotificationRowHolder(template), template);
        // Attached once for each holder made. A recycled holder keeps this handler, so attaching
        // it in UpdateHolder would toggle a group several times on one click.
        if (holder.Group is { } group) group.Clicked += OnGroupedNotificationClicked;
        return holder;
    }

    protected override void UpdateHolder(NotificationRowHolder holder)
    {
        // A group is a NotificationItemModel too and takes this branch, so the group's template
        // needs a NotificationCellView as well.
        if (Items[holder.ItemIndex] is NotificationItemModel notification) holder.Cell!.Initialize(notification);
        else holder.Separator!.Initialize((NotificationTimePeriodSeparatorModel)Items[holder.ItemIndex]);
    }

    /// <summary>A group grows at its newer end.</summary>
    private static object? KeyOf(object row) => row switch
    {
        NotificationsGroupModel group => ("group", group.GroupedModels[^1].Id),
        NotificationItemModel notification => notification.Id,
        _ => null,
    };

    /// <summary>Differs once a row has something else to show.</summary>
    private static object? StateOf(object row) => row is NotificationsGroupModel group ? (KeyOf(group), group.Id) : KeyOf(row);

    /// <summary>
    /// The group case must stand before its base type, or groups would get the row of a single
    /// like. A notification type that no cell lists in Types makes First throw.
    /// </summary>
    private SceneObject TemplateFor(object item) => item switch
    {
        NotificationsGroupModel => _notificationsGroupCellView.SceneObject,
        NotificationItemModel { Type: var type } => _notificationCellViews.First(cell => cell.Types.Contains(type)).SceneObject,
        _ => _separatorView.SceneObject,
    };

    /// <summary>
    /// With a group of four at index 3, opening inserts its members at 4 to 7. Closing removes
    /// index 4 four times, as the rows below move up after each removal.
    /// </summary>
    private void OnGroupedNotificationClicked(NotificationsGroupModel group)
    {
        var below = Items.ToList().IndexOf(group) + 1;
        group.Expanded = !group.Expanded;
        if (group.Expanded)
        {
            InsertItems(below, group.GroupedModels, freezeEndEdge: false);
            return;
        }

        foreach (var _ in group.GroupedModels) RemoveItem(below);
    }
}

/// <summary>
/// Remembers the template it was made from and finds the views in its row. Which of the three are
/// set depends on that template, and UpdateHolder relies on Cell for notifications and on Separator
/// for headings.
/// </summary>
public sealed class NotificationRowHolder(SceneObject template) : ItemViewsHolder
{
    public SceneObject Template => template;

    public NotificationCellView? Cell { get; private set; }

    public VideoLikeNotificationsGroupCellView? Group { get; private set; }

    public NotificationTimePeriodSeparatorView? Separator { get; private set; }

    public override void CollectViews()
    {
        Cell = Root.SceneObject.GetComponent<NotificationCellView>();
        Group = Root.SceneObject.GetComponent<VideoLikeNotificationsGroupCellView>();
        Separator = Root.SceneObject.GetComponent<NotificationTimePeriodSeparatorView>();
    }
}

public sealed class NotificationTimePeriodSeparatorView : Component
{
    [Expected] private Label _text = null!;

    [Inject] private NotificationsLocalization _localization = null!;

    public void Initialize(NotificationTimePeriodSeparatorModel model) => _text.Text = model.Period switch
    {
        TimePeriod.Today => _localization.TimePeriodToday,
        TimePeriod.ThisWeek => _localization.TimePeriodThisWeek,
        TimePeriod.ThisMonth => _localization.TimePeriodThisMonth,
        _ => _localization.TimePeriodOlder,
    };
}
