/*
 * Covers the review of content: the release stages of assets, remarks on assets by quality
 * assurance, abuse reports on levels with their outcomes, and the sources that assets come from.
 * Remarks and reports both start open and are closed by filling nullable fields that say who or
 * what settled them and when. Stages, outcomes and sources are lookup classes, with a name and
 * sets of the items that refer to them. There are no methods, so the code that closes an item has
 * to fill the related fields together.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A stage of release that assets pass through.</summary>
public class Readiness : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }

    /// <summary>
    /// Adding an asset to a set of this stage does not take it out of the set of another stage;
    /// code that moves it has to do both.
    /// </summary>
    public ICollection<Autoclip> Autoclip { get; set; } = new HashSet<Autoclip>();
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    public ICollection<Bundle> Bundle { get; set; } = new HashSet<Bundle>();
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
    public ICollection<CameraFilter> CameraFilter { get; set; }
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<ExtremeExpression> ExtremeExpression { get; set; } = new HashSet<ExtremeExpression>();
    public ICollection<Outfit> Outfit { get; set; } = new HashSet<Outfit>();
    public ICollection<Photo> Photo { get; set; } = new HashSet<Photo>();
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<SetLocationBundle> SetLocationBundle { get; set; } = new HashSet<SetLocationBundle>();
    public ICollection<Sfx> Sfx { get; set; } = new HashSet<Sfx>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    public ICollection<VideoClip> VideoClip { get; set; } = new HashSet<VideoClip>();
    public ICollection<VoiceFilter> VoiceFilter { get; set; } = new HashSet<VoiceFilter>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>A remark of quality assurance on one asset.</summary>
public class QaComments
{
    public long Id { get; set; }
    /// <summary>
    /// One nullable id per kind of asset. A remark on song 12 sets SongId to 12 and leaves the
    /// others null, so the kind is found by looking for the id that has a value. A new kind of
    /// asset needs an id here and a reference below.
    /// </summary>
    public long? SetLocationId { get; set; }
    public long? VfxId { get; set; }
    public long? VoiceFilterId { get; set; }
    public long? CharacterId { get; set; }
    public long? BodyAnimationId { get; set; }
    public long? FaceAnimationId { get; set; }
    public long? ScoreId { get; set; }
    public long? SongId { get; set; }
    public long? SfxId { get; set; }
    public long? CameraAnimationTemplateId { get; set; }
    public long? ExtremeExpressionId { get; set; }
    public long? CameraFilterId { get; set; }
    public long? AutoclipId { get; set; }
    public long? WardrobeId { get; set; }
    public long? PropId { get; set; }
    public long? StickerId { get; set; }
    /// <summary>
    /// Required, whereas ResolvedBy is nullable: a remark has an author from the start but a
    /// resolver only later.
    /// </summary>
    public long CommentBy { get; set; }
    public DateTime CommentTime { get; set; }
    /// <summary>
    /// Null while the remark is open. It belongs with ResolvedTime, and the two are set separately,
    /// so fill both when resolving.
    /// </summary>
    public long? ResolvedBy { get; set; }
    public DateTime? ResolvedTime { get; set; }
    public string Comment { get; set; }

    public Autoclip Autoclip { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public CameraAnimationTemplate CameraAnimationTemplate { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public Character Character { get; set; }
    /// <summary>
    /// The suffix is there because the id already has the name CommentBy.
    /// </summary>
    public User CommentByNavigation { get; set; }
    public ExtremeExpression ExtremeExpression { get; set; }
    public FaceAnimation FaceAnimation { get; set; }
    public Prop Prop { get; set; }
    public User ResolvedByNavigation { get; set; }
    public Score Score { get; set; }
    public SetLocation SetLocation { get; set; }
    public Sfx Sfx { get; set; }
    public Song Song { get; set; }
    public Sticker Sticker { get; set; }
    public Vfx Vfx { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

/// <summary>Someone reported a level as abusive.</summary>
public class LevelAbuseReport
{
    public long Id { get; set; }
    public long LevelId { get; set; }
    /// <summary>
    /// The user who reported the level, as opposed to AssignedToUserId, the one who handles the
    /// report.
    /// </summary>
    public long UserId { get; set; }
    public DateTime ReportedAt { get; set; }
    /// <summary>
    /// Null until someone is given the report.
    /// </summary>
    public long? AssignedToUserId { get; set; }
    /// <summary>
    /// The id of a LevelAbuseResult, whose Name gives the meaning. Null, like ClosedAt, while the
    /// report is open.
    /// </summary>
    public long? ClosedResult { get; set; }
    public DateTime? ClosedAt { get; set; }
    public string ReporterComment { get; set; }
    public string ResolverComment { get; set; }

    public User AssignedToUser { get; set; }
    public LevelAbuseResult ClosedResultNavigation { get; set; }
    public Level Level { get; set; }
    public User User { get; set; }
}

/// <summary>The outcome of an abuse report.</summary>
public class LevelAbuseResult
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Reports closed with this outcome; an open report has a null ClosedResult and so belongs to
    /// no outcome.
    /// </summary>
    public ICollection<LevelAbuseReport> LevelAbuseReport { get; set; } = new HashSet<LevelAbuseReport>();
}

/// <summary>Where an asset comes from.</summary>
public class CreatorSource : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<AssetStoreInfo> AssetStoreInfo { get; set; } = new HashSet<AssetStoreInfo>();
    /// <summary>
    /// Counterpart of EventSpecialAssetbundle.CreatorSource. CreatorSourceId is not nullable there,
    /// so a bundle cannot leave its source blank with null.
    /// </summary>
    public ICollection<EventSpecialAssetbundle> EventSpecialAssetbundle { get; set; } = new HashSet<EventSpecialAssetbundle>();
}
