using Modules.QuestManaging;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.Feed.Core;

/// <summary>What the feed opens with: a popup about the season, and once in a run the swipe tip for those who have no video yet.</summary>
public sealed class FeedEntrance(FeedPopupHelper popups, IQuestManager questManager, PageManager pageManager)
{
    private bool _isEnteringTipShown;

    public void Greet(BaseFeedArgs args)
    {
        if (popups.TryShowEndedSeasonPopup()) return;

        if (popups.TryShowSeasonStartPopup(ShowEnteringTip)) args.ShowHintsOnDisplay = false;
        else if (!args.BlockScrolling && !popups.IsPopupDisplayed(ShowEnteringTip)) ShowEnteringTip();
    }

    /// <summary>A frame later the feed is the current page; if it is not, the user has gone on and must not be led back.</summary>
    private void ShowEnteringTip() => RoutineSource.Instance.ExecuteWithFrameDelay(() =>
    {
        if (_isEnteringTipShown || !pageManager.IsCurrentPage(PageId.Feed) || questManager.IsQuestCompleted(QuestType.CREATE_VIDEO)) return;

        _isEnteringTipShown = true;
        questManager.GoToQuestTarget(QuestType.FEED_SWIPE);
    });
}
