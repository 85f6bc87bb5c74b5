#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Gamification.Reward;

/// <summary>What a season or a crew pays: currency, an asset, or something of its own.</summary>
public interface IRewardModel : IThumbnailOwner
{
    int? SoftCurrency { get; }
    int? HardCurrency { get; }
    string Title { get; }
    AssetInfo Asset { get; }
}

public enum RewardType
{
    None = 0,
    SoftCurrency = 100,
    HardCurrency = 200,
    XP = 300,
    Asset = 400,
    Lootbox = 500,
}

public static class RewardExtensions
{
    /// <summary>A reward that pays several things counts as the first of them, in this order.</summary>
    public static RewardType GetRewardType(this IRewardModel rewardModel) => rewardModel switch
    {
        { SoftCurrency: not null } => RewardType.SoftCurrency,
        { HardCurrency: not null } => RewardType.HardCurrency,
        SeasonReward { Xp: not null } => RewardType.XP,
        CrewReward { LootBox: not null } => RewardType.Lootbox,
        { Asset: not null } => RewardType.Asset,
        _ => RewardType.None,
    };
}
