/*
 * Models photos, video clips, sounds uploaded by users and automatic clips as data objects, each
 * tied to a group by id and reference. Photos and video clips are linked to set-location
 * controllers through sets, while a user sound is linked to music controllers. UserSound.AttachTo
 * fills in the controller's side of that link, in the same way as Song.AttachTo does for a song.
 * Other setters store just their own value, so ids, references and sets must be kept in agreement
 * by the caller.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A photo used in a level.</summary>
public class Photo : IMainFileContainable, IGroupAccessible, IStageable
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    /// <summary>
    /// Null means that no size is recorded, whereas the height and width below read as 0 when
    /// nobody has set them.
    /// </summary>
    public long? Size { get; set; }
    public int ResolutionHeight { get; set; }
    public int ResolutionWidth { get; set; }
    public long ReadinessId { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }
    public string FilesInfo { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// Starts empty and is not filled by assigning a photo to a controller; that end of the link is
    /// separate.
    /// </summary>
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
}

/// <summary>A video clip used in a level.</summary>
public class VideoClip : IMainFileContainable, IGroupAccessible, IStageable
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long? Size { get; set; }
    /// <summary>
    /// Duration and FrameRate may each be null, so check both before computing a frame count from
    /// them.
    /// </summary>
    public int? Duration { get; set; }
    public int? FrameRate { get; set; }
    public int ResolutionHeight { get; set; }
    public int ResolutionWidth { get; set; }
    public long ReadinessId { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }
    public string FilesInfo { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
}

/// <summary>A sound that a user uploaded.</summary>
public class UserSound : IMainFileContainable, IPlayableMusic
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    /// <summary>
    /// The one group link of a user sound: unlike Song, this class has no set of further group
    /// rows, and no readiness or uploader id either.
    /// </summary>
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public long? Size { get; set; }
    /// <summary>In milliseconds.</summary>
    public int Duration { get; set; }
    public string FilesInfo { get; set; }

    public Group Group { get; set; }

    public ICollection<MusicController> MusicController { get; set; } = new HashSet<MusicController>();

    /// <summary>
    /// Mirrors Song.AttachTo, which lets a caller attach either kind of sound with the same call.
    /// Id and reference are written as a pair; a null controller throws at the first assignment.
    /// </summary>
    public void AttachTo(MusicController controller)
    {
        // Takes the current Id, so the sound needs its final Id before this call: an Id of 15
        // gives UserSoundId 15, an unset one gives 0.
        controller.UserSoundId = Id;
        controller.UserSound = this;
    }
}

/// <summary>An automatic clip.</summary>
public class Autoclip
{
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// Spelled with a capital C, as is the AutoClipCategory reference, while the type is
    /// AutoclipCategory. Code that finds members by name must match that case.
    /// </summary>
    public long AutoClipCategoryId { get; set; }
    public long? Size { get; set; }
    public long ReadinessId { get; set; }
    public long UploaderUserId { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public AutoclipCategory AutoClipCategory { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// The join sets start empty and pair the clip with transactions, bundles, device types and so
    /// on; reaching the partner takes one more step through the row.
    /// </summary>
    public ICollection<AccountTransactionAndAutoclip> AccountTransactionAndAutoclip { get; set; }
        = new HashSet<AccountTransactionAndAutoclip>();
    public ICollection<BundleAndAutoclip> BundleAndAutoclip { get; set; } = new HashSet<BundleAndAutoclip>();
    public ICollection<DeviceTypeAndAutoclip> DeviceTypeAndAutoclip { get; set; } = new HashSet<DeviceTypeAndAutoclip>();
    public ICollection<Event> Event { get; set; } = new HashSet<Event>();
    public ICollection<GroupAndAutoclip> GroupAndAutoclip { get; set; } = new HashSet<GroupAndAutoclip>();
    public ICollection<LevelTemplateAndAutoclip> LevelTemplateAndAutoclip { get; set; } = new HashSet<LevelTemplateAndAutoclip>();
    public ICollection<PriceruleAndAutoclip> PriceruleAndAutoclip { get; set; } = new HashSet<PriceruleAndAutoclip>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndAutoclip> SeasonAndAutoclip { get; set; } = new HashSet<SeasonAndAutoclip>();
}

/// <summary>A category of automatic clips.</summary>
public class AutoclipCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The reverse end of Autoclip.AutoClipCategory. Adding a clip here does not set the clip's
    /// AutoClipCategoryId.
    /// </summary>
    public ICollection<Autoclip> Autoclip { get; set; } = new HashSet<Autoclip>();
}
