using Ravura.NotificationServer;

namespace LocalServer.Notices;

/// <summary>What somebody is told of. It names people and things by id, so that it shows them as they are when it is read.</summary>
public class SavedNotice
{
    public NotificationType Type { get; set; }

    /// <summary>Who did it.</summary>
    public long? ActorId { get; set; }
    public long? VideoId { get; set; }

    /// <summary>The new video of somebody who remixed the first.</summary>
    public long? RemixId { get; set; }
    public long? CommentId { get; set; }
    public long? CrewId { get; set; }
    public long? RequestId { get; set; }
    public long? TaskId { get; set; }
    public long? QuestId { get; set; }
    public int LikeCount { get; set; }
    public int SoftCurrency { get; set; }
}
