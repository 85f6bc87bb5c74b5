/*
 * Defines the kinds of notification and the base record that the specific notifications extend.
 * The kind is held in the record as data, apart from its class, and nothing here keeps the two in
 * step. Its numbers are written out, so the lines can be reordered without effect, but renumbering
 * changes the meaning of values already stored or sent.
 */
#nullable disable
namespace Ravura.NotificationServer;

/// <summary>What a notification tells of.</summary>
public enum NotificationType
{
    /// <summary>
    /// Also the default of the enum, so a record whose type was not set reads as a new follower.
    /// </summary>
    NewFollower = 0,
    NewLikeOnVideo = 1,
    YouTaggedOnVideo = 2,
    YourVideoRemixed = 3,
    NewFriendVideo = 4,
    NewCommentOnVideo = 5,
    NewCommentOnVideoYouHaveCommented = 6,
    YourVideoConverted = 7,
    NumberOfRemixesOnVideo = 8,
    Welcome = 9,
    NewAssetsInWardrobe = 10,
    NewScenesInApp = 11,
    FirstFollower = 12,
    NewVideoInCategory = 13,
    NumberOfLikesOnVideo = 14,
    NewTrendVideo = 15,
    VideoDeleted = 16,
    NewMentionInCommentOnVideo = 17,
    NewMentionOnVideo = 18,
    NewStatusReached = 19,
    NewLevelReached = 20,
    SeasonQuestAccomplished = 21,
    InvitationAccepted = 22,
    NonCharacterTagOnVideo = 23,
    BattleResultCompleted = 24,
    CrewInvitationReceived = 25,
    CrewJoinRequestAccepted = 26,
    CrewJoinRequestReceived = 27,
    FriendJoinedCrew = 28,
    VideoRatingCompleted = 29,
    VideoStyleTransformed = 30,
}

/// <summary>What all notifications have in common.</summary>
public class NotificationBase
{
    public long Id { get; set; }
    public DateTime Timestamp { get; set; }
    public DateTime? Expires { get; set; }
    public NotificationType NotificationType { get; set; }
    public bool HasRead { get; set; }
}
