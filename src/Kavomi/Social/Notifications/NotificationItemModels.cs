using Ravura.NotificationServer;
using UIManaging.Common;

namespace Modules.Notifications;

/// <summary>Something that happened to the user, as the app shows it.</summary>
public abstract class NotificationItemModel(long id, NotificationType type, long groupId, DateTime utcTimestamp)
    : UserTimestampItemModel(groupId, utcTimestamp)
{
    /// <param name="notification">What the server has told.</param>
    /// <param name="groupId">The user whom the row shows; 0 for none.</param>
    protected NotificationItemModel(NotificationBase notification, long groupId)
        : this(notification.Id, notification.NotificationType, groupId, notification.Timestamp) => HasRead = notification.HasRead;

    public long Id => id;

    public NotificationType Type => type;

    public bool HasRead { get; set; }

    /// <summary>False when the server has left out whom or what it is about.</summary>
    public virtual bool IsValid() => true;
}

public sealed class NotificationNewFollowerItemModel(NotificationBase notification, GroupInfo follower)
    : NotificationItemModel(notification, follower.Id)
{
    public bool AreFriends => follower.AreFriends;

    public string UserNickname => follower.Nickname;

    public override bool IsValid() => GroupId != 0;
}

/// <summary>About a video: a like, a comment, a mention, a tag, a remix, a rating.</summary>
public sealed class NotificationVideoItemModel(
    VideoNotificationBase notification, VideoInfo video, long groupId, CommentInfo? comment = null)
    : NotificationItemModel(notification, groupId)
{
    public long VideoId => video.Id;

    /// <summary>0 for videos that were not made here.</summary>
    public long LevelId => video.LevelId ?? 0;

    /// <summary>The event whose picture stands for the video.</summary>
    public EventInfo? ThumbnailEventInfo => notification.Event;

    public CommentInfo? CommentInfo => comment;

    /// <summary>A rating comes from many people, so it names nobody.</summary>
    public override bool IsValid() => VideoId != 0 && (GroupId != 0 || Type == NotificationType.VideoRatingCompleted);
}

public sealed class NotificationVideoDeletedItemModel(VideoDeletedNotification notification)
    : NotificationItemModel(notification, groupId: 0)
{
    public VideoDeletedNotification Notification => notification;
}

public sealed class NotificationSeasonLikesItemModel(SeasonQuestAccomplishedNotification notification, long groupId)
    : NotificationItemModel(notification, groupId)
{
    public int Likes => notification.LikeCount;

    public long QuestId => notification.SeasonQuestId;
}

public sealed class NotificationInvitationAcceptedModel(InvitationAcceptedNotification notification)
    : NotificationItemModel(notification, notification.AcceptedBy.Id)
{
    public GroupInfo AcceptedBy => notification.AcceptedBy;

    public bool IsClaimed { get => notification.Reward.IsClaimed; set => notification.Reward.IsClaimed = value; }

    public int SoftCurrency => notification.Reward.SoftCurrency;
}

/// <summary>Its group id is the number of the task.</summary>
public sealed class NotificationStyleBattleResultItemModel(StyleBattleResultCompletedNotification notification)
    : NotificationItemModel(notification, notification.TaskId)
{
    public override bool IsValid() => GroupId != 0;
}

/// <summary>About a crew: an invitation, a request to join and its answer, a friend who has joined.</summary>
public sealed class NotificationCrewItemModel(NotificationBase notification, CrewInfo crew, long groupId, long requestId = 0)
    : NotificationItemModel(notification, groupId)
{
    public long CrewId => crew.Id;

    public string CrewName => crew.Name;

    /// <summary>Of a request to join; 0 when the server does not tell.</summary>
    public long RequestId => requestId;
}
