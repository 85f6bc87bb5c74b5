#nullable disable
using Ravura.Models.VideoServer;

namespace Ravura.VideoServer;

/// <summary>One watched video.</summary>
public sealed class VideoView
{
    public long VideoId { get; set; }
    public DateTime ViewDate { get; set; }
    public string FeedTab { get; set; }
    public string FeedType { get; set; }
}

/// <summary>Who may watch a video from now on.</summary>
public class UpdateVideoAccessRequest
{
    public VideoAccess Access { get; set; }
    public long[] TaggedFriendIds { get; set; }
}

/// <summary>What the maker of a level thinks of somebody else's video.</summary>
public class RateVideoRequest
{
    public long RaterLevelId { get; set; }
    public long RatedVideoId { get; set; }
    public int Rating { get; set; }
}

/// <summary>The style that a video is to get.</summary>
public class StyleTransformRequest
{
    public long StyleId { get; set; }
    public string PositivePrompt { get; set; }
    public string NegativePrompt { get; set; }
}

/// <summary>A complaint about a video.</summary>
public class ReportData
{
    public string Message { get; set; }
    public long ReasonId { get; set; }
}

/// <summary>A reason for which a video can be reported.</summary>
public class VideoReportReason
{
    public long Id { get; set; }
    public string Name { get; set; }
}
