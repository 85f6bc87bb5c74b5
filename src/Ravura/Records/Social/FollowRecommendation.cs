#nullable disable
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Recommendations;

/// <summary>A user worth following, and why.</summary>
public class FollowRecommendation
{
    public RecommendationGroupInfo Group { get; set; }
    public RecommendationReason Reason { get; set; }
    public List<RecommendationGroupInfo> CommonFriends { get; set; }
}

/// <summary>A user named in a recommendation.</summary>
public class RecommendationGroupInfo
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    public long? MainCharacterId { get; set; }
    public List<FileInfo> MainCharacterFiles { get; set; }
}

/// <summary>Travels by name, unlike other enumerations.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum RecommendationReason
{
    CommonFriends = 1,
    Influential = 2,
    Personalized = 3,
    FollowBack = 4,
}
