using LocalServer.People;
using Ravura.Models.Common;

namespace LocalServer.Levels;

/// <summary>A template as it is kept: the first event of its level is what others begin with.</summary>
public class SavedTemplate : IEntity
{
    public long Id { get; set; }
    public string Title { get; set; } = "";
    public string Description { get; set; } = "";
    public long LevelId { get; set; }
    public long TemplateSubCategoryId { get; set; }
    public int CharacterCount { get; set; } = 1;
    public long CreatorId { get; set; } = PeopleLists.OFFICIAL;
    public long? OriginalVideoId { get; set; }

    /// <summary>The sample video that shows the template's level; absent where the template has a preview of its own.</summary>
    public long? FilmId { get; set; }

    public bool IsForOnboarding { get; set; }
    public bool IsForPremium { get; set; }
    public List<long> Tags { get; set; } = [];
}
