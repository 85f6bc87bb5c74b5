/*
 * Tells the user that a price cannot be paid, in two variants over one generic base. On each
 * configuration the base compares the price with the local user's balance and sets the currency
 * icon. The plain variant then picks its text and decides whether to offer the way to the season
 * rewards; the other variant leaves the next step to the callbacks of its caller.
 */
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Shows the currency that is missing. When both are, it is the gems, for which one can get coins.</summary>
public abstract class MissingFundsPopup<TConfiguration> : BasePopup<TConfiguration> where TConfiguration : MissingFundsPopupConfiguration
{
    [Expected] private Icon _currency = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    protected override void OnConfigure(TConfiguration configuration)
    {
        // With Coins set to 0 only the gem part of the price is tested. A price of 50 gems against
        // a balance of 20 shows the diamond. Coins are not compared at all: whenever the gems
        // suffice, the coin icon appears, so the popup is meant for prices already known to be too
        // high.
        var lacksGems = !_localUser.UserBalance.Money.Covers(configuration.Price with { Coins = 0 });
        (_currency.Symbol, var color) = lacksGems ? ("diamond-fill", "sky") : ("coins-fill", "sun");
        _currency.Color = Look.Current.GetColor(color);
    }
}

public sealed class NotEnoughFundsPopup : MissingFundsPopup<NotEnoughFundsPopupConfiguration>
{
    [Expected] private Label _description = null!;
    [Expected] private Button _rewardsButton = null!;
    [Expected] private Button _okButton = null!;

    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IDataFetcher _catalogue = null!;
    [Inject] private NotEnoughFundsLocalization _localization = null!;

    protected override void OnCreated()
    {
        _okButton.OnClick += Hide;
        _rewardsButton.OnClick += LeadToRewards;
    }

    protected override void OnConfigure(NotEnoughFundsPopupConfiguration configuration)
    {
        // Without this call the currency icon would not follow the new price.
        base.OnConfigure(configuration);
        _description.Text = configuration.IsOnboarding ? _localization.OnboardingText : _localization.DefaultText;
        // A missing current page fails the pattern and counts as one that does not keep its work.
        var canLeave = !configuration.IsOnboarding
            && (UnsavedWork.Current.AllowsInterruptions || _pageManager.CurrentPage is { KeepsWorkForReturn: true });
        // Set on each configuration, in both directions, so that a button hidden for one price can
        // return for the next.
        _rewardsButton.SceneObject.SetActive(canLeave && _catalogue.CurrentSeason is not null);
    }

    private void LeadToRewards()
    {
        // Popups are closed and the unsaved work is released before the page changes, so the
        // season page does not open with either still held.
        _popupManager.CloseAllPopups();
        UnsavedWork.Current.Release();
        _pageManager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
    }
}

/// <summary>Stays open after "buy", until its caller has opened the store.</summary>
public sealed class NotEnoughFundsWithBuyOptionPopup : MissingFundsPopup<NotEnoughFundsWithBuyOptionPopupConfiguration>
{
    [Expected] private Button _buyButton = null!;
    [Expected] private Button _cancel = null!;

    protected override void OnCreated()
    {
        _buyButton.OnClick += () => Config?.OnBuyClicked?.Invoke();
        _cancel.OnClick += () => Answer(Config?.OnCancelClicked);
    }
}

public sealed class NotEnoughFundsLocalization : LocalizedTexts
{
    public string OnboardingText => Text();
    public string DefaultText => Text();
}
