/*
 * Holds the counters of one video as plain numbers that start at 0, so a counter never filled
 * looks like none.
 */
#nullable disable
namespace Ravura.VideoServer.Models;

/// <summary>The counters of a video.</summary>
public class VideoKPI
{
    public long VideoId { get; set; }
    public long Likes { get; set; }
    public long Views { get; set; }
    public long Comments { get; set; }
    public long Shares { get; set; }
    public long Remixes { get; set; }
    public long BattlesWon { get; set; }
    public long BattlesLost { get; set; }
}
