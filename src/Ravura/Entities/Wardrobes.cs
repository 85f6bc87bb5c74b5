/*
 * Describes wardrobe items and the ways in which they are grouped. A Wardrobe has one category and
 * one style, may have one collection, and reaches any number of sub-categories through link
 * objects. Collections and styles also hold links to categories of other assets, which gives a
 * path from an item to animations, music or locations that suit it. Relations are stored twice, as
 * an id and as an object reference, and the classes do not keep the two in step. Link sets start
 * empty, while single references, lists and arrays start as null.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A piece of clothing or another item that a character wears.</summary>
public class Wardrobe : IThumbnailOwner, INamed, IStageable, ITimeChangesTrackable, ITaggable, IStartPackIncludable
{
    /// <summary>
    /// Null until assigned. FilesInfo is a separate string, and neither property updates the other.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    /// <summary>
    /// Null means that the item has no store information. The non-nullable ids cannot express
    /// absence: they hold 0 until set.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// The item's only direct category. Its sub-categories come through
    /// WardrobeAndWardrobeSubCategory, and nothing here checks that their WardrobeCategoryId equals
    /// this value, so moving an item to another category means reviewing those links too.
    /// </summary>
    public long WardrobeCategoryId { get; set; }
    public long WardrobeStyleId { get; set; }
    /// <summary>
    /// Optional, unlike the style, so code that follows WardrobeCollection must handle null.
    /// </summary>
    public long? WardrobeCollectionId { get; set; }
    /// <summary>
    /// Independent of the BrandId of the item's collection; the two can differ, or only one may be
    /// set.
    /// </summary>
    public long? BrandId { get; set; }
    public long ReadinessId { get; set; }
    /// <summary>
    /// A plain value that the class does not fill in. Until set, it is the default DateTime, which
    /// is the first day of year 1.
    /// </summary>
    public DateTime CreatedTime { get; set; }
    public int? PolyCount { get; set; }
    public string Name { get; set; }
    public long UmaBundleId { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long UploaderUserId { get; set; }
    public long GenderId { get; set; }
    /// <summary>
    /// Separate from OverridesUpperUnderwear, so an item can override both, one or neither. Both
    /// start as false.
    /// </summary>
    public bool OverridesLowerUnderwear { get; set; }
    public bool OverridesUpperUnderwear { get; set; }
    public bool IsStartPackMember { get; set; }
    /// <summary>
    /// Holds tag ids, not Tag objects, and is null until assigned, so create the list before adding
    /// to it.
    /// </summary>
    public List<long> Tags { get; set; }
    public long? WardrobeGenderGroupId { get; set; }
    public long? AssetTierId { get; set; }
    public string FilesInfo { get; set; }
    /// <summary>
    /// An array has a fixed length, so adding a gender means assigning a new array. It is stored
    /// apart from GenderId, and the class does not ensure that GenderId appears in it.
    /// </summary>
    public long[] CompatibleGenderIds { get; set; }

    /// <summary>
    /// Can be null for two reasons: AssetTierId is null, or the id is set but the object was not
    /// loaded. Check the id to tell them apart.
    /// </summary>
    public AssetTier AssetTier { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Brand Brand { get; set; }
    public Gender Gender { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public UmaBundle UmaBundle { get; set; }
    public User UploaderUser { get; set; }
    public WardrobeCategory WardrobeCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
    public WardrobeGenderGroup WardrobeGenderGroup { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }

    /// <summary>
    /// Each entry is a link, so reaching a sub-category takes one more step through it.
    /// </summary>
    public ICollection<WardrobeAndWardrobeSubCategory> WardrobeAndWardrobeSubCategory { get; set; }
        = new HashSet<WardrobeAndWardrobeSubCategory>();
    public ICollection<AccountTransactionAndWardrobe> AccountTransactionAndWardrobe { get; set; }
        = new HashSet<AccountTransactionAndWardrobe>();
    public ICollection<BundleAndWardrobe> BundleAndWardrobe { get; set; } = new HashSet<BundleAndWardrobe>();
    public ICollection<DeviceTypeAndWardrobe> DeviceTypeAndWardrobe { get; set; } = new HashSet<DeviceTypeAndWardrobe>();
    public ICollection<GroupAndWardrobe> GroupAndWardrobe { get; set; } = new HashSet<GroupAndWardrobe>();
    public ICollection<OutfitAndWardrobe> OutfitAndWardrobe { get; set; } = new HashSet<OutfitAndWardrobe>();
    public ICollection<PriceruleAndWardrobe> PriceruleAndWardrobe { get; set; } = new HashSet<PriceruleAndWardrobe>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndWardrobe> SeasonAndWardrobe { get; set; } = new HashSet<SeasonAndWardrobe>();
    public ICollection<UmaRecipeAndWardrobe> UmaRecipeAndWardrobe { get; set; } = new HashSet<UmaRecipeAndWardrobe>();
    /// <summary>
    /// From here on, the sets tie this one item to single assets. The broader links, from groups of
    /// items to asset categories, are in WardrobeCollection and WardrobeStyle.
    /// </summary>
    public ICollection<WardrobeAndBodyAnimation> WardrobeAndBodyAnimation { get; set; } = new HashSet<WardrobeAndBodyAnimation>();
    public ICollection<WardrobeAndCameraFilter> WardrobeAndCameraFilter { get; set; } = new HashSet<WardrobeAndCameraFilter>();
    public ICollection<WardrobeAndProp> WardrobeAndProp { get; set; } = new HashSet<WardrobeAndProp>();
    public ICollection<WardrobeAndScore> WardrobeAndScore { get; set; } = new HashSet<WardrobeAndScore>();
    public ICollection<WardrobeAndSetLocation> WardrobeAndSetLocation { get; set; } = new HashSet<WardrobeAndSetLocation>();
    public ICollection<WardrobeAndSfx> WardrobeAndSfx { get; set; } = new HashSet<WardrobeAndSfx>();
    public ICollection<WardrobeAndSong> WardrobeAndSong { get; set; } = new HashSet<WardrobeAndSong>();
    public ICollection<WardrobeAndSticker> WardrobeAndSticker { get; set; } = new HashSet<WardrobeAndSticker>();
    public ICollection<WardrobeAndVfx> WardrobeAndVfx { get; set; } = new HashSet<WardrobeAndVfx>();
    public ICollection<WardrobeAndVoiceFilter> WardrobeAndVoiceFilter { get; set; } = new HashSet<WardrobeAndVoiceFilter>();
}

/// <summary>A category of wardrobe items.</summary>
public class WardrobeCategory : IThumbnailOwner, INamed, ISortOrderable
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public string Name { get; set; }
    public long WardrobeCategoryTypeId { get; set; }
    public string FilesInfo { get; set; }
    /// <summary>
    /// Starts at 0, so categories that were never given an order tie with each other.
    /// </summary>
    public int SortOrder { get; set; }
    /// <summary>The avatar editor adds a sub-category that shows every item.</summary>
    public bool HasSubCategoryAll { get; set; }

    public WardrobeCategoryType WardrobeCategoryType { get; set; }

    /// <summary>
    /// The reverse side of Wardrobe.WardrobeCategoryId. An empty set may also mean that the items
    /// were not loaded, so it does not prove that the category is unused.
    /// </summary>
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
    public ICollection<WardrobeSubCategory> WardrobeSubCategory { get; set; } = new HashSet<WardrobeSubCategory>();
}

/// <summary>A part of a wardrobe category, with the shared colour and the body adjustments that it offers.</summary>
public class WardrobeSubCategory : IEntity, INamed
{
    public long Id { get; set; }
    /// <summary>
    /// Not nullable, so a sub-category has exactly one parent, although an item can be in many
    /// sub-categories.
    /// </summary>
    public long WardrobeCategoryId { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Null means that the sub-category offers no shared colour.
    /// </summary>
    public long? UmaSharedColorId { get; set; }
    /// <summary>
    /// The class does not list ISortOrderable, as WardrobeCategory does, so check before passing
    /// sub-categories to code that sorts through that interface.
    /// </summary>
    public int SortOrder { get; set; }

    public UmaSharedColor UmaSharedColor { get; set; }
    public WardrobeCategory WardrobeCategory { get; set; }

    public ICollection<WardrobeAndWardrobeSubCategory> WardrobeAndWardrobeSubCategory { get; set; }
        = new HashSet<WardrobeAndWardrobeSubCategory>();
    /// <summary>
    /// The body adjustments are reached through these links, and the set may be empty.
    /// </summary>
    public ICollection<WardrobeSubCategoryAndUmaAdjustment> WardrobeSubCategoryAndUmaAdjustment { get; set; }
        = new HashSet<WardrobeSubCategoryAndUmaAdjustment>();
}

/// <summary>Wardrobe items that belong together, and the categories of other assets that suit them.</summary>
public class WardrobeCollection : IEntity, INamed
{
    public long Id { get; set; }
    /// <summary>
    /// Optional, and not copied to the items: a change here leaves Wardrobe.BrandId as it was.
    /// </summary>
    public long? BrandId { get; set; }
    public string Name { get; set; }

    public Brand Brand { get; set; }

    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
    /// <summary>
    /// This and the sets below hold links with sort keys. HashSet promises no order, so sort by a
    /// key after reading.
    /// </summary>
    public ICollection<WardrobeCollectionAndBodyAnimationCategory> WardrobeCollectionAndBodyAnimationCategory { get; set; }
        = new HashSet<WardrobeCollectionAndBodyAnimationCategory>();
    public ICollection<WardrobeCollectionAndCameraFilterCategory> WardrobeCollectionAndCameraFilterCategory { get; set; }
        = new HashSet<WardrobeCollectionAndCameraFilterCategory>();
    public ICollection<WardrobeCollectionAndGenre> WardrobeCollectionAndGenre { get; set; } = new HashSet<WardrobeCollectionAndGenre>();
    public ICollection<WardrobeCollectionAndPropCategory> WardrobeCollectionAndPropCategory { get; set; }
        = new HashSet<WardrobeCollectionAndPropCategory>();
    public ICollection<WardrobeCollectionAndScoreCategory> WardrobeCollectionAndScoreCategory { get; set; }
        = new HashSet<WardrobeCollectionAndScoreCategory>();
    public ICollection<WardrobeCollectionAndSetLocationCategory> WardrobeCollectionAndSetLocationCategory { get; set; }
        = new HashSet<WardrobeCollectionAndSetLocationCategory>();
    /// <summary>
    /// Moods and location categories are kept in separate sets, so a full list of matching
    /// locations needs both.
    /// </summary>
    public ICollection<WardrobeCollectionAndSetLocationMood> WardrobeCollectionAndSetLocationMood { get; set; }
        = new HashSet<WardrobeCollectionAndSetLocationMood>();
    public ICollection<WardrobeCollectionAndSfxCategory> WardrobeCollectionAndSfxCategory { get; set; }
        = new HashSet<WardrobeCollectionAndSfxCategory>();
    public ICollection<WardrobeCollectionAndVfxCategory> WardrobeCollectionAndVfxCategory { get; set; }
        = new HashSet<WardrobeCollectionAndVfxCategory>();
}

/// <summary>A style of wardrobe items, and the categories of other assets that suit it.</summary>
public class WardrobeStyle : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }

    /// <summary>
    /// The items whose WardrobeStyleId names this style. Since that id is not nullable, removing a
    /// style that is still used means giving those items another style first.
    /// </summary>
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
    /// <summary>
    /// The targets are the same as those of WardrobeCollection, but the link types differ, so code
    /// written for one does not accept the other.
    /// </summary>
    public ICollection<WardrobeStyleAndBodyAnimationCategory> WardrobeStyleAndBodyAnimationCategory { get; set; }
        = new HashSet<WardrobeStyleAndBodyAnimationCategory>();
    public ICollection<WardrobeStyleAndCameraFilterCategory> WardrobeStyleAndCameraFilterCategory { get; set; }
        = new HashSet<WardrobeStyleAndCameraFilterCategory>();
    public ICollection<WardrobeStyleAndGenre> WardrobeStyleAndGenre { get; set; } = new HashSet<WardrobeStyleAndGenre>();
    public ICollection<WardrobeStyleAndPropCategory> WardrobeStyleAndPropCategory { get; set; }
        = new HashSet<WardrobeStyleAndPropCategory>();
    public ICollection<WardrobeStyleAndScoreCategory> WardrobeStyleAndScoreCategory { get; set; }
        = new HashSet<WardrobeStyleAndScoreCategory>();
    public ICollection<WardrobeStyleAndSetLocationCategory> WardrobeStyleAndSetLocationCategory { get; set; }
        = new HashSet<WardrobeStyleAndSetLocationCategory>();
    public ICollection<WardrobeStyleAndSetLocationMood> WardrobeStyleAndSetLocationMood { get; set; }
        = new HashSet<WardrobeStyleAndSetLocationMood>();
    /// <summary>
    /// Assigning a new collection replaces the whole set, and assigning null removes the guarantee
    /// that callers can loop over it without a check.
    /// </summary>
    public ICollection<WardrobeStyleAndSfxCategory> WardrobeStyleAndSfxCategory { get; set; } = new HashSet<WardrobeStyleAndSfxCategory>();
    public ICollection<WardrobeStyleAndVfxCategory> WardrobeStyleAndVfxCategory { get; set; } = new HashSet<WardrobeStyleAndVfxCategory>();
}
