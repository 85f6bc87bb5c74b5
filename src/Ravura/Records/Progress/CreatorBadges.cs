#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.CreatorScore;

/// <summary>A badge that a user reaches with their creator score.</summary>
public class CreatorBadge
{
    public int Level { get; set; }
    public string Title { get; set; }
    public int CreatorScoreRequired { get; set; }
    public string Milestone { get; set; }
    public List<CreatorBadgeReward> Rewards { get; set; }
}

/// <summary>What reaching a badge pays.</summary>
public class CreatorBadgeReward : IThumbnailOwner
{
    public long Id { get; set; }
    public string Title { get; set; }
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public AssetInfo Asset { get; set; }
    public List<FileInfo> Files { get; set; }
}
