#nullable disable
using Newtonsoft.Json;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A wardrobe item as a card of a list.</summary>
public class WardrobeShortInfo :
    IThumbnailOwner, INamed, INewTrackable, IPurchasable, IMinLevelRequirable, ICategorizable, ISubCategorizable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long WardrobeCategoryId { get; set; }
    public List<long> WardrobeSubCategoryIds { get; set; }
    public bool IsNew { get; set; }
    public long? SeasonLevel { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    public AssetTierInfo AssetTier { get; set; }
    public List<FileInfo> Files { get; set; }
    public long CategoryId => WardrobeCategoryId;
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<long> SubCategories => WardrobeSubCategoryIds;
}

/// <summary>A wardrobe item with all that is needed to put it on a character.</summary>
public class WardrobeFullInfo :
    IThumbnailOwner, INamed, IPurchasable, IMinLevelRequirable, ICategorizable, ISubCategorizable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long GenderId { get; set; }
    public long? WardrobeGenderGroupId { get; set; } // the same item, made for different genders
    public List<FileInfo> Files { get; set; }
    public bool OverridesUpperUnderwear { get; set; } // while it is worn, the default upper underwear is left off
    public bool OverridesLowerUnderwear { get; set; } // while it is worn, the default lower underwear is left off
    public long UmaBundleId { get; set; }
    public UmaBundleFullInfo UmaBundle { get; set; }
    public long WardrobeCategoryId { get; set; }
    public List<long> WardrobeSubCategoryIds { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    public long? SeasonLevel { get; set; }
    public AssetTierInfo AssetTier { get; set; }
    [ProtoNewField(1)] public List<long> CompatibleGenderIds { get; set; } // further genders that can wear it
    [ProtoNewField(2)] public PhysicsSettings PhysicsSettings { get; set; }
    public long CategoryId => WardrobeCategoryId;
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<long> SubCategories => WardrobeSubCategoryIds;
}

/// <summary>How many items of their own a user has for a filter.</summary>
public class MyWardrobesListInfo
{
    public long LastWardrobeId { get; set; }
    public int WardrobesCount { get; set; }
}

public enum AssetSorting
{
    NewestFirst = 0,
    ByPriceAscending = 1,
    ByPriceDescending = 2,
}

public enum AssetPriceFilter
{
    None = 0,
    Free = 1,
    WithSoftCurrency = 2,
    WithHardCurrency = 3,
    WithFreeAndSoftCurrency = 4,
    WithFreeAndHardCurrency = 5,
    WithSoftCurrencyAndHardCurrency = 6,
}
