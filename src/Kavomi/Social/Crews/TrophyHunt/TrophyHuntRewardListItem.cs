/*
 * Shows one milestone of the trophy hunt: its reward, the score it needs and its stretch of the
 * progress bar. The reward's type picks one of three views, and the other two are hidden.
 */
using Ravura.Models.ClientServer.Gamification.Reward;
using UIManaging.Common;
using UIManaging.Common.Rewards;

namespace UIManaging.Pages.Crews.TrophyHunt;

public sealed class TrophyHuntRewardListItem : BaseContextDataView<CrewRewardWrapper>
{
    [Expected] private CurrencyRewardView _currencyReward = null!;
    [Expected] private AssetRewardView _assetReward = null!;
    [Expected] private LootboxRewardView _lootboxRewardView = null!;
    [Expected] private Label _milestone = null!;
    [Optional] private RectTransform? _progress;

    protected override void OnInitialized()
    {
        var (reward, state, fill) = ContextData!;
        // An unexpected type throws here, before any view has changed.
        RewardView shown = reward.GetRewardType() switch
        {
            RewardType.SoftCurrency or RewardType.HardCurrency => _currencyReward,
            RewardType.Asset => _assetReward,
            RewardType.Lootbox => _lootboxRewardView,
            var type => throw new ArgumentOutOfRangeException(nameof(RewardType), type, "Unexpected reward type"),
        };
        // A reused item may still show another type of reward, so the views not chosen are hidden
        // each time.
        foreach (var view in new RewardView[] { _currencyReward, _assetReward, _lootboxRewardView }.Where(view => view != shown))
            view.Hide();
        shown.Show(reward, state);
        _milestone.Text = reward.RequiredTrophyScore.ToString();
        // The margin takes up the unfilled part: at a height of 200, a fill of 0.25 leaves a
        // margin of 150, and a fill of 1 leaves none.
        if (_progress != null) _progress.Margin = new Padding(0, 0, 0, (1 - fill) * SceneObject.Rect!.Height);
    }
}
