using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;

namespace LocalServer.Crews;

/// <summary>The weekly competition of the crews: members bring trophies by what they do, and all of them share the rewards.</summary>
public class TrophyHunt(
    CrewStore crews, Seasons seasons, Ledger ledger, Shop shop, WorldTables tables, Session session, Caller caller, TimeProvider clock)
{
    /// <summary>Who has last week's rewards on the screen when it ends can still claim them for so long.</summary>
    private static readonly TimeSpan GRACE = TimeSpan.FromMinutes(5);

    private const string REWARDS = "economy/crew-rewards";
    private const string LOOT_BOXES = "economy/loot-boxes";

    private sealed class LootBoxPlan : IEntity
    {
        public long Id { get; set; }
        public List<LootBoxAsset> Assets { get; set; } = [];
    }

    public int ScoreOf(long crew, int week) => session.Value<int>($"select sum(count) from trophies where crew = {crew} and week = {week}");

    public int ScoreOf(long crew) => ScoreOf(crew, seasons.Week);

    public int TrophiesOf(long crew, long person) =>
        session.Value<int>($"select count from trophies where crew = {crew} and person = {person} and week = {seasons.Week}");

    public CrewCompetition Describe(long crew)
    {
        var week = seasons.Week;
        var rewards = tables.All<CrewReward>(REWARDS);
        return new CrewCompetition
        {
            TrophyScore = ScoreOf(crew, week),
            EndDate = seasons.EndOf(week),
            WeekNumber = week,
            Rewards = [.. rewards],
            ClaimedRewardIds = [.. rewards.Select(reward => reward.Id).Where(id => IsClaimed(id, week))],
        };
    }

    /// <summary>A reward that the caller's crew has the trophies for and he has not had, and what it is booked as.</summary>
    public (CrewReward Reward, string Reason)? FindClaimable(long id)
    {
        if (crews.MembershipOf(caller.Id) is not { } membership || tables.Find<CrewReward>(REWARDS, id) is not { } reward) return null;

        var now = clock.GetUtcNow().UtcDateTime;
        foreach (var week in new[] { seasons.WeekOf(now - GRACE), seasons.WeekOf(now) })
        {
            if (ScoreOf(membership.CrewId, week) >= reward.RequiredTrophyScore && !IsClaimed(id, week)) return (reward, ReasonOf(id, week));
        }
        return null;
    }

    /// <summary>All that may be in a loot box, with what it costs in the shop.</summary>
    public List<LootBoxAsset> GetAssets(long lootBox)
    {
        var offers = shop.Offers.ToDictionary(offer => (offer.Type, offer.AssetId), offer => offer.Terms);
        return tables.Get<LootBoxPlan>(LOOT_BOXES, lootBox).Assets.ConvertAll(asset =>
        {
            var terms = offers.GetValueOrDefault((asset.AssetType, asset.Id));
            return new LootBoxAsset
            {
                Id = asset.Id,
                AssetType = asset.AssetType,
                AssetTierId = asset.AssetTierId,
                SoftCurrency = terms?.AssetOfferSoftCurrencyPrice,
                HardCurrency = terms?.AssetOfferHardCurrencyPrice,
                Files = asset.Files,
            };
        });
    }

    private static string ReasonOf(long reward, int week) => $"trophy hunt {week} reward {reward}";

    private bool IsClaimed(long reward, int week) => ledger.Has(caller.Id, ReasonOf(reward, week));
}
