/*
 * Supplies the texts of the creator score page and of its rank rows.
 */
namespace UIManaging.Localization;

public sealed class CreatorScorePageLocalization : LocalizedTexts
{
    public string LevelUpHeader => Text();
    public string RewardClaimedHeader => Text();
    public string BonusRewardTitle => Text();
    public string RewardUnlockRequirementFormat => Text();
    public string RewardNotAvailableMessage => Text();
    public string RewardClaimFailedPopupTitle => Text();
    public string RewardClaimFailedCloseButton => Text();

    /// <summary>
    /// All names share one text, parted by '|' in rank order, so a translation must keep their
    /// order. An index beyond the last name gives an empty one.
    /// </summary>
    private string[] RankNames => Text().Split('|');

    /// <summary>Counted from 0 for the first rank that is reached by a badge.</summary>
    public string GetRankNameLocalized(int rank) => RankNames.ElementAtOrDefault(rank) ?? "";
}
