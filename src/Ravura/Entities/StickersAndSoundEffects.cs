/*
 * Describes sound effects and stickers as data: their categories, and the rows that place one in
 * an event. A catalogue entry such as Sticker is written once and reused, while SfxController and
 * StickerController each tie one asset to one event with its own timing and settings, so one
 * sticker can appear many times with different values. The classes store what they are given:
 * ranges, order and agreement between an id and its object are left to the code that fills them.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>A category of sound effects.</summary>
public class SfxCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }

    public ICollection<BrandAndSfxCategory> BrandAndSfxCategory { get; set; } = new HashSet<BrandAndSfxCategory>();
    public ICollection<SetLocationCategoryAndSfxCategory> SetLocationCategoryAndSfxCategory { get; set; }
        = new HashSet<SetLocationCategoryAndSfxCategory>();
    public ICollection<SetLocationMoodAndSfxCategory> SetLocationMoodAndSfxCategory { get; set; }
        = new HashSet<SetLocationMoodAndSfxCategory>();
    public ICollection<Sfx> Sfx { get; set; } = new HashSet<Sfx>();
    public ICollection<WardrobeCollectionAndSfxCategory> WardrobeCollectionAndSfxCategory { get; set; }
        = new HashSet<WardrobeCollectionAndSfxCategory>();
    public ICollection<WardrobeStyleAndSfxCategory> WardrobeStyleAndSfxCategory { get; set; } = new HashSet<WardrobeStyleAndSfxCategory>();
}

/// <summary>A sound effect in an event.</summary>
public class SfxController
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    public long SfxId { get; set; }
    /// <summary>
    /// Both cues are plain integers whose unit is not expressed here, and the setters do not
    /// compare them. StickerController has the same pair, so a change of their meaning concerns
    /// both classes.
    /// </summary>
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    /// <summary>
    /// The volume belongs to this use of the sound and not to Sfx, so one effect can be loud in one
    /// event and quiet in another.
    /// </summary>
    public int SfxSoundVolume { get; set; }

    public Event Event { get; set; }
    public Sfx Sfx { get; set; }
}

/// <summary>A sticker of the catalogue.</summary>
public class Sticker
{
    public long Id { get; set; }
    public long? AssetStoreInfoId { get; set; }
    public long GroupId { get; set; }
    public long StickerCategoryId { get; set; }
    /// <summary>
    /// Null for a sticker without a brand; the category and size ids, by contrast, are not
    /// nullable.
    /// </summary>
    public long? BrandId { get; set; }
    public long StickerSizeId { get; set; }
    public long ReadinessId { get; set; }
    /// <summary>
    /// Separate from StickerSizeId, which picks a named StickerSize. Null means that no value is
    /// recorded and differs from 0.
    /// </summary>
    public long? Size { get; set; }
    public string Name { get; set; }
    public long UploaderUserId { get; set; }
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Brand Brand { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }
    public StickerCategory StickerCategory { get; set; }
    public StickerSize StickerSize { get; set; }
    public User UploaderUser { get; set; }

    public ICollection<AccountTransactionAndSticker> AccountTransactionAndSticker { get; set; }
        = new HashSet<AccountTransactionAndSticker>();
    public ICollection<BundleAndSticker> BundleAndSticker { get; set; } = new HashSet<BundleAndSticker>();
    public ICollection<DeviceTypeAndSticker> DeviceTypeAndSticker { get; set; } = new HashSet<DeviceTypeAndSticker>();
    public ICollection<GroupAndSticker> GroupAndSticker { get; set; } = new HashSet<GroupAndSticker>();
    public ICollection<PriceruleAndSticker> PriceruleAndSticker { get; set; } = new HashSet<PriceruleAndSticker>();
    public ICollection<QaComments> QaComments { get; set; } = new HashSet<QaComments>();
    public ICollection<SeasonAndSticker> SeasonAndSticker { get; set; } = new HashSet<SeasonAndSticker>();
    public ICollection<StickerController> StickerController { get; set; } = new HashSet<StickerController>();
    public ICollection<WardrobeAndSticker> WardrobeAndSticker { get; set; } = new HashSet<WardrobeAndSticker>();
}

/// <summary>
/// A group of stickers. Its SortOrder ranks the categories, while Sticker.SortOrder ranks stickers;
/// the set below has no order, so a sorted display needs both fields.
/// </summary>
public class StickerCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
}

/// <summary>A sticker in an event, with an optional text.</summary>
public class StickerController
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    public long StickerId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public int PositionX { get; set; }
    public int PositionY { get; set; }
    /// <summary>
    /// Whole degrees, not reduced to one turn: 370 stays 370 and -10 stays -10.
    /// </summary>
    public int RotationDegrees { get; set; }
    /// <summary>
    /// Not nullable, so a row carries a font id even when Text is null; test Text, not FontId, to
    /// learn whether there is text to draw.
    /// </summary>
    public long FontId { get; set; }
    public int FontSize { get; set; }
    public string Text { get; set; }
    public int TextColor { get; set; }
    public int BackgroundColor { get; set; }

    public Event Event { get; set; }
    public Font Font { get; set; }
    public Sticker Sticker { get; set; }
}

/// <summary>The size of a sticker.</summary>
public class StickerSize
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
}
