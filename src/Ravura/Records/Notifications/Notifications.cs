/*
 * Gives the notifications their own payloads on top of the shared base, with videos, users,
 * comments and crews as small nested records. Those that carry a video derive from a middle class
 * that adds the event for the picture, so one test for that class finds them; in a chain of type
 * tests it must come after its subclasses, or it catches them first. Class names do not always
 * follow the names of the notification types, so one cannot be built from the other. Nested
 * objects have no initial value and stay null until filled.
 */
#nullable disable
namespace Ravura.NotificationServer;

/// <summary>What notifications about videos have in common.</summary>
public class VideoNotificationBase : NotificationBase
{
    public EventInfo Event { get; set; } // its picture is shown beside the text
}

public class NewFollowerNotification : NotificationBase
{
    public GroupInfo FollowedBy { get; set; }
}

public class NewLikeOnVideoNotification : VideoNotificationBase
{
    public VideoInfo LikedVideo { get; set; }
    public GroupInfo LikedBy { get; set; }
}

/// <summary>Tagged as a character or otherwise; the type tells which.</summary>
public class YouTaggedOnVideoNotification : VideoNotificationBase
{
    public VideoInfo TaggedOnVideo { get; set; }
    public GroupInfo TaggedBy { get; set; }
}

public class YourVideoRemixedNotification : VideoNotificationBase
{
    public VideoInfo Remix { get; set; }
    public VideoInfo RemixedFromVideo { get; set; }
    public GroupInfo RemixedBy { get; set; }
}

public class NewFriendVideoNotification : VideoNotificationBase
{
    public VideoInfo NewVideo { get; set; }
    public GroupInfo PostedBy { get; set; }
}

public class NewCommentOnVideoNotification : VideoNotificationBase
{
    public VideoInfo CommentedVideo { get; set; }
    public GroupInfo CommentedBy { get; set; }
    /// <summary>
    /// The comment names its author again in its own CommentedBy; nothing here keeps that equal to
    /// the one above.
    /// </summary>
    public CommentInfo Comment { get; set; }
}

/// <summary>
/// Has the same members as the notification for a new comment but no common class beyond the video
/// base, so a type test for one does not match the other.
/// </summary>
public class NewCommentOnVideoYouHaveCommentedNotification : VideoNotificationBase
{
    public VideoInfo CommentedVideo { get; set; }
    public GroupInfo CommentedBy { get; set; }
    public CommentInfo Comment { get; set; }
}

public sealed class YourVideoConversionCompletedNotification : VideoNotificationBase
{
    public VideoInfo ConvertedVideo { get; set; }
    public GroupInfo Owner { get; set; }
}

/// <summary>
/// Adds nothing to its base: the deleted video is not named, and only the event is there to show.
/// </summary>
public class VideoDeletedNotification : VideoNotificationBase;

/// <summary>
/// Lacks the usual suffix, so its name is exactly that of the matching member of NotificationType.
/// </summary>
public sealed class NewMentionInCommentOnVideo : VideoNotificationBase
{
    public VideoInfo CommentedVideo { get; set; }
    public GroupInfo CommentedBy { get; set; }
    public CommentInfo Comment { get; set; }
}

public sealed class NewMentionOnVideoNotification : VideoNotificationBase
{
    public VideoInfo MentionedVideo { get; set; }
    public GroupInfo MentionedBy { get; set; }
}

public class NewStatusReachedNotification : NotificationBase
{
    public long? StatusId { get; set; }
}

public class NewLevelReachedNotification : NotificationBase
{
    public int Level { get; set; }
}

public sealed class SeasonQuestAccomplishedNotification : NotificationBase
{
    public long SeasonQuestId { get; set; }
    public int LikeCount { get; set; }
}

public class InvitationAcceptedNotification : NotificationBase
{
    public GroupInfo AcceptedBy { get; set; }
    public RewardInfo Reward { get; set; }
}

public class StyleBattleResultCompletedNotification : NotificationBase
{
    public long TaskId { get; set; }
}

public class CrewInvitationReceivedNotification : NotificationBase
{
    public GroupInfo InvitedBy { get; set; }
    public CrewInfo Crew { get; set; }
}

public class CrewJoinRequestAcceptedNotification : NotificationBase
{
    public CrewInfo Crew { get; set; }
}

public class CrewJoinRequestReceivedNotification : NotificationBase
{
    public GroupInfo RequestedBy { get; set; }
    public CrewInfo Crew { get; set; }
    public long? RequestId { get; set; }
}

public class FriendJoinedCrewNotification : NotificationBase
{
    public GroupInfo Friend { get; set; }
    public CrewInfo Crew { get; set; }
}

public class RatedVideoNotification : VideoNotificationBase
{
    public VideoInfo RatedVideo { get; set; }
}

public class VideoStyleTransformedNotification : VideoNotificationBase
{
    public VideoInfo Video { get; set; }
}
