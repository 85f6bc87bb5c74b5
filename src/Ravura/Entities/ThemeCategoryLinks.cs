/*
 * Links themes to categories of other assets, so that a theme can lead to the categories that go
 * with it. A theme here is a set location category, a set location mood, a wardrobe collection or
 * a wardrobe style. Each class is one pair in a many-to-many relation: it holds the ids of both
 * sides, an integer sort key named after each side, and a reference to each side's object. The
 * classes share no base type, so code that treats them alike needs a version for each, and a
 * change to the pattern has to be repeated in each class.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>
/// The ids are plain values that start at 0, while the two object references start as null. A link
/// can thus be used by its ids alone, but ScoreCategory and SetLocationCategory need a null check
/// unless the caller knows that they were loaded.
/// </summary>
public class SetLocationCategoryAndScoreCategory
{
    public long SetLocationCategoryId { get; set; }
    public long ScoreCategoryId { get; set; }
    /// <summary>
    /// The two sort keys are independent, so one link can hold 2 here and 7 in
    /// ScoreCategorySortKey. Both start at 0, and links left at 0 tie, so a reader that needs a
    /// stable order must add a second criterion such as the id.
    /// </summary>
    public int SetLocationCategorySortKey { get; set; }
    public int ScoreCategorySortKey { get; set; }
    public ScoreCategory ScoreCategory { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
}

/// <summary>
/// One object stands for one combination: a location category with three sound categories takes
/// three links, each with its own pair of sort keys.
/// </summary>
public class SetLocationCategoryAndSfxCategory
{
    public long SetLocationCategoryId { get; set; }
    public long SfxCategoryId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int SfxCategorySortKey { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public SfxCategory SfxCategory { get; set; }
}

/// <summary>
/// Completes the links made at location category level, which here cover scores, sound effects and
/// visual effects. Body animations, camera filters, genres and props are linked through
/// SetLocationMood instead.
/// </summary>
public class SetLocationCategoryAndVfxCategory
{
    public long SetLocationCategoryId { get; set; }
    public long VfxCategoryId { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public int VfxCategorySortKey { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public VfxCategory VfxCategory { get; set; }
}

/// <summary>
/// Starts the links made from a mood, which is a separate theme from the location category. Code
/// that collects suggestions from both can meet the same score, sfx or vfx category twice and has
/// to remove duplicates itself.
/// </summary>
public class SetLocationMoodAndBodyAnimationCategory
{
    public long SetLocationMoodId { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public int BodyAnimationCategorySortKey { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

public class SetLocationMoodAndCameraFilterCategory
{
    public long SetLocationMoodId { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    /// <summary>
    /// Belongs with CameraFilterCategoryId, since this class refers to no single camera filter. The
    /// matching property in WardrobeCollectionAndCameraFilterCategory has a longer name, so code
    /// that finds properties by name cannot use one name for both.
    /// </summary>
    public int CameraFilterSortKey { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

/// <summary>
/// Links to Genre directly, where most of the neighbouring classes link to a category type.
/// </summary>
public class SetLocationMoodAndGenre
{
    public long SetLocationMoodId { get; set; }
    public long GenreId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public int GenreSortKey { get; set; }
    public Genre Genre { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

public class SetLocationMoodAndPropCategory
{
    public long SetLocationMoodId { get; set; }
    public long PropCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public int PropCategorySortKey { get; set; }
    public PropCategory PropCategory { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

public class SetLocationMoodAndScoreCategory
{
    public long SetLocationMoodId { get; set; }
    public long ScoreCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    /// <summary>
    /// Orders by score category, as ScoreCategoryId shows, and not by single score.
    /// SetLocationCategoryAndScoreCategory calls its counterpart ScoreCategorySortKey.
    /// </summary>
    public int ScoreSortKey { get; set; }
    public ScoreCategory ScoreCategory { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
}

public class SetLocationMoodAndSfxCategory
{
    public long SetLocationMoodId { get; set; }
    public long SfxCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public int SfxCategorySortKey { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
    public SfxCategory SfxCategory { get; set; }
}

/// <summary>
/// Assigning SetLocationMood or VfxCategory does not set the matching id, because these are plain
/// auto-properties. Without an object mapper to align them, set both.
/// </summary>
public class SetLocationMoodAndVfxCategory
{
    public long SetLocationMoodId { get; set; }
    public long VfxCategoryId { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public int VfxCategorySortKey { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
    public VfxCategory VfxCategory { get; set; }
}

/// <summary>
/// WardrobeCollection holds a set of these links, so they can be walked from the collection to its
/// animation categories. Adding a link to that set changes neither WardrobeCollectionId nor the
/// WardrobeCollection reference on the link.
/// </summary>
public class WardrobeCollectionAndBodyAnimationCategory
{
    public long WardrobeCollectionId { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int BodyAnimationCategorySortKey { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

public class WardrobeCollectionAndCameraFilterCategory
{
    public long WardrobeCollectionId { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int CameraFilterCategorySortKey { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

/// <summary>
/// To list the genres of a collection, follow Genre on each link and sort by a key, because the set
/// that holds the links in WardrobeCollection has no defined order.
/// </summary>
public class WardrobeCollectionAndGenre
{
    public long WardrobeCollectionId { get; set; }
    public long GenreId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int GenreSortKey { get; set; }
    public Genre Genre { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

public class WardrobeCollectionAndPropCategory
{
    public long WardrobeCollectionId { get; set; }
    public long PropCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int PropCategorySortKey { get; set; }
    public PropCategory PropCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

public class WardrobeCollectionAndScoreCategory
{
    public long WardrobeCollectionId { get; set; }
    public long ScoreCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int ScoreCategorySortKey { get; set; }
    public ScoreCategory ScoreCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

/// <summary>
/// Joins two themes, so a wardrobe collection can lead to a location category and from there to the
/// score, sfx and vfx categories linked to that location category.
/// </summary>
public class WardrobeCollectionAndSetLocationCategory
{
    public long WardrobeCollectionId { get; set; }
    public long SetLocationCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

/// <summary>
/// Separate from the link to location categories: a collection may have moods without categories or
/// the reverse, and each link keeps its own sort keys.
/// </summary>
public class WardrobeCollectionAndSetLocationMood
{
    public long WardrobeCollectionId { get; set; }
    public long SetLocationMoodId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

public class WardrobeCollectionAndSfxCategory
{
    public long WardrobeCollectionId { get; set; }
    public long SfxCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int SfxCategorySortKey { get; set; }
    public SfxCategory SfxCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

public class WardrobeCollectionAndVfxCategory
{
    public long WardrobeCollectionId { get; set; }
    public long VfxCategoryId { get; set; }
    public int WardrobeCollectionSortKey { get; set; }
    public int VfxCategorySortKey { get; set; }
    public VfxCategory VfxCategory { get; set; }
    public WardrobeCollection WardrobeCollection { get; set; }
}

/// <summary>
/// Style links mirror the collection links, with the same nine kinds of target. They matter most
/// for items without a collection, because Wardrobe has a nullable WardrobeCollectionId but a
/// WardrobeStyleId that always holds a value.
/// </summary>
public class WardrobeStyleAndBodyAnimationCategory
{
    public long WardrobeStyleId { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int BodyAnimationCategorySortKey { get; set; }
    public BodyAnimationCategory BodyAnimationCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndCameraFilterCategory
{
    public long WardrobeStyleId { get; set; }
    public long CameraFilterCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    /// <summary>
    /// Pairs with CameraFilterCategoryId. Mapping or serialisation by property name depends on this
    /// exact spelling, so renaming it also changes what such code reads and writes.
    /// </summary>
    public int CmeraFilterCategorySortKey { get; set; }
    public CameraFilterCategory CameraFilterCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndGenre
{
    public long WardrobeStyleId { get; set; }
    public long GenreId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int GenreSortKey { get; set; }
    public Genre Genre { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndPropCategory
{
    public long WardrobeStyleId { get; set; }
    public long PropCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int PropCategorySortKey { get; set; }
    public PropCategory PropCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndScoreCategory
{
    public long WardrobeStyleId { get; set; }
    public long ScoreCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int ScoreCategorySortKey { get; set; }
    public ScoreCategory ScoreCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

/// <summary>
/// Gives a style the same step to location categories that collections have, so both routes can
/// reach one category with different sort keys.
/// </summary>
public class WardrobeStyleAndSetLocationCategory
{
    public long WardrobeStyleId { get; set; }
    public long SetLocationCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int SetLocationCategorySortKey { get; set; }
    public SetLocationCategory SetLocationCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndSetLocationMood
{
    public long WardrobeStyleId { get; set; }
    public long SetLocationMoodId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int SetLocationMoodSortKey { get; set; }
    public SetLocationMood SetLocationMood { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

public class WardrobeStyleAndSfxCategory
{
    public long WardrobeStyleId { get; set; }
    public long SfxCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int SfxCategorySortKey { get; set; }
    public SfxCategory SfxCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}

/// <summary>
/// An item's style and its collection can both link to the same vfx category, and nothing in these
/// classes merges the two.
/// </summary>
public class WardrobeStyleAndVfxCategory
{
    public long WardrobeStyleId { get; set; }
    public long VfxCategoryId { get; set; }
    public int WardrobeStyleSortKey { get; set; }
    public int VfxCategorySortKey { get; set; }
    public VfxCategory VfxCategory { get; set; }
    public WardrobeStyle WardrobeStyle { get; set; }
}
