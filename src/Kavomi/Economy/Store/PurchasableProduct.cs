namespace Modules.InAppPurchasing;

public enum ProductType
{
    SoftCurrency = 1,
}

/// <summary>An offer of the store.</summary>
public abstract class PurchasableProduct
{
    /// <summary>Finds the offer, and picks its tile.</summary>
    public required string ReferenceId { get; init; }

    public int? Amount { get; init; }

    /// <summary>In gems.</summary>
    public int Price { get; init; }

    public string PriceText => Price.ToString();

    public abstract ProductType Type { get; }
}

public sealed class SoftCurrencyProduct : PurchasableProduct
{
    public long Id { get; init; }

    public override ProductType Type => ProductType.SoftCurrency;
}
