/*
 * Holds the data of characters, their baked bundles, and the places and formations in which they
 * stand. A Character leads to its outfit, style, files and links; CharacterBakedView refers back
 * to it by id only. CharacterSpawnPosition belongs to a set-location bundle, takes its camera
 * limits from SpawnPositionSpaceSize, and meets formations through
 * CharacterSpawnPositionAndFormation. All of it is plain state: setters check nothing, and keys,
 * references and back collections have to be kept in step by the code that fills them. The link
 * collections start as empty sets, while Files, Tags and the coordinate arrays stay null until
 * assigned.
 */
#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.AsseManager;

/// <summary>A character of a user.</summary>
public class Character : IThumbnailOwner, INamed, IGroupAccessible, IStageable, ITimeChangesTrackable, ISortOrderable
{
    public long Id { get; set; }
    /// <summary>
    /// Null when there is no store information, in which case AssetStoreInfo has nothing to point
    /// to either.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long GenderId { get; set; }
    public long CharacterStyleId { get; set; }
    public long GroupId { get; set; }
    public long ReadinessId { get; set; }
    public bool PublicForCreation { get; set; }
    public bool PublicForBackgroundDancing { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// No setter in the class touches this, so code that changes a character has to write the new
    /// time itself.
    /// </summary>
    public DateTime ModifiedTime { get; set; }
    /// <summary>
    /// Null means that the size is not known, which differs from a size of 0; PolyCount works the
    /// same way.
    /// </summary>
    public long? Size { get; set; }
    public int? PolyCount { get; set; }
    public long UploaderUserId { get; set; }
    /// <summary>
    /// Only a flag: setting it removes nothing and leaves the links in place, so a reader that
    /// wants live characters has to filter on it.
    /// </summary>
    public bool IsDeleted { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Not nullable, unlike the OutfitId of a baked view: an unset default outfit reads 0 here, so
    /// a comparison with null is no test for it.
    /// </summary>
    public long DefaultOutfitId { get; set; }
    public bool IsDefault { get; set; }
    /// <summary>
    /// Text form of file data, held beside the Files list. Neither is computed from the other, so
    /// changing one leaves the other as it was.
    /// </summary>
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public CharacterStyle CharacterStyle { get; set; }
    public Outfit DefaultOutfit { get; set; }
    public Gender Gender { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<AccountTransactionAndCharacter> AccountTransactionAndCharacter { get; set; }
        = new HashSet<AccountTransactionAndCharacter>();
    public ICollection<BundleAndCharacter> BundleAndCharacter { get; set; } = new HashSet<BundleAndCharacter>();
    public ICollection<CharacterAndUmaRecipe> CharacterAndUmaRecipe { get; set; } = new HashSet<CharacterAndUmaRecipe>();
    public ICollection<CharacterController> CharacterController { get; set; } = new HashSet<CharacterController>();
    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancer { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    public ICollection<CharacterGroupPermission> CharacterGroupPermission { get; set; } = new HashSet<CharacterGroupPermission>();
    public ICollection<CharacterTeamPermission> CharacterTeamPermission { get; set; } = new HashSet<CharacterTeamPermission>();
    public ICollection<DeviceTypeAndCharacter> DeviceTypeAndCharacter { get; set; } = new HashSet<DeviceTypeAndCharacter>();
    public ICollection<GroupAndCharacter> GroupAndCharacter { get; set; } = new HashSet<GroupAndCharacter>();
    public ICollection<PriceruleAndCharacter> PriceruleAndCharacter { get; set; } = new HashSet<PriceruleAndCharacter>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndCharacter> SeasonAndCharacter { get; set; } = new HashSet<SeasonAndCharacter>();
    /// <summary>
    /// A second relation to users, independent of UploaderUser; adding a user here does not change
    /// who uploaded the character.
    /// </summary>
    public ICollection<User> User { get; set; } = new HashSet<User>();
    /// <summary>
    /// Has no initial value, unlike the collections above, so it must be assigned before anything
    /// is added to it.
    /// </summary>
    public List<FileInfo> Files { get; set; }
}

/// <summary>A character prepared as a bundle, dressed in one outfit.</summary>
public sealed class CharacterBakedView : IMainFileContainable, IStageable, ITimeChangesTrackable
{
    public long Id { get; set; }
    /// <summary>
    /// The view has the id but no Character reference, so a reader who needs the character has to
    /// look it up by this id. The same goes for OutfitId and its outfit.
    /// </summary>
    public long CharacterId { get; set; }
    /// <summary>
    /// Null is allowed, so a lookup by character and outfit has to treat "no outfit" as a case of
    /// its own.
    /// </summary>
    public long? OutfitId { get; set; }
    public long ReadinessId { get; set; }
    public float HeelsHeight { get; set; }
    public string FilesInfo { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    /// <summary>
    /// False on a new object, so a view does not count as valid until some code says so.
    /// </summary>
    public bool IsValid { get; set; }

    public Readiness Readiness { get; set; }
    /// <summary>
    /// A Guid is a value, so an unset version reads as Guid.Empty and never as null.
    /// </summary>
    [ProtoNewField(1)] public Guid CharacterVersion { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A place of a set-location bundle where characters stand.</summary>
public class CharacterSpawnPosition : IThumbnailOwner, INamed, ITaggable, ISetLocationBundleChild, IEngineGuid
{
    public long Id { get; set; }
    public Guid EngineGuid { get; set; }
    public long SetLocationBundleId { get; set; }
    public string Name { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long SpawnPositionSpaceSizeId { get; set; }
    /// <summary>
    /// Stored apart from MovementTypeId; setting one does not adjust the other.
    /// </summary>
    public bool Moving { get; set; }
    public int MaxCharactersAmount { get; set; }
    public int DefaultDayTime { get; set; }
    public long BodyAnimationSpaceSizeId { get; set; }
    public string FilesInfo { get; set; }
    public bool IsDefault { get; set; }
    /// <summary>
    /// A list, not a set, so it keeps order and duplicates; it is null until assigned.
    /// </summary>
    public List<long> Tags { get; set; }
    /// <summary>
    /// The type fixes no length, so an index is only valid if the code that filled the array put
    /// enough elements in. The property hands out the array itself: changing an element through it
    /// changes the position for every holder of the object. Rotation behaves the same way.
    /// </summary>
    public float[] Position { get; set; }
    public float[] Rotation { get; set; }
    public long? MovementTypeId { get; set; }
    public bool AvailableForSelection { get; set; }
    /// <summary>
    /// Only a number: unlike GroupId it has no matching reference, and it has nothing to do with
    /// Group.
    /// </summary>
    public int? SpawnPositionGroupId { get; set; }
    /// <summary>
    /// Null keeps "no order given" apart from index 0. Sorting nullable numbers with LINQ puts the
    /// nulls first in ascending order.
    /// </summary>
    public int? SpawnOrderIndex { get; set; }
    /// <summary>
    /// Optional, whereas BodyAnimationSpaceSizeId is required. Nothing here checks that the default
    /// is among the animations linked in BodyAnimationAndCharacterSpawnPosition.
    /// </summary>
    public long? DefaultBodyAnimationId { get; set; }

    public BodyAnimationSpaceSize BodyAnimationSpaceSize { get; set; }
    public Group Group { get; set; }
    public SetLocationBundle SetLocationBundle { get; set; }
    public SpawnPositionSpaceSize SpawnPositionSpaceSize { get; set; }
    public MovementType MovementType { get; set; }
    public BodyAnimation DefaultBodyAnimation { get; set; }

    public ICollection<BodyAnimationAndCharacterSpawnPosition> BodyAnimationAndCharacterSpawnPosition { get; set; }
        = new HashSet<BodyAnimationAndCharacterSpawnPosition>();
    public ICollection<CharacterSpawnPositionAndFormation> CharacterSpawnPositionAndFormation { get; set; }
        = new HashSet<CharacterSpawnPositionAndFormation>();
    /// <summary>
    /// A set has no dependable order, so events read from here need sorting where order matters.
    /// </summary>
    public ICollection<Event> Event { get; set; } = new HashSet<Event>();
    public ICollection<LightSettings> LightSettings { get; set; } = new HashSet<LightSettings>();
    public ICollection<SetLocationAndCharacterSpawnPosition> SetLocationAndCharacterSpawnPosition { get; set; }
        = new HashSet<SetLocationAndCharacterSpawnPosition>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>How much space a spawn position leaves the camera.</summary>
public class SpawnPositionSpaceSize : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The limits and start values are six independent numbers. No setter compares them, so keeping
    /// a start value between its minimum and maximum, for example 30 within 20 and 60, is up to the
    /// code that fills them.
    /// </summary>
    public int MaxFov { get; set; }
    public int MaxDistance { get; set; }
    public int MinFov { get; set; }
    public int MinDistance { get; set; }
    public int StartFov { get; set; }
    public int StartDistance { get; set; }

    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; } = new HashSet<CharacterSpawnPosition>();
}

/// <summary>An arrangement of several characters.</summary>
public class CharacterSpawnPositionFormation : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Stored, not counted from CharacterSpawnPositionAndFormation, whose rows are spawn positions:
    /// a formation for 3 characters may be linked to 10 positions and still has a count of 3.
    /// </summary>
    public int CharacterCount { get; set; }
    public int SortOrder { get; set; }
    public long CharacterSpawnPositionFormationTypeId { get; set; }
    public string FilesInfo { get; set; }

    public CharacterSpawnPositionFormationType CharacterSpawnPositionFormationType { get; set; }

    public ICollection<CharacterSpawnPositionAndFormation> CharacterSpawnPositionAndFormation { get; set; }
        = new HashSet<CharacterSpawnPositionAndFormation>();
    public ICollection<Event> Event { get; set; } = new HashSet<Event>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>A kind of formation.</summary>
public class CharacterSpawnPositionFormationType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<CharacterSpawnPositionFormation> CharacterSpawnPositionFormation { get; set; }
        = new HashSet<CharacterSpawnPositionFormation>();
}

/// <summary>Ties spawn positions to formations.</summary>
public class CharacterSpawnPositionAndFormation
{
    /// <summary>
    /// One row for each pair: a position that suits two formations appears in two rows, with the
    /// same position id and different formation ids.
    /// </summary>
    public long CharacterSpawnPositionFormationId { get; set; }
    public long CharacterSpawnPositionId { get; set; }
    public CharacterSpawnPosition CharacterSpawnPosition { get; set; }
    public CharacterSpawnPositionFormation CharacterSpawnPositionFormation { get; set; }
}

/// <summary>A joint to which props are attached.</summary>
public class JointPos
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The way back from a joint to its props; adding a prop here does not set anything on the
    /// prop.
    /// </summary>
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
}

public class CharacterAndUmaRecipe
{
    /// <summary>
    /// Lets one character have several recipes and one recipe serve several characters, at one row
    /// for each pair.
    /// </summary>
    public long CharacterId { get; set; }
    public long UmaRecipeId { get; set; }
    public Character Character { get; set; }
    public UmaRecipe UmaRecipe { get; set; }
}
