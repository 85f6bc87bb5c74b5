/*
 * Carries camera filters and their variants as plain data. A filter holds the offer, tier and
 * season level and lists its variants; a variant names its filter by id. Only the variant types
 * declare IMainFileContainable, so GetCompatibleBundle is called on a variant, not on the filter.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A filter for the camera picture, used through one of its variants.</summary>
public class CameraFilterInfo : IThumbnailOwner, INamed, INewTrackable, IPurchasable, IMinLevelRequirable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public bool IsNew { get; set; }
    public long? SeasonLevel { get; set; }
    public List<FileInfo> Files { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    public AssetTierInfo AssetTier { get; set; }
    /// <summary>
    /// Null until set, since the list has no initial value. These variants carry no offer of their
    /// own; the offer at hand is the filter's.
    /// </summary>
    public List<CameraFilterVariantInfo> CameraFilterVariants { get; set; }
}

/// <summary>One form of a camera filter.</summary>
public class CameraFilterVariantInfo : IMainFileContainable, IThumbnailOwner, INamed, ISortOrderable, INewTrackable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public List<FileInfo> Files { get; set; }
    public bool IsNew { get; set; }
    public long CameraFilterId { get; set; }
}

/// <summary>One form of a camera filter, with its price.</summary>
public class CameraFilterVariantFullInfo : IMainFileContainable, IThumbnailOwner, INamed, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long CameraFilterId { get; set; }
    public int SortOrder { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Sits on the variant itself, so a holder of this type needs no CameraFilterInfo to reach the
    /// offer.
    /// </summary>
    public AssetOfferInfo AssetOffer { get; set; }
}
