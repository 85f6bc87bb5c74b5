/*
 * Show stores the model and ShowState derives the view from two facts: how many levels are missing
 * and whether the premium pass is lacking. These choose the texts, the icons and which of the buy,
 * try-on and explore buttons appear. While the popup is enabled, each balance update derives the
 * view again and may close it. Hide cancels a running try-on and drops the model, after which a
 * refresh has nothing to draw.
 */
using Extensions;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.Common;
using UIManaging.Common.Rewards;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Shows one reward large, with the level that unlocks it and the next step towards it.</summary>
public sealed class SeasonRewardPreviewPopup : Component
{
    [Expected] private CurrencyAmountView _currency = null!;
    [Expected] private RewardThumbnail _assetImage = null!;
    [Expected] private Label _levelText = null!;
    [Expected] private Label _levelLabelText = null!;
    [Expected] private Label _statusText = null!;
    [Expected] private SceneObject _lockedIcon = null!;
    [Expected] private SceneObject _claimedIcon = null!;
    [Expected] private Button _tryItOnButton = null!;
    [Expected] private Button _exploreButton = null!;
    [Expected] private SeasonLevelPurchaseButton _levelPurchaseButton = null!;
    [Optional] private SeasonNoFundsPopup? _noFundsPopup;

    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SeasonPageLocalization _localization = null!;

    /// <summary>
    /// Null while nothing is previewed, which Hide and ShowState use as their sign to do nothing.
    /// </summary>
    private SeasonRewardPreviewModel? _model;

    public void Show(SeasonRewardPreviewModel model)
    {
        _model = model;
        SceneObject.SetActive(true);
        ShowState();

        var isAsset = model.Reward.GetRewardType() == RewardType.Asset;
        _currency.SetActive(!isAsset);
        if (isAsset) _assetImage.Show(model.Reward.Asset, Resolution._512x512);
        else _currency.Show(model.Reward);
    }

    public void Hide()
    {
        // Closing can be asked for twice, by a finished purchase and by a balance update; the
        // second call ends here.
        if (_model is null) return;

        // Has to come before the model is dropped, or a try-on still loading would open the editor
        // after the popup has closed.
        _model.CancelLoading();
        _model = null;
        Entrance.LeaveAll(SceneObject);
        SceneObject.SetActive(false);
        _assetImage.Clear();
    }

    protected override void OnCreated()
    {
        // The model is read at the click, so this one handler serves whichever reward is shown.
        _tryItOnButton.OnClick += () => _tryItOnButton.Run(_model!.TryAsset);
        _exploreButton.OnClick += () =>
        {
            // Goes before Hide, which sets the model to null.
            _model?.ExplorePremium();
            Hide();
        };
        _levelPurchaseButton.OnLevelPurchased += Hide;
        _levelPurchaseButton.OnPurchaseFailed += ExplainFailure;
    }

    protected override void OnEnabled() => _localUser.UserBalanceUpdated += Refresh;

    protected override void OnDisabled() => _localUser.UserBalanceUpdated -= Refresh;

    /// <summary>
    /// The level may rise while the preview is open, and with it the price falls. Once it is reached, the tile below offers the reward.
    /// </summary>
    private void Refresh()
    {
        // The buy button is active only while levels are missing, so its state before and after
        // ShowState tells whether the target was just reached. For target 5, going from level 3 to
        // 4 only lowers the price, while going from 4 to 5 closes the popup. A locked reward never
        // shows the button, so its preview stays open.
        var wasOutOfReach = _levelPurchaseButton.IsActiveSelf();
        ShowState();
        if (wasOutOfReach && !_levelPurchaseButton.IsActiveSelf()) Hide();
    }

    private void ShowState()
    {
        if (_model is not { } model) return;

        // Clamped so that a user beyond the target, say at level 7 for target 5, gets 0 and not
        // -2; the cases in Describe and the total price rely on that.
        var missing = Math.Max(model.TargetLevel - model.CurrentLevel, 0);
        var isOpen = missing == 0 && !model.IsLocked;
        _levelText.Text = model.TargetLevel.ToString();
        (_levelLabelText.Text, _statusText.Text) = Describe(model, missing);

        // Setting the amount also rewrites the price labels, so the button appears with the right
        // price.
        _levelPurchaseButton.LevelAmount = missing;
        _levelPurchaseButton.SetActive(missing > 0 && !model.IsLocked);
        // Of the rewards that are reached and not locked, only wardrobe assets can be tried on.
        _tryItOnButton.SetActive(isOpen && model.Reward.Asset?.AssetType == AssetStoreAssetType.Wardrobe);
        _exploreButton.SetActive(model.IsLocked);
        _lockedIcon.SetActive(model.IsLocked);
        _claimedIcon.SetActive(isOpen);
    }

    /// <summary>
    /// The first match wins: reached levels, then locked rewards, then levels that are not for sale
    /// because their price is 0. With 3 levels missing and no price, the status counts the 3
    /// levels; with a price, the label offers to unlock them and the status names the target. One
    /// missing level takes the singular text.
    /// </summary>
    private (string Label, string Status) Describe(SeasonRewardPreviewModel model, int missing) => (missing, model.IsLocked) switch
    {
        (0, true) => (
            string.Format(_localization.RewardPreviewClaimedLabelLocked, model.TargetLevel),
            _localization.RewardPreviewClaimedStatusLocked),
        (0, false) => (string.Format(_localization.RewardPreviewClaimedLabelUnlocked, model.TargetLevel), model.Reward.Asset is null
            ? _localization.RewardPreviewClaimedStatusUnlockedReward
            : _localization.RewardPreviewClaimedStatusUnlockedAsset),
        (_, true) => (_localization.RewardPreviewUnclaimedLabel, _localization.RewardPreviewUnclaimedStatusLocked),
        _ when _levelPurchaseButton.Price == 0 => (
            _localization.RewardPreviewUnclaimedLabel,
            string.Format(_localization.RewardPreviewUnclaimedStatusUnlocked, missing)),
        _ => (
            string.Format(missing == 1 ? _localization.RewardPreviewUnlockLevel : _localization.RewardPreviewUnlockLevels, missing),
            string.Format(_localization.RewardPreviewClaimedLabelUnlocked, model.TargetLevel)),
    };

    /// <summary>
    /// Lack of gems is explained only to a user who is still waiting. If the user has left, the
    /// gems suffice or there is no such popup, the general message appears instead.
    /// </summary>
    private void ExplainFailure(bool isInView)
    {
        // Compares the current balance with the total for the amount that ShowState set last.
        var lacksGems = isInView && !_localUser.UserBalance.Money.Covers(new Money(Gems: _levelPurchaseButton.TotalPrice));
        if (lacksGems && _noFundsPopup != null) _noFundsPopup.Show();
        else _snackBarHelper.ShowFailSnackBar(_localization.PurchaseFailedMessage);
    }
}
