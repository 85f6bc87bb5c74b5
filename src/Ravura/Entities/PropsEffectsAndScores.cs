/*
 * Models props, visual effects and background scores, with the categories, types, sizes and
 * positions that describe them. Assets point to their lookups by id and reference, and the lookups
 * point back through sets that start empty. Placement of effects runs through several types: a
 * VfxPositionGroup joins one set location to one VfxType and reaches its VfxSpawnPosition points
 * through row objects. Vfx also presents its category under the general names CategoryId and
 * Category. Nothing here synchronises the two ends of a relation or checks that related ids agree,
 * so callers have to do both.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>An object in an event.</summary>
public class Prop
{
    public long Id { get; set; }
    /// <summary>
    /// Optional, like BrandId and JointPosId below: null means the prop has no such partner. The
    /// other ids in this class are not nullable and read as 0 when unset.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    public long PropCategoryId { get; set; }
    /// <summary>
    /// Stored beside PropCategoryId, although the subcategory also names its category. The two
    /// should agree: a prop with category 3 and subcategory 12 fits when subcategory 12 has
    /// PropCategoryId 3. This class does not test that, so change both together.
    /// </summary>
    public long PropSubCategoryId { get; set; }
    public long? BrandId { get; set; }
    public long PropWorldSizeId { get; set; }
    public long ReadinessId { get; set; }
    public long? JointPosId { get; set; }
    public long? Size { get; set; }
    /// <summary>
    /// Null means that the count is not known, which differs from a mesh with 0 polygons.
    /// </summary>
    public int? PolyCount { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    /// <summary>
    /// Null until assigned, unlike the sets further down, which exist from construction.
    /// </summary>
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }

    /// <summary>
    /// These references mirror the ids above but are set separately. A null Brand alone does not
    /// show that the prop has no brand; look at BrandId for that.
    /// </summary>
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Brand Brand { get; set; }
    public Group Group { get; set; }
    public JointPos JointPos { get; set; }
    public PropCategory PropCategory { get; set; }
    public PropSubCategory PropSubCategory { get; set; }
    public PropWorldSize PropWorldSize { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// The sets from here on start empty and hold link objects, not the partners themselves.
    /// PropAndSetLocation, for example, leads to a location through row.SetLocation, or to its id
    /// when that reference is null.
    /// </summary>
    public ICollection<AccountTransactionAndProp> AccountTransactionAndProp { get; set; } = new HashSet<AccountTransactionAndProp>();
    public ICollection<BundleAndProp> BundleAndProp { get; set; } = new HashSet<BundleAndProp>();
    public ICollection<DeviceTypeAndProp> DeviceTypeAndProp { get; set; } = new HashSet<DeviceTypeAndProp>();
    public ICollection<GroupAndProp> GroupAndProp { get; set; } = new HashSet<GroupAndProp>();
    public ICollection<LevelTemplateAndProp> LevelTemplateAndProp { get; set; } = new HashSet<LevelTemplateAndProp>();
    public ICollection<PriceruleAndProp> PriceruleAndProp { get; set; } = new HashSet<PriceruleAndProp>();
    public ICollection<PropAndBodyAnimation> PropAndBodyAnimation { get; set; } = new HashSet<PropAndBodyAnimation>();
    /// <summary>
    /// Rows without a key of their own: the pair PropId and SetLocationId is what tells them apart.
    /// The set compares objects by reference, so adding a second row with the same pair is not
    /// refused.
    /// </summary>
    public ICollection<PropAndSetLocation> PropAndSetLocation { get; set; } = new HashSet<PropAndSetLocation>();
    public ICollection<PropController> PropController { get; set; } = new HashSet<PropController>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndProp> SeasonAndProp { get; set; } = new HashSet<SeasonAndProp>();
    public ICollection<WardrobeAndProp> WardrobeAndProp { get; set; } = new HashSet<WardrobeAndProp>();
}

/// <summary>
/// Top level of the two-level prop grouping. Props hang both directly from the category and from
/// its subcategories, so the Prop set here is not computed from the PropSubCategory set.
/// </summary>
public class PropCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    /// <summary>
    /// Pairs the category with brands; the later rows do the same for set-location categories and
    /// moods and for wardrobe collections and styles.
    /// </summary>
    public ICollection<BrandAndPropCategory> BrandAndPropCategory { get; set; } = new HashSet<BrandAndPropCategory>();
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    public ICollection<PropSubCategory> PropSubCategory { get; set; } = new HashSet<PropSubCategory>();
    public ICollection<SetLocationCategoryAndPropCategory> SetLocationCategoryAndPropCategory { get; set; }
        = new HashSet<SetLocationCategoryAndPropCategory>();
    public ICollection<SetLocationMoodAndPropCategory> SetLocationMoodAndPropCategory { get; set; }
        = new HashSet<SetLocationMoodAndPropCategory>();
    public ICollection<WardrobeCollectionAndPropCategory> WardrobeCollectionAndPropCategory { get; set; }
        = new HashSet<WardrobeCollectionAndPropCategory>();
    public ICollection<WardrobeStyleAndPropCategory> WardrobeStyleAndPropCategory { get; set; }
        = new HashSet<WardrobeStyleAndPropCategory>();
}

/// <summary>A part of a prop category.</summary>
public class PropSubCategory
{
    public long Id { get; set; }
    /// <summary>
    /// Parent category of this subcategory. Moving it to another parent leaves the PropCategoryId
    /// of its props as it was, so those props need updating too.
    /// </summary>
    public long PropCategoryId { get; set; }
    public string Name { get; set; }
    public PropCategory PropCategory { get; set; }
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
}

/// <summary>The size of a prop in the world.</summary>
public class PropWorldSize
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Reverse end of Prop.PropWorldSize; adding a prop here does not change its PropWorldSizeId.
    /// </summary>
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
}

/// <summary>A visual effect of the catalogue.</summary>
public class Vfx
    : IStageableAsset, IMainFileContainable, IThumbnailOwner, INamed,
        ISortOrderable, ITaggable, IStartPackIncludable, ISizeStorable, ICategoryMember
{
    /// <summary>
    /// Read-only view of VfxCategoryId, worked out at each read, so it cannot go stale: after
    /// VfxCategoryId is set to 4, this gives 4.
    /// </summary>
    public long CategoryId => VfxCategoryId;

    /// <summary>
    /// Gives the VfxCategory reference through its ICategory interface. Null until that reference
    /// is set, so code that needs just the number should read CategoryId.
    /// </summary>
    public ICategory Category => VfxCategory;
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long VfxCategoryId { get; set; }
    public long VfxTypeId { get; set; }
    public long GroupId { get; set; }
    public long ReadinessId { get; set; }
    public long VfxDirectionId { get; set; }
    public long VfxWorldSizeId { get; set; }
    /// <summary>
    /// Independent of Duration: a looping effect may have a duration or null, and neither setter
    /// looks at the other.
    /// </summary>
    public bool Looping { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    /// <summary>
    /// In kilobytes by its name, and not nullable, so a size that was not recorded reads as 0.
    /// Song, Prop and Score use a nullable Size instead, so do not copy values across without
    /// allowing for null.
    /// </summary>
    public long SizeKb { get; set; }
    public int? PolyCount { get; set; }
    public int? Duration { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    /// <summary>
    /// Separate from IsStartPackMember; setting one flag leaves the other alone.
    /// </summary>
    public bool IsDefault { get; set; }
    public bool IsStartPackMember { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Null when the effect has no tier; AssetTier is the matching reference and has to be assigned
    /// with it.
    /// </summary>
    public long? AssetTierId { get; set; }
    public bool FollowRotation { get; set; }
    /// <summary>
    /// Free text as far as this class goes: null is accepted and no list of permitted values is
    /// checked.
    /// </summary>
    public string AnchorPoint { get; set; }

    public AssetTier AssetTier { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }
    public VfxCategory VfxCategory { get; set; }
    public VfxDirection VfxDirection { get; set; }
    public VfxType VfxType { get; set; }
    public VfxWorldSize VfxWorldSize { get; set; }

    public ICollection<AccountTransactionAndVfx> AccountTransactionAndVfx { get; set; } = new HashSet<AccountTransactionAndVfx>();
    public ICollection<BundleAndVfx> BundleAndVfx { get; set; } = new HashSet<BundleAndVfx>();
    /// <summary>
    /// Links the effect to face-and-voice controllers, whereas VfxController below holds a
    /// different kind of controller. Code looking for where an effect is used has to consult both
    /// sets.
    /// </summary>
    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
    public ICollection<DeviceTypeAndVfx> DeviceTypeAndVfx { get; set; } = new HashSet<DeviceTypeAndVfx>();
    public ICollection<GroupAndVfx> GroupAndVfx { get; set; } = new HashSet<GroupAndVfx>();
    public ICollection<LevelTemplateAndVfx> LevelTemplateAndVfx { get; set; } = new HashSet<LevelTemplateAndVfx>();
    public ICollection<PriceruleAndVfx> PriceruleAndVfx { get; set; } = new HashSet<PriceruleAndVfx>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndVfx> SeasonAndVfx { get; set; } = new HashSet<SeasonAndVfx>();
    public ICollection<VfxController> VfxController { get; set; } = new HashSet<VfxController>();
    public ICollection<WardrobeAndVfx> WardrobeAndVfx { get; set; } = new HashSet<WardrobeAndVfx>();
}

/// <summary>A category of visual effects.</summary>
public class VfxCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    public ICollection<BrandAndVfxCategory> BrandAndVfxCategory { get; set; } = new HashSet<BrandAndVfxCategory>();
    public ICollection<SetLocationCategoryAndVfxCategory> SetLocationCategoryAndVfxCategory { get; set; }
        = new HashSet<SetLocationCategoryAndVfxCategory>();
    public ICollection<SetLocationMoodAndVfxCategory> SetLocationMoodAndVfxCategory { get; set; }
        = new HashSet<SetLocationMoodAndVfxCategory>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    /// <summary>
    /// Same row type as Genre.VfxCategoryAndGenre, seen from the category. A new row must be added
    /// to both sets if both objects in memory are to show it.
    /// </summary>
    public ICollection<VfxCategoryAndGenre> VfxCategoryAndGenre { get; set; } = new HashSet<VfxCategoryAndGenre>();
    public ICollection<WardrobeCollectionAndVfxCategory> WardrobeCollectionAndVfxCategory { get; set; }
        = new HashSet<WardrobeCollectionAndVfxCategory>();
    public ICollection<WardrobeStyleAndVfxCategory> WardrobeStyleAndVfxCategory { get; set; } = new HashSet<WardrobeStyleAndVfxCategory>();
}

/// <summary>The direction of a visual effect.</summary>
public class VfxDirection : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
}

/// <summary>A type of visual effect.</summary>
public class VfxType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// A type is referred to by set locations and position groups as well as by effects, so
    /// replacing or removing one touches three kinds of object.
    /// </summary>
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    public ICollection<VfxPositionGroup> VfxPositionGroup { get; set; } = new HashSet<VfxPositionGroup>();
}

/// <summary>The size of a visual effect in the world.</summary>
public class VfxWorldSize : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
}

/// <summary>A point of a set-location bundle where effects appear.</summary>
public class VfxSpawnPosition : IEntity, INamed, ISetLocationBundleChild, IEngineGuid
{
    public long Id { get; set; }
    /// <summary>
    /// Second identity beside the numeric Id. It is Guid.Empty until assigned, because nothing in
    /// this class generates a value.
    /// </summary>
    public Guid EngineGuid { get; set; }
    /// <summary>
    /// A spawn position belongs to a bundle, not to a single set location; locations reach it
    /// through VfxPositionGroup.
    /// </summary>
    public long SetLocationBundleId { get; set; }
    public string Name { get; set; }
    public SetLocationBundle SetLocationBundle { get; set; }
    /// <summary>
    /// Many-to-many: one position can serve several groups, for instance one for each of two effect
    /// types at the same place.
    /// </summary>
    public ICollection<VfxPositionGroupAndVfxSpawnPosition> VfxPositionGroupAndVfxSpawnPosition { get; set; }
        = new HashSet<VfxPositionGroupAndVfxSpawnPosition>();
}

/// <summary>The points of a set location where effects of one type appear.</summary>
public class VfxPositionGroup : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Together with SetLocationId this states what the group is for: effects of type 2 at location
    /// 30, say. Neither id is nullable, so both must be set before the group means anything.
    /// </summary>
    public long VfxTypeId { get; set; }
    public long SetLocationId { get; set; }
    public SetLocation SetLocation { get; set; }
    public VfxType VfxType { get; set; }
    /// <summary>
    /// Leads to the spawn positions through row objects. Those positions name a SetLocationBundle,
    /// and this class does not compare it with the group's SetLocation.
    /// </summary>
    public ICollection<VfxPositionGroupAndVfxSpawnPosition> VfxPositionGroupAndVfxSpawnPosition { get; set; }
        = new HashSet<VfxPositionGroupAndVfxSpawnPosition>();
}

/// <summary>A piece of background music.</summary>
public class Score : IStageableAsset, IFilesAttachedEntity, INamed
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    /// <summary>
    /// Required here, while Song.MoodId may be null. An unset mood therefore reads as 0.
    /// </summary>
    public long MoodId { get; set; }
    public long ArtistId { get; set; }
    public long LabelId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long ReadinessId { get; set; }
    public long? Size { get; set; }
    public int Channels { get; set; }
    public int SamplingSize { get; set; }
    /// <summary>
    /// Carries no stated unit, unlike Song.Duration, so confirm it where the value is written
    /// before comparing the two.
    /// </summary>
    public int Duration { get; set; }
    public int SamplingFrequency { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }

    public Artist Artist { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Label Label { get; set; }
    public Mood Mood { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<AccountTransactionAndScore> AccountTransactionAndScore { get; set; } = new HashSet<AccountTransactionAndScore>();
    public ICollection<BundleAndScore> BundleAndScore { get; set; } = new HashSet<BundleAndScore>();
    public ICollection<DeviceTypeAndScore> DeviceTypeAndScore { get; set; } = new HashSet<DeviceTypeAndScore>();
    public ICollection<GroupAndScore> GroupAndScore { get; set; } = new HashSet<GroupAndScore>();
    /// <summary>
    /// Score has no AttachTo, so code that links a score to a controller has to set the
    /// controller's side itself as well as this set.
    /// </summary>
    public ICollection<MusicController> MusicController { get; set; } = new HashSet<MusicController>();
    public ICollection<PriceruleAndScore> PriceruleAndScore { get; set; } = new HashSet<PriceruleAndScore>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndScore> SeasonAndScore { get; set; } = new HashSet<SeasonAndScore>();
    public ICollection<WardrobeAndScore> WardrobeAndScore { get; set; } = new HashSet<WardrobeAndScore>();
}

/// <summary>
/// Classifies scores for matching with brands, set-location categories and moods, and wardrobe
/// collections and styles, through the row sets below. Score has no category id and this class has
/// no Score set, so neither leads directly to the other.
/// </summary>
public class ScoreCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<BrandAndScoreCategory> BrandAndScoreCategory { get; set; } = new HashSet<BrandAndScoreCategory>();
    public ICollection<SetLocationCategoryAndScoreCategory> SetLocationCategoryAndScoreCategory { get; set; }
        = new HashSet<SetLocationCategoryAndScoreCategory>();
    public ICollection<SetLocationMoodAndScoreCategory> SetLocationMoodAndScoreCategory { get; set; }
        = new HashSet<SetLocationMoodAndScoreCategory>();
    public ICollection<WardrobeCollectionAndScoreCategory> WardrobeCollectionAndScoreCategory { get; set; }
        = new HashSet<WardrobeCollectionAndScoreCategory>();
    public ICollection<WardrobeStyleAndScoreCategory> WardrobeStyleAndScoreCategory { get; set; }
        = new HashSet<WardrobeStyleAndScoreCategory>();
}

/// <summary>The kind of asset that a store entry sells.</summary>
public class AssetType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Assets are not listed here; the type reaches them by way of their store entries.
    /// </summary>
    public ICollection<AssetStoreInfo> AssetStoreInfo { get; set; } = new HashSet<AssetStoreInfo>();
}

/// <summary>
/// Links one prop to one body animation. It has no Id, so the two ids identify the row: PropId 6
/// with BodyAnimationId 20 is a different link from PropId 6 with 21.
/// </summary>
public class PropAndBodyAnimation
{
    public long PropId { get; set; }
    public long BodyAnimationId { get; set; }
    /// <summary>
    /// May be null while BodyAnimationId is set, so use the id when just the identity matters.
    /// </summary>
    public BodyAnimation BodyAnimation { get; set; }
    public Prop Prop { get; set; }
}

/// <summary>
/// Links one prop to one set location. Prop.PropAndSetLocation holds these rows; creating a row
/// does not add it there, so the caller does that too.
/// </summary>
public class PropAndSetLocation
{
    public long PropId { get; set; }
    public long SetLocationId { get; set; }
    public Prop Prop { get; set; }
    public SetLocation SetLocation { get; set; }
}
