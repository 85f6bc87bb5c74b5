/*
 * Models the body animations of the catalogue together with the lookups that classify them and the
 * links to songs, genres and spawn positions. BodyAnimation is the centre: it names one main
 * category by id, can be tied to more categories through link objects, and may belong to a group,
 * a tier, a movement type and a space size. CategoryId and Category are the only computed members;
 * they pass on the main category so that code can treat the animation as an ICategoryMember. All
 * the other members are plain storage, and some collections start as null while others start
 * empty.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A body animation of the catalogue.</summary>
public class BodyAnimation
    : IStageableAsset, IMainFileContainable, IThumbnailOwner, INamed,
        ISortOrderable, ITaggable, IStartPackIncludable, ISizeStorable, ICategoryMember
{
    public long Id { get; set; }
    /// <summary>
    /// Null for an animation without a store entry, so check it before following AssetStoreInfo.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long AnimationDirectionId { get; set; }
    public long GroupId { get; set; }
    public long ReadinessId { get; set; }
    public bool Locomotion { get; set; }
    public bool Looping { get; set; }
    public bool Continous { get; set; }
    public bool Splittable { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Plain storage: changing another property does not move this time forward, so the code that
    /// saves a change has to set it.
    /// </summary>
    public DateTime ModifiedTime { get; set; }
    public long SizeKb { get; set; }
    /// <summary>
    /// Null keeps an unknown duration apart from a duration of 0; the frame rate below works in the
    /// same way. Arithmetic with a null operand gives null, so supply a fallback before computing
    /// with either.
    /// </summary>
    public int? Duration { get; set; }
    public int? FrameRate { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The main category, and the source of CategoryId. Further categories are in
    /// BodyAnimationAndBodyAnimationCategory and do not show up in CategoryId or Category.
    /// </summary>
    public long BodyAnimationCategoryId { get; set; }
    public long UploaderUserId { get; set; }
    public bool IsDefault { get; set; }
    public bool IsStartPackMember { get; set; }
    public long? BodyAnimationSpaceSizeId { get; set; }
    /// <summary>
    /// Null until assigned, so a new animation has no list to add to yet.
    /// </summary>
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }
    public int ThumbnailCharacter { get; set; }
    public bool HasFaceAnimation { get; set; }
    public long? AssetTierId { get; set; }
    public long? MovementTypeId { get; set; }
    /// <summary>
    /// Null for an animation that is performed alone. There is no matching reference to the group
    /// in this class: to get from an animation to its partners, look up the group by this id or
    /// compare the ids of other animations.
    /// </summary>
    public long? BodyAnimationGroupId { get; set; }
    /// <summary>
    /// The place within the group named by BodyAnimationGroupId, and without meaning when that is
    /// null. Two animations with group 5 and indexes 0 and 1, for instance, are two parts of one
    /// performance.
    /// </summary>
    public int? OrderIndexInGroup { get; set; }

    public AssetTier AssetTier { get; set; }
    public AnimationDirection AnimationDirection { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public BodyAnimationSpaceSize BodyAnimationSpaceSize { get; set; }

    /// <summary>
    /// Has no initialiser, so it is null on a new object, and adding to it or looping over it
    /// throws until a collection is assigned. It holds spawn positions directly, whereas
    /// BodyAnimationAndCharacterSpawnPosition holds link objects; the two are separate, and filling
    /// one does not fill the other.
    /// </summary>
    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }
    public MovementType MovementType { get; set; }

    public ICollection<AccountTransactionAndBodyAnimation> AccountTransactionAndBodyAnimation { get; set; }
        = new HashSet<AccountTransactionAndBodyAnimation>();
    public ICollection<BodyAnimationAndBodyAnimationCategory> BodyAnimationAndBodyAnimationCategory { get; set; }
        = new HashSet<BodyAnimationAndBodyAnimationCategory>();
    public ICollection<BodyAnimationAndCharacterSpawnPosition> BodyAnimationAndCharacterSpawnPosition { get; set; }
        = new HashSet<BodyAnimationAndCharacterSpawnPosition>();
    public ICollection<BodyAnimationAndSong> BodyAnimationAndSong { get; set; } = new HashSet<BodyAnimationAndSong>();
    public ICollection<BundleAndBodyAnimation> BundleAndBodyAnimation { get; set; } = new HashSet<BundleAndBodyAnimation>();
    /// <summary>
    /// A background dancer can refer to an animation as its primary or as its lower body animation,
    /// so there are two collections of the same type. Code that looks for uses of an animation has
    /// to read both.
    /// </summary>
    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancerLowerBodyAnimation { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancerPrimaryBodyAnimation { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    /// <summary>
    /// The same split by role for character controllers: an animation used only for the lower body
    /// is found here and is missing from the primary collection.
    /// </summary>
    public ICollection<CharacterControllerBodyAnimation> CharacterControllerBodyAnimationLowerBodyAnimation { get; set; }
        = new HashSet<CharacterControllerBodyAnimation>();
    public ICollection<CharacterControllerBodyAnimation> CharacterControllerBodyAnimationPrimaryBodyAnimation { get; set; }
        = new HashSet<CharacterControllerBodyAnimation>();
    public ICollection<DeviceTypeAndBodyAnimation> DeviceTypeAndBodyAnimation { get; set; } = new HashSet<DeviceTypeAndBodyAnimation>();
    public ICollection<GroupAndBodyAnimation> GroupAndBodyAnimation { get; set; } = new HashSet<GroupAndBodyAnimation>();
    public ICollection<LevelTemplateAndBodyAnimation> LevelTemplateAndBodyAnimation { get; set; }
        = new HashSet<LevelTemplateAndBodyAnimation>();
    public ICollection<PriceruleAndBodyAnimation> PriceruleAndBodyAnimation { get; set; } = new HashSet<PriceruleAndBodyAnimation>();
    public ICollection<PropAndBodyAnimation> PropAndBodyAnimation { get; set; } = new HashSet<PropAndBodyAnimation>();
    public ICollection<PropController> PropController { get; set; } = new HashSet<PropController>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndBodyAnimation> SeasonAndBodyAnimation { get; set; } = new HashSet<SeasonAndBodyAnimation>();
    public ICollection<WardrobeAndBodyAnimation> WardrobeAndBodyAnimation { get; set; } = new HashSet<WardrobeAndBodyAnimation>();
    /// <summary>
    /// Reads the id and not the object, so it gives an answer even when the category has not been
    /// loaded.
    /// </summary>
    public long CategoryId => BodyAnimationCategoryId;

    /// <summary>
    /// Returns the reference as it stands. With BodyAnimationCategoryId set to 3 and no category
    /// object assigned, CategoryId is 3 while this is null.
    /// </summary>
    public ICategory Category => BodyAnimationCategory;
    public List<FileInfo> Files { get; set; }
}

/// <summary>
/// Meets an animation in two ways: BodyAnimation holds those that have this as their main category,
/// and BodyAnimationAndBodyAnimationCategory holds links that carry an order of their own. A
/// listing that reads just one of them can miss animations that are present in the other.
/// </summary>
public class BodyAnimationCategory : ICategory, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    public ICollection<BodyAnimationAndBodyAnimationCategory> BodyAnimationAndBodyAnimationCategory { get; set; }
        = new HashSet<BodyAnimationAndBodyAnimationCategory>();
    public ICollection<BodyAnimationCategoryAndGenre> BodyAnimationCategoryAndGenre { get; set; }
        = new HashSet<BodyAnimationCategoryAndGenre>();
    public ICollection<SetLocationCategoryAndBodyAnimationCategory> SetLocationCategoryAndBodyAnimationCategory { get; set; }
        = new HashSet<SetLocationCategoryAndBodyAnimationCategory>();
    public ICollection<SetLocationMoodAndBodyAnimationCategory> SetLocationMoodAndBodyAnimationCategory { get; set; }
        = new HashSet<SetLocationMoodAndBodyAnimationCategory>();
    public ICollection<WardrobeCollectionAndBodyAnimationCategory> WardrobeCollectionAndBodyAnimationCategory { get; set; }
        = new HashSet<WardrobeCollectionAndBodyAnimationCategory>();
    public ICollection<WardrobeStyleAndBodyAnimationCategory> WardrobeStyleAndBodyAnimationCategory { get; set; }
        = new HashSet<WardrobeStyleAndBodyAnimationCategory>();
}

/// <summary>The direction of a body animation.</summary>
public class AnimationDirection : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
}

/// <summary>How much space a body animation needs.</summary>
public class BodyAnimationSpaceSize : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long Size { get; set; }
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    /// <summary>
    /// Spawn positions refer to a space size as animations do, which allows the two to be compared
    /// through the same scale.
    /// </summary>
    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; } = new HashSet<CharacterSpawnPosition>();
}

/// <summary>The way in which characters move: standing, sitting and so on.</summary>
public class MovementType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public bool AutoSetOnAssetManager { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Null until assigned, as there is no initialiser. Body animations refer to a movement type
    /// too, but there is no collection for them here, so they have to be found by their
    /// MovementTypeId.
    /// </summary>
    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; }
}

/// <summary>Body animations that several characters perform together.</summary>
public class BodyAnimationGroup : IEntity, INamed
{
    /// <summary>
    /// The value that BodyAnimation stores in BodyAnimationGroupId.
    /// </summary>
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>Holds body animations in spite of its name.</summary>
    public ICollection<BodyAnimation> CharacterSpawnPosition { get; set; }
}

/// <summary>
/// Ties an animation to a category with an order that is valid for this pair alone. An animation
/// can have CategorySortOrder 1 in one category and 40 in another, while its own SortOrder stays
/// the same.
/// </summary>
public class BodyAnimationAndBodyAnimationCategory
{
    public long BodyAnimationId { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public int CategorySortOrder { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
}

public class BodyAnimationAndCharacterSpawnPosition
{
    public long BodyAnimationId { get; set; }
    public long CharacterSpawnPositionId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public CharacterSpawnPosition CharacterSpawnPosition { get; set; }
}

/// <summary>
/// A bare pair: an animation can go with several songs and a song with several animations, with no
/// rank among them.
/// </summary>
public class BodyAnimationAndSong
{
    public long BodyAnimationId { get; set; }
    public long SongId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Song Song { get; set; }
}

/// <summary>
/// Ties a genre to a whole category, so the genre reaches single animations only by way of their
/// categories.
/// </summary>
public class BodyAnimationCategoryAndGenre
{
    public long BodyAnimationCategoryId { get; set; }
    public long GenreId { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public Genre Genre { get; set; }
}
