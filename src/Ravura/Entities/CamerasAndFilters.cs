/*
 * Models camera moves and camera filters with their categories, along with named colours and the
 * lights of spawn positions. A recorded CameraAnimation supplies the path, and
 * CameraAnimationTemplate presents it in the catalogue under a name, type and category. Filters
 * have two levels as well: CameraFilter is the catalogue entry with its tier, tags and store data,
 * and its CameraFilterVariant objects hold the files and are what controllers refer to. CategoryId
 * and Category on templates and filters are computed from the stored category members; the
 * remaining members are plain storage.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A recorded camera path.</summary>
public class CameraAnimation : IMainFileContainable
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Not updated by the other setters, so whoever changes the animation has to set it.
    /// </summary>
    public DateTime ModifiedTime { get; set; }
    public string FilesInfo { get; set; }

    public Group Group { get; set; }

    /// <summary>
    /// Several catalogue entries can share one recorded path, so a change to this animation reaches
    /// all the templates in the set.
    /// </summary>
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
    /// <summary>
    /// Controllers are reachable from the recorded path and also from the template, so code that
    /// checks whether a path is in use has to look here as well as at its templates.
    /// </summary>
    public ICollection<CameraController> CameraController { get; set; } = new HashSet<CameraController>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>A camera move of the catalogue.</summary>
public class CameraAnimationTemplate : IThumbnailOwner, ISortOrderable, ICategoryMember
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// The template has no Name property; code that reads names across assets has to treat it
    /// apart.
    /// </summary>
    public string DisplayName { get; set; }
    public long CameraCategoryId { get; set; }
    public long CameraAnimationTypeId { get; set; }
    /// <summary>
    /// Null when no size is given, which is different from a size of 0.
    /// </summary>
    public long? Size { get; set; }
    public long ReadinessId { get; set; }
    public long UploaderUserId { get; set; }
    public string FilesInfo { get; set; }
    public bool IsDefault { get; set; }
    /// <summary>
    /// Required, as the type is not nullable: a template does not hold a path itself and has to
    /// point at a recorded one.
    /// </summary>
    public long CameraAnimationId { get; set; }
    public int SortOrder { get; set; }

    public CameraAnimation CameraAnimation { get; set; }
    public CameraAnimationType CameraAnimationType { get; set; }
    public CameraCategory CameraCategory { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<CameraController> CameraController { get; set; } = new HashSet<CameraController>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Taken from the stored id, so it works without the category object. The camera animation type
    /// is a second classification and is not reported here.
    /// </summary>
    public long CategoryId => CameraCategoryId;

    /// <summary>
    /// Null as long as CameraCategory is not assigned, even when CategoryId has a value; use the id
    /// if the category may not be loaded.
    /// </summary>
    public ICategory Category => CameraCategory;
}

/// <summary>A type of camera move.</summary>
public class CameraAnimationType : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long GroupId { get; set; }
    public string FilesInfo { get; set; }
    public Group Group { get; set; }
    /// <summary>
    /// Templates of this type, whatever their category: type and category are stored separately,
    /// and neither limits the other here.
    /// </summary>
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>A category of camera moves.</summary>
public class CameraCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
}

/// <summary>A camera filter of the catalogue.</summary>
public class CameraFilter
    : IThumbnailOwner, INamed, IGroupAccessible, IStageable,
        ITimeChangesTrackable, ISortOrderable, ITaggable, IStartPackIncludable, ICategoryMember
{
    public long Id { get; set; }
    /// <summary>
    /// Null for a filter without a store entry. AssetTierId below is optional in the same way, so
    /// test both before following their references.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// The main one of three classifications, and the one behind CategoryId. The lens and colour
    /// categories are required too but are reached only through their own members.
    /// </summary>
    public long CameraFilterCategoryId { get; set; }
    public long LensFilterCategoryId { get; set; }
    public long ReadinessId { get; set; }
    public long ColorFilterCategoryId { get; set; }
    public long UploaderUserId { get; set; }
    /// <summary>
    /// Null until assigned, whereas the sets further down can be added to at once.
    /// </summary>
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The sub-category has a category id of its own, and the filter stores one as well. Moving a
    /// filter from a sub-category of category 3 to one of category 4 therefore means changing this
    /// id and CameraFilterCategoryId together; no setter does the second step.
    /// </summary>
    public long CameraFilterSubCategoryId { get; set; }
    public long? AssetTierId { get; set; }
    public bool IsStartPackMember { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public string FilesInfo { get; set; }

    public AssetTier AssetTier { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public CameraFilterSubCategory CameraFilterSubCategory { get; set; }
    public ColorFilterCategory ColorFilterCategory { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public LensFilterCategory LensFilterCategory { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<AccountTransactionAndCameraFilter> AccountTransactionAndCameraFilter { get; set; }
        = new HashSet<AccountTransactionAndCameraFilter>();
    public ICollection<BundleAndCameraFilter> BundleAndCameraFilter { get; set; } = new HashSet<BundleAndCameraFilter>();
    public ICollection<DeviceTypeAndCameraFilter> DeviceTypeAndCameraFilter { get; set; } = new HashSet<DeviceTypeAndCameraFilter>();
    public ICollection<GroupAndCameraFilter> GroupAndCameraFilter { get; set; } = new HashSet<GroupAndCameraFilter>();
    public ICollection<PriceruleAndCameraFilter> PriceruleAndCameraFilter { get; set; } = new HashSet<PriceruleAndCameraFilter>();
    /// <summary>
    /// The way from a filter to its use: controllers are attached to variants, so finding the
    /// events that use a filter means going through each of its variants.
    /// </summary>
    public ICollection<CameraFilterVariant> CameraFilterVariant { get; set; } = new HashSet<CameraFilterVariant>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndCameraFilter> SeasonAndCameraFilter { get; set; } = new HashSet<SeasonAndCameraFilter>();
    public ICollection<WardrobeAndCameraFilter> WardrobeAndCameraFilter { get; set; } = new HashSet<WardrobeAndCameraFilter>();
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Follows CameraFilterCategoryId and ignores the sub-category, so filters from different
    /// sub-categories of one category give the same value.
    /// </summary>
    public long CategoryId => CameraFilterCategoryId;

    /// <summary>
    /// Passes on the reference without loading anything, so it can be null while CategoryId is set.
    /// </summary>
    public ICategory Category => CameraFilterCategory;
}

/// <summary>
/// Filters are held directly in CameraFilter and sub-categories in CameraFilterSubCategory. The
/// sets of link objects tie the category to brands, set locations, moods, wardrobe collections and
/// wardrobe styles, and each needs a further step to reach the object at the other end.
/// </summary>
public class CameraFilterCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    public ICollection<BrandAndCameraFilterCategory> BrandAndCameraFilterCategory { get; set; }
        = new HashSet<BrandAndCameraFilterCategory>();
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
    public ICollection<SetLocationCategoryAndCameraFilterCategory> SetLocationCategoryAndCameraFilterCategory { get; set; }
        = new HashSet<SetLocationCategoryAndCameraFilterCategory>();
    public ICollection<SetLocationMoodAndCameraFilterCategory> SetLocationMoodAndCameraFilterCategory { get; set; }
        = new HashSet<SetLocationMoodAndCameraFilterCategory>();
    public ICollection<WardrobeCollectionAndCameraFilterCategory> WardrobeCollectionAndCameraFilterCategory { get; set; }
        = new HashSet<WardrobeCollectionAndCameraFilterCategory>();
    public ICollection<WardrobeStyleAndCameraFilterCategory> WardrobeStyleAndCameraFilterCategory { get; set; }
        = new HashSet<WardrobeStyleAndCameraFilterCategory>();
    public ICollection<CameraFilterSubCategory> CameraFilterSubCategory { get; set; } = new HashSet<CameraFilterSubCategory>();
}

/// <summary>A part of a category of camera filters.</summary>
public class CameraFilterSubCategory : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The parent category. A sub-category belongs to one category only, as this is a single id and
    /// not a link object.
    /// </summary>
    public long CameraFilterCategoryId { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
}

/// <summary>A variant of a camera filter: what an event applies.</summary>
public class CameraFilterVariant
    : IMainFileContainable, IThumbnailOwner, INamed,
        IStageable, ITimeChangesTrackable, ISortOrderable, ISizeStorable
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The filter that the variant belongs to. Tier, tags and category are not repeated on the
    /// variant, so read them through CameraFilter.
    /// </summary>
    public long CameraFilterId { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Size is stored for a variant and not for the filter, so the size of a whole filter has to be
    /// summed over its variants: 300 and 450 give 750.
    /// </summary>
    public long SizeKb { get; set; }
    /// <summary>
    /// The variant has a readiness apart from that of its filter, so code that decides what to show
    /// has to consider both; changing one does not change the other.
    /// </summary>
    public long ReadinessId { get; set; }
    public string FilesInfo { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }

    public CameraFilter CameraFilter { get; set; }
    public Readiness Readiness { get; set; }

    /// <summary>
    /// The property says Renderer where the type says Rendering. Use the property name in queries
    /// and the type name in declarations.
    /// </summary>
    public ICollection<CameraFilterVariantAndRenderingFeature> CameraFilterVariantAndRendererFeature { get; set; }
        = new HashSet<CameraFilterVariantAndRenderingFeature>();
    public ICollection<CameraFilterController> CameraFilterController { get; set; } = new HashSet<CameraFilterController>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>A feature of the renderer that variants of camera filters can need.</summary>
public class RenderingFeature : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// A List, unlike the same collection on the variant, which is a HashSet. It keeps insertion
    /// order and accepts the same link object twice, so adding has to be guarded where duplicates
    /// matter.
    /// </summary>
    public ICollection<CameraFilterVariantAndRenderingFeature> CameraFilterVariantAndRendererFeature { get; set; }
        = new List<CameraFilterVariantAndRenderingFeature>();
}

/// <summary>A category of camera filters by colour.</summary>
public class ColorFilterCategory : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// A filter has one colour category and one lens category, so it appears in one set here and in
    /// one set of LensFilterCategory at the same time.
    /// </summary>
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
}

/// <summary>A category of camera filters by lens.</summary>
public class LensFilterCategory : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
}

/// <summary>A named colour.</summary>
public class Color
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// A single int, while LightSettings stores its colour as a string, so a value cannot be copied
    /// between them without conversion.
    /// </summary>
    public int ColorValue { get; set; }
}

/// <summary>A light of a character spawn position.</summary>
public class LightSettings : IEntity, IEngineGuid
{
    public long Id { get; set; }
    /// <summary>
    /// Text and not a reference to the Color class, so renaming or changing a named colour has no
    /// effect on lights.
    /// </summary>
    public string Color { get; set; }
    /// <summary>In hundredths.</summary>
    public int Intensity { get; set; }
    /// <summary>
    /// A light belongs to one spawn position. The whole-number Intensity above has a finest step of
    /// 0.01: a stored 150 stands for 1.5, so divide by 100.0, because an integer division would
    /// give 1.
    /// </summary>
    public long CharacterSpawnPositionId { get; set; }
    /// <summary>
    /// Kept apart from GlobalId: the two identifiers are set separately and one cannot be derived
    /// from the other.
    /// </summary>
    public Guid EngineGuid { get; set; }
    public Guid GlobalId { get; set; }
    public CharacterSpawnPosition CharacterSpawnPosition { get; set; }
}

/// <summary>
/// Features are tied to variants and not to filters, so two variants of one filter can need
/// different features. What a filter needs as a whole is the union over its variants.
/// </summary>
public class CameraFilterVariantAndRenderingFeature
{
    public long CameraFilterVariantId { get; set; }
    public long RenderingFeatureId { get; set; }
    public CameraFilterVariant CameraFilterVariant { get; set; }
    public RenderingFeature RenderingFeature { get; set; }
}
