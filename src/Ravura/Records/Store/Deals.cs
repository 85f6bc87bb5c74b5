#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.AssetStore;

/// <summary>An outfit or a set of assets for sale; a price that is absent is not the same as 0.</summary>
public class Deal
{
    public long AssetOfferId { get; set; } // by which it is bought
    public string Title { get; set; }
    public string Description { get; set; }
    public List<DealMarketingScreenshot> MarketingScreenshots { get; set; }
    public DateTime? PublicationDate { get; set; }
    public DateTime? DepublicationDate { get; set; }
    public OutfitFullInfo Outfit { get; set; }
    public int? SoftCurrencyPriceNoDiscount { get; set; }
    public int? HardCurrencyPriceNoDiscount { get; set; }
    public int? SoftCurrencyPriceWithDiscount { get; set; }
    public int? HardCurrencyPriceWithDiscount { get; set; }
    public int? YourSoftCurrencyPrice { get; set; }
    public int? YourHardCurrencyPrice { get; set; }
    public int DiscountPercent { get; set; }
    public List<DealAsset> Assets { get; set; }
    public bool IsOwned { get; set; }
    [ProtoNewField(1)] public bool IsPurchaseLevel { get; set; }
}

/// <summary>An asset inside a deal.</summary>
public class DealAsset
{
    public long AssetId { get; set; }
    public AssetStoreAssetType AssetType { get; set; }
    public List<FileInfo> Files { get; set; }
    public string Title { get; set; }
    public bool IsOwned { get; set; }
    public int? SoftCurrencyPriceNoDiscount { get; set; }
    public int? HardCurrencyPriceNoDiscount { get; set; }
    public int? SoftCurrencyPriceWithDiscount { get; set; }
    public int? HardCurrencyPriceWithDiscount { get; set; }
}

/// <summary>A picture that advertises a deal.</summary>
public class DealMarketingScreenshot
{
    public List<FileInfo> Files { get; set; }
}
