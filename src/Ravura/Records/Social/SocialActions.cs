#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.SocialActions;

/// <summary>Something that the user could do next, shown as a card.</summary>
public class SocialActionFullInfo
{
    public Guid RecommendationId { get; set; }
    public long ActionId { get; set; }
    public SocialActionType ActionType { get; set; }
    public SocialActionVideoInfoShort TargetVideo { get; set; }
    public SocialActionGroupInfoShort TargetGroup { get; set; }
    public long? TargetTemplateId { get; set; }
    public long? TargetTaskId { get; set; }
    public string Reason { get; set; }
    public List<SocialActionGroupInfoShort> ReasonGroups { get; set; }
}

/// <summary>A user named in a social action.</summary>
public class SocialActionGroupInfoShort
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    public long? MainCharacterId { get; set; }
    public List<FileInfo> MainCharacterFiles { get; set; }
}

/// <summary>A video named in a social action.</summary>
public class SocialActionVideoInfoShort
{
    public long Id { get; set; }
    public string ThumbnailUrl { get; set; }
}

/// <summary>Decides the kind of card; a value that is not listed has none.</summary>
public enum SocialActionType
{
    MutualVideo = 0,
    PopularAccount = 1,
    LikelyFriend = 2,
    LikeVideo = 3,
    FollowBack = 4,
    TrendingTemplate = 5,
    StyleBattle = 6,
}
