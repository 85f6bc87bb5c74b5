/*
 * Holds three rows whose text comes straight from localization and their own model, with no
 * loading of their own. The season row also acts as a notification source, announcing itself after
 * each initialization; the battle row hands taps to StyleBattleNotificationHelper; the deleted
 * video row passes its event to a thumbnail.
 */
using Common.Notifications;
using Extensions;
using Modules.Notifications;
using UIManaging.Common;

namespace UIManaging.Pages.Notifications;

/// <summary>The likes of a season have reached a goal. The views beside it lead to the season's quests.</summary>
public sealed class NotificationSeasonLikesItemView : NotificationItemView<NotificationSeasonLikesItemModel>, INotificationSource
{
    /// <summary>
    /// Raised at the end of every initialization, when the ids below can already be read. A
    /// listener that subscribes later doesn't hear of the present notification.
    /// </summary>
    public event Action? NotificationReceived;

    public long? NotificationId => ContextData?.Id;

    public long? QuestId => ContextData?.QuestId;

    public bool ShouldRead => false;

    /// <summary>
    /// Zero likes has a text without a number, 1 takes the singular format, and 5, for example, is
    /// put into the plural one.
    /// </summary>
    protected override string Description => ContextData!.Likes switch
    {
        0 => Localization.SeasonZeroLikesFormat,
        1 => string.Format(Localization.SeasonLikesFormatOne, 1),
        var likes => string.Format(Localization.SeasonLikesFormat, likes),
    };

    protected override void OnInitialized()
    {
        base.OnInitialized();
        NotificationReceived?.Invoke();
    }
}

/// <summary>A style battle has been decided. It leads to the results.</summary>
public sealed class NotificationStyleBattleResultItemView : NotificationItemView<NotificationStyleBattleResultItemModel>
{
    [Expected] private Button[] _buttons = [];

    [Inject] private StyleBattleNotificationHelper _battles = null!;

    protected override string Description => Localization.StyleBattleResultFormat;

    protected override void OnCreated()
    {
        // The model is read at the moment of the tap, so a reused row opens the battle it shows
        // now. Its GroupId serves as the task id.
        foreach (var button in _buttons) button.OnClick += () => _battles.OpenResult(ContextData!.GroupId);
    }
}

/// <summary>Shows which video is gone.</summary>
public sealed class NotificationVideoDeletedItemView : NotificationItemView<NotificationVideoDeletedItemModel>
{
    [Expected] private EventThumbnail _eventThumbnail = null!;

    protected override string Description => Localization.VideoDeletedFormat;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _eventThumbnail.Initialize(ContextData!.Notification.Event);
    }
}
