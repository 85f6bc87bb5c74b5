/*
 * Condenses the rewards of a premium pass into a few tiles. Setup has CreateModels merge them,
 * spawns a RewardItemView for each model that fits, and passes the number of the others to the
 * optional view at the end. Currency models come before assets, so the cut falls on assets first.
 */
using Extensions;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Localization;

namespace UIManaging.Popups.Store.SeasonPassProposal;

/// <summary>One of the three is set.</summary>
public sealed record SeasonRewardItemModel(AssetInfo? Asset = null, int? SoftCurrency = null, int? HardCurrency = null);

/// <summary>A few tiles for many rewards: all coins in one, all gems in one, and one for each asset.</summary>
public sealed class RewardsList : Component
{
    [Expected] private ViewSpawner _items = null!;
    [Optional] private int _maxItemToShow = 4;

    /// <summary>Takes the last place when not everything fits; without it the list just ends.</summary>
    [Optional] private ExploreMorePremiumRewardsView? _exploreMoreView;

    /// <summary>
    /// Rewards of 100 coins, 50 coins, 5 gems and two assets give four models: 150 coins, 5 gems
    /// and one for each asset.
    /// </summary>
    public static List<SeasonRewardItemModel> CreateModels(ICollection<SeasonReward> rewards)
    {
        List<SeasonRewardItemModel> models = [];
        // Sum skips nulls and answers 0 when nothing is left, so without this check a pass with no
        // coins would get a tile of 0.
        if (rewards.Any(reward => reward.SoftCurrency is not null))
            models.Add(new(SoftCurrency: rewards.Sum(reward => reward.SoftCurrency)));
        if (rewards.Any(reward => reward.HardCurrency is not null))
            models.Add(new(HardCurrency: rewards.Sum(reward => reward.HardCurrency)));

        // A reward with a currency counts only as currency, even if it has an asset too; one with
        // none of the three gets no tile.
        var assets = rewards.Where(reward => reward is { SoftCurrency: null, HardCurrency: null, Asset: not null });
        return [.. models, .. assets.Select(reward => new SeasonRewardItemModel(reward.Asset))];
    }

    public void Setup(ICollection<SeasonReward> rewards)
    {
        var models = CreateModels(rewards);
        // With a maximum of 4, five models show 3 tiles and a remainder of 2, since the last view
        // needs a place itself. Four models show all 4. Without that view, five models show 4 and
        // the fifth is dropped.
        var hasMore = _exploreMoreView != null && models.Count > _maxItemToShow;
        var shown = hasMore ? _maxItemToShow - 1 : _maxItemToShow;
        _items.Spawn<SeasonRewardItemModel, RewardItemView>(models.Take(shown));
        if (_exploreMoreView == null) return;

        _exploreMoreView.SetActive(hasMore);
        // The number can be zero or negative when everything fits, but the view is inactive then.
        _exploreMoreView.Setup(models.Count - shown);
        _exploreMoreView.Transform.SetAsLastSibling();
    }
}

public sealed class RewardItemView : BaseContextDataView<SeasonRewardItemModel>
{
    [Expected] private Label _text = null!;
    [Expected] private SceneObject _softCurrencyIcon = null!;
    [Expected] private SceneObject _hardCurrencyIcon = null!;
    [Expected] private RewardThumbnail _thumbnail = null!;

    protected override void OnInitialized()
    {
        var item = ContextData!;
        _softCurrencyIcon.SetActive(item.SoftCurrency is not null);
        _hardCurrencyIcon.SetActive(item.HardCurrency is not null);
        _thumbnail.Show(item.Asset, Resolution._128x128);
        // Assets carry no amount, so they read "x1".
        _text.Text = (item.SoftCurrency ?? item.HardCurrency)?.ToString() ?? "x1";
    }
}

public sealed class ExploreMorePremiumRewardsView : Component
{
    [Expected] private Label _text = null!;

    [Inject] private StorePageLocalization _localization = null!;

    public void Setup(int notShownRewardsCount) => _text.Text = string.Format(_localization.PremiumPassMoreRewards, notShownRewardsCount);
}
