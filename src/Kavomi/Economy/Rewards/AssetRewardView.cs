using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.Common;

namespace UIManaging.Common.Rewards;

/// <summary>The tile of a piece of clothing, a place, a move or another asset.</summary>
public class AssetRewardView : RewardView
{
    [Expected] protected RewardThumbnail _thumbnail = null!;

    protected override void ShowReward(IRewardModel reward) => _thumbnail.Show(reward.Asset, Resolution._256x256);

    protected override void OnClaimButtonClicked(IRewardModel reward) => PageModel.OnAssetRewardClaimed(reward.Id, _thumbnail.HandOver());
}

/// <summary>The tile of a crew's loot box.</summary>
public sealed class LootboxRewardView : AssetRewardView
{
    protected override void ShowReward(IRewardModel reward) => _thumbnail.Show(((CrewReward)reward).LootBox, Resolution._256x256);

    protected override void OnClaimButtonClicked(IRewardModel reward) => PageModel.OnLootboxRewardClaimed(reward.Id, _thumbnail.HandOver());
}
