namespace Ravura.Models.ClientServer.InAppPurchases;

/// <summary>What the store offers.</summary>
public class AvailableOffers
{
    public CurrencyExchangeOffer[] CurrencyExchange { get; set; } = [];
}

/// <summary>Coins for gems.</summary>
public class CurrencyExchangeOffer
{
    public long Id { get; set; }
    public string? Title { get; set; } // the key of the store's tile
    public int HardCurrencyRequired { get; set; }
    public int SoftCurrencyGiven { get; set; }
}
