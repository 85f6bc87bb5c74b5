/*
 * Models avatar assets, their files and the links that tie assets, bundles, recipes and wardrobe
 * items together. An asset names one bundle and holds a set of files, and a file is tagged with
 * engine asset types through a link object. A link object carries two ids and the two matching
 * object references, so a many-to-many relation can be walked from either end. No setter here
 * keeps an id and its reference in step: code that changes one by hand has to deal with the other.
 */
#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.AsseManager;

/// <summary>An asset of an avatar bundle.</summary>
public class UmaAsset
{
    public long Id { get; set; }
    public string AssetName { get; set; }
    public long AssetHash { get; set; }
    /// <summary>
    /// Null for an asset without a slot, so test AssetWardrobeSlot before following it.
    /// </summary>
    public long? AssetWardrobeSlotId { get; set; }
    public long UmaBundleId { get; set; }

    public AssetWardrobeSlot AssetWardrobeSlot { get; set; }
    public UmaBundle UmaBundle { get; set; }

    /// <summary>
    /// Starts as an empty set, so files can be added to a new asset at once. UmaAssetFile defines
    /// no equality of its own, so the set compares by reference and two objects with the same Id
    /// both stay in it.
    /// </summary>
    public ICollection<UmaAssetFile> UmaAssetFile { get; set; } = new HashSet<UmaAssetFile>();
    /// <summary>
    /// A compatibility row refers to assets twice, so an asset has one collection for each role:
    /// this one for rows that name it as the compatible asset, the next for rows that name it as
    /// the target.
    /// </summary>
    public ICollection<UmaAssetWardrobeCompatibility> UmaAssetWardrobeCompatibilityCompatibleUmaAssetNavigation { get; set; }
        = new HashSet<UmaAssetWardrobeCompatibility>();
    public ICollection<UmaAssetWardrobeCompatibility> UmaAssetWardrobeCompatibilityTargetUmaAssetNavigation { get; set; }
        = new HashSet<UmaAssetWardrobeCompatibility>();
    /// <summary>
    /// Rows in which this asset is the hidden one; those in which it hides another are in the next
    /// collection.
    /// </summary>
    public ICollection<UmaAssetWardrobeHides> UmaAssetWardrobeHidesHiddenUmaAssetNavigation { get; set; }
        = new HashSet<UmaAssetWardrobeHides>();
    public ICollection<UmaAssetWardrobeHides> UmaAssetWardrobeHidesTargetUmaAssetNavigation { get; set; }
        = new HashSet<UmaAssetWardrobeHides>();
}

/// <summary>A named file of an avatar asset.</summary>
public class UmaAssetFile
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long UmaAssetId { get; set; }
    public UmaAsset UmaAsset { get; set; }
    public ICollection<UmaAssetFileAndEngineAssetType> UmaAssetFileAndEngineAssetType { get; set; }
        = new HashSet<UmaAssetFileAndEngineAssetType>();
}

public class UmaAssetFileAndEngineAssetType
{
    public long UmaAssetFileId { get; set; }
    [ProtoNewField(0)] public long EngineAssetTypeId { get; set; }
    public UmaAssetFile UmaAssetFile { get; set; }
    [ProtoNewField(0)] public EngineAssetType EngineAssetType { get; set; }
}

/// <summary>Two avatar assets that can be worn together.</summary>
public class UmaAssetWardrobeCompatibility
{
    /// <summary>
    /// An id, although it lacks the usual Id suffix; the object itself is in
    /// TargetUmaAssetNavigation.
    /// </summary>
    public long TargetUmaAsset { get; set; }
    public long CompatibleUmaAsset { get; set; }
    public UmaAsset CompatibleUmaAssetNavigation { get; set; }
    public UmaAsset TargetUmaAssetNavigation { get; set; }
}

/// <summary>An avatar asset that hides another.</summary>
public class UmaAssetWardrobeHides
{
    public long TargetUmaAsset { get; set; }
    public long HiddenUmaAsset { get; set; }
    public UmaAsset HiddenUmaAssetNavigation { get; set; }
    public UmaAsset TargetUmaAssetNavigation { get; set; }
}

/// <summary>A bundle that another one needs, directly or not.</summary>
public class UmaBundleAllDependency
{
    /// <summary>
    /// If bundle 1 needs 2 and 2 needs 3, the full set of rows is 1-2, 2-3 and 1-3, so the needs of
    /// bundle 1 can be read without recursion.
    /// </summary>
    public long UmaBundleId { get; set; }
    public long DependsOnBundleId { get; set; }
    public UmaBundle DependsOnBundle { get; set; }
    public UmaBundle UmaBundle { get; set; }
}

/// <summary>A bundle that another one needs directly.</summary>
public class UmaBundleDirectDependency
{
    public long UmaBundleId { get; set; }
    public long DependsOnBundleId { get; set; }
    public UmaBundle DependsOnBundle { get; set; }
    public UmaBundle UmaBundle { get; set; }
}

public class UmaRecipeAndWardrobe
{
    public long UmaRecipeId { get; set; }
    public long WardrobeId { get; set; }
    public UmaRecipe UmaRecipe { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

/// <summary>
/// The order is kept on the link and not on the item, so one item can stand first in one
/// sub-category and twentieth in another.
/// </summary>
public class WardrobeAndWardrobeSubCategory
{
    public long WardrobeId { get; set; }
    public long WardrobeSubCategoryId { get; set; }
    /// <summary>The place of the item in the sub-category.</summary>
    public int SubCategorySortOrder { get; set; }
    public Wardrobe Wardrobe { get; set; }
    public WardrobeSubCategory WardrobeSubCategory { get; set; }
}

public class WardrobeSubCategoryAndUmaAdjustment
{
    public long WardrobeSubCategoryId { get; set; }
    public long UmaAdjustmentId { get; set; }
    public UmaAdjustment UmaAdjustment { get; set; }
    public WardrobeSubCategory WardrobeSubCategory { get; set; }
}

public class WardrobeCategoryType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<WardrobeCategory> WardrobeCategory { get; set; } = new HashSet<WardrobeCategory>();
}

/// <summary>The same wardrobe item for different genders.</summary>
public class WardrobeGenderGroup
{
    public long Id { get; set; }
    public Guid GlobalId { get; set; }
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}
