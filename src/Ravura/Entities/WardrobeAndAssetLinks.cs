/*
 * Joins single wardrobe items to single assets of other kinds, and also holds a few pairs that do
 * not involve a wardrobe. Each class is one pair in a many-to-many relation, with two ids and two
 * object references. Unlike the category links of collections and styles, these pairs have no sort
 * keys, so they carry no order. Wardrobe has a matching set for each of the ten wardrobe links.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>
/// The references are null until assigned or loaded, so use the ids when only the pairing matters.
/// </summary>
public class WardrobeAndBodyAnimation
{
    public long WardrobeId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndCameraFilter
{
    public long WardrobeId { get; set; }
    public long CameraFilterId { get; set; }
    public CameraFilter CameraFilter { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndProp
{
    public long WardrobeId { get; set; }
    public long PropId { get; set; }
    public Prop Prop { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndScore
{
    public long WardrobeId { get; set; }
    public long ScoreId { get; set; }
    public Score Score { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndSetLocation
{
    public long WardrobeId { get; set; }
    public long SetLocationId { get; set; }
    public SetLocation SetLocation { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndSfx
{
    public long WardrobeId { get; set; }
    public long SfxId { get; set; }
    public Sfx Sfx { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndSong
{
    public long WardrobeId { get; set; }
    public long SongId { get; set; }
    public Song Song { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndSticker
{
    public long WardrobeId { get; set; }
    public long StickerId { get; set; }
    public Sticker Sticker { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndVfx
{
    public long WardrobeId { get; set; }
    public long VfxId { get; set; }
    public Vfx Vfx { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

public class WardrobeAndVoiceFilter
{
    public long WardrobeId { get; set; }
    public long VoiceFilterId { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
    public Wardrobe Wardrobe { get; set; }
}

/// <summary>
/// Relates a category to a genre, so it applies to the effects of that category as a group.
/// </summary>
public class VfxCategoryAndGenre
{
    public long VfxCategoryId { get; set; }
    public long GenreId { get; set; }
    public Genre Genre { get; set; }
    public VfxCategory VfxCategory { get; set; }
}

/// <summary>
/// One position group can hold many spawn positions, and one spawn position can belong to many
/// groups.
/// </summary>
public class VfxPositionGroupAndVfxSpawnPosition
{
    public long VfxPositionGroupId { get; set; }
    public long VfxSpawnPositionId { get; set; }
    public VfxPositionGroup VfxPositionGroup { get; set; }
    public VfxSpawnPosition VfxSpawnPosition { get; set; }
}

/// <summary>Two tags that belong together.</summary>
public class TagPairs
{
    /// <summary>
    /// Holds a tag id, while the Tag object is in Tag1Navigation. The class sets no order within a
    /// pair: 3 and 8 differ from 8 and 3, so a search for a tag's partners has to check both sides
    /// unless each pair is stored both ways.
    /// </summary>
    public long Tag1 { get; set; }
    public long Tag2 { get; set; }
    public Tag Tag1Navigation { get; set; }
    public Tag Tag2Navigation { get; set; }
}
