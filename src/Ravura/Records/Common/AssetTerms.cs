#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.Common;

/// <summary>The price of one asset in in-app currency; without a price in a currency it is not sold for it.</summary>
public class AssetOfferInfo
{
    [ProtoNewField(1)] public long Id { get; set; }
    public long AssetId { get; set; }
    public string AssetOfferTitle { get; set; }
    public int? AssetOfferSoftCurrencyPrice { get; set; }
    public int? AssetOfferHardCurrencyPrice { get; set; }
}

/// <summary>The tier of an asset.</summary>
public class AssetTierInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>One level of the progression by experience points, and the asset levels that it opens.</summary>
public class LevelMetadataInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int XpRequired { get; set; }
    public int Level { get; set; }
    public int AssetLevelUnlocked { get; set; }
    public int AssetLevelVisible { get; set; }
}
