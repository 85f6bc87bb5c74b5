/*
 * Works from the user data at hand, refreshed first on request, and yields a count, which is 0
 * without a season.
 */
using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Counts the rewards of the season that the user could claim now.</summary>
public sealed class SeasonRewardsHelper(ISeasonProvider seasonProvider, LocalUserDataHolder localUser)
{
    public async Task<int> IsClaimableRewardAvailable(bool forceUpdate)
    {
        if (forceUpdate) await localUser.RefreshUserInfoAsync();
        if (seasonProvider.CurrentSeason is not { } season) return 0;

        var claimed = localUser.ClaimedRewards;
        // TakeWhile stops at the first level above the user's, so Levels has to be in ascending
        // order: at level 3, levels 1 to 3 count.
        return season.Levels
            .TakeWhile(level => level.Level <= localUser.CurrentLevel)
            .SelectMany(level => level.Rewards ?? [])
            .Count(reward => (!reward.IsPremium || localUser.HasPremiumPass) && !claimed.Contains(reward.Id));
    }
}
