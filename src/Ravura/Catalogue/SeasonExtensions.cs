/*
 * Gathers the premium rewards of a season in level order; levels without rewards add nothing.
 */
using Ravura.Models.ClientServer.Gamification;

namespace Extensions;

public static class SeasonExtensions
{
    public static SeasonReward[] GetPremiumLevelRewards(this CurrentSeason season) =>
        season.Levels.SelectMany(level => level.Rewards ?? []).Where(reward => reward.IsPremium).ToArray();
}
