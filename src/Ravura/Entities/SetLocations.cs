/*
 * Holds the data of set locations and of what they are grouped by, as plain property classes whose
 * only logic is two forwarding getters. SetLocation sits at the centre: it points to one scene
 * (SetLocationBundle), category, subcategory, mood and template, and each of these lists its
 * locations in return. Links to other assets run through row classes such as
 * SetLocationCategoryAndPropCategory, which hold the ids of both ends and the objects themselves.
 * An id and its object are separate properties that nothing here synchronises, so code that moves
 * a location must keep them in step.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A set location as users choose it.</summary>
public class SetLocation
    : IStageableAsset, IThumbnailOwner, INamed,
        ITaggable, IStartPackIncludable, ISetLocationBundleChild, ICategoryMember
{
    /// <summary>
    /// Forwards SetLocationCategoryId and has no setter, so a change of category must be written to
    /// SetLocationCategoryId. After that is set to 7 this returns 7 at once, even while Category
    /// still returns null or the former category.
    /// </summary>
    public long CategoryId => SetLocationCategoryId;

    /// <summary>
    /// Returns the category object as an ICategory, which SetLocationCategory implements. It is
    /// null until SetLocationCategory is assigned; CategoryId works without the object.
    /// </summary>
    public ICategory Category => SetLocationCategory;
    /// <summary>
    /// Starts as null, as does Tags, unlike the link collections further down, which start empty.
    /// Test for null or assign a list before adding to either.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    /// <summary>
    /// The place by mood and the place by category are stored apart, so one location can stand
    /// second in its mood and ninth in its category. Null means that no place was given, which
    /// differs from a stored 0.
    /// </summary>
    public int? SortOrderByMood { get; set; }
    public int? SortOrderByCategory { get; set; }
    public long SetLocationCategoryId { get; set; }
    public long SetLocationMoodId { get; set; }
    public long SetLocationTemplateId { get; set; }
    public long GroupId { get; set; }
    public bool AllowPhoto { get; set; }
    public bool AllowVideo { get; set; }
    public int VfxSpawnPositionIndexMax { get; set; }
    public long GeoReferenceId { get; set; }
    public long WeatherId { get; set; }
    public long ReadinessId { get; set; }
    public bool CharacterLocomotionAllowed { get; set; }
    /// <summary>
    /// Neither timestamp is filled or refreshed by the class; a new object holds the DateTime
    /// default in both until other code writes them.
    /// </summary>
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    public long? VfxTypeId { get; set; }
    public long PipelineId { get; set; }
    public long SetLocationBundleId { get; set; }
    /// <summary>
    /// The subcategory names a category of its own through
    /// SetLocationSubCategory.SetLocationCategoryId, so the category of a location is recorded
    /// twice. Moving a location from category 3 to 5 therefore touches two ids:
    /// SetLocationCategoryId and this one, which must then point to a subcategory of 5.
    /// </summary>
    public long SetLocationSubCategoryId { get; set; }
    public bool IsDefault { get; set; }
    public bool IsStartPackMember { get; set; }
    public long? AssetTierId { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }

    public AssetTier AssetTier { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public GeoReference GeoReference { get; set; }
    public Group Group { get; set; }
    public Pipeline Pipeline { get; set; }
    public Readiness Readiness { get; set; }
    public SetLocationBundle SetLocationBundle { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
    public SetLocationSubCategory SetLocationSubCategory { get; set; }
    public SetLocationTemplate SetLocationTemplate { get; set; }
    public User UploaderUser { get; set; }
    public VfxType VfxType { get; set; }
    public Weather Weather { get; set; }

    /// <summary>
    /// The link collections start as empty sets, so rows can be added to a new location without a
    /// null check. A HashSet promises no order of enumeration; whoever needs one has to sort by a
    /// field of the rows.
    /// </summary>
    public ICollection<AccountTransactionAndSetLocation> AccountTransactionAndSetLocation { get; set; }
        = new HashSet<AccountTransactionAndSetLocation>();
    /// <summary>
    /// Membership of store offers (Bundle), which is unrelated to SetLocationBundle, the scene
    /// above: a location has one scene but can be in many offers.
    /// </summary>
    public ICollection<BundleAndSetLocation> BundleAndSetLocation { get; set; } = new HashSet<BundleAndSetLocation>();
    public ICollection<DeviceTypeAndSetLocation> DeviceTypeAndSetLocation { get; set; } = new HashSet<DeviceTypeAndSetLocation>();
    public ICollection<GroupAndSetLocation> GroupAndSetLocation { get; set; } = new HashSet<GroupAndSetLocation>();
    public ICollection<LevelTemplateAndSetLocation> LevelTemplateAndSetLocation { get; set; } = new HashSet<LevelTemplateAndSetLocation>();
    public ICollection<PriceruleAndSetLocation> PriceruleAndSetLocation { get; set; } = new HashSet<PriceruleAndSetLocation>();
    public ICollection<PropAndSetLocation> PropAndSetLocation { get; set; } = new HashSet<PropAndSetLocation>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndSetLocation> SeasonAndSetLocation { get; set; } = new HashSet<SeasonAndSetLocation>();
    public ICollection<SetLocationAndCharacterSpawnPosition> SetLocationAndCharacterSpawnPosition { get; set; }
        = new HashSet<SetLocationAndCharacterSpawnPosition>();
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
    public ICollection<VfxPositionGroup> VfxPositionGroup { get; set; } = new HashSet<VfxPositionGroup>();
    public ICollection<WardrobeAndSetLocation> WardrobeAndSetLocation { get; set; } = new HashSet<WardrobeAndSetLocation>();
}

/// <summary>The scene of one or more set locations.</summary>
public class SetLocationBundle : IStageableAsset, IMainFileContainable, INamed, ISizeStorable
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public string Name { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public Guid EngineGuid { get; set; }
    public int PolyCount { get; set; }
    /// <summary>
    /// Stored as given and not worked out from Files, so replacing the files leaves the old size
    /// here until it is written anew. PolyCount behaves in the same way.
    /// </summary>
    public long SizeKb { get; set; }
    public long ReadinessId { get; set; }
    public string FilesInfo { get; set; }

    public Group Group { get; set; }
    public Readiness Readiness { get; set; }

    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; } = new HashSet<CharacterSpawnPosition>();
    /// <summary>
    /// One scene can serve several locations, each of which refers back through its
    /// SetLocationBundleId. A change to the scene, its files or its readiness therefore concerns
    /// all of them.
    /// </summary>
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<VfxSpawnPosition> VfxSpawnPosition { get; set; } = new HashSet<VfxSpawnPosition>();
}

/// <summary>The spawn positions of a set location, in order.</summary>
public class SetLocationAndCharacterSpawnPosition : ISortOrderable
{
    public long CharacterSpawnPositionId { get; set; }
    public long SetLocationId { get; set; }
    /// <summary>
    /// The order has to live on the row because the set that holds the rows keeps none. Rows with
    /// 2, 0 and 1 are read in sequence by sorting them to 0, 1, 2; nothing here rejects equal
    /// values.
    /// </summary>
    public int SortOrder { get; set; }
    public CharacterSpawnPosition CharacterSpawnPosition { get; set; }
    public SetLocation SetLocation { get; set; }
}

/// <summary>A category of set locations, and the categories of other assets that suit it.</summary>
public class SetLocationCategory : ICategory, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    public ICollection<BrandAndSetLocationCategory> BrandAndSetLocationCategory { get; set; } = new HashSet<BrandAndSetLocationCategory>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<SetLocationCategoryAndBodyAnimationCategory> SetLocationCategoryAndBodyAnimationCategory { get; set; }
        = new HashSet<SetLocationCategoryAndBodyAnimationCategory>();
    public ICollection<SetLocationCategoryAndCameraFilterCategory> SetLocationCategoryAndCameraFilterCategory { get; set; }
        = new HashSet<SetLocationCategoryAndCameraFilterCategory>();
    public ICollection<SetLocationCategoryAndGenre> SetLocationCategoryAndGenre { get; set; } = new HashSet<SetLocationCategoryAndGenre>();
    public ICollection<SetLocationCategoryAndPropCategory> SetLocationCategoryAndPropCategory { get; set; }
        = new HashSet<SetLocationCategoryAndPropCategory>();
    public ICollection<SetLocationCategoryAndScoreCategory> SetLocationCategoryAndScoreCategory { get; set; }
        = new HashSet<SetLocationCategoryAndScoreCategory>();
    public ICollection<SetLocationCategoryAndSfxCategory> SetLocationCategoryAndSfxCategory { get; set; }
        = new HashSet<SetLocationCategoryAndSfxCategory>();
    public ICollection<SetLocationCategoryAndVfxCategory> SetLocationCategoryAndVfxCategory { get; set; }
        = new HashSet<SetLocationCategoryAndVfxCategory>();
    public ICollection<SetLocationSubCategory> SetLocationSubCategory { get; set; } = new HashSet<SetLocationSubCategory>();
    public ICollection<WardrobeCollectionAndSetLocationCategory> WardrobeCollectionAndSetLocationCategory { get; set; }
        = new HashSet<WardrobeCollectionAndSetLocationCategory>();
    public ICollection<WardrobeStyleAndSetLocationCategory> WardrobeStyleAndSetLocationCategory { get; set; }
        = new HashSet<WardrobeStyleAndSetLocationCategory>();
}

/// <summary>A part of a set-location category.</summary>
public class SetLocationSubCategory : IEntity, INamed
{
    public long Id { get; set; }
    public long SetLocationCategoryId { get; set; }
    public string Name { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
}

/// <summary>A mood of set locations, and the categories of other assets that suit it.</summary>
public class SetLocationMood : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }

    public ICollection<BrandAndSetLocationMood> BrandAndSetLocationMood { get; set; } = new HashSet<BrandAndSetLocationMood>();
    /// <summary>
    /// Moods carry no sort order of their own; the order of locations within a mood is held on each
    /// location, in SortOrderByMood.
    /// </summary>
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<SetLocationMoodAndBodyAnimationCategory> SetLocationMoodAndBodyAnimationCategory { get; set; }
        = new HashSet<SetLocationMoodAndBodyAnimationCategory>();
    public ICollection<SetLocationMoodAndCameraFilterCategory> SetLocationMoodAndCameraFilterCategory { get; set; }
        = new HashSet<SetLocationMoodAndCameraFilterCategory>();
    public ICollection<SetLocationMoodAndGenre> SetLocationMoodAndGenre { get; set; } = new HashSet<SetLocationMoodAndGenre>();
    public ICollection<SetLocationMoodAndPropCategory> SetLocationMoodAndPropCategory { get; set; }
        = new HashSet<SetLocationMoodAndPropCategory>();
    public ICollection<SetLocationMoodAndScoreCategory> SetLocationMoodAndScoreCategory { get; set; }
        = new HashSet<SetLocationMoodAndScoreCategory>();
    public ICollection<SetLocationMoodAndSfxCategory> SetLocationMoodAndSfxCategory { get; set; }
        = new HashSet<SetLocationMoodAndSfxCategory>();
    public ICollection<SetLocationMoodAndVfxCategory> SetLocationMoodAndVfxCategory { get; set; }
        = new HashSet<SetLocationMoodAndVfxCategory>();
    public ICollection<WardrobeCollectionAndSetLocationMood> WardrobeCollectionAndSetLocationMood { get; set; }
        = new HashSet<WardrobeCollectionAndSetLocationMood>();
    public ICollection<WardrobeStyleAndSetLocationMood> WardrobeStyleAndSetLocationMood { get; set; }
        = new HashSet<WardrobeStyleAndSetLocationMood>();
}

/// <summary>A template that set locations are made from.</summary>
public class SetLocationTemplate : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
}

/// <summary>
/// Links a location category to a body animation category that suits it; both sides can have many
/// such rows. The two sort keys are independent, so a row can hold 1 in one and 5 in the other,
/// which lets the same pair be ranked differently from each side.
/// </summary>
public class SetLocationCategoryAndBodyAnimationCategory
{
    public long SetLocationCategoryId { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int BodyAnimationCategorySortKey { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}

/// <summary>
/// Holds the pairing with a camera filter category in the same shape as the body animation row.
/// With no Equals override, two objects with the same two ids count as different, so a HashSet
/// keeps both.
/// </summary>
public class SetLocationCategoryAndCameraFilterCategory
{
    public long SetLocationCategoryId { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int CameraFilterCategorySortKey { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}

public class SetLocationCategoryAndGenre
{
    public long SetLocationCategoryId { get; set; }
    public long GenreId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int GenreSortKey { get; set; }
    public Genre Genre { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}

/// <summary>
/// Works at the level of categories only: a pair of location category 2 and prop category 6 names
/// no single prop or location; these are reached through the categories at both ends.
/// </summary>
public class SetLocationCategoryAndPropCategory
{
    public long SetLocationCategoryId { get; set; }
    public long PropCategoryId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int PropCategorySortKey { get; set; }
    public PropCategory PropCategory { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}
