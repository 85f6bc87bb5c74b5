/*
 * Fills its view from the season it is initialized with: the list of premium rewards, the time
 * left and the first marketing screenshot. The explore button is optional and opens the premium
 * pass popup.
 */
using Extensions;
using Ravura.Models.ClientServer.Gamification;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Popups.Store.SeasonPassProposal;

/// <summary>What a season's premium pass brings: its artwork, its rewards and the time left.</summary>
public sealed class SeasonPassItemView : BaseContextDataView<CurrentSeason>
{
    [Expected] private ThumbnailLoader _artwork = null!;
    [Expected] private RewardsList _rewardsList = null!;
    [Expected] private Label _timeText = null!;
    [Optional] private Button? _exploreButton;

    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private StorePageLocalization _localization = null!;

    protected override void OnCreated()
    {
        if (_exploreButton != null) _exploreButton.OnClick += () => _popupManagerHelper.ShowPremiumPassPopup();
    }

    protected override void OnInitialized()
    {
        var season = ContextData!;
        _rewardsList.Setup(season.GetPremiumLevelRewards());
        _timeText.Text = string.Format(_localization.PremiumPassTimeLeft, season.EndDate.GetFormattedTimeLeft());
        // Only the first screenshot is used. Comparing it with the loader's current one spares a
        // reload when the view is initialized again with the same artwork; a season without
        // screenshots leaves the loader untouched.
        if (season.MarketingScreenshots is [var artwork, ..] && artwork != _artwork.ContextData) _artwork.Initialize(artwork);
    }
}
