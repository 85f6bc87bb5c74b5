/*
 * Puts the season's rewards into the list view and keeps them in step with the user. ShowSkeleton
 * covers the time of loading, and Show follows with the content. New rows are made only by
 * ReloadData; otherwise the existing model is updated and its active cards are refreshed.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The rewards tab of the season page.</summary>
public sealed class SeasonRewardsContent : Component
{
    [Expected] private SeasonRewardsListView _listView = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SceneObject _premiumPassSkeleton = null!;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    public void Show()
    {
        SceneObject.SetActive(true);
        _states.Show(ContentState.Content);
        // Also true the first time, when the list has no data yet.
        if (_listView.ContextData?.Season != _seasonProvider.CurrentSeason) ReloadData();
        else _listView.RefreshActiveCards();
        _listView.UpdateScrollPosition();
    }

    public void ShowSkeleton()
    {
        _states.Show(ContentState.Loading);
        _premiumPassSkeleton.SetActive(!_localUser.HasPremiumPass);
        SceneObject.SetActive(true);
    }

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>
    /// Needs a current season. RefreshActiveData follows level and claims but not the premium pass,
    /// so a change of the pass takes a reload.
    /// </summary>
    public void ReloadData() => _listView.Initialize(new SeasonRewardsListModel(
        _seasonProvider.CurrentSeason!, _localUser.CurrentLevel, _localUser.ClaimedRewards, _localUser.HasPremiumPass, ShowPassIsActive));

    /// <summary>Follows the user's level and claims; rows that stay as they are keep their pictures.</summary>
    public void RefreshActiveData()
    {
        if (_listView.ContextData is not { } model) return;

        // Kept in a variable so that both updates run: placed after the || below, ApplyLevel would
        // be skipped whenever a claim was new.
        var hasLevelChanged = model.ApplyLevel(_localUser.CurrentLevel);
        if (model.MarkClaimed(_localUser.ClaimedRewards) || hasLevelChanged) _listView.RefreshActiveCards();
    }

    /// <summary>
    /// Updates the model and asks for no refresh here; does nothing before the list has data.
    /// </summary>
    public void SetRewardAsClaimed(long rewardId) => _listView.ContextData?.MarkClaimed(rewardId);

    private void ShowPassIsActive() => _popupManagerHelper.ShowPremiumPassPurchaseSucceedPopup(
        showSeasonRewardsButton: true, _popupManagerHelper.HidePremiumPassPurchaseSucceedPopup);
}
