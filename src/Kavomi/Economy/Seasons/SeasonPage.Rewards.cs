/*
 * Handles taps on reward tiles. Both kinds of claim go through Claim, which sends the request,
 * settles whether the reward was paid, tells the tile and updates the page; then currency runs the
 * reward flow, while an asset queues a popup. Previews look the reward up in the current season
 * and open the popup with a fresh model.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Gamification;
using UIManaging.Localization;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>What taps on the track's tiles do: claims and previews.</summary>
public sealed partial class SeasonPage
{
    [Expected] private SeasonRewardFlowManager _seasonRewardFlowManager = null!;

    [Inject] private IRewardsRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SeasonPageLocalization _localization = null!;
    [Inject] private SeasonRewardPreviewModel.Factory _previewModelFactory = null!;

    private async void OnCurrencyRewardClaimed(long rewardId, Action<bool> callback)
    {
        _seasonRewardFlowManager.Initialize();
        // Claim returns the reward even if the page is gone, so the page is checked again before
        // the flow runs on it.
        if (await Claim(rewardId, callback) is { } reward && !IsDestroyed)
            _seasonRewardFlowManager.Run(reward.Xp ?? 0, reward.Money.Coins, reward.Money.Gems);
    }

    private async void OnAssetRewardClaimed(long rewardId, Sprite? thumbnail, Action<bool> callback)
    {
        if (await Claim(rewardId, callback) is not { } reward) return;

        var level = reward.Level ?? 0;
        var title = string.Format(_localization.AssetClaimedTier, level);
        _popupManager.PushPopupToQueue(new AssetClaimedPopupConfiguration { Thumbnail = thumbnail, Level = level, Title = title });
        // Claim returns without this refresh when it succeeds on a living page.
        _localUser.RefreshUserInfo();
    }

    /// <summary>Answers the reward when it was paid. The user may be elsewhere by then.</summary>
    private async Task<SeasonReward?> Claim(long rewardId, Action<bool> callback)
    {
        // Looked up before the awaits, from the season in which the tile was tapped.
        var reward = GetReward(rewardId);
        var result = await _ravura.ClaimLevelReward(rewardId);
        // The predicate recognizes the payment in the user's progress, by the reward's id among
        // the claimed ones.
        var isPaid = await _localUser.IsPaid(result, progress => progress.RewardClaimed?.Contains(rewardId) is true);
        // Called for either outcome, and also when the page is already destroyed.
        callback(isPaid);

        if (!isPaid)
            _snackBarHelper.ShowIfUnpaid(result, $"Failed to claim level reward {rewardId}, reason: ", _localization.ClaimFailedMessage);
        // Does not depend on the page, as the new asset belongs to the user wherever they are.
        if (isPaid && reward?.Asset is not null) _dataFetcher.RefreshUserAssets();

        if (isPaid && !IsDestroyed)
        {
            _rewardsContent.SetRewardAsClaimed(rewardId);
            return reward;
        }

        // Also after a failure: another device may have claimed it.
        if (!IsDestroyed) _rewardFlowManager.ReleaseWallet();
        _localUser.RefreshUserInfo();
        // Reached after a failure, or when a paid claim outlived the page; in the second case the
        // caller still gets the reward.
        return isPaid ? reward : null;
    }

    private void OnPreviewRequested(long rewardId) => PreviewReward(rewardId, isLocked: false);

    private void OnLockedRewardClicked(long rewardId) => PreviewReward(rewardId, isLocked: true);

    private void PreviewReward(long rewardId, bool isLocked)
    {
        // Also guards GetTargetLevel, which takes for granted that there is a season and a level
        // with this reward.
        if (GetReward(rewardId) is not { } reward) return;

        // A bonus that is far away looks locked, but needs no pass.
        _previewPopup.Show(_previewModelFactory.Create(reward, GetTargetLevel(rewardId), isLocked && reward.IsPremium));
        _amplitudeManager.LogEventWithEventProperties("preview_season_reward", new Dictionary<string, object>
        {
            ["Season Reward ID"] = reward.Id,
            ["Season ID"] = reward.SeasonId,
            ["Reward Level"] = reward.Level!,
            ["Season Track"] = reward.IsPremium ? "Premium" : "Free",
            ["Asset ID"] = reward.Asset?.Id!,
        });
    }

    /// <summary>
    /// Null when there is no season or no level has the reward; levels without a reward list count
    /// as empty.
    /// </summary>
    private SeasonReward? GetReward(long rewardId) =>
        _dataFetcher.CurrentSeason?.Levels.SelectMany(level => level.Rewards ?? []).FirstOrDefault(reward => reward.Id == rewardId);

    /// <summary>The level's place in the list, counted from 1.</summary>
    private int GetTargetLevel(long rewardId) =>
        _dataFetcher.CurrentSeason!.Levels.FindIndex(level => level.Rewards?.Exists(reward => reward.Id == rewardId) is true) + 1;
}
