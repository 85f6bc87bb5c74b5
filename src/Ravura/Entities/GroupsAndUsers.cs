/*
 * Holds the account side of the data model: groups, the users behind them, permissions on
 * characters, and the rows that tie a group to assets it bought or wished for. A user and a group
 * can point at each other, through the user's main group and the group's manager. A relation is
 * stored as an id with a reference beside it, and the other end often has a set of the related
 * rows. Nothing in these classes keeps those in step, so whatever fills them must do it. Nullable
 * checks are off, so a reference may be null even when its id is set.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>The public side of an account: what owns assets and levels, follows and is followed.</summary>
public class Group : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string NickName { get; set; }
    public bool IsPrimary { get; set; }
    /// <summary>
    /// Not nullable, and neither is User.MainGroupId, so when a new user manages its own main group
    /// each of the two needs the other's id. One id has to be known beforehand or filled in later.
    /// </summary>
    public long ManagerId { get; set; }
    /// <summary>
    /// Null means that no currency is set, so test for it before looking one up.
    /// </summary>
    public long? CurrencyId { get; set; }
    public long? TaxationCountryId { get; set; }
    public DateTime CreatedTime { get; set; }
    public bool Private { get; set; }
    public int NumberOfLevels { get; set; }
    public int FanLevel { get; set; }
    public int CreatorLevel { get; set; }
    public bool VerifiedGroup { get; set; }
    public int PremiumLevel { get; set; }
    public DateTime? BirthDate { get; set; }
    /// <summary>
    /// An id despite the plain name, which is why the object is called GenderNavigation. Null means
    /// that none is recorded.
    /// </summary>
    public long? Gender { get; set; }
    public long? ToplistPosition { get; set; }
    public bool IsBlocked { get; set; }
    /// <summary>
    /// Qualifies BirthDate. A DateTime cannot hold a year alone, so with this flag set only the
    /// year of BirthDate is meant to count, and its month and day carry no information.
    /// </summary>
    public bool SavedOnlyBdayYear { get; set; }
    /// <summary>
    /// Null while the group is not deleted. Deletion is a time on the object, so code that wants
    /// only live groups has to test this for null.
    /// </summary>
    public DateTime? DeletedAt { get; set; }

    public Currency Currency { get; set; }
    public Gender GenderNavigation { get; set; }
    public User Manager { get; set; }
    public Country TaxationCountry { get; set; }
    /// <summary>
    /// Group has no id property for this one or for TopGroups, so neither can be looked up from an
    /// id on the group when the reference is null.
    /// </summary>
    public AccountBalance AccountBalance { get; set; }
    public TopGroups TopGroups { get; set; }

    /// <summary>
    /// The sets start empty, so rows can be added to a new group without a null check. A HashSet
    /// promises no order and ignores an object that it already holds, but two separate objects with
    /// the same Id both stay unless their type overrides Equals.
    /// </summary>
    public ICollection<Autoclip> Autoclip { get; set; } = new HashSet<Autoclip>();
    public ICollection<AwardedBadge> AwardedBadge { get; set; } = new HashSet<AwardedBadge>();
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    public ICollection<Brand> Brand { get; set; } = new HashSet<Brand>();
    public ICollection<CameraAnimation> CameraAnimation { get; set; } = new HashSet<CameraAnimation>();
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
    public ICollection<CameraAnimationType> CameraAnimationType { get; set; } = new HashSet<CameraAnimationType>();
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
    public ICollection<Campaign> Campaign { get; set; } = new HashSet<Campaign>();
    public ICollection<CampaignAndGroup> CampaignAndGroup { get; set; } = new HashSet<CampaignAndGroup>();
    public ICollection<CampaignFulfillment> CampaignFulfillment { get; set; } = new HashSet<CampaignFulfillment>();
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<CharacterGroupPermission> CharacterGroupPermission { get; set; } = new HashSet<CharacterGroupPermission>();
    public ICollection<CharacterSpawnPosition> CharacterSpawnPosition { get; set; } = new HashSet<CharacterSpawnPosition>();
    public ICollection<Crowd> Crowd { get; set; } = new HashSet<Crowd>();
    public ICollection<CrowdMovement> CrowdMovement { get; set; } = new HashSet<CrowdMovement>();
    public ICollection<Event> Event { get; set; } = new HashSet<Event>();
    public ICollection<EventSpecialAssetbundle> EventSpecialAssetbundle { get; set; } = new HashSet<EventSpecialAssetbundle>();
    public ICollection<ExtremeExpressionBundle> ExtremeExpressionBundle { get; set; } = new HashSet<ExtremeExpressionBundle>();
    public ICollection<FaceAnimation> FaceAnimation { get; set; } = new HashSet<FaceAnimation>();
    /// <summary>
    /// Rows whose FollowerNavigation is this group, so they lead to the groups that it follows. If
    /// group 1 follows group 2, the row has FollowerId 1 and FollowingId 2 and belongs in this set
    /// of group 1.
    /// </summary>
    public ICollection<Follower> FollowerFollowerNavigation { get; set; } = new HashSet<Follower>();
    /// <summary>
    /// The opposite direction: rows whose Following is this group, so they lead to its followers.
    /// The row from group 1 to group 2 belongs in this set of group 2. Mixing up the two sets would
    /// swap the follower and following counts.
    /// </summary>
    public ICollection<Follower> FollowerFollowing { get; set; } = new HashSet<Follower>();
    /// <summary>
    /// Split like the two sets above, but for past following: here the group is the one that
    /// followed.
    /// </summary>
    public ICollection<FollowerHistory> FollowerHistoryFollower { get; set; } = new HashSet<FollowerHistory>();
    /// <summary>
    /// Here the group is the one that was followed.
    /// </summary>
    public ICollection<FollowerHistory> FollowerHistoryFollowing { get; set; } = new HashSet<FollowerHistory>();
    /// <summary>
    /// Link rows, not assets: the Autoclip set holds clips that the group owns, while this one
    /// holds rows for clips that it bought or put on its wish list. A count of purchases has to
    /// leave out rows with IsWishlistItem set.
    /// </summary>
    public ICollection<GroupAndAutoclip> GroupAndAutoclip { get; set; } = new HashSet<GroupAndAutoclip>();
    public ICollection<GroupAndBodyAnimation> GroupAndBodyAnimation { get; set; } = new HashSet<GroupAndBodyAnimation>();
    public ICollection<GroupAndCameraFilter> GroupAndCameraFilter { get; set; } = new HashSet<GroupAndCameraFilter>();
    public ICollection<GroupAndCharacter> GroupAndCharacter { get; set; } = new HashSet<GroupAndCharacter>();
    public ICollection<GroupAndLevel> GroupAndLevel { get; set; } = new HashSet<GroupAndLevel>();
    public ICollection<GroupAndProp> GroupAndProp { get; set; } = new HashSet<GroupAndProp>();
    public ICollection<GroupAndScore> GroupAndScore { get; set; } = new HashSet<GroupAndScore>();
    public ICollection<GroupAndSetLocation> GroupAndSetLocation { get; set; } = new HashSet<GroupAndSetLocation>();
    public ICollection<GroupAndSong> GroupAndSong { get; set; } = new HashSet<GroupAndSong>();
    public ICollection<GroupAndSticker> GroupAndSticker { get; set; } = new HashSet<GroupAndSticker>();
    public ICollection<GroupAndVfx> GroupAndVfx { get; set; } = new HashSet<GroupAndVfx>();
    public ICollection<GroupAndVoiceFilter> GroupAndVoiceFilter { get; set; } = new HashSet<GroupAndVoiceFilter>();
    public ICollection<GroupAndWardrobe> GroupAndWardrobe { get; set; } = new HashSet<GroupAndWardrobe>();
    /// <summary>
    /// Counterpart of Level.Group, matched by GroupId.
    /// </summary>
    public ICollection<Level> LevelGroup { get; set; } = new HashSet<Level>();
    /// <summary>
    /// Counterpart of Level.OriginalGroup. A level with GroupId 5 and OriginalGroupId 3 belongs in
    /// LevelGroup of group 5 and in this set of group 3; if both ids are 5, it belongs in both sets
    /// of group 5.
    /// </summary>
    public ICollection<Level> LevelOriginalGroup { get; set; } = new HashSet<Level>();
    public ICollection<Outfit> Outfit { get; set; } = new HashSet<Outfit>();
    public ICollection<PayoutContract> PayoutContract { get; set; } = new HashSet<PayoutContract>();
    public ICollection<Photo> Photo { get; set; } = new HashSet<Photo>();
    public ICollection<PriceruleAndGroup> PriceruleAndGroup { get; set; } = new HashSet<PriceruleAndGroup>();
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<SetLocationBundle> SetLocationBundle { get; set; } = new HashSet<SetLocationBundle>();
    public ICollection<Sfx> Sfx { get; set; } = new HashSet<Sfx>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
    public ICollection<UmaBundle> UmaBundle { get; set; } = new HashSet<UmaBundle>();
    /// <summary>
    /// Counterpart of User.MainGroup, the one reference to a single group that User has. It holds
    /// the users whose main group this is, which is a different relation from Manager and from the
    /// rows in UserAndGroup.
    /// </summary>
    public ICollection<User> User { get; set; } = new HashSet<User>();
    public ICollection<UserAndGroup> UserAndGroup { get; set; } = new HashSet<UserAndGroup>();
    public ICollection<UserSound> UserSound { get; set; } = new HashSet<UserSound>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    public ICollection<VideoClip> VideoClip { get; set; } = new HashSet<VideoClip>();
    public ICollection<VoiceFilter> VoiceFilter { get; set; } = new HashSet<VoiceFilter>();
    public ICollection<VoiceTrack> VoiceTrack { get; set; } = new HashSet<VoiceTrack>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>An account. Its asset collections hold what it uploaded.</summary>
public class User : IEntity
{
    public long Id { get; set; }
    /// <summary>
    /// A second key beside Id. The links to users in these entities, such as ManagerId, are long
    /// values that refer to Id, so this Guid cannot stand in for them.
    /// </summary>
    public Guid IdentityServerId { get; set; }
    public string Email { get; set; }
    public string PhoneNumber { get; set; }
    /// <summary>
    /// Null means that no consent time is recorded, so test for it before reading the value.
    /// </summary>
    public DateTime? ConsentTime { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Holds several values at once, not a single highest level. It has no initial value, so a new
    /// user has null here and not an empty array.
    /// </summary>
    public long[] CreatorPermissionLevel { get; set; }
    public bool Artist { get; set; }
    public bool Qauser { get; set; }
    public bool Partner { get; set; }
    public bool Moderator { get; set; }
    /// <summary>
    /// Optional, unlike MainGroupId: a user can exist before it has a main character.
    /// </summary>
    public long? MainCharacterId { get; set; }
    /// <summary>
    /// Three states: true, false, and null for no recorded choice. Compare with true explicitly, so
    /// that null does not count as a yes.
    /// </summary>
    public bool? DataCollection { get; set; }
    public long MainGroupId { get; set; }
    public bool IsFeatured { get; set; }
    public bool AnalyticsEnabled { get; set; }
    public bool IsEmployee { get; set; }

    public Character MainCharacter { get; set; }
    public Group MainGroup { get; set; }

    /// <summary>
    /// An asset can be reached both from the user who uploaded it and from the group that owns it,
    /// so the sets here and the sets of the same name on Group need not hold the same items.
    /// </summary>
    public ICollection<Autoclip> Autoclip { get; set; } = new HashSet<Autoclip>();
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    public ICollection<CameraAnimationTemplate> CameraAnimationTemplate { get; set; } = new HashSet<CameraAnimationTemplate>();
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
    public ICollection<CampaignAndUser> CampaignAndUser { get; set; } = new HashSet<CampaignAndUser>();
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<Crowd> Crowd { get; set; } = new HashSet<Crowd>();
    public ICollection<CrowdMovement> CrowdMovement { get; set; } = new HashSet<CrowdMovement>();
    public ICollection<ExtremeExpressionBundle> ExtremeExpressionBundle { get; set; } = new HashSet<ExtremeExpressionBundle>();
    public ICollection<FaceAnimation> FaceAnimation { get; set; } = new HashSet<FaceAnimation>();
    /// <summary>
    /// Counterpart of Group.Manager, so these are the groups that the user manages. The main group
    /// is in MainGroup and belongs here only if the user manages it as well.
    /// </summary>
    public ICollection<Group> Group { get; set; } = new HashSet<Group>();
    /// <summary>
    /// Reports given to this user to handle, matched by AssignedToUserId.
    /// </summary>
    public ICollection<LevelAbuseReport> LevelAbuseReportAssignedToUser { get; set; } = new HashSet<LevelAbuseReport>();
    /// <summary>
    /// Reports that this user filed, matched by UserId. A report filed by user 4 and assigned to
    /// user 9 belongs in this set of user 4 and in the set above of user 9.
    /// </summary>
    public ICollection<LevelAbuseReport> LevelAbuseReportUser { get; set; } = new HashSet<LevelAbuseReport>();
    public ICollection<Photo> Photo { get; set; } = new HashSet<Photo>();
    public ICollection<PriceruleAndUser> PriceruleAndUser { get; set; } = new HashSet<PriceruleAndUser>();
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    /// <summary>
    /// Remarks that this user wrote, matched by CommentBy.
    /// </summary>
    public ICollection<QaComments> QaCommentsCommentByNavigation { get; set; } = new HashSet<QaComments>();
    /// <summary>
    /// Remarks that this user resolved, matched by ResolvedBy; a remark resolved by its own author
    /// belongs in both sets.
    /// </summary>
    public ICollection<QaComments> QaCommentsResolvedByNavigation { get; set; } = new HashSet<QaComments>();
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<Sfx> Sfx { get; set; } = new HashSet<Sfx>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
    public ICollection<Team> Team { get; set; } = new HashSet<Team>();
    public ICollection<TeamMember> TeamMember { get; set; } = new HashSet<TeamMember>();
    public ICollection<UserAndGroup> UserAndGroup { get; set; } = new HashSet<UserAndGroup>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    public ICollection<VideoClip> VideoClip { get; set; } = new HashSet<VideoClip>();
    public ICollection<VoiceFilter> VoiceFilter { get; set; } = new HashSet<VoiceFilter>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>Lets a group use a character.</summary>
public class CharacterGroupPermission
{
    /// <summary>
    /// The row has no Id, level or end date, only the two ends, so the permission lies in the row
    /// being there at all.
    /// </summary>
    public long CharacterId { get; set; }
    public long GroupId { get; set; }
    public Character Character { get; set; }
    public Group Group { get; set; }
}

/// <summary>Lets a team use a character.</summary>
public class CharacterTeamPermission
{
    /// <summary>
    /// Stands apart from the permission for groups, so a full answer to who may use a character
    /// takes both kinds of row.
    /// </summary>
    public long CharacterId { get; set; }
    public long TeamId { get; set; }
    public Character Character { get; set; }
    public Team Team { get; set; }
}

/// <summary>
/// Ties a group to a clip that it bought or wants. The same purchase fields are repeated in the
/// classes below for other kinds of asset, with no shared base class, so a change to those fields
/// has to be made in each of them.
/// </summary>
public class GroupAndAutoclip
{
    public long GroupId { get; set; }
    public long AutoclipId { get; set; }
    /// <summary>
    /// Not nullable, so a wish-list row has a value here too: 0001-01-01 if nothing was assigned.
    /// Look at IsWishlistItem before treating it as the time of a real purchase.
    /// </summary>
    public DateTime PurchaseTime { get; set; }
    /// <summary>
    /// False by default, so a row created without setting it reads as a purchase.
    /// </summary>
    public bool IsWishlistItem { get; set; }
    /// <summary>
    /// Null means that no price rule was applied; otherwise it is the id of PriceruleApplied.
    /// </summary>
    public long? PriceruleAppliedId { get; set; }
    public Autoclip Autoclip { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
}

public class GroupAndBodyAnimation
{
    public long GroupId { get; set; }
    public long BodyAnimationId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
}

public class GroupAndCameraFilter
{
    public long GroupId { get; set; }
    public long CameraFilterId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
}

/// <summary>
/// Records a purchase or a wish for a character. The right to use one through
/// CharacterGroupPermission is a separate row, and neither class refers to the other.
/// </summary>
public class GroupAndCharacter
{
    public long GroupId { get; set; }
    public long CharacterId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Character Character { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
}

/// <summary>
/// A bare link with no purchase time, wish-list flag or price rule, so code written for the
/// purchase rows does not fit it. It stands beside Level.GroupId, which names a single group, and
/// lets one level be tied to several groups.
/// </summary>
public class GroupAndLevel
{
    public long GroupId { get; set; }
    public long LevelId { get; set; }
    public Group Group { get; set; }
    public Level Level { get; set; }
}

public class GroupAndProp
{
    public long GroupId { get; set; }
    public long PropId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Prop Prop { get; set; }
}

public class GroupAndScore
{
    public long GroupId { get; set; }
    public long ScoreId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Score Score { get; set; }
}

/// <summary>
/// A set location can turn up for a group both here and in Group.SetLocation, since these classes
/// do not keep owned assets out of the purchase rows.
/// </summary>
public class GroupAndSetLocation
{
    public long GroupId { get; set; }
    public long SetLocationId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public SetLocation SetLocation { get; set; }
}

/// <summary>
/// Songs that the group owns are in Group.Song; a row here stands for a purchase or a wish.
/// </summary>
public class GroupAndSong
{
    public long GroupId { get; set; }
    public long SongId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Song Song { get; set; }
}

public class GroupAndSticker
{
    public long GroupId { get; set; }
    public long StickerId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Sticker Sticker { get; set; }
}

public class GroupAndVfx
{
    public long GroupId { get; set; }
    public long VfxId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Vfx Vfx { get; set; }
}

/// <summary>
/// VoiceFilterId can be set while the VoiceFilter reference is null, so compare ids when only the
/// identity of the filter matters.
/// </summary>
public class GroupAndVoiceFilter
{
    public long GroupId { get; set; }
    public long VoiceFilterId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

public class GroupAndWardrobe
{
    public long GroupId { get; set; }
    public long WardrobeId { get; set; }
    public DateTime PurchaseTime { get; set; }
    public bool IsWishlistItem { get; set; }
    public long? PriceruleAppliedId { get; set; }
    public Group Group { get; set; }
    public Pricerule PriceruleApplied { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
