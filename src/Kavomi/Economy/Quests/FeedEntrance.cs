using System.Collections;
using Modules.QuestManaging;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.Feed.Core;

/// <summary>What the feed opens with: a popup about the season, and once in a run the swipe tip for those who have no video yet.</summary>
public sealed class FeedEntrance(FeedPopupHelper popups, IQuestManager questManager, PageManager pageManager)
{
    private bool _isEnteringTipShown;

    /// <param name="args">What the feed was opened with.</param>
    /// <param name="isShowing">Tells whether there is a video to see; until then nobody needs to know how to leave it.</param>
    public void Greet(BaseFeedArgs args, Func<bool> isShowing)
    {
        if (popups.TryShowEndedSeasonPopup()) return;

        if (popups.TryShowSeasonStartPopup(ShowTip)) args.ShowHintsOnDisplay = false;
        else if (!args.BlockScrolling && !popups.IsPopupDisplayed(ShowTip)) ShowTip();

        void ShowTip()
        {
            // Whoever comes to find a video for a quest has a tip about that.
            if (!args.FindVideoWithRemix) RoutineSource.Instance.StartRoutine(ShowEnteringTip(isShowing));
        }
    }

    /// <summary>A frame later the feed is the current page; if it is not, the user has gone on and must not be led back.</summary>
    private IEnumerator ShowEnteringTip(Func<bool> isShowing)
    {
        yield return null;
        yield return Wait.Until(() => isShowing() || !pageManager.IsCurrentPage(PageId.Feed));
        if (_isEnteringTipShown || !pageManager.IsCurrentPage(PageId.Feed) || questManager.IsQuestCompleted(QuestType.CREATE_VIDEO))
            yield break;

        _isEnteringTipShown = true;
        questManager.GoToQuestTarget(QuestType.FEED_SWIPE);
    }
}
