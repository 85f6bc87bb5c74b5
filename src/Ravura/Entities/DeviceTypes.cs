/*
 * Holds the tree of device types and the links that tie device types to assets, along with the
 * pipelines by which assets are made. DeviceType is the hub: each link class carries two keys and
 * the two matching references, so an asset on three device types takes three rows. From a device
 * type, one goes through a link collection to the link and from there to the asset. Nothing here
 * walks the tree for the caller, so a link to a parent type says nothing about its children unless
 * the reading code climbs the tree itself.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>A type of device, in a tree of types.</summary>
public class DeviceType
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The key of the parent, not the parent itself; null marks the root of a tree. The object is
    /// in ParentNavigation, as this name is already taken.
    /// </summary>
    public long? Parent { get; set; }

    /// <summary>
    /// Null for a root, and also when only the key was filled, so test Parent to find out whether a
    /// type is a root.
    /// </summary>
    public DeviceType ParentNavigation { get; set; }

    /// <summary>
    /// The link sets compare by reference, so adding a second link object with the same two ids is
    /// not rejected here.
    /// </summary>
    public ICollection<CampaignAndDeviceType> CampaignAndDeviceType { get; set; } = new HashSet<CampaignAndDeviceType>();
    public ICollection<DeviceTypeAndAutoclip> DeviceTypeAndAutoclip { get; set; } = new HashSet<DeviceTypeAndAutoclip>();
    public ICollection<DeviceTypeAndBodyAnimation> DeviceTypeAndBodyAnimation { get; set; } = new HashSet<DeviceTypeAndBodyAnimation>();
    public ICollection<DeviceTypeAndCameraFilter> DeviceTypeAndCameraFilter { get; set; } = new HashSet<DeviceTypeAndCameraFilter>();
    public ICollection<DeviceTypeAndCharacter> DeviceTypeAndCharacter { get; set; } = new HashSet<DeviceTypeAndCharacter>();
    public ICollection<DeviceTypeAndPipeline> DeviceTypeAndPipeline { get; set; } = new HashSet<DeviceTypeAndPipeline>();
    public ICollection<DeviceTypeAndProp> DeviceTypeAndProp { get; set; } = new HashSet<DeviceTypeAndProp>();
    public ICollection<DeviceTypeAndScore> DeviceTypeAndScore { get; set; } = new HashSet<DeviceTypeAndScore>();
    public ICollection<DeviceTypeAndSetLocation> DeviceTypeAndSetLocation { get; set; } = new HashSet<DeviceTypeAndSetLocation>();
    public ICollection<DeviceTypeAndSong> DeviceTypeAndSong { get; set; } = new HashSet<DeviceTypeAndSong>();
    public ICollection<DeviceTypeAndSticker> DeviceTypeAndSticker { get; set; } = new HashSet<DeviceTypeAndSticker>();
    public ICollection<DeviceTypeAndVfx> DeviceTypeAndVfx { get; set; } = new HashSet<DeviceTypeAndVfx>();
    public ICollection<DeviceTypeAndVoiceFilter> DeviceTypeAndVoiceFilter { get; set; } = new HashSet<DeviceTypeAndVoiceFilter>();
    public ICollection<DeviceTypeAndWardrobe> DeviceTypeAndWardrobe { get; set; } = new HashSet<DeviceTypeAndWardrobe>();
    /// <summary>
    /// The direct children only, the other end of ParentNavigation. To reach grandchildren, repeat
    /// the step on each child: with phone under mobile and mobile under all, the set of all holds
    /// mobile but not phone.
    /// </summary>
    public ICollection<DeviceType> InverseParentNavigation { get; set; } = new HashSet<DeviceType>();
    public ICollection<PriceruleAndDeviceType> PriceruleAndDeviceType { get; set; } = new HashSet<PriceruleAndDeviceType>();
}

/// <summary>The way in which an asset was made.</summary>
public class Pipeline
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Ties the pipeline to the device types it covers, whereas SetLocation below needs no link
    /// class because the pipeline holds the locations directly.
    /// </summary>
    public ICollection<DeviceTypeAndPipeline> DeviceTypeAndPipeline { get; set; } = new HashSet<DeviceTypeAndPipeline>();
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
}

public class DeviceTypeAndAutoclip
{
    /// <summary>
    /// As in the other link classes, there is no Id: the two keys together identify the row, so
    /// changing either one makes it a different link.
    /// </summary>
    public long DeviceTypeId { get; set; }
    public long AutoclipId { get; set; }
    public Autoclip Autoclip { get; set; }
    public DeviceType DeviceType { get; set; }
}

public class DeviceTypeAndBodyAnimation
{
    public long DeviceTypeId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public DeviceType DeviceType { get; set; }
}

public class DeviceTypeAndCameraFilter
{
    public long DeviceTypeId { get; set; }
    public long CameraFilterId { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public DeviceType DeviceType { get; set; }
}

public class DeviceTypeAndCharacter
{
    public long DeviceTypeId { get; set; }
    public long CharacterId { get; set; }
    /// <summary>
    /// May be null while CharacterId is filled, so code that only needs to compare ids does better
    /// to read the key.
    /// </summary>
    public Character Character { get; set; }
    public DeviceType DeviceType { get; set; }
}

public class DeviceTypeAndPipeline
{
    public long DeviceTypeId { get; set; }
    public long PipelineId { get; set; }
    /// <summary>
    /// The same link stands in the DeviceTypeAndPipeline sets of both DeviceType and Pipeline;
    /// removing it from one set leaves it in the other.
    /// </summary>
    public DeviceType DeviceType { get; set; }
    public Pipeline Pipeline { get; set; }
}

public class DeviceTypeAndProp
{
    public long DeviceTypeId { get; set; }
    public long PropId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Prop Prop { get; set; }
}

public class DeviceTypeAndScore
{
    public long DeviceTypeId { get; set; }
    public long ScoreId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Score Score { get; set; }
}

public class DeviceTypeAndSetLocation
{
    /// <summary>
    /// Independent of the pipeline links: a location's pipeline and the device types of the
    /// location are separate facts, and nothing here compares them.
    /// </summary>
    public long DeviceTypeId { get; set; }
    public long SetLocationId { get; set; }
    public DeviceType DeviceType { get; set; }
    public SetLocation SetLocation { get; set; }
}

public class DeviceTypeAndSong
{
    public long DeviceTypeId { get; set; }
    public long SongId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Song Song { get; set; }
}

public class DeviceTypeAndSticker
{
    public long DeviceTypeId { get; set; }
    public long StickerId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Sticker Sticker { get; set; }
}

public class DeviceTypeAndVfx
{
    public long DeviceTypeId { get; set; }
    public long VfxId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Vfx Vfx { get; set; }
}

public class DeviceTypeAndVoiceFilter
{
    public long DeviceTypeId { get; set; }
    public long VoiceFilterId { get; set; }
    public DeviceType DeviceType { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

public class DeviceTypeAndWardrobe
{
    /// <summary>
    /// The link holds no data beyond the pair, so its mere presence is the whole statement.
    /// </summary>
    public long DeviceTypeId { get; set; }
    public long WardrobeId { get; set; }
    public DeviceType DeviceType { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
