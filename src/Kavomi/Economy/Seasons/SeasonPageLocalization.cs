/*
 * Gives the season's screens their texts by name, some of them patterns that the caller completes
 * with string.Format.
 */
namespace UIManaging.Localization;

public sealed class SeasonPageLocalization : LocalizedTexts
{
    public string SeasonTimeLeft => Text();
    /// <summary>
    /// SeasonPopup puts the season's title into this pattern, so a translation has to keep its
    /// placeholder.
    /// </summary>
    public string SeasonExploreDescription => Text();
    public string AssetClaimedTier => Text();
    /// <summary>
    /// Takes a level number, which the repeatable bonuses row fills in.
    /// </summary>
    public string LevelUnlockRequirement => Text();
    public string ClaimFailedMessage => Text();
    public string PurchaseFailedMessage => Text();
    public string TryOnFailedMessage => Text();
    public string RewardPreviewClaimedLabelLocked => Text();
    public string RewardPreviewClaimedLabelUnlocked => Text();
    public string RewardPreviewClaimedStatusLocked => Text();
    public string RewardPreviewClaimedStatusUnlockedAsset => Text();
    public string RewardPreviewClaimedStatusUnlockedReward => Text();
    public string RewardPreviewUnclaimedLabel => Text();
    public string RewardPreviewUnclaimedStatusLocked => Text();
    public string RewardPreviewUnclaimedStatusUnlocked => Text();
    public string RewardPreviewUnlockLevel => Text();
    public string RewardPreviewUnlockLevels => Text();
}
