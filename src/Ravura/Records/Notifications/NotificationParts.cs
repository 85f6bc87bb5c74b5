#nullable disable
using Ravura.Models.Common;

namespace Ravura.NotificationServer;

/// <summary>A user whom a notification tells of.</summary>
public class GroupInfo
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    public bool AreFriends { get; set; }
}

/// <summary>A video that a notification tells of.</summary>
public class VideoInfo
{
    public long Id { get; set; }
    public long? LevelId { get; set; }
    public string ThumbnailUrl { get; set; }
}

/// <summary>A comment that a notification leads to.</summary>
public class CommentInfo
{
    public long Id { get; set; }
    public string Key { get; set; } // the same as in the list of comments
    public GroupInfo CommentedBy { get; set; }
    public CommentInfo ReplyTo { get; set; }
}

/// <summary>A crew that a notification tells of.</summary>
public class CrewInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>The reward that comes with a notification.</summary>
public class RewardInfo
{
    public bool IsClaimed { get; set; }
    public int SoftCurrency { get; set; }
}

/// <summary>An event of a level, for its picture.</summary>
public sealed class EventInfo : IEventInfo
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
}
