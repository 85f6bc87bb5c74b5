namespace UIManaging.Localization;

public sealed class CreatorScorePageLocalization : LocalizedTexts
{
    public string LevelUpHeader => Text();
    public string RewardClaimedHeader => Text();
}
