using Navigation.Args;
using UIManaging.Pages.RatingFeed;
using UIManaging.Pages.Tasks;
using UIManaging.Pages.VotingFeed;

namespace Kavomi.Walk;

/// <summary>Without a server no page of a challenge keeps the user, and whoever leaves a battle leaves nothing behind.</summary>
internal sealed class ChallengeFaultsWalk : Walk
{
    private string[] BattleVideos => Directory.GetFiles(Path.Combine(DataFolder, "PreloadedVideos"));

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            user.ExpectErrors("Failed", "Error loading", "Connection", "connection");
            LoseServerOnTasksPage(user);
            LoseServerBeforeDressing(user);
            LeaveVote(user);
        });
        VisitAs("robin", LoseServerWhileRating);
    }

    private static void LoseServerOnTasksPage(User user)
    {
        user.StopServer();
        user.Pages!.MoveNext(new TasksPageArgs());
        user.WaitFor("Try again");
        user.TakePicture("tasks-offline");
        user.WaitForServer();
        user.Tap("Try again");
        user.WaitFor<TaskView>();
    }

    private static void LoseServerBeforeDressing(User user)
    {
        user.Tap("Space picnic");
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.WaitForPage(PageId.StyleBattleStart);
        user.StopServer();
        user.Tap("Get dressed");
        user.WaitFor("The challenge can't start right now. Try again.");
        user.TakePicture("not-started");
        user.WaitForServer();
        user.Tap("Get dressed");
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntilGone("Opening the wardrobe");
        user.Tap(Target.Named("Close"));
        user.Tap("Exit challenge");
        user.WaitForPage(PageId.TaskDetails);
    }

    private void LeaveVote(User user)
    {
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("Get dressed");
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntilGone("Opening the wardrobe");
        user.Tap(Target.Named("Save"));
        new PostRecordUser(user).WaitUntilReady();
        user.Tap("Next");
        user.Tap("Start voting");
        user.WaitFor<VotingOptionView>();
        Expect(BattleVideos is [_, ..], "videos to vote on");
        user.GoBack();
        user.Tap("Leave");
        user.WaitForPage(PageId.TaskDetails);
        Expect(BattleVideos is [], "that none of them is left");
    }

    /// <summary>Coins that the server has not booked are not shown either.</summary>
    private static void LoseServerWhileRating(User user)
    {
        user.ExpectErrors("Failed", "Error while", "Connection", "connection");
        var publish = new PublishUser(user);
        publish.RecordAndOpenPage();
        publish.FinishDescription();
        user.Tap(PublishUser.PublishButton);
        publish.WaitForRating();
        user.Tap("Start rating");
        for (var index = 0; index < 4; index++)
        {
            user.WaitFor($"{index} of 4");
            var video = user.WaitFor<VideoRatingCountdown>(countdown => countdown.IsRunning).GetComponentInParent<RatingVideoItemView>()!;
            user.Tap(Target.Of<VideoRatingToggle>(star => star.Transform.SiblingIndex == 1).Inside(video));
        }

        user.WaitFor("All rated!");
        user.StopServer();
        user.Tap("Claim");
        user.WaitFor("Your coins couldn't be booked.");
        user.TakePicture("refused");
        user.WaitUntil(() => !user.Pages!.IsCurrentPage(PageId.RatingFeed), "the way on");
    }
}
