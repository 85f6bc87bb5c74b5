#nullable disable
using Ravura.Models.VideoServer;

namespace Ravura.Models.ClientServer.Battles;

/// <summary>Videos set against each other.</summary>
public class Battle
{
    public long Id { get; set; }
    public List<BattleVideo> Videos { get; set; }
}

public class BattleVideo
{
    public Video Video { get; set; }
    public int WinScore { get; set; }
    public int LossScore { get; set; }
    public string FileUrl { get; set; }
}

/// <summary>How a video did in a battle.</summary>
public class BattleResult
{
    public Video Video { get; set; }
    public float Score { get; set; }
    public int SoftCurrency { get; set; }
    public GroupInfo Group { get; set; }
}

/// <summary>A vote for a video of a battle.</summary>
public class BattleVoteModel
{
    public long BattleId { get; set; }
    public long VotedVideoId { get; set; }
}
