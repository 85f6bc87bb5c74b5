/*
 * Lists the shared vocabularies that assets, levels and avatars refer to: tags, keywords,
 * languages, countries, genders, races, weathers and places. Entries are small, typically an id, a
 * text and collections of the objects that use them. Two hierarchies stand out, TagCategory over
 * Tag and Vertical over VerticalCategory, where the child holds the parent's id and the parent
 * lists its children. Assets such as SetLocation keep their tags as bare numbers, so no list leads
 * from a Tag to its assets.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A tag of assets.</summary>
public class Tag : IEntity, INamed
{
    public long Id { get; set; }
    public long CategoryId { get; set; }
    public int SortOrder { get; set; }
    public string Name { get; set; }
    public TagCategory Category { get; set; }
    /// <summary>
    /// A pair has two ends, with one collection for each. Code that looks for every partner of a
    /// tag has to read both: a pair with tag 3 first and tag 8 second belongs in this list for tag
    /// 3 and in the next one for tag 8.
    /// </summary>
    public ICollection<TagPairs> TagPairsTag1Navigation { get; set; } = new HashSet<TagPairs>();
    public ICollection<TagPairs> TagPairsTag2Navigation { get; set; } = new HashSet<TagPairs>();
}

/// <summary>
/// Groups tags. A tag has one category, through Tag.CategoryId, and the order lies in
/// Tag.SortOrder, since the set here keeps none.
/// </summary>
public class TagCategory : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Tag> Tag { get; set; } = new HashSet<Tag>();
}

/// <summary>A hashtag of levels.</summary>
public class Hashtag
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<LevelAndHashtag> LevelAndHashtag { get; set; } = new HashSet<LevelAndHashtag>();
}

public class Keyword
{
    public long Id { get; set; }
    /// <summary>
    /// The name ends in 1 because C# does not allow a member to have the name of its enclosing
    /// class.
    /// </summary>
    public string Keyword1 { get; set; }
}

/// <summary>A field of interest that groups vertical categories.</summary>
public class Vertical : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<VerticalCategory> VerticalCategory { get; set; } = new HashSet<VerticalCategory>();
}

/// <summary>A category of levels within a vertical.</summary>
public class VerticalCategory : IEntity, INamed
{
    public long Id { get; set; }
    public long VerticalId { get; set; }
    public string Name { get; set; }
    public Vertical Vertical { get; set; }
    public ICollection<CampaignAndVerticalCategory> CampaignAndVerticalCategory { get; set; } = new HashSet<CampaignAndVerticalCategory>();
    public ICollection<Level> Level { get; set; } = new HashSet<Level>();
    public ICollection<PriceruleAndVerticalCategory> PriceruleAndVerticalCategory { get; set; }
        = new HashSet<PriceruleAndVerticalCategory>();
}

/// <summary>The language of a level or voice.</summary>
public class Language : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Level> Level { get; set; } = new HashSet<Level>();
    public ICollection<VoiceTrack> VoiceTrack { get; set; } = new HashSet<VoiceTrack>();
}

/// <summary>
/// A country that groups refer to. Isoname and DisplayName are separate texts, and neither is
/// derived from the other or checked against it.
/// </summary>
public class Country : IEntity
{
    public long Id { get; set; }
    public string Isoname { get; set; }
    public string DisplayName { get; set; }
    public ICollection<Group> Group { get; set; } = new HashSet<Group>();
}

/// <summary>A gender of the avatars of one race.</summary>
public class Gender : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Only the id is held; Gender has no Race object and Race no list of genders, so going either
    /// way takes a lookup by this id.
    /// </summary>
    public long RaceId { get; set; }
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<Group> Group { get; set; } = new HashSet<Group>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>A race of avatars.</summary>
public class Race : IEntity, INamed, IStageable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long ReadinessId { get; set; }
    public long IntellectualPropertyId { get; set; }
    public string RaceObject { get; set; }
}

/// <summary>The weather of a set location.</summary>
public class Weather : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
    /// <summary>
    /// Weather can be recorded on a location and on a SetLocationController, so replacing or
    /// removing one has to consider both lists.
    /// </summary>
    public ICollection<SetLocationController> SetLocationController { get; set; } = new HashSet<SetLocationController>();
}

/// <summary>A place on earth that a set location shows.</summary>
public class GeoReference : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<SetLocation> SetLocation { get; set; } = new HashSet<SetLocation>();
}
