/*
 * Fills two currency elements and a grid of assets from the configuration, then fits the scroll
 * area to the number of rows. Missing rewards count as zero currency and no assets.
 */
using Extensions;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Pages.Tasks.RewardPopUp;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Lists what the server has paid for rewards that were left unclaimed when a season ended.</summary>
public sealed class SeasonUnclaimedRewardsPopup : BasePopup<SeasonUnclaimedRewardsPopupConfiguration>
{
    [Expected] private Button _claimButton = null!;
    [Expected] private GridLayout _grid = null!;
    [Expected] private ViewSpawner _items = null!;
    [Expected] private ScrollView _scrollRect = null!;
    [Expected] private TaskCompletedPopupRewardElement _softCurrencyReward = null!;
    [Expected] private TaskCompletedPopupRewardElement _hardCurrencyReward = null!;
    [Optional] private int _scrollableRowsThreshold = 20;

    /// <summary>
    /// Ignores the result that it is given: whoever waits for the popup gets the configured rewards
    /// instead.
    /// </summary>
    public override void Hide(object? result) => base.Hide(Config?.Rewards);

    protected override void OnCreated() => _claimButton.OnClick += Hide;

    protected override void OnConfigure(SeasonUnclaimedRewardsPopupConfiguration configuration)
    {
        _softCurrencyReward.ShowIfPositive(configuration.Rewards?.SoftCurrency ?? 0);
        _hardCurrencyReward.ShowIfPositive(configuration.Rewards?.HardCurrency ?? 0);

        var assets = configuration.Rewards?.Assets ?? [];
        _items.Spawn<IThumbnailOwner, AssetRewardItem>(assets.Select(reward => reward.Asset));

        // Half a row shows that there is more.
        var rows = (assets.Count + _grid.Columns - 1) / _grid.Columns;
        // The division above rounds up: 9 assets in 4 columns make 3 rows. With a threshold of 20,
        // 20 rows are shown whole and do not scroll, while 25 rows scroll in a height of 20.5.
        var shownRows = Math.Min(rows, _scrollableRowsThreshold + 0.5f);
        _scrollRect.SetActive(rows > 0);
        _scrollRect.Vertical = rows > _scrollableRowsThreshold;
        // Each row counts with its spacing, the last one included.
        _scrollRect.SceneObject.Rect!.Height = (_grid.CellSize.Y + _grid.Spacing.Y) * shownRows;
    }
}
