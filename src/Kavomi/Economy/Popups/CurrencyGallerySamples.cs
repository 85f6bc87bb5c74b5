/*
 * Builds one sample configuration for each of five popups, with fixed values and no callbacks set,
 * so a button that relies on a callback has nothing to invoke here.
 */
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Gallery;

internal sealed class CurrencyGallerySamples : IGallerySamples
{
    /// <summary>
    /// Each call builds new objects, so a change made to one sample does not reach the next call.
    /// </summary>
    public IEnumerable<PopupConfiguration> CreatePopups() =>
    [
        new NotEnoughFundsPopupConfiguration { Price = new Money(Gems: 50) },
        new NotEnoughFundsWithBuyOptionPopupConfiguration { Price = new Money(Coins: 500) },
        new ConfirmCoinPurchasePopupConfiguration { SoftCurrencyAmount = "500", HardCurrencyCost = "50" },
        new AssetClaimedPopupConfiguration { Title = "Rare", Level = 4 },
        new TaskInfoConfiguration { Title = "Dance in the rain", Description = "Put on a raincoat and show your best moves." },
    ];
}
