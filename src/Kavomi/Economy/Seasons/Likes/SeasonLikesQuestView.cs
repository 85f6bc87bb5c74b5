/*
 * Draws one likes quest: its part of the progress line, its reward and its claim button. Locate
 * turns the user's likes and the neighbouring goals into a position within the row, so that the
 * rows together form one line. A tap goes to the quest model, whose events bring the outcome back
 * to ShowPanel. Rows are recycled while models live on, so the subscriptions are taken up and
 * dropped with each model.
 */
using Extensions;
using Ravura.Models.ClientServer.Gamification;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.SeasonPage;

/// <summary>One milestone, with its stretch of the line that runs through all of them.</summary>
public sealed class SeasonLikesQuestView : BaseContextDataView<SeasonLikesQuestModel>
{
    /// <summary>
    /// The quest's own point lies in the middle of its row, with half a stretch on either side.
    /// </summary>
    private const float MILESTONE = 0.5f;

    [Expected] private RectTransform _progressLine = null!;
    [Expected] private RectTransform _progressFill = null!;
    [Expected] private RectTransform _progressHeart = null!;
    [Expected] private Label _progressText = null!;
    [Expected] private SceneObject _reachedMark = null!;
    [Expected] private SceneObject _unclaimedObj = null!;
    [Expected] private SceneObject _claimedObj = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private SceneObject _xpObj = null!;
    [Expected] private SceneObject _softCurrencyObj = null!;
    [Expected] private SceneObject _hardCurrencyObj = null!;
    [Expected] private Label _rewardAmount = null!;
    [Expected] private Label _questDescriptionText = null!;

    [Inject] private QuestLocalization _localization = null!;

    /// <summary>
    /// How far down the row the user stands: 0 is half way from the quest before, 0.5 this quest, 1 half way to the next.
    /// The heart shows in the one row whose stretch holds the user's likes.
    /// </summary>
    public static (float Way, bool HasHeart) Locate(SeasonLikesQuestModel quest)
    {
        // Likes become a float so that the divisions below keep their fractions.
        var (likes, target) = ((float)quest.CurrentUserLikes, quest.CurrentQuestLikes);
        if (likes < target)
        {
            var previous = quest.PreviousQuestLikes ?? 0;
            // From 10 to 50 with 40 likes: 30 / 40 - 0.5 = 0.25. With 20 likes it is -0.25, which
            // becomes 0 without a heart, as the row before holds it. Equal goals would divide by
            // zero, so they count as not reached.
            var way = previous == target ? -1 : (likes - previous) / (target - previous) - MILESTONE;
            return (Math.Max(way, 0), way >= 0 || quest.PreviousQuestLikes is null);
        }

        // Nothing lies beyond the last quest, so the heart stays at its point however many likes
        // there are.
        if (quest.NextQuestLikes is not { } next) return (MILESTONE, true);

        // From 10 to 50 with 20 likes: 0.5 + 10 / 40 = 0.75. At 30 likes it is exactly 1 and the
        // heart passes to the next row, where the same likes give 0.
        var beyond = next == target ? 1 : MILESTONE + (likes - target) / (next - target);
        return (Math.Min(beyond, 1), beyond < 1);
    }

    /// <summary>
    /// Added once per row, so it reads ContextData at the tap to reach the quest shown at that
    /// time.
    /// </summary>
    protected override void OnCreated() => _claimButton.OnClick += () =>
    {
        ContextData!.ClaimReward();
        ShowPanel();
    };

    protected override void OnInitialized()
    {
        ShowProgress(ContextData!);
        ShowReward(ContextData!.Reward);
        ShowPanel();
        ContextData.OnRewardClaimed += ShowPanel;
        ContextData.OnRewardFailed += ShowPanel;
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        // Left subscribed, the longer-lived model would go on redrawing a row that may show
        // another quest.
        ContextData.OnRewardFailed -= ShowPanel;
        ContextData.OnRewardClaimed -= ShowPanel;
    }

    private void ShowProgress(SeasonLikesQuestModel quest)
    {
        var (way, hasHeart) = Locate(quest);
        // The last row's line ends at its quest instead of running on to the bottom edge.
        _progressLine.AnchorMin = _progressLine.AnchorMin with { Y = quest.NextQuestLikes is null ? MILESTONE : 0 };
        // Anchors count from the bottom but the way from the top: a way of 0.75 puts the lower
        // edge of the fill at 0.25.
        _progressFill.AnchorMin = _progressFill.AnchorMin with { Y = 1 - way };
        _progressHeart.AnchorMin = _progressHeart.AnchorMax = _progressHeart.AnchorMin with { Y = 1 - way };
        _progressHeart.SetActive(hasHeart);
        _progressText.Text = quest.CurrentUserLikes.ToString();
        _reachedMark.SetActive(quest.CurrentUserLikes >= quest.CurrentQuestLikes);
    }

    private void ShowReward(SeasonReward? reward)
    {
        _xpObj.SetActive(reward?.Xp > 0);
        _softCurrencyObj.SetActive(reward?.SoftCurrency > 0);
        _hardCurrencyObj.SetActive(reward?.HardCurrency > 0);

        // One amount is shown, the first above zero in the order XP, soft, hard currency. XP 0
        // with 50 soft gives 50; without any the label is empty.
        var amount = new[] { reward?.Xp, reward?.SoftCurrency, reward?.HardCurrency }.FirstOrDefault(paid => paid > 0);
        _rewardAmount.Text = $"{amount}";
        if (reward is not null && amount is null) Log.Error($"Unsupported reward type for reward {reward.Id}");
    }

    private void ShowPanel()
    {
        var quest = ContextData!;
        _questDescriptionText.Text = _localization.GetLocalized(quest.Title);
        _unclaimedObj.SetActive(!quest.Claimed);
        _claimedObj.SetActive(quest.Claimed);
        // Claim in SeasonLikesContent relies on this test for a reward that isn't null.
        _claimButton.SetActive(quest.CurrentUserLikes >= quest.CurrentQuestLikes && quest.Reward is not null);
        // Blocks the button while the answer is awaited; either outcome event runs this method
        // again and frees it.
        _claimButton.Interactable = !quest.IsClaiming;
    }
}
