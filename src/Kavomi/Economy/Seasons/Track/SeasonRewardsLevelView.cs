/*
 * Draws a level's colours, badge, number and connecting line, and then its two rewards. Each
 * reward has a currency view and an asset view, of which ShowReward opens at most one, in the
 * state that StateOf works out. Whether the level can be claimed comes ready from the model.
 */
using Extensions;
using Ravura.Models.ClientServer.Gamification.Reward;
using UIManaging.Common;
using UIManaging.Common.Rewards;

namespace UIManaging.Pages.SeasonPage;

/// <summary>One level of the track, with its free and its premium reward.</summary>
public sealed class SeasonRewardsLevelView : BaseContextDataView<SeasonRewardsLevelModel>
{
    [Expected] private Image _background = null!;
    [Expected] private Color _lockedColor;
    [Expected] private Color _unlockedColor;
    [Expected] private Image _levelLine = null!;
    [Expected] private Color _lockedLineColor;
    [Expected] private Color _unlockedLineColor;
    [Expected] private SceneObject _unlockedBadge = null!;
    [Expected] private Label _levelText = null!;
    [Expected] private CurrencyRewardView _freeCurrencyReward = null!;
    [Expected] private AssetRewardView _freeAssetReward = null!;
    [Expected] private CurrencyRewardView _premiumCurrencyReward = null!;
    [Expected] private AssetRewardView _premiumAssetReward = null!;

    protected override void OnInitialized()
    {
        var level = ContextData!;
        _background.Color = level.CanBeClaimed ? _unlockedColor : _lockedColor;
        _levelLine.Color = level.CanBeClaimed ? _unlockedLineColor : _lockedLineColor;
        _unlockedBadge.SetActive(level.CanBeClaimed);
        _levelText.Text = level.Level.ToString();

        // The line runs from the middle of the first row to the middle of the last.
        _levelLine.Rect.AnchorMax = _levelLine.Rect.AnchorMax with { Y = level.IsFirst ? 0.5f : 1 };
        // An anchor of 1 is the top of the row and 0 the bottom: the first row has the line from
        // 0.5 to 0, the last from 1 to 0.5. A row that is both keeps 0 here, as two anchors at 0.5
        // would leave the line no height.
        _levelLine.Rect.AnchorMin = _levelLine.Rect.AnchorMin with { Y = level.IsLast && !level.IsFirst ? 0.5f : 0 };

        ShowReward(level.FreeReward, _freeCurrencyReward, _freeAssetReward, isLocked: false);
        ShowReward(level.PremiumReward, _premiumCurrencyReward, _premiumAssetReward, isLocked: !level.IsPremium);
    }

    private void ShowReward(SeasonRewardWrapper wrapper, IRewardView currencyView, IRewardView assetView, bool isLocked)
    {
        // Both are hidden first, since the level shown before may have used the other view, and a
        // level without this reward leaves its place empty.
        currencyView.Hide();
        assetView.Hide();
        if (wrapper.Type == RewardType.None) return;

        (wrapper.Type == RewardType.Asset ? assetView : currencyView).Show(wrapper.Reward!, StateOf(wrapper, isLocked));
    }

    private RewardState StateOf(SeasonRewardWrapper wrapper, bool isLocked)
    {
        // The order matters: a claimed reward stays claimed even without the pass, and a premium
        // reward without the pass is locked even if its level is reached.
        if (wrapper.IsClaimed) return RewardState.Claimed;
        if (isLocked) return RewardState.Locked;
        return ContextData!.CanBeClaimed ? RewardState.Available : RewardState.Obtainable;
    }
}
