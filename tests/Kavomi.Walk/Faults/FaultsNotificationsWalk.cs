using Navigation.Args;
using Ravura.NotificationServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Notifications;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Somebody reads the notifications and follows where they lead.</summary>
internal sealed class FaultsNotificationsWalk : FaultSearch
{
    protected override Deed[] PlanDeeds(User user)
    {
        return
        [
            new Deed("open the notifications", () => user.Tap<NotificationPageButton>(), AreRowsShown)
            {
                Prepare = () => user.GoTo(new InboxPageArgs()),
            },
            new Deed("see the rewards", () => user.Tap("Rewards"), () => user.Sees(Target.Named("OpenSeason")))
            {
                Prepare = OpenNotifications,
            },
            Opening("a video", NotificationType.NewMentionOnVideo, "Video",
                () => IsAt(PageId.Feed) && user.Sees(Target.Of<FeedVideoView>())),
            Opening("a comment", NotificationType.NewMentionInCommentOnVideo, "Video",
                () => IsAt(PageId.Feed) && user.Sees(Target.Of<CommentItemView>())),
            Opening("a follower", NotificationType.NewFollower, "TextButton", () => IsAt(PageId.UserProfile)),
            Opening("an invitation", NotificationType.CrewInvitationReceived, "TextButton",
                () => IsAt(PageId.CrewInfo) && user.Sees("You are in another crew")),
            Opening("a request", NotificationType.CrewJoinRequestReceived, "Respond",
                () => IsAt(PageId.CrewPage) && user.Sees(Target.Named("Accept"))),
            new Deed("open the results of a battle", () => Follow(NotificationType.BattleResultCompleted, "OpenResults"),
                () => IsAt(PageId.VotingResult))
            {
                Prepare = OpenRewards,
            },
        ];

        Deed Opening(string what, NotificationType type, string button, Func<bool> isDone) =>
            new($"open {what}", () => Follow(type, button), isDone) { Prepare = OpenNotifications };

        bool IsAt(PageId page) => user.IsAt(page) && !user.Sees(Target.Of<LoadingIndicatorPopup>());

        bool AreRowsShown() => IsAt(PageId.NotificationPage) && user.Sees(Target.Of<NotificationCellView>());

        void OpenNotifications()
        {
            user.GoTo(new NotificationPageArgs());
            user.Tap("Friends");
            user.WaitUntil(AreRowsShown, "notifications");
        }

        void OpenRewards()
        {
            OpenNotifications();
            user.Tap("Rewards");
        }

        void Follow(NotificationType type, string button)
        {
            if (IsAt(PageId.NotificationPage)) user.Tap(Target.Named(button).Inside(NotificationsWalk.FindRow(user, type)));
        }
    }
}
