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
    CrewStore crews, Seasons seasons, Ledger ledger, Shop shop, WorldTables tables, Session session, Caller caller)
{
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
        var rewards = tables.All<CrewReward>(REWARDS);
        return new CrewCompetition
        {
            TrophyScore = ScoreOf(crew),
            EndDate = seasons.EndOfWeek,
            WeekNumber = seasons.Week,
            Rewards = [.. rewards],
            ClaimedRewardIds = [.. rewards.Select(reward => reward.Id).Where(id => ledger.Has(caller.Id, ReasonOf(id)))],
        };
    }

    public string ReasonOf(long reward) => $"trophy hunt {seasons.Week} reward {reward}";

    /// <summary>A reward that the caller's crew has the trophies for.</summary>
    public CrewReward? FindReached(long id) =>
        crews.MembershipOf(caller.Id) is { } membership && tables.Find<CrewReward>(REWARDS, id) is { } reward
            && ScoreOf(membership.CrewId) >= reward.RequiredTrophyScore
            ? reward
            : null;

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
}
