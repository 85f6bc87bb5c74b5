using UIManaging.Pages.Notifications;

namespace Navigation.Args;

public sealed class NotificationPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.NotificationPage;

    /// <summary>Asks the server first, although there is something to show.</summary>
    public bool ForceRefresh { get; init; }

    /// <summary>The tab that the user has chosen, for the way back.</summary>
    public NotificationTabType? ShownTab { get; set; }

    public NotificationBookmark? Bookmark { get; set; }
}
