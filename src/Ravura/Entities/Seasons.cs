/*
 * Links seasons to catalogue assets through one row class per kind of asset. Season owns a set for
 * each of these classes, and a row carries the season and the asset as ids and as references.
 * Assets such as Song, Vfx and Score hold the same row type on their side. No code here connects
 * the ends: to link objects in memory, set the ids and references, then add the row to both sets.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>A season and the assets that belong to it.</summary>
public class Season
{
    public long Id { get; set; }
    public string Name { get; set; }

    /// <summary>
    /// Starts empty like the sets below, so rows can be added at once. Counting a season's assets
    /// means summing over the separate sets, since there is no combined list.
    /// </summary>
    public ICollection<SeasonAndAutoclip> SeasonAndAutoclip { get; set; } = new HashSet<SeasonAndAutoclip>();
    public ICollection<SeasonAndBodyAnimation> SeasonAndBodyAnimation { get; set; } = new HashSet<SeasonAndBodyAnimation>();
    public ICollection<SeasonAndCameraFilter> SeasonAndCameraFilter { get; set; } = new HashSet<SeasonAndCameraFilter>();
    public ICollection<SeasonAndCharacter> SeasonAndCharacter { get; set; } = new HashSet<SeasonAndCharacter>();
    public ICollection<SeasonAndProp> SeasonAndProp { get; set; } = new HashSet<SeasonAndProp>();
    public ICollection<SeasonAndScore> SeasonAndScore { get; set; } = new HashSet<SeasonAndScore>();
    public ICollection<SeasonAndSetLocation> SeasonAndSetLocation { get; set; } = new HashSet<SeasonAndSetLocation>();
    public ICollection<SeasonAndSong> SeasonAndSong { get; set; } = new HashSet<SeasonAndSong>();
    public ICollection<SeasonAndSticker> SeasonAndSticker { get; set; } = new HashSet<SeasonAndSticker>();
    public ICollection<SeasonAndVfx> SeasonAndVfx { get; set; } = new HashSet<SeasonAndVfx>();
    public ICollection<SeasonAndVoiceFilter> SeasonAndVoiceFilter { get; set; } = new HashSet<SeasonAndVoiceFilter>();
    public ICollection<SeasonAndWardrobe> SeasonAndWardrobe { get; set; } = new HashSet<SeasonAndWardrobe>();
}

/// <summary>
/// Many-to-many link, so a clip can belong to several seasons. Seasons 1 and 2 sharing clip 9 takes
/// two rows, (1, 9) and (2, 9).
/// </summary>
public class SeasonAndAutoclip
{
    public long SeasonId { get; set; }
    public long AutoclipId { get; set; }
    public Autoclip Autoclip { get; set; }
    public Season Season { get; set; }
}

public class SeasonAndBodyAnimation
{
    public long SeasonId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Season Season { get; set; }
}

public class SeasonAndCameraFilter
{
    public long SeasonId { get; set; }
    public long CameraFilterId { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public Season Season { get; set; }
}

public class SeasonAndCharacter
{
    public long SeasonId { get; set; }
    public long CharacterId { get; set; }
    public Character Character { get; set; }
    public Season Season { get; set; }
}

public class SeasonAndProp
{
    public long SeasonId { get; set; }
    public long PropId { get; set; }
    public Prop Prop { get; set; }
    public Season Season { get; set; }
}

/// <summary>
/// Kept apart from SeasonAndSong because the ids refer to different classes: ScoreId 5 and SongId 5
/// are unrelated.
/// </summary>
public class SeasonAndScore
{
    public long SeasonId { get; set; }
    public long ScoreId { get; set; }
    public Score Score { get; set; }
    public Season Season { get; set; }
}

public class SeasonAndSetLocation
{
    public long SeasonId { get; set; }
    public long SetLocationId { get; set; }
    public Season Season { get; set; }
    public SetLocation SetLocation { get; set; }
}

/// <summary>
/// Also held in Song.SeasonAndSong. Removing the row from the season's set leaves it in the song's
/// set.
/// </summary>
public class SeasonAndSong
{
    public long SeasonId { get; set; }
    public long SongId { get; set; }
    public Season Season { get; set; }
    public Song Song { get; set; }
}

public class SeasonAndSticker
{
    public long SeasonId { get; set; }
    public long StickerId { get; set; }
    public Season Season { get; set; }
    public Sticker Sticker { get; set; }
}

/// <summary>
/// References can be null while both ids are filled; test Vfx before following it.
/// </summary>
public class SeasonAndVfx
{
    public long SeasonId { get; set; }
    public long VfxId { get; set; }
    public Season Season { get; set; }
    public Vfx Vfx { get; set; }
}

public class SeasonAndVoiceFilter
{
    public long SeasonId { get; set; }
    public long VoiceFilterId { get; set; }
    public Season Season { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

/// <summary>
/// Equality is by reference, so look for an existing SeasonId and WardrobeId pair before adding
/// another row.
/// </summary>
public class SeasonAndWardrobe
{
    public long SeasonId { get; set; }
    public long WardrobeId { get; set; }
    public Season Season { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
