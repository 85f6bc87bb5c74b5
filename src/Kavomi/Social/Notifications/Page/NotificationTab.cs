/*
 * Sorts notification types into the three tabs and drives one tab's toggle and badge.
 * NotificationTab reports its Type through Clicked when its toggle turns on; the page answers by
 * listing the types for which IsTypeOf holds.
 */
using Ravura.NotificationServer;

namespace UIManaging.Pages.Notifications;

public enum NotificationTabType
{
    Social = 0,
    Rewards = 1,
    Tagged = 2,
}

public static class NotificationExtensions
{
    /// <summary>
    /// The switch binds tighter than the comparison, so the type is first mapped to its tab and
    /// then compared. VideoRatingCompleted gives true for Rewards and false for the other two. A
    /// type not listed falls to Social, so each type belongs to exactly one tab.
    /// </summary>
    public static bool IsTypeOf(this NotificationType notificationType, NotificationTabType targetType) => targetType == notificationType switch
    {
        NotificationType.NewStatusReached or NotificationType.NewLevelReached or NotificationType.SeasonQuestAccomplished
            or NotificationType.BattleResultCompleted or NotificationType.VideoRatingCompleted or NotificationType.VideoStyleTransformed =>
            NotificationTabType.Rewards,
        NotificationType.YouTaggedOnVideo or NotificationType.YourVideoRemixed or NotificationType.NonCharacterTagOnVideo =>
            NotificationTabType.Tagged,
        _ => NotificationTabType.Social,
    };
}

/// <summary>A tab of the notification page, with the number of what is unread behind it.</summary>
public sealed class NotificationTab : Component
{
    [Expected] private Toggle _toggle = null!;
    [Expected] private SceneObject _countBadge = null!;
    [Expected] private Label _countText = null!;

    /// <summary>The user has turned to this tab.</summary>
    public event Action<NotificationTabType>? Clicked;

    [Optional] public NotificationTabType Type { get; private set; }

    /// <summary>
    /// Raises Clicked as well if the toggle was off, just as a tap does.
    /// </summary>
    public void Select() => _toggle.IsOn = true;

    public void SetCount(int count)
    {
        _countBadge.SetActive(count > 0);
        _countText.Text = count.ToString();
    }

    protected override void OnCreated() => _toggle.OnValueChanged += isOn =>
    {
        // Changing tabs turns one toggle off and another on; reacting to both would report the tab
        // being left too.
        if (isOn) Clicked?.Invoke(Type);
    };
}
