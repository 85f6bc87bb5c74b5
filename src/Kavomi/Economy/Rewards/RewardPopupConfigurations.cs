/*
 * Carries the content of the reward popups from the caller to the popup. Each class passes its
 * popup type and close callback to the base class and exposes the rest as read-only properties, so
 * the content is settled on construction.
 */
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Tasks;

namespace UIManaging.PopupSystem.Configurations;

/// <summary>
/// The callback receives the popup's answer. SeasonRewardFlowManager takes true as a wish to see
/// the season's rewards, and anything else, null included, as no.
/// </summary>
public sealed class LevelUpPopupConfiguration(int previousLevel, int newLevel, Action<object?>? onClose = null)
    : PopupConfiguration(PopupType.LevelUpPopup, onClose, null)
{
    public int PreviousLevel => previousLevel;

    public int NewLevel => newLevel;
}

/// <summary>Milestones are ranks; equal ones mean that a reward was claimed without a new rank.</summary>
public sealed class CreatorScoreLevelUpPopupConfiguration(
    int milestone, int nextMilestone, int nextLevel, Sprite? badgeSprite, IEnumerable<CreatorBadgeReward> rewards,
    Action<object?>? onClose = null)
    : PopupConfiguration(PopupType.CreatorScoreLevelUpPopup, onClose, null)
{
    public int Milestone => milestone;

    public int NextMilestone => nextMilestone;

    public int NextLevel => nextLevel;

    /// <summary>Without one the badge of <see cref="Milestone"/> is shown.</summary>
    public Sprite? BadgeSprite => badgeSprite;

    public IEnumerable<CreatorBadgeReward> Rewards => rewards;
}

public sealed class TaskCompletedPopupConfiguration(
    int softCurrencyPayout, int hardCurrencyPayout, int experiencePayout, Action<object?>? onClose = null)
    : PopupConfiguration(PopupType.QuestCompletedPopup, onClose, null)
{
    /// <summary>
    /// The chained constructor has already set QuestCompletedPopup, so the body must replace the
    /// type afterwards. The hard currency is passed as 0, which hides its row in the popup.
    /// </summary>
    public TaskCompletedPopupConfiguration(TaskFullInfo taskFullInfo, Action<object?>? onClose = null)
        : this(taskFullInfo.SoftCurrencyPayout, 0, taskFullInfo.XpPayout, onClose) => PopupType = PopupType.TaskCompletedPopup;

    public int SoftCurrencyPayout => softCurrencyPayout;

    public int HardCurrencyPayout => hardCurrencyPayout;

    public int ExperiencePayout => experiencePayout;
}

public sealed class SeasonUnclaimedRewardsPopupConfiguration(
    ClaimPastRewardsResult? rewards, Action<object?>? onClose = null, string? title = null)
    : PopupConfiguration(PopupType.SeasonUnclaimedRewards, onClose, title)
{
    public ClaimPastRewardsResult? Rewards => rewards;
}
