/*
 * Goes through the tabs of the notifications page and opens rows by their type. The helpers
 * FindRow, Open and GoBack share one rule: a step starts on the notifications page and ends there,
 * so that the next can look for its row at once. The check that nothing is unread comes after the
 * three tabs, and ClaimInvitation starts afterwards from the home page.
 */
using Engine.Files;
using Modules.Notifications;
using Navigation.Args;
using Ravura.NotificationServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.Pages.Notifications;

namespace Kavomi.Walk;

/// <summary>Opens a notification of each kind, in all tabs, until none is unread.</summary>
internal sealed class NotificationsWalk : Walk
{
    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        // Stored by hand because the first visit is opened without a name, yet has to reach the
        // feed as a known user.
        StoreLogin("sunny");
        Visit(AnswerQuestion);
        VisitAs("sunny", user =>
        {
            user.WaitUntil(() => user.Get<INotificationHandler>().HasUnreadNotifications, "notifications");
            user.WaitFor("Swipe up for the next video");
            user.SwipeUp();
            user.Tap<NotificationPageButton>();
            user.WaitFor("Show all");
            user.TakePicture("friends");
            OpenFriends(user);
            OpenRewards(user);
            OpenTagged(user);
            ClaimInvitation(user);
        });
    }

    /// <summary>Who has not been asked for a week is asked in the feed.</summary>
    private static void AnswerQuestion(User user)
    {
        // Without the stored entry the user counts as not asked lately, so the question appears in
        // this visit.
        Preferences.Current.Delete(NotificationsPermissionHandler.PREF_KEY);
        user.WaitForPage(PageId.Feed);
        user.WaitFor("Don't miss your friends");
        user.TakePicture("question");
        user.Tap("Not now");
        user.WaitUntilGone("Don't miss your friends");
    }

    private static void OpenFriends(User user)
    {
        user.Tap("Show all");
        user.WaitFor("Hide");
        user.TakePicture("likes");
        OpenVideo(user, NotificationType.NewLikeOnVideo);
        Open(user, NotificationType.NewFollower, "TextButton", PageId.UserProfile);
        OpenComment(user, NotificationType.NewCommentOnVideo);
        OpenComment(user, NotificationType.NewCommentOnVideoYouHaveCommented);
        OpenComment(user, NotificationType.NewMentionInCommentOnVideo);
        OpenVideo(user, NotificationType.NewMentionOnVideo);
        OpenVideo(user, NotificationType.NewFriendVideo);
        Open(user, NotificationType.CrewInvitationReceived, "TextButton", PageId.CrewInfo);
        // Has to come before the two crew rows below: on its way home it claims the reward waiting
        // there, which would otherwise stand between OpenCrew and the bell.
        AnswerRequest(user);
        OpenCrew(user, NotificationType.FriendJoinedCrew);
        OpenCrew(user, NotificationType.CrewJoinRequestAccepted);
    }

    private static void OpenRewards(User user)
    {
        user.Tap("Rewards");
        FindRow(user, NotificationType.BattleResultCompleted);
        user.TakePicture("rewards");
        user.Tap(Target.Named("OpenSeason").Inside(FindRow(user, NotificationType.SeasonQuestAccomplished)));
        user.Tap("Explore the season");
        GoBack(user);
        user.Tap(Target.Named("OpenResults").Inside(FindRow(user, NotificationType.BattleResultCompleted)));
        user.WaitForPage(PageId.VotingResult);
        user.Tap("Claim");
        GoBack(user);
        // The cast makes a target out of the text itself, since a string has no Inside. Other rows
        // are reached through a named object instead.
        user.Tap(((Target)"Claim").Inside(FindRow(user, NotificationType.VideoRatingCompleted)));
        user.WaitForPage(PageId.Feed);
        user.Tap("Claim");
        GoBack(user);
        // Brings the row back into view after the return, so that the picture and the wait for
        // "Claimed" concern the row just used.
        FindRow(user, NotificationType.VideoRatingCompleted);
        user.TakePicture("claimed");
        user.WaitFor("Claimed");
    }

    private static void OpenTagged(User user)
    {
        user.Tap("With you");
        FindRow(user, NotificationType.YourVideoRemixed);
        user.TakePicture("with-you");
        OpenVideo(user, NotificationType.YouTaggedOnVideo);
        OpenVideo(user, NotificationType.YourVideoRemixed);
        OpenVideo(user, NotificationType.NonCharacterTagOnVideo);
        // Holds only after the rows of the earlier tabs have been opened too, so this belongs at
        // the end of the last tab.
        user.WaitUntil(() => !user.Get<INotificationHandler>().HasUnreadNotifications, "that all is read");
        // Calls the user's own GoBack, not the helper of this class: from here the way leads home,
        // while the helper waits for the notifications page.
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
        Expect(!user.Sees(Target.Named("UnreadMark")), "no mark at the bell");
    }

    private static void ClaimInvitation(User user)
    {
        user.Tap<NotificationPageButton>();
        user.Tap("Friends");
        user.Tap(Target.Named("Claim").Inside(FindRow(user, NotificationType.InvitationAccepted)));
        user.WaitFor("coco.comet is here!");
        user.TakePicture("invitation");
        user.Tap("Claim and follow");
        user.WaitForPage(PageId.HomePage);
        user.TakePicture("home");
    }

    private static void AnswerRequest(User user)
    {
        user.Tap(Target.Named("Respond").Inside(FindRow(user, NotificationType.CrewJoinRequestReceived)));
        user.WaitForPage(PageId.CrewPage);
        user.Tap(Target.Named("Accept").Inside(Target.Of<SidebarRequestListItem>(item => item.ContextData?.Request.Group.Nickname == "dune.dana")));
        // Closes the sidebar with the requests first, so that the step back leaves the crew and
        // not just the sidebar.
        user.PressEscape();
        user.GoBack();
        user.Tap("Claim"); // what the last season has left at home
        user.Tap<NotificationPageButton>();
        // The page was opened anew, so the row is looked up again and must now show the answer
        // given in the crew.
        FindRow(user, NotificationType.CrewJoinRequestReceived);
        user.WaitFor("Accepted");
        user.TakePicture("answered");
    }

    /// <summary>From a crew the way back leads home.</summary>
    private static void OpenCrew(User user, NotificationType type)
    {
        user.Tap(Target.Named("TextButton").Inside(FindRow(user, type)));
        user.WaitForPage(PageId.CrewPage);
        user.GoBack();
        user.WaitForPage(PageId.HomePage);
        // Opens the page again through the bell, because the helper GoBack would wait for a page
        // that the way back does not reach.
        user.Tap<NotificationPageButton>();
        user.WaitForPage(PageId.NotificationPage);
    }

    private static void OpenVideo(User user, NotificationType type) => Open(user, type, "Video", PageId.Feed);

    private static void OpenComment(User user, NotificationType type)
    {
        user.Tap(Target.Named("Video").Inside(FindRow(user, type)));
        user.WaitForPage(PageId.Feed);
        user.WaitFor<CommentItemView>();
        user.TakePicture("comment");
        // The comments lie over the feed. They are closed and gone before the step back, which is
        // meant for the feed beneath them.
        user.PressEscape();
        user.WaitUntilGone("Comments");
        GoBack(user);
    }

    /// <summary>
    /// Serves rows whose page leads straight back to the notifications. The button is sought inside
    /// the row, as other rows have one of the same name.
    /// </summary>
    private static void Open(User user, NotificationType type, string button, PageId page)
    {
        user.Tap(Target.Named(button).Inside(FindRow(user, type)));
        user.WaitForPage(page);
        GoBack(user);
    }

    private static void GoBack(User user)
    {
        user.GoBack();
        user.WaitForPage(PageId.NotificationPage);
    }

    public static Target FindRow(User user, NotificationType type) => FindRow(user, model => model.Type == type);

    /// <summary>
    /// Waits for a list that holds a fitting notification, scrolls to it and returns a target for
    /// its row. The target matches by the model and not by the place, so it can be used after the
    /// list has moved. If several fit, the list is scrolled to the first.
    /// </summary>
    public static Target FindRow(User user, Func<NotificationItemModel, bool> isWanted)
    {
        var list = user.WaitFor<NotificationListView>(list => list.Items.Any(Fits));
        // The wait above has found a fitting item, so there is an index: for the fourth item it is
        // 3. The two halves put the middle of the row at the middle of the view.
        list.ScrollTo(list.Items.ToList().FindIndex(Fits), viewPoint: 0.5f, itemPoint: 0.5f);
        return Target.Of<NotificationCellView>(row => row.Model is { } model && Fits(model));

        // Leaves out group models, which are notification models as well and could otherwise be
        // taken for a single notification of the type sought.
        bool Fits(object item) => item is NotificationItemModel model and not NotificationsGroupModel && isWanted(model);
    }
}
