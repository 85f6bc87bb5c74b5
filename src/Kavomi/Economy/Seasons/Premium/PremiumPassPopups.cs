/*
 * Holds two popups of the premium pass with their configurations: one fills a pass view from the
 * current season, the other confirms a purchase and can lead on to the rewards. Buttons are wired
 * once in OnCreated, while whatever differs from one showing to the next comes from the
 * configuration.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Popups.Store.SeasonPassProposal;

public sealed class PremiumPassPopupConfiguration() : PopupConfiguration(PopupType.PremiumPass, null, null);

public sealed class PremiumPassPurchasedPopupConfiguration() : PopupConfiguration(PopupType.PremiumPassPurchaseSuccess, null, null)
{
    public bool ShowSeasonRewardsButton { get; set; }

    /// <summary>The popup stays open; closing it is up to this action.</summary>
    public Action? OnSeasonRewardsButtonClicked { get; set; }

    public Action? OnExitClicked { get; set; }
}

/// <summary>Shows off the premium pass.</summary>
public sealed class PremiumPassPopup : BasePopup<PremiumPassPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private SeasonPassItemView _pass = null!;

    [Inject] private ISeasonProvider _seasonProvider = null!;

    protected override void OnCreated() => _closeButton.OnClick += Hide;

    protected override void OnConfigure(PremiumPassPopupConfiguration configuration)
    {
        // Without a current season the pass view is not initialized.
        if (_seasonProvider.CurrentSeason is { } season) _pass.Initialize(season);
    }
}

/// <summary>Tells that the premium pass is active.</summary>
public sealed class PremiumPassPurchasedPopup : BasePopup<PremiumPassPurchasedPopupConfiguration>
{
    [Expected] private Button _seasonRewardsButton = null!;
    [Expected] private Button _closeButton = null!;

    protected override void OnCreated()
    {
        // Config is read at the click and not captured here, so a popup that is configured anew
        // calls the action of its latest configuration.
        _seasonRewardsButton.OnClick += () => Config!.OnSeasonRewardsButtonClicked?.Invoke();
        // Goes through Answer, whereas the rewards button invokes its action directly and leaves
        // the popup open.
        _closeButton.OnClick += () => Answer(Config!.OnExitClicked);
    }

    protected override void OnConfigure(PremiumPassPurchasedPopupConfiguration configuration) =>
        _seasonRewardsButton.SetActive(configuration.ShowSeasonRewardsButton);
}
