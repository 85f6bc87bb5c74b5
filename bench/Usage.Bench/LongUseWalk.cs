/*
 * Repeats one round of use until the given time is over: swiping through the feed, publishing a
 * video, sending a chat message. Run measures memory after each round and reports the last figure
 * divided by the first, with 1.3 as the limit. Both MakeVideo and Chat end in ReturnToFeed,
 * because the next step or round starts by swiping there.
 */
using System.Diagnostics;
using Kavomi.Walk;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.VideoServer;
using UIManaging.PopupSystem;

/// <summary>Watches, makes a video and chats, in rounds; tells how much memory the last round takes beside the first.</summary>
internal sealed class LongUseWalk(TimeSpan time) : Walk
{
    private const int SWIPES = 20;
    private const double SECONDS_FOR_A_VIDEO = 2;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var watch = Stopwatch.StartNew();
        TakeRound(user);
        var first = Memory.Measure("after the first round");
        var last = first;
        // The clock already ran during the first round, and a round once begun is finished, so the
        // walk can outlast its time. If the first round used it all up, last stays first and the
        // ratio is 1.
        for (var round = 2; watch.Elapsed < time; round++)
        {
            TakeRound(user);
            last = Memory.Measure($"after round {round}, {watch.Elapsed.TotalMinutes:F0} minutes");
        }

        Report("memory after the last round against that after the first", last / first, 1.3);
    });

    private static void TakeRound(User user)
    {
        for (var swipe = 0; swipe < SWIPES; swipe++)
        {
            user.SwipeUp();
            user.Watch(SECONDS_FOR_A_VIDEO);
            ClosePopups(user);
        }

        MakeVideo(user);
        Chat(user);
    }

    private static void MakeVideo(User user)
    {
        var publish = new PublishUser(user);
        publish.RecordAndOpenPage();
        publish.FinishDescription();
        publish.WaitForVideo(() =>
        {
            user.Tap(PublishUser.PublishButton);
            publish.SkipRating();
        });
        user.WaitFor("Your video is live!");
        ClosePopups(user);
        ReturnToFeed(user);
    }

    private static void Chat(User user)
    {
        var chats = new ChatUser(user);
        chats.OpenInbox();
        chats.Open("robin");
        user.Tap(Target.Named("MessageInput"));
        // The frame count makes the message differ from round to round.
        chats.Send($"Have you seen it? {Time.FrameCount}");
        ReturnToFeed(user);
    }

    private static void ReturnToFeed(User user)
    {
        // One Escape may lead to another page than the feed, so this repeats until the feed is
        // current. On the feed already, it does nothing.
        while (!user.Pages!.IsCurrentPage(PageId.Feed))
        {
            user.PressEscape();
            user.WaitUntil(() => !user.Pages.IsChangingPage, "the page");
            user.Watch(1);
            if (user.Sees(Target.Of<NavBarFeedButton>())) user.Tap<NavBarFeedButton>();
        }
    }

    /// <summary>Rewards and questions cover the feed now and then.</summary>
    private static void ClosePopups(User user)
    {
        while (user.Get<PopupManager>().IsAnyPopupOpen())
        {
            if (user.Sees("Claim")) user.Tap("Claim");
            else user.PressEscape();
            user.Watch(1);
        }
    }
}
