/*
 * Models how assets are offered: a store entry with a price, bundles of several assets, and price
 * rules with their targets. An asset or a Bundle points to an AssetStoreInfo through a nullable
 * id, and the entry lists those that share it. Bundle and Pricerule reach assets through small
 * link classes, each with two ids and the two matching objects, so that both sides can have many
 * partners. Adding a kind of asset to bundles takes a new link class and a collection on Bundle.
 * The classes hold no logic; prices and rules are stored here, not evaluated.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>The store entry of one or more assets.</summary>
public class AssetStoreInfo : IEntity
{
    public long Id { get; set; }
    public long AssetTypeId { get; set; }
    public string DisplayName { get; set; }
    /// <summary>
    /// Numbers, not words, and null until assigned. An array has a fixed length, so adding a
    /// keyword means assigning a longer array.
    /// </summary>
    public int[] DescriptionKeywords { get; set; }
    public int SortOrder { get; set; }
    public int MarketingScreenshotCount { get; set; }
    /// <summary>
    /// A whole number with no currency beside it. It belongs to the entry, so assets that share the
    /// entry share the price, and giving one of them a different price takes another entry.
    /// </summary>
    public long Price { get; set; }
    /// <summary>
    /// Null records no quota, while 0 is a quota with nothing left. In C# a greater-than comparison
    /// with null yields false, so a check for more than 0 rejects both; test for null first where
    /// the two differ.
    /// </summary>
    public int? RemainingQuota { get; set; }
    public long ProductionCost { get; set; }
    public long? PayoutContractId { get; set; }
    public long CreatorSourceId { get; set; }

    public AssetType AssetType { get; set; }
    public CreatorSource CreatorSource { get; set; }
    public PayoutContract PayoutContract { get; set; }

    /// <summary>
    /// One collection for each kind of asset that can point here. AssetTypeId does not decide which
    /// of them is filled, so code that looks for the assets of an entry has to pick the collection
    /// itself.
    /// </summary>
    public ICollection<Autoclip> Autoclip { get; set; } = new HashSet<Autoclip>();
    public ICollection<BodyAnimation> BodyAnimation { get; set; } = new HashSet<BodyAnimation>();
    /// <summary>
    /// A bundle can have an entry of its own, and its price is that entry's Price, not a sum: three
    /// assets at 100, 200 and 300 can be bundled at 450.
    /// </summary>
    public ICollection<Bundle> Bundle { get; set; } = new HashSet<Bundle>();
    public ICollection<CameraFilter> CameraFilter { get; set; } = new HashSet<CameraFilter>();
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<FaceAnimation> FaceAnimation { get; set; } = new HashSet<FaceAnimation>();
    public ICollection<Outfit> Outfit { get; set; } = new HashSet<Outfit>();
    public ICollection<Photo> Photo { get; set; } = new HashSet<Photo>();
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    public ICollection<Sfx> Sfx { get; set; } = new HashSet<Sfx>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
    public ICollection<Vfx> Vfx { get; set; } = new HashSet<Vfx>();
    public ICollection<VideoClip> VideoClip { get; set; } = new HashSet<VideoClip>();
    public ICollection<VoiceFilter> VoiceFilter { get; set; } = new HashSet<VoiceFilter>();
    public ICollection<VoiceTrack> VoiceTrack { get; set; } = new HashSet<VoiceTrack>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>A named tier of assets.</summary>
public class AssetTier : IEntity, INamed
{
    /// <summary>
    /// Nothing leads from a tier back to its assets; they are found by searching for the tier id,
    /// for example in SetLocation.AssetTierId.
    /// </summary>
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>Assets of several kinds offered together.</summary>
public class Bundle
{
    public long Id { get; set; }
    /// <summary>
    /// Null for a bundle without a store entry, which then has neither a display name nor a price,
    /// as Bundle itself holds neither.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long ReadinessId { get; set; }
    public DateTime CreatedTime { get; set; }
    public List<long> Tags { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Readiness Readiness { get; set; }

    public ICollection<AccountTransactionAndBundle> AccountTransactionAndBundle { get; set; } = new HashSet<AccountTransactionAndBundle>();
    /// <summary>
    /// Twelve kinds of asset can be bundled, with one collection for each. Some kinds that have
    /// store entries, such as Sfx, Photo and Outfit, have no collection here and so cannot be put
    /// in a bundle, nor can another bundle.
    /// </summary>
    public ICollection<BundleAndAutoclip> BundleAndAutoclip { get; set; } = new HashSet<BundleAndAutoclip>();
    public ICollection<BundleAndBodyAnimation> BundleAndBodyAnimation { get; set; } = new HashSet<BundleAndBodyAnimation>();
    public ICollection<BundleAndCameraFilter> BundleAndCameraFilter { get; set; } = new HashSet<BundleAndCameraFilter>();
    public ICollection<BundleAndCharacter> BundleAndCharacter { get; set; } = new HashSet<BundleAndCharacter>();
    public ICollection<BundleAndProp> BundleAndProp { get; set; } = new HashSet<BundleAndProp>();
    public ICollection<BundleAndScore> BundleAndScore { get; set; } = new HashSet<BundleAndScore>();
    public ICollection<BundleAndSetLocation> BundleAndSetLocation { get; set; } = new HashSet<BundleAndSetLocation>();
    public ICollection<BundleAndSong> BundleAndSong { get; set; } = new HashSet<BundleAndSong>();
    public ICollection<BundleAndSticker> BundleAndSticker { get; set; } = new HashSet<BundleAndSticker>();
    public ICollection<BundleAndVfx> BundleAndVfx { get; set; } = new HashSet<BundleAndVfx>();
    public ICollection<BundleAndVoiceFilter> BundleAndVoiceFilter { get; set; } = new HashSet<BundleAndVoiceFilter>();
    public ICollection<BundleAndWardrobe> BundleAndWardrobe { get; set; } = new HashSet<BundleAndWardrobe>();
}

/// <summary>A price rule and the assets and people that it applies to.</summary>
public class Pricerule
{
    public long Id { get; set; }
    public string Name { get; set; }
    public DateTime ValidDuring { get; set; }
    /// <summary>
    /// Kept as text and not parsed on assignment, so a malformed rule shows only when some caller
    /// reads it.
    /// </summary>
    public string Rules { get; set; }

    /// <summary>
    /// The GroupAnd rows are a second way from a rule to assets, beside the PriceruleAnd rows
    /// further down. Asset classes hold the same row types, as in SetLocation.GroupAndSetLocation,
    /// so a row can be reached from the rule and from the asset.
    /// </summary>
    public ICollection<GroupAndAutoclip> GroupAndAutoclip { get; set; } = new HashSet<GroupAndAutoclip>();
    public ICollection<GroupAndBodyAnimation> GroupAndBodyAnimation { get; set; } = new HashSet<GroupAndBodyAnimation>();
    public ICollection<GroupAndCameraFilter> GroupAndCameraFilter { get; set; } = new HashSet<GroupAndCameraFilter>();
    public ICollection<GroupAndCharacter> GroupAndCharacter { get; set; } = new HashSet<GroupAndCharacter>();
    public ICollection<GroupAndProp> GroupAndProp { get; set; } = new HashSet<GroupAndProp>();
    public ICollection<GroupAndScore> GroupAndScore { get; set; } = new HashSet<GroupAndScore>();
    public ICollection<GroupAndSetLocation> GroupAndSetLocation { get; set; } = new HashSet<GroupAndSetLocation>();
    public ICollection<GroupAndSong> GroupAndSong { get; set; } = new HashSet<GroupAndSong>();
    public ICollection<GroupAndSticker> GroupAndSticker { get; set; } = new HashSet<GroupAndSticker>();
    public ICollection<GroupAndVfx> GroupAndVfx { get; set; } = new HashSet<GroupAndVfx>();
    public ICollection<GroupAndVoiceFilter> GroupAndVoiceFilter { get; set; } = new HashSet<GroupAndVoiceFilter>();
    public ICollection<GroupAndWardrobe> GroupAndWardrobe { get; set; } = new HashSet<GroupAndWardrobe>();
    /// <summary>
    /// Direct links from the rule to its targets. Most name assets; the rows for device type,
    /// group, team, user and vertical category name something other than an asset. An empty set
    /// says only that no such row is attached, not what that means for the rule.
    /// </summary>
    public ICollection<PriceruleAndAutoclip> PriceruleAndAutoclip { get; set; } = new HashSet<PriceruleAndAutoclip>();
    public ICollection<PriceruleAndBodyAnimation> PriceruleAndBodyAnimation { get; set; } = new HashSet<PriceruleAndBodyAnimation>();
    public ICollection<PriceruleAndCameraFilter> PriceruleAndCameraFilter { get; set; } = new HashSet<PriceruleAndCameraFilter>();
    public ICollection<PriceruleAndCharacter> PriceruleAndCharacter { get; set; } = new HashSet<PriceruleAndCharacter>();
    public ICollection<PriceruleAndDeviceType> PriceruleAndDeviceType { get; set; } = new HashSet<PriceruleAndDeviceType>();
    public ICollection<PriceruleAndGroup> PriceruleAndGroup { get; set; } = new HashSet<PriceruleAndGroup>();
    public ICollection<PriceruleAndProp> PriceruleAndProp { get; set; } = new HashSet<PriceruleAndProp>();
    public ICollection<PriceruleAndScore> PriceruleAndScore { get; set; } = new HashSet<PriceruleAndScore>();
    public ICollection<PriceruleAndSetLocation> PriceruleAndSetLocation { get; set; } = new HashSet<PriceruleAndSetLocation>();
    public ICollection<PriceruleAndSong> PriceruleAndSong { get; set; } = new HashSet<PriceruleAndSong>();
    public ICollection<PriceruleAndSticker> PriceruleAndSticker { get; set; } = new HashSet<PriceruleAndSticker>();
    public ICollection<PriceruleAndTeam> PriceruleAndTeam { get; set; } = new HashSet<PriceruleAndTeam>();
    public ICollection<PriceruleAndUser> PriceruleAndUser { get; set; } = new HashSet<PriceruleAndUser>();
    public ICollection<PriceruleAndVerticalCategory> PriceruleAndVerticalCategory { get; set; }
        = new HashSet<PriceruleAndVerticalCategory>();
    public ICollection<PriceruleAndVfx> PriceruleAndVfx { get; set; } = new HashSet<PriceruleAndVfx>();
    public ICollection<PriceruleAndVoiceFilter> PriceruleAndVoiceFilter { get; set; } = new HashSet<PriceruleAndVoiceFilter>();
    public ICollection<PriceruleAndWardrobe> PriceruleAndWardrobe { get; set; } = new HashSet<PriceruleAndWardrobe>();
}

/// <summary>
/// Puts an autoclip in a bundle. The row has no Id, so only the two ids together identify it, and
/// it does not override Equals: two objects with BundleId 4 and AutoclipId 9 are both kept by a
/// HashSet.
/// </summary>
public class BundleAndAutoclip
{
    public long BundleId { get; set; }
    public long AutoclipId { get; set; }
    public Autoclip Autoclip { get; set; }
    public Bundle Bundle { get; set; }
}

/// <summary>
/// Puts a body animation in a bundle. The row has no count and no sort order, so it cannot say how
/// many copies the bundle holds or which item comes first.
/// </summary>
public class BundleAndBodyAnimation
{
    public long BundleId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Bundle Bundle { get; set; }
}

public class BundleAndCameraFilter
{
    public long BundleId { get; set; }
    public long CameraFilterId { get; set; }
    public Bundle Bundle { get; set; }
    public CameraFilter CameraFilter { get; set; }
}

public class BundleAndCharacter
{
    public long BundleId { get; set; }
    public long CharacterId { get; set; }
    public Bundle Bundle { get; set; }
    public Character Character { get; set; }
}

public class BundleAndProp
{
    public long BundleId { get; set; }
    public long PropId { get; set; }
    public Bundle Bundle { get; set; }
    public Prop Prop { get; set; }
}

public class BundleAndScore
{
    public long BundleId { get; set; }
    public long ScoreId { get; set; }
    public Bundle Bundle { get; set; }
    public Score Score { get; set; }
}

/// <summary>
/// Puts a set location in an offer, and is not to be confused with SetLocationBundle, the scene of
/// a location. Both SetLocation and Bundle list these rows; adding a row to one set does not add it
/// to the other.
/// </summary>
public class BundleAndSetLocation
{
    public long BundleId { get; set; }
    public long SetLocationId { get; set; }
    public Bundle Bundle { get; set; }
    public SetLocation SetLocation { get; set; }
}

public class BundleAndSong
{
    public long BundleId { get; set; }
    public long SongId { get; set; }
    public Bundle Bundle { get; set; }
    public Song Song { get; set; }
}

/// <summary>
/// Listed by Sticker as well as Bundle; taking a sticker out of a bundle means removing this row,
/// not the sticker.
/// </summary>
public class BundleAndSticker
{
    public long BundleId { get; set; }
    public long StickerId { get; set; }
    public Bundle Bundle { get; set; }
    public Sticker Sticker { get; set; }
}

public class BundleAndVfx
{
    public long BundleId { get; set; }
    public long VfxId { get; set; }
    public Bundle Bundle { get; set; }
    public Vfx Vfx { get; set; }
}

public class BundleAndVoiceFilter
{
    public long BundleId { get; set; }
    public long VoiceFilterId { get; set; }
    public Bundle Bundle { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

public class BundleAndWardrobe
{
    public long BundleId { get; set; }
    public long WardrobeId { get; set; }
    public Bundle Bundle { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

/// <summary>
/// Applies a price rule to an autoclip. The row carries no price or rate of its own, so targets of
/// one rule cannot be given different terms here; that takes a second Pricerule.
/// </summary>
public class PriceruleAndAutoclip
{
    public long PriceruleId { get; set; }
    public long AutoclipId { get; set; }
    public Autoclip Autoclip { get; set; }
    public Pricerule Pricerule { get; set; }
}

public class PriceruleAndBodyAnimation
{
    public long PriceruleId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Pricerule Pricerule { get; set; }
}

public class PriceruleAndCameraFilter
{
    public long PriceruleId { get; set; }
    public long CameraFilterId { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public Pricerule Pricerule { get; set; }
}

public class PriceruleAndCharacter
{
    public long PriceruleId { get; set; }
    public long CharacterId { get; set; }
    public Character Character { get; set; }
    public Pricerule Pricerule { get; set; }
}

/// <summary>
/// Names a kind of device, not an asset; the row does not say how it combines with the asset rows
/// of the same rule.
/// </summary>
public class PriceruleAndDeviceType
{
    public long PriceruleId { get; set; }
    public long DeviceTypeId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Pricerule Pricerule { get; set; }
}

public class PriceruleAndGroup
{
    public long PriceruleId { get; set; }
    public long GroupId { get; set; }
    public Group Group { get; set; }
    public Pricerule Pricerule { get; set; }
}

public class PriceruleAndProp
{
    public long PriceruleId { get; set; }
    public long PropId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Prop Prop { get; set; }
}

public class PriceruleAndScore
{
    public long PriceruleId { get; set; }
    public long ScoreId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Score Score { get; set; }
}

/// <summary>
/// Names single locations, not a category or mood; covering a category of ten locations takes ten
/// rows, and a location added later needs its own.
/// </summary>
public class PriceruleAndSetLocation
{
    public long PriceruleId { get; set; }
    public long SetLocationId { get; set; }
    public Pricerule Pricerule { get; set; }
    public SetLocation SetLocation { get; set; }
}

public class PriceruleAndSong
{
    public long PriceruleId { get; set; }
    public long SongId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Song Song { get; set; }
}

public class PriceruleAndSticker
{
    public long PriceruleId { get; set; }
    public long StickerId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Sticker Sticker { get; set; }
}

/// <summary>
/// Links the team as a whole; no PriceruleAndUser rows are made here for its members.
/// </summary>
public class PriceruleAndTeam
{
    public long PriceruleId { get; set; }
    public long TeamId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Team Team { get; set; }
}

public class PriceruleAndUser
{
    public long PriceruleId { get; set; }
    public long UserId { get; set; }
    public Pricerule Pricerule { get; set; }
    public User User { get; set; }
}

/// <summary>
/// Points to a category and not to its Vertical, so covering a vertical with four categories takes
/// four rows.
/// </summary>
public class PriceruleAndVerticalCategory
{
    public long PriceruleId { get; set; }
    public long VerticalCategoryId { get; set; }
    public Pricerule Pricerule { get; set; }
    public VerticalCategory VerticalCategory { get; set; }
}

public class PriceruleAndVfx
{
    public long PriceruleId { get; set; }
    public long VfxId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Vfx Vfx { get; set; }
}

public class PriceruleAndVoiceFilter
{
    public long PriceruleId { get; set; }
    public long VoiceFilterId { get; set; }
    public Pricerule Pricerule { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

/// <summary>
/// Links a rule to a wardrobe in the same shape as the other asset rows. Several rules can name one
/// wardrobe, and the row holds no rank to choose between them.
/// </summary>
public class PriceruleAndWardrobe
{
    public long PriceruleId { get; set; }
    public long WardrobeId { get; set; }
    public Pricerule Pricerule { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
