/*
 * Describes a template together with the user who made it. The maker appears twice, as CreatorId
 * and as the nested Creator with a nickname and pictures, and nothing here keeps the two ids
 * equal, so code that fills one must fill the other to match.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Template;

/// <summary>A published level that others can start a new video from.</summary>
public class TemplateInfo : IThumbnailOwner
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
    public long TemplateSubCategoryId { get; set; }
    public string Title { get; set; }
    public string Description { get; set; }
    public int CharacterCount { get; set; }
    public string ArtistName { get; set; }
    public string SongName { get; set; }
    public bool ReverseThumbnail { get; set; }
    public List<long> Tags { get; set; }
    public int UsageCount { get; set; }
    public long CreatorId { get; set; }
    public long OriginalVideoId { get; set; }
    public TemplateGroupInfo Creator { get; set; }
    public string Country { get; set; }
    public string Language { get; set; }
}

/// <summary>The user who made a template.</summary>
public class TemplateGroupInfo
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    /// <summary>
    /// Nullable, so a maker without a main character differs from one whose id is 0.
    /// </summary>
    public long? MainCharacterId { get; set; }
    public List<FileInfo> MainCharacterFiles { get; set; }
}
