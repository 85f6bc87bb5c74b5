#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Gamification;

/// <summary>What the rewards of past seasons paid.</summary>
public class ClaimPastRewardsResult
{
    public int RewardCount { get; set; }
    public int SoftCurrency { get; set; }
    public int HardCurrency { get; set; }
    public List<PastSeasonAssetReward> Assets { get; set; } = [];

    /// <summary>Adds up what two claims paid; an asset that both paid counts once.</summary>
    public static ClaimPastRewardsResult operator +(ClaimPastRewardsResult r1, ClaimPastRewardsResult r2) => new()
    {
        RewardCount = r1.RewardCount + r2.RewardCount,
        SoftCurrency = r1.SoftCurrency + r2.SoftCurrency,
        HardCurrency = r1.HardCurrency + r2.HardCurrency,
        Assets = [.. (r1.Assets ?? []).Concat(r2.Assets ?? []).DistinctBy(reward => reward.Id)],
    };
}

/// <summary>An asset that a past season paid.</summary>
public class PastSeasonAssetReward : IThumbnailOwner
{
    public long Id { get; set; }
    public AssetInfo Asset { get; set; }
    public string Title { get; set; }
    public List<FileInfo> Files { get; set; }
}
