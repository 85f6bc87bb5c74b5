/*
 * Models a video as a level made of ordered events, with rows that link levels to hashtags and to
 * versions in other languages. A level has a set of events, and an event in turn has sets of
 * controllers for the camera, characters, music and other parts of that take. The sets promise no
 * order, so the sequence within a level comes from LevelSequence and not from enumeration. The
 * classes only hold data, apart from OrderNumber, which is computed, and ids and the references
 * beside them are set separately.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A video, draft or published.</summary>
public class Level : IEntity, IGroupAccessible, ITimeChangesTrackable
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// Being separate from GroupId, it can still name the first group when another one holds the
    /// level.
    /// </summary>
    public long OriginalGroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long LevelTemplateId { get; set; }
    public long VerticalCategoryId { get; set; }
    public long LanguageId { get; set; }
    /// <summary>
    /// Null for a level that is not a remix. Only the direct source is stored, so the start of a
    /// chain of remixes is found by going from level to level until this is null.
    /// </summary>
    public long? RemixedFromLevelId { get; set; }
    /// <summary>
    /// This flag, IsDraft and IsConverting are independent: a deleted draft has two of them true,
    /// so testing one says nothing about the others.
    /// </summary>
    public bool IsDeleted { get; set; }
    public bool IsDraft { get; set; }
    public bool IsConverting { get; set; }

    public Group Group { get; set; }
    public Language Language { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
    public Group OriginalGroup { get; set; }
    public Level RemixedFromLevel { get; set; }
    public VerticalCategory VerticalCategory { get; set; }

    public ICollection<Event> Event { get; set; } = new HashSet<Event>();
    public ICollection<GroupAndLevel> GroupAndLevel { get; set; } = new HashSet<GroupAndLevel>();
    /// <summary>
    /// The other end of RemixedFromLevel: if level 7 has RemixedFromLevelId 5, it belongs in this
    /// set of level 5. Remixes of level 7 belong in its own set, not in this one.
    /// </summary>
    public ICollection<Level> InverseRemixedFromLevel { get; set; } = new HashSet<Level>();
    public ICollection<LevelAbuseReport> LevelAbuseReport { get; set; } = new HashSet<LevelAbuseReport>();
    public ICollection<LevelAndHashtag> LevelAndHashtag { get; set; } = new HashSet<LevelAndHashtag>();
    public ICollection<LevelAndMultiLanguageLevel> LevelAndMultiLanguageLevel { get; set; } = new HashSet<LevelAndMultiLanguageLevel>();
}

/// <summary>One take of a level with everything that it shows.</summary>
public class Event : IThumbnailOwner, IGroupAccessible, IOrderable
{
    public long Id { get; set; }
    /// <summary>
    /// The event stores its own group beside the one on its level, so giving the level another
    /// group does not change its events.
    /// </summary>
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long LevelId { get; set; }
    /// <summary>The place among the events of the level.</summary>
    public int LevelSequence { get; set; }
    public long? AutoclipId { get; set; }
    public int TargetCharacterSequenceNumber { get; set; }
    /// <summary>
    /// Kept apart from the Files list: assigning one leaves the other as it was.
    /// </summary>
    public string FilesInfo { get; set; }
    /// <summary>In milliseconds.</summary>
    public int Length { get; set; }
    public long CharacterSpawnPositionId { get; set; }
    /// <summary>
    /// Null when the event has no formation, while the spawn position itself is required.
    /// </summary>
    public long? CharacterSpawnPositionFormationId { get; set; }
    /// <summary>
    /// This id has no matching reference in the class, so the template has to be looked up by its
    /// value.
    /// </summary>
    public long? TemplateId { get; set; }

    public Autoclip Autoclip { get; set; }
    public CharacterSpawnPosition CharacterSpawnPosition { get; set; }
    public CharacterSpawnPositionFormation CharacterSpawnPositionFormation { get; set; }
    public Group Group { get; set; }
    public Level Level { get; set; }

    public ICollection<CameraController> CameraController { get; set; } = new HashSet<CameraController>();
    public ICollection<CameraFilterController> CameraFilterController { get; set; } = new HashSet<CameraFilterController>();
    public ICollection<Caption> Caption { get; set; } = new HashSet<Caption>();
    public ICollection<CharacterController> CharacterController { get; set; } = new HashSet<CharacterController>();
    public ICollection<EventAndEventSpecialAssetbundle> EventAndEventSpecialAssetbundle { get; set; }
        = new HashSet<EventAndEventSpecialAssetbundle>();
    public ICollection<MusicController> MusicController { get; set; } = new HashSet<MusicController>();
    public ICollection<PropController> PropController { get; set; } = new HashSet<PropController>();
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
    public ICollection<SfxController> SfxController { get; set; } = new HashSet<SfxController>();
    public ICollection<StickerController> StickerController { get; set; } = new HashSet<StickerController>();
    public ICollection<VfxController> VfxController { get; set; } = new HashSet<VfxController>();
    /// <summary>
    /// Has no initial value, unlike the sets above: it is null on a new event until a list is
    /// assigned, so check before enumerating.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Reads LevelSequence on each call and has no setter, so an event is moved by changing
    /// LevelSequence: with 3 there, this gives 3.
    /// </summary>
    public int OrderNumber => LevelSequence;
}

/// <summary>The kind of a level.</summary>
public class LevelType : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<LevelTemplate> LevelTemplate { get; set; } = new HashSet<LevelTemplate>();
}

/// <summary>The same video in several languages.</summary>
public class MultiLanguageLevel
{
    public long Id { get; set; }
    /// <summary>
    /// The class has no language of its own: the language of each version is the LanguageId of the
    /// level reached through these rows.
    /// </summary>
    public ICollection<LevelAndMultiLanguageLevel> LevelAndMultiLanguageLevel { get; set; } = new HashSet<LevelAndMultiLanguageLevel>();
}

/// <summary>A special bundle that events can use.</summary>
public class EventSpecialAssetbundle
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public string DisplayName { get; set; }
    /// <summary>
    /// Null on a new bundle until an array is assigned.
    /// </summary>
    public int[] DescriptionKeywords { get; set; }
    public long CreatorSourceId { get; set; }
    public CreatorSource CreatorSource { get; set; }
    public Group Group { get; set; }
    public ICollection<EventAndEventSpecialAssetbundle> EventAndEventSpecialAssetbundle { get; set; }
        = new HashSet<EventAndEventSpecialAssetbundle>();
}

/// <summary>
/// Lets one event use several bundles and one bundle serve several events.
/// </summary>
public class EventAndEventSpecialAssetbundle
{
    public long EventId { get; set; }
    public long SpecialAssetbundleId { get; set; }
    public Event Event { get; set; }
    public EventSpecialAssetbundle SpecialAssetbundle { get; set; }
}

/// <summary>
/// One row per hashtag on a level, so a video with three hashtags has three rows.
/// </summary>
public class LevelAndHashtag
{
    public long LevelId { get; set; }
    public long HashtagId { get; set; }
    public Hashtag Hashtag { get; set; }
    public Level Level { get; set; }
}

/// <summary>
/// Two levels are versions of the same video when their rows share a MultiLanguageLevelId.
/// </summary>
public class LevelAndMultiLanguageLevel
{
    public long LevelId { get; set; }
    public long MultiLanguageLevelId { get; set; }
    public Level Level { get; set; }
    public MultiLanguageLevel MultiLanguageLevel { get; set; }
}
