/*
 * Carries the data and callbacks that the currency popups read when they are configured or
 * clicked. Each concrete class hands its own PopupType to the base constructor. The two
 * configurations for missing funds share Price through an abstract base, so that one generic popup
 * can choose the currency icon for both.
 */
namespace UIManaging.PopupSystem.Configurations;

public abstract class MissingFundsPopupConfiguration(PopupType type) : PopupConfiguration(type, null, null)
{
    /// <summary>What the user cannot pay.</summary>
    public Money Price { get; set; }
}

public sealed class NotEnoughFundsPopupConfiguration() : MissingFundsPopupConfiguration(PopupType.NotEnoughFundsPopup)
{
    /// <summary>
    /// When true, NotEnoughFundsPopup takes the onboarding text and hides its rewards button,
    /// whatever the page or season.
    /// </summary>
    public bool IsOnboarding { get; set; }
}

public sealed class NotEnoughFundsWithBuyOptionPopupConfiguration()
    : MissingFundsPopupConfiguration(PopupType.NotEnoughFundsWithBuyOptionPopup)
{
    public Action? OnBuyClicked { get; set; }
    public Action? OnCancelClicked { get; set; }
}

public sealed class ConfirmCoinPurchasePopupConfiguration() : PopupConfiguration(PopupType.ConfirmCoinPurchase, null, null)
{
    public Action? OnConfirm { get; set; }
    /// <summary>
    /// Display text, shown as given; null becomes an empty label.
    /// </summary>
    public string? SoftCurrencyAmount { get; set; }
    public string? HardCurrencyCost { get; set; }
}

public sealed class AssetClaimedPopupConfiguration() : PopupConfiguration(PopupType.AssetClaimedPopup, null, null)
{
    public Sprite? Thumbnail { get; set; }
    public int? Level { get; set; }
}

public sealed class StorePopupConfiguration() : PopupConfiguration(PopupType.StorePopup, null, null)
{
    public Action? OnClosed { get; set; }
    public bool ShowSeasonRewardsButtonOnPremiumPassPurchase { get; set; }
}
