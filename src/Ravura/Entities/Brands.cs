/*
 * Models a brand and its ties to the catalogue. Props, stickers, wardrobe items and wardrobe
 * collections hang directly on the brand, while genres, moods and the asset categories are reached
 * through link objects, because one of them can be shared by several brands. A link object holds
 * both ids, both references and two sort keys, one named after each side. To list the categories
 * of a brand, go through the link collection, order by the fitting key and then follow the
 * reference to the category.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A brand, its assets and the categories tied to it.</summary>
public class Brand : IEntity, INamed, IGroupAccessible
{
    public long Id { get; set; }
    /// <summary>
    /// Stored next to the Group reference; assigning one does not change the other.
    /// </summary>
    public long GroupId { get; set; }
    public string Name { get; set; }

    public Group Group { get; set; }

    /// <summary>
    /// Holds link objects and not categories, so the sort keys can be read here without loading the
    /// category itself.
    /// </summary>
    public ICollection<BrandAndCameraFilterCategory> BrandAndCameraFilterCategory { get; set; }
        = new HashSet<BrandAndCameraFilterCategory>();
    public ICollection<BrandAndGenre> BrandAndGenre { get; set; } = new HashSet<BrandAndGenre>();
    public ICollection<BrandAndPropCategory> BrandAndPropCategory { get; set; } = new HashSet<BrandAndPropCategory>();
    public ICollection<BrandAndScoreCategory> BrandAndScoreCategory { get; set; } = new HashSet<BrandAndScoreCategory>();
    public ICollection<BrandAndSetLocationCategory> BrandAndSetLocationCategory { get; set; } = new HashSet<BrandAndSetLocationCategory>();
    public ICollection<BrandAndSetLocationMood> BrandAndSetLocationMood { get; set; } = new HashSet<BrandAndSetLocationMood>();
    public ICollection<BrandAndSfxCategory> BrandAndSfxCategory { get; set; } = new HashSet<BrandAndSfxCategory>();
    public ICollection<BrandAndVfxCategory> BrandAndVfxCategory { get; set; } = new HashSet<BrandAndVfxCategory>();
    /// <summary>
    /// From here on the sets hold the items themselves, with no link object between, so there is no
    /// sort key for an item's place within the brand.
    /// </summary>
    public ICollection<Prop> Prop { get; set; } = new HashSet<Prop>();
    public ICollection<Sticker> Sticker { get; set; } = new HashSet<Sticker>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
    public ICollection<WardrobeCollection> WardrobeCollection { get; set; } = new HashSet<WardrobeCollection>();
}

/// <summary>
/// The two sort keys are independent, so the pair can be placed differently depending on the side
/// from which the relation is listed. Changing one key leaves the order on the other side as it
/// was.
/// </summary>
public class BrandAndCameraFilterCategory
{
    public long BrandId { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    public int CameraFilterCategorySortKey { get; set; }
    public Brand Brand { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
}

/// <summary>
/// Ties a brand to a music genre with the same two keys as the category links.
/// </summary>
public class BrandAndGenre
{
    public long BrandId { get; set; }
    public long GenreId { get; set; }
    public int BrandSortKey { get; set; }
    public int GenreSortKey { get; set; }
    public Brand Brand { get; set; }
    public Genre Genre { get; set; }
}

public class BrandAndPropCategory
{
    public long BrandId { get; set; }
    public long PropCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    public int PropCategorySortKey { get; set; }
    public Brand Brand { get; set; }
    public PropCategory PropCategory { get; set; }
}

public class BrandAndScoreCategory
{
    public long BrandId { get; set; }
    public long ScoreCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    /// <summary>
    /// Named after the score and not the score category, unlike the matching key in the other brand
    /// links, so code that builds key names from the type name does not find it.
    /// </summary>
    public int ScoreSortKey { get; set; }
    public Brand Brand { get; set; }
    public ScoreCategory ScoreCategory { get; set; }
}

public class BrandAndSetLocationCategory
{
    public long BrandId { get; set; }
    public long SetLocationCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public Brand Brand { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}

/// <summary>
/// Moods are tied apart from set location categories, so a brand linked to a category gains no mood
/// through it.
/// </summary>
public class BrandAndSetLocationMood
{
    public long BrandId { get; set; }
    public long SetLocationMoodId { get; set; }
    public int BrandSortKey { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public Brand Brand { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

public class BrandAndSfxCategory
{
    public long BrandId { get; set; }
    public long SfxCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    public int SfxCategorySortKey { get; set; }
    public Brand Brand { get; set; }
    public SfxCategory SfxCategory { get; set; }
}

/// <summary>
/// Shares no base type or interface with the other brand links, so a change to their common shape
/// has to be made in each class by hand.
/// </summary>
public class BrandAndVfxCategory
{
    public long BrandId { get; set; }
    public long VfxCategoryId { get; set; }
    public int BrandSortKey { get; set; }
    public int VfxCategorySortKey { get; set; }
    public Brand Brand { get; set; }
    public VfxCategory VfxCategory { get; set; }
}
