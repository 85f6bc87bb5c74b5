/*
 * Follows notifications to the videos, profiles, crews and battle results they lead to, follows a
 * follower back, and claims coins for accepted invitations. Open first changes a copy of the
 * server's content, so that there are enough invitations to claim; PlanDeeds then clears popups
 * out of the way and builds the deeds from local functions. Most of them start from
 * OpenNotifications, act on a row found by its notification type, and are judged by the page that
 * appears. Following back and claiming are also counted.
 */
using Common;
using Engine.Files;
using Modules.Notifications;
using Navigation.Args;
using Newtonsoft.Json.Linq;
using Ravura.NotificationServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Notifications;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Somebody reads the notifications and follows where they lead.</summary>
internal sealed class FaultsNotificationsWalk : FaultSearch
{
    /// <summary>
    /// Whom the user unfollows and then follows back; the count of that deed asks for this profile.
    /// </summary>
    private const long DANA = 47;
    private const int COINS = 100;

    /// <summary>
    /// One claim is made for each of these, so the length of the list is also the number of times
    /// that deed is done.
    /// </summary>
    private static readonly long[] INVITED = [49, 50, 51, 52, 53, 54, 59, 60, 61];

    /// <summary>Many have accepted an invitation, since each of them pays only once.</summary>
    protected override void Open(Action<User> visit)
    {
        var content = Path.Combine(DataFolder, "content");
        // Both changes must be made, and the server pointed at the copy, before base.Open is
        // called below.
        ContentCopy.Change(content, "world/people/people.json", people =>
        {
            foreach (var person in people.Where(person => INVITED.Contains((long)person["Id"]!))) person["InviterId"] = VideoUser.SUNNY;
        });
        ContentCopy.Change(content, "world/people/notices.json", notices =>
        {
            // Adding 1000 keeps the notices apart: person 49 gets notice 1049, dated "-8049m", and
            // person 61 gets 1061. Each is worth COINS, the same amount by which the claiming deed
            // expects the user's coins to grow.
            foreach (var id in INVITED)
                ((JArray)notices).Add(JObject.FromObject(new
                {
                    Id = 1000 + id, PersonId = VideoUser.SUNNY, Type = "InvitationAccepted", At = $"-{8000 + id}m", ActorId = id, SoftCurrency = COINS,
                }));
        });
        SetServerSetting("ContentFolder", content);
        base.Open(visit);
    }

    protected override Deed[] PlanDeeds(User user)
    {
        var server = user.Get<IRavura>();
        user.Await(server.ClaimPastRewards()); // their popup, like that of the season, would come with the first visit of the home page only
        Preferences.Current.Set(Constants.Onboarding.SEEN_SEASON_POPUP_IDENTIFIER, $"{user.Await(server.GetCurrentSeason()).Model.Id}");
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
            new Deed("follow back", () => user.Tap(FollowButton), () => !user.Sees(FollowButton))
            {
                Prepare = () =>
                {
                    Unfollow();
                    // Unfollowing first brings the count to 0, so that following back can be seen
                    // to raise it to 1.
                    user.GoTo(new InboxPageArgs()); // the rows that are shown already would stay as they are
                    OpenNotifications();
                    NotificationsWalk.FindRow(user, NotificationType.NewFollower);
                    user.WaitFor(FollowButton);
                },
                Count = () => user.Await(server.GetProfile(DANA)).Profile.YouFollowUser ? 1 : 0,
            },
            new Deed("claim the coins for a friend", Claim, () => IsAt(PageId.HomePage))
            {
                Prepare = OpenNotifications, Count = () => user.Coins, Growth = COINS, Times = INVITED.Length,
            },
        ];

        // Builds the deeds that differ only in the type of row, the button in it and the page it
        // opens. Two of them use the same "Video" button and reach the same feed; the one for a
        // comment asks for a comment in sight as well.
        Deed Opening(string what, NotificationType type, string button, Func<bool> isDone) =>
            new($"open {what}", () => Follow(type, button), isDone) { Prepare = OpenNotifications };

        // A page that is still covered by the loading popup does not count as reached.
        bool IsAt(PageId page) => user.IsAt(page) && !user.Sees(Target.Of<LoadingIndicatorPopup>());

        bool AreRowsShown() => IsAt(PageId.NotificationPage) && user.Sees(Target.Of<NotificationCellView>());

        void OpenNotifications()
        {
            user.GoTo(new NotificationPageArgs());
            user.Tap(((Target)"Friends").Inside(Target.Of<NotificationTab>())); // so are people called in the rows
            user.WaitUntil(AreRowsShown, "notifications");
        }

        void OpenRewards()
        {
            OpenNotifications();
            user.Tap("Rewards");
        }

        void Follow(NotificationType type, string button)
        {
            // Away from the notifications nothing is tapped: if an earlier tap has already led on,
            // there is no row left to look for.
            if (IsAt(PageId.NotificationPage)) user.Tap(Target.Named(button).Inside(NotificationsWalk.FindRow(user, type)));
        }

        void Unfollow()
        {
            var isDone = false;
            // The answer comes through a callback, so the wait watches a flag which that callback
            // sets.
            user.Get<FollowersManager>().UnfollowUser(DANA, () => isDone = true);
            user.WaitUntil(() => isDone, "an answer");
        }

        // Whose claim takes long goes home by himself.
        void Claim()
        {
            // A popup left open by an earlier try is used as it is. Otherwise a row not yet
            // claimed is chosen, because rows already claimed may stand in the same list.
            if (!user.Sees(Target.Of<InvitationAcceptedRewardPopup>()))
                user.Tap(Target.Named("Claim").Inside(NotificationsWalk.FindRow(user, model => model is NotificationInvitationAcceptedModel { IsClaimed: false })));
            user.Tap("Claim and follow");
            user.WaitUntil(() => !user.Sees(Target.Of<InvitationAcceptedRewardPopup>()) && user.Pages is { IsChangingPage: false }, "an answer");
            // Claim ends on the home page either way, so the deed's check tells that the claim is
            // over, while the growth of the coins by 100 tells that it was paid.
            if (!IsAt(PageId.HomePage)) user.GoTo(new HomePageArgs());
        }
    }

    /// <summary>
    /// Looks only in rows about a new follower; a row that has no model yet is passed over.
    /// </summary>
    private static Target FollowButton =>
        ((Target)"Follow back").Inside(Target.Of<NotificationCellView>(row => row.Model?.Type == NotificationType.NewFollower));
}
