/*
 * Shows one row for a group of likes, with the user's name, the number of grouped models and a
 * button that raises Clicked for a listener to expand or collapse the group.
 */
namespace UIManaging.Pages.Notifications;

/// <summary>Stands for many likes of one user, and shows them on demand.</summary>
public sealed class VideoLikeNotificationsGroupCellView : UserBasedNotificationItemView<NotificationsGroupModel>
{
    [Expected] private Button _showAllButton = null!;
    [Expected] private Label _text = null!;

    public event Action<NotificationsGroupModel>? Clicked;

    protected override string Description => string.Format(Localization.NewLikesOnVideoFormat, UserName, ContextData!.GroupedModels.Length);

    protected override void OnCreated()
    {
        base.OnCreated();
        _showAllButton.OnClick += () =>
        {
            Clicked?.Invoke(ContextData!);
            // Expanded is only read here, so the label is refreshed after the listeners have had
            // their chance to change it.
            UpdateText();
        };
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        UpdateText();
    }

    private void UpdateText() => _text.Text = ContextData!.Expanded ? Localization.HideAll : Localization.ShowAll;
}
