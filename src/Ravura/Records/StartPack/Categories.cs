/*
 * Defines the categories by which assets, music and templates are grouped. Those for body
 * animations, set locations, visual effects and camera filters implement IAssetCategory and carry
 * HasNew; the others implement ICategory and do not. SortOrder is a plain number, so a list of
 * categories is in display order only once something has sorted it by that value.
 */
#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>
/// In CharacterCountMovementTypes, an entry with key 2 and list 1, 3 gives movement types 1 and 3
/// to events with two characters. Use TryGetValue, as the indexer throws for a count without an
/// entry, and check the dictionary for null first.
/// </summary>
public class BodyAnimationCategory : IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public bool HasNew { get; set; }

    /// <summary>Movement types by the number of characters in an event.</summary>
    [ProtoNewField(1)] public Dictionary<int, List<long>> CharacterCountMovementTypes { get; set; }
}

public class SetLocationCategory : IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public bool HasNew { get; set; }
}

/// <summary>A category of visual effects.</summary>
public class VfxCategory : IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public bool HasNew { get; set; }
}

public class CameraFilterCategory : IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public bool HasNew { get; set; }
}

public class VoiceFilterCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
}

/// <summary>A genre of music.</summary>
public class Genre : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
}

public class TemplateCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// Has no initializer, so it is null, not empty, until set.
    /// </summary>
    public List<TemplateSubCategory> SubCategories { get; set; }
}

/// <summary>A part of a category of templates.</summary>
public class TemplateSubCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
}
