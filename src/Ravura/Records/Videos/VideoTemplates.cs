#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.VideoServer;

/// <summary>Whether a template can be made from a video.</summary>
public class TemplateFromVideo
{
    public bool AllowFeature { get; set; }
    public RestrictionReason? RestrictionReason { get; set; }
}

/// <summary>The template that a video was made from.</summary>
public class VideoTemplateInfo : IEntity
{
    public long Id { get; set; }
    public string Title { get; set; }
    public long? CreatorGroupId { get; set; }
    public string CreatorNickname { get; set; }
    public long? CreatorCharacterId { get; set; }
    public List<FileInfo> CreatorCharacterFiles { get; set; }
    public long? GeneratedFromVideoId { get; set; } // the video that the template was made from
}

/// <summary>A template offered as a challenge, with some of its videos.</summary>
public class TemplateChallenge : IEventTemplate
{
    public long Id { get; set; }
    public string Title { get; set; }
    public long ChallengeSortOrder { get; set; }
    public int UsageCount { get; set; }
    public long TemplateCategoryId { get; set; }
    public List<Video> Videos { get; set; }
    public List<FileInfo> Files { get; set; } // the first is the preview video
    public HashtagInfo HashtagInfo { get; set; }
}

/// <summary>Why no template can be made from a video.</summary>
public enum RestrictionReason
{
    VideoHasTemplate = 0,
    VideoIsRemix = 1,
    VideoWithoutLevel = 2,
    VideoMessageLevelType = 3,
}
