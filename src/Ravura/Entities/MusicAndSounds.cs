/*
 * Models songs, sound effects and voice filters, together with the albums, artists, genres,
 * labels, moods and categories they point to, as objects that carry data and very little logic. A
 * relation usually appears twice, as an id such as GenreId and as an object reference such as
 * Genre, and the plain setters do not keep the two in step. Many-to-many relations go through row
 * objects such as SeasonAndSong, kept in sets on the entity. Song.AttachTo points a music
 * controller at the song by writing id and reference together. VoiceFilter also exposes its
 * category under the general names CategoryId and Category.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A song of the catalogue.</summary>
public class Song : IStageableAsset, IMainFileContainable, IThumbnailOwner, IPlayableMusic, INamed, ISortOrderable, ITaggable
{
    /// <summary>
    /// Null until assigned, because no initialiser creates the list. FilesInfo below is a separate
    /// string, and nothing in this class turns one into the other.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    /// <summary>
    /// Null says that the song has no store entry, which stays distinct from an id of 0.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long GenreId { get; set; }
    public long ArtistId { get; set; }
    public long LabelId { get; set; }
    /// <summary>
    /// Names a single group, while GroupAndSong below can hold many rows for the same song.
    /// Changing one does not change the other.
    /// </summary>
    public long GroupId { get; set; }
    /// <summary>
    /// Holds DateTime.MinValue until a caller sets it, since this class stamps neither this nor
    /// ModifiedTime.
    /// </summary>
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long ReadinessId { get; set; }
    public long? Size { get; set; }
    public int Channels { get; set; }
    public int SamplingSize { get; set; }
    /// <summary>In milliseconds.</summary>
    public int Duration { get; set; }
    public int SamplingFrequency { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Nullable, so a song can stand without an album. The song carries its own ArtistId, which is
    /// not read from the album: a song with artist 9 can sit on an album with artist 8.
    /// </summary>
    public long? AlbumId { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }
    public bool ParentalExplicit { get; set; }
    /// <summary>
    /// Optional for a song but required on Score, so code that treats both alike must allow for
    /// null here.
    /// </summary>
    public long? MoodId { get; set; }
    public string ExternalPartnerId { get; set; }

    /// <summary>
    /// Assigning a reference leaves its id alone: setting Album to an album with Id 5 does not make
    /// AlbumId 5. A null reference also does not prove that there is no album, because AlbumId may
    /// still hold a value.
    /// </summary>
    public Album Album { get; set; }
    public Artist Artist { get; set; }
    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Genre Genre { get; set; }
    public Group Group { get; set; }
    public Label Label { get; set; }
    public Mood Mood { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }

    /// <summary>
    /// Starts empty, so rows can be added to a new song without a null check. The set relies on the
    /// rows' own equality; a row class such as SeasonAndSong does not override Equals, so two
    /// objects with the same pair of ids are both kept.
    /// </summary>
    public ICollection<AccountTransactionAndSong> AccountTransactionAndSong { get; set; } = new HashSet<AccountTransactionAndSong>();
    public ICollection<BodyAnimationAndSong> BodyAnimationAndSong { get; set; } = new HashSet<BodyAnimationAndSong>();
    public ICollection<BundleAndSong> BundleAndSong { get; set; } = new HashSet<BundleAndSong>();
    public ICollection<DeviceTypeAndSong> DeviceTypeAndSong { get; set; } = new HashSet<DeviceTypeAndSong>();
    public ICollection<GroupAndSong> GroupAndSong { get; set; } = new HashSet<GroupAndSong>();
    public ICollection<MusicController> MusicController { get; set; } = new HashSet<MusicController>();
    public ICollection<PriceruleAndSong> PriceruleAndSong { get; set; } = new HashSet<PriceruleAndSong>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndSong> SeasonAndSong { get; set; } = new HashSet<SeasonAndSong>();
    public ICollection<WardrobeAndSong> WardrobeAndSong { get; set; } = new HashSet<WardrobeAndSong>();

    /// <summary>
    /// Makes the song the controller's music by writing the id and the reference together, so that
    /// readers of either find the same song. The controller must not be null, as the first
    /// assignment dereferences it. The MusicController set of this song is not extended.
    /// </summary>
    public void AttachTo(MusicController controller)
    {
        // Copies the number as it stands now: Id 42 gives SongId 42, while a new song whose Id is
        // still 0 gives 0. A later change of Id does not reach the controller.
        controller.SongId = Id;
        controller.Song = this;
    }
}

/// <summary>An album of songs.</summary>
public class Album : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long? ArtistId { get; set; }
    public Artist Artist { get; set; }
    /// <summary>
    /// Adding a song here sets neither Song.AlbumId nor Song.Album, so the song's side has to be
    /// written as well.
    /// </summary>
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
}

/// <summary>A performer.</summary>
public class Artist : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Album> Album { get; set; } = new HashSet<Album>();
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    /// <summary>
    /// Independent of the Album set, so a song without an album can still be listed under its
    /// artist.
    /// </summary>
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
}

/// <summary>A genre of music.</summary>
public class Genre : IEntity, INamed, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Ties the genre to one label. Song has a LabelId of its own and nothing here compares the
    /// two, so a song can name genre 3 of label 2 and still carry label 6.
    /// </summary>
    public long LabelId { get; set; }

    public Label Label { get; set; }

    public ICollection<BodyAnimationCategoryAndGenre> BodyAnimationCategoryAndGenre { get; set; }
        = new HashSet<BodyAnimationCategoryAndGenre>();
    public ICollection<BrandAndGenre> BrandAndGenre { get; set; } = new HashSet<BrandAndGenre>();
    public ICollection<SetLocationCategoryAndGenre> SetLocationCategoryAndGenre { get; set; } = new HashSet<SetLocationCategoryAndGenre>();
    public ICollection<SetLocationMoodAndGenre> SetLocationMoodAndGenre { get; set; } = new HashSet<SetLocationMoodAndGenre>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
    public ICollection<VfxCategoryAndGenre> VfxCategoryAndGenre { get; set; } = new HashSet<VfxCategoryAndGenre>();
    public ICollection<WardrobeCollectionAndGenre> WardrobeCollectionAndGenre { get; set; } = new HashSet<WardrobeCollectionAndGenre>();
    public ICollection<WardrobeStyleAndGenre> WardrobeStyleAndGenre { get; set; } = new HashSet<WardrobeStyleAndGenre>();
}

/// <summary>A record label.</summary>
public class Label : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Genre> Genre { get; set; }
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
    public ICollection<Song> Song { get; set; } = new HashSet<Song>();
}

/// <summary>The mood of a song or score.</summary>
public class Mood
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Song> Song { get; set; }
    public ICollection<Score> Score { get; set; } = new HashSet<Score>();
}

/// <summary>A sound effect.</summary>
public class Sfx : IStageableAsset, IMainFileContainable, INamed, ITaggable
{
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    /// <summary>
    /// Not nullable, so a category that was not set reads as 0 and not as null.
    /// </summary>
    public long SfxCategoryId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long ReadinessId { get; set; }
    public long? Size { get; set; }
    public int Channels { get; set; }
    public int SamplingSize { get; set; }
    public int Duration { get; set; }
    public int SamplingFrequency { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public SfxCategory SfxCategory { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    /// <summary>
    /// Sfx has no counterpart to Song.AttachTo; its use by controllers is represented by the
    /// objects in this set.
    /// </summary>
    public ICollection<SfxController> SfxController { get; set; } = new HashSet<SfxController>();
    public ICollection<WardrobeAndSfx> WardrobeAndSfx { get; set; } = new HashSet<WardrobeAndSfx>();
}

/// <summary>A filter that changes a recorded voice.</summary>
public class VoiceFilter : IThumbnailOwner, INamed, IGroupAccessible, IStageable, ISortOrderable, ICategoryMember
{
    /// <summary>
    /// Computed from VoiceFilterCategoryId at each read and has no setter, so change the category
    /// through that property. With VoiceFilterCategoryId 7 this returns 7.
    /// </summary>
    public long CategoryId => VoiceFilterCategoryId;

    /// <summary>
    /// Returns the VoiceFilterCategory reference as an ICategory. It is null while that reference
    /// is unset, even when CategoryId already gives a number.
    /// </summary>
    public ICategory Category => VoiceFilterCategory;
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    /// <summary>
    /// Null keeps "no value given" apart from a real 0, here and in the four settings that follow.
    /// No range is enforced.
    /// </summary>
    public int? Volume { get; set; }
    public int? Pitch { get; set; }
    public int? SendLevel { get; set; }
    public int? WetMixLevel { get; set; }
    public int? EffectParameters { get; set; }
    public long VoiceFilterCategoryId { get; set; }
    public long GroupId { get; set; }
    public long ReadinessId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Stored apart from Name, with no fallback from one to the other when either is null.
    /// </summary>
    public string DisplayName { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public User UploaderUser { get; set; }
    public VoiceFilterCategory VoiceFilterCategory { get; set; }

    public ICollection<AccountTransactionAndVoiceFilter> AccountTransactionAndVoiceFilter { get; set; }
        = new HashSet<AccountTransactionAndVoiceFilter>();
    public ICollection<BundleAndVoiceFilter> BundleAndVoiceFilter { get; set; } = new HashSet<BundleAndVoiceFilter>();
    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
    public ICollection<DeviceTypeAndVoiceFilter> DeviceTypeAndVoiceFilter { get; set; } = new HashSet<DeviceTypeAndVoiceFilter>();
    public ICollection<GroupAndVoiceFilter> GroupAndVoiceFilter { get; set; } = new HashSet<GroupAndVoiceFilter>();
    public ICollection<PriceruleAndVoiceFilter> PriceruleAndVoiceFilter { get; set; } = new HashSet<PriceruleAndVoiceFilter>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndVoiceFilter> SeasonAndVoiceFilter { get; set; } = new HashSet<SeasonAndVoiceFilter>();
    public ICollection<WardrobeAndVoiceFilter> WardrobeAndVoiceFilter { get; set; } = new HashSet<WardrobeAndVoiceFilter>();
}

/// <summary>
/// Groups voice filters under a sortable name. It implements ICategory, which lets
/// VoiceFilter.Category hand it out without a cast.
/// </summary>
public class VoiceFilterCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public ICollection<VoiceFilter> VoiceFilter { get; set; } = new HashSet<VoiceFilter>();
}
