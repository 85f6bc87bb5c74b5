/*
 * Carries a count from its model to a bubble: the badge subscribes on set-up, draws the current
 * count at once, and redraws whenever the count is assigned.
 */
namespace UIManaging.Common;

public sealed class NotificationBadgeModel(int notificationCount)
{
    public event Action<int>? NotificationCountChanged;

    public int NotificationCount
    {
        get;
        set
        {
            // Stored before the event, so a listener that reads the property sees the new count.
            // Assigning an equal value raises the event as well.
            field = value;
            NotificationCountChanged?.Invoke(value);
        }
    } = notificationCount;
}

public interface INotificationBadgeDataProvider
{
    NotificationBadgeModel NotificationBadgeModel { get; }
}

/// <summary>A bubble that follows a count, and is gone while there is nothing.</summary>
public sealed class NotificationBadge : BaseContextPanel<NotificationBadgeModel>
{
    [Expected] private Label _count = null!;
    [Optional] private bool _showCount = true;

    protected override void OnInitialized()
    {
        ContextData!.NotificationCountChanged += Show;
        Show(ContextData.NotificationCount);
    }

    /// <summary>
    /// Relies on the base clearing ContextData only after this hook.
    /// </summary>
    protected override void BeforeCleanUp() => ContextData!.NotificationCountChanged -= Show;

    private void Show(int count)
    {
        SceneObject.SetActive(count > 0);
        _count.Text = _showCount ? count.ToString() : "";
    }
}
