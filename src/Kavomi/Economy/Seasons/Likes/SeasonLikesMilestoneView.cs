using Common.Notifications;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.SeasonPage;

/// <summary>
/// Leads from a notification of the season's likes to their quest. Beside a snack bar it also notes that the user has seen it.
/// </summary>
public sealed class SeasonLikesMilestoneView : Component
{
    [Expected] private Button[] _readButtons = [];
    [Expected] private INotificationSource _source = null!;

    [Inject] private SeasonLikesNotificationHelper _helper = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void OnCreated()
    {
        foreach (var button in _readButtons) button.OnClick += OpenQuest;
    }

    protected override void OnEnabled()
    {
        _source.NotificationReceived += MarkAsRead;
        MarkAsRead();
    }

    protected override void OnDisabled() => _source.NotificationReceived -= MarkAsRead;

    private void OpenQuest()
    {
        _pageManager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Quests, _source.QuestId));
        // The server may not have heard of it when the snack bar came.
        MarkAsRead();
    }

    private void MarkAsRead()
    {
        if (_source is { ShouldRead: true, NotificationId: { } id }) _helper.MarkNotificationAsDisplayed(id);
    }
}
