/*
 * Chooses the item model for each kind of server notification and fills it with the video, crew or
 * user concerned. GetNotificationItemModel first lets Create pick by type and by the data present,
 * then asks the model's own IsValid, so there are two ways to end in null. Create catches missing
 * objects, while IsValid catches ids that are 0: a like whose user has id 0 becomes a model, but
 * is not handed out. Callers must expect null as an ordinary answer.
 */
using Modules.AssetsStoraging.Core;
using Ravura.NotificationServer;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.Notifications;

/// <summary>Turns what the server tells into what the app shows.</summary>
public sealed class NotificationProvider(ISeasonProvider seasonProvider, LocalUserDataHolder localUser)
{
    /// <summary>Null for kinds that are not shown, and when whom or what it is about is missing.</summary>
    public NotificationItemModel? GetNotificationItemModel(NotificationBase notification) =>
        Create(notification) is { } model && model.IsValid() ? model : null;

    /// <summary>
    /// A pattern such as { } matches only what is not null, so a notification lacking its video,
    /// user or crew falls through to the last arm and gives null. The when clauses depend on the
    /// present state: a friend joining crew 7 is shown only while the user's own profile names crew
    /// 7, and season likes only while there is a current season. The same notification can thus
    /// give a model now and null later. A group id of 0 means that no user is shown, which IsValid
    /// accepts for a video only if the type is VideoRatingCompleted.
    /// </summary>
    private NotificationItemModel? Create(NotificationBase notification) => notification switch
    {
        NewFollowerNotification { FollowedBy: { } user } => new NotificationNewFollowerItemModel(notification, user),

        NewLikeOnVideoNotification { LikedVideo: { } video, LikedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id),
        YouTaggedOnVideoNotification { TaggedOnVideo: { } video, TaggedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id),
        YourVideoRemixedNotification { Remix: { } video, RemixedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id),
        NewFriendVideoNotification { NewVideo: { } video, PostedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id),
        NewMentionOnVideoNotification { MentionedVideo: { } video, MentionedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id),
        NewCommentOnVideoNotification { CommentedVideo: { } video, CommentedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id, about.Comment),
        NewCommentOnVideoYouHaveCommentedNotification { CommentedVideo: { } video, CommentedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id, about.Comment),
        NewMentionInCommentOnVideo { CommentedVideo: { } video, CommentedBy: { } user } about =>
            new NotificationVideoItemModel(about, video, user.Id, about.Comment),
        RatedVideoNotification { RatedVideo: { } video } about => new NotificationVideoItemModel(about, video, groupId: 0),
        VideoDeletedNotification { Event: not null } about => new NotificationVideoDeletedItemModel(about),

        CrewInvitationReceivedNotification { InvitedBy: { } user, Crew: { } crew } =>
            new NotificationCrewItemModel(notification, crew, user.Id),
        CrewJoinRequestAcceptedNotification { Crew: { } crew } => new NotificationCrewItemModel(notification, crew, groupId: 0),
        CrewJoinRequestReceivedNotification { RequestedBy: { } user, Crew: { } crew } about =>
            new NotificationCrewItemModel(notification, crew, user.Id, about.RequestId ?? 0),
        FriendJoinedCrewNotification { Friend: { } user, Crew: { } crew } when localUser.UserProfile?.CrewProfile?.Id == crew.Id =>
            new NotificationCrewItemModel(notification, crew, user.Id),

        SeasonQuestAccomplishedNotification about when seasonProvider.CurrentSeason is not null =>
            new NotificationSeasonLikesItemModel(about, localUser.GroupId),
        StyleBattleResultCompletedNotification about => new NotificationStyleBattleResultItemModel(about),

        // Star creators get no reward for each, but see all whom they have brought on a page of their own.
        InvitationAcceptedNotification { AcceptedBy: not null, Reward: not null } about when !localUser.IsStarCreator =>
            new NotificationInvitationAcceptedModel(about),
        _ => null,
    };
}
