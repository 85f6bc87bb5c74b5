/*
 * Holds the data classes for event templates, their two-level category tree, and level templates
 * with the assets linked to them. A Template points to a TemplateSubCategory by id, which in turn
 * points to a TemplateCategory by id; neither step has an object reference, so a caller must look
 * up each id. LevelTemplate works differently: it carries permission flags and sets of link
 * objects, each of which joins it to one asset. The classes only store values, so rules between
 * properties are left to the code that fills them.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>An event to start from.</summary>
public class Template : IEventTemplate, IStageable, ITimeChangesTrackable
{
    /// <summary>
    /// Stays null until assigned, unlike the collections in LevelTemplate, which start empty.
    /// Setting it leaves the FilesInfo string unchanged.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public string FilesInfo { get; set; }
    public long TemplateSubCategoryId { get; set; }
    public string Title { get; set; }
    public long CreatorId { get; set; }
    public long EventId { get; set; }
    /// <summary>
    /// This and the other nullable order properties are independent, so a template can be placed in
    /// one list and have no place in another. Null differs from 0: LINQ to Objects sorts null, 0, 2
    /// in that order, so filter out nulls where unplaced templates must not come first.
    /// </summary>
    public long? TopListPositionInDiscovery { get; set; }
    public long? TrendingSortingOrder { get; set; }
    public long? PromotionalSortingOrder { get; set; }
    public long? CategorySortingOrder { get; set; }
    public long? SubCategorySortingOrder { get; set; }
    public int CharacterCount { get; set; }
    public string SongName { get; set; }
    /// <summary>
    /// A plain flag that hides nothing by itself; a query that wants only live templates has to
    /// test it.
    /// </summary>
    public bool IsDeleted { get; set; }
    public bool ReverseThumbnail { get; set; }
    public string ArtistName { get; set; }
    public long ReadinessId { get; set; }
    public string Description { get; set; }
    public long? OnBoardingSortingOrder { get; set; }
    public long? ChallengeSortOrder { get; set; }

    public Readiness Readiness { get; set; }
    public List<long> Tags { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
}

public class TemplateCategory : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long SortingOrder { get; set; }
}

/// <summary>A part of a template category.</summary>
public class TemplateSubCategory : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long SortingOrder { get; set; }
    /// <summary>
    /// The parent is known by id only, and 0 is what a new object holds until this is set.
    /// </summary>
    public long TemplateCategoryId { get; set; }
}

/// <summary>The rules of a level.</summary>
public class LevelTemplate : IEntity
{
    public long Id { get; set; }
    public long LevelTypeId { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// The permission flags start as false, so a new level template allows none of these things
    /// until each flag is set.
    /// </summary>
    public bool BodyAnimationLocomotionAllowed { get; set; }
    public bool BodyAnimationLoopingAllowed { get; set; }
    public bool VfxLoopingAllowed { get; set; }
    public bool AutoclipAllowed { get; set; }
    public bool MidEventDeletable { get; set; }

    public LevelType LevelType { get; set; }

    /// <summary>
    /// HashSet compares these link objects by reference, because the link class defines no
    /// equality. Two objects with the same pair of ids would therefore both be kept.
    /// </summary>
    public ICollection<ControllerTypeAndLevelTemplate> ControllerTypeAndLevelTemplate { get; set; }
        = new HashSet<ControllerTypeAndLevelTemplate>();
    public ICollection<Level> Level { get; set; } = new HashSet<Level>();
    public ICollection<LevelTemplateAndAutoclip> LevelTemplateAndAutoclip { get; set; } = new HashSet<LevelTemplateAndAutoclip>();
    public ICollection<LevelTemplateAndBodyAnimation> LevelTemplateAndBodyAnimation { get; set; }
        = new HashSet<LevelTemplateAndBodyAnimation>();
    public ICollection<LevelTemplateAndProp> LevelTemplateAndProp { get; set; } = new HashSet<LevelTemplateAndProp>();
    public ICollection<LevelTemplateAndSetLocation> LevelTemplateAndSetLocation { get; set; } = new HashSet<LevelTemplateAndSetLocation>();
    public ICollection<LevelTemplateAndVfx> LevelTemplateAndVfx { get; set; } = new HashSet<LevelTemplateAndVfx>();
}

/// <summary>
/// Joins one level template to one autoclip; many such objects give a many-to-many relation.
/// </summary>
public class LevelTemplateAndAutoclip
{
    public long LevelTemplateId { get; set; }
    public long AutoclipId { get; set; }
    public Autoclip Autoclip { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
}

public class LevelTemplateAndBodyAnimation
{
    public long LevelTemplateId { get; set; }
    public long BodyAnimationId { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
}

public class LevelTemplateAndProp
{
    public long LevelTemplateId { get; set; }
    public long PropId { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
    public Prop Prop { get; set; }
}

public class LevelTemplateAndSetLocation
{
    public long LevelTemplateId { get; set; }
    public long SetLocationId { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
    public SetLocation SetLocation { get; set; }
}

public class LevelTemplateAndVfx
{
    public long LevelTemplateId { get; set; }
    public long VfxId { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
    public Vfx Vfx { get; set; }
}
