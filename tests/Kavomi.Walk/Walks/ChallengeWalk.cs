/*
 * Follows a user through a whole style battle, from the prize of a finished one to a new entry,
 * and then through a newcomer's page and the weekly challenges. Run does this in a single visit,
 * and the steps up to SendIn build on each other: each begins on the page or tab where the one
 * before stopped. BeginAsNewcomer and the weekly steps open their pages themselves. PoorLine is
 * used for one silent request while the entry is sent. The walk ends in BeLate, which moves the
 * calendar forward.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Args;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.Tasks;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.Pages.VotingFeed;

namespace Kavomi.Walk;

/// <summary>The result of one style battle pays coins; then the user dresses for another, votes, and sends in an entry.</summary>
internal sealed class ChallengeWalk : Walk
{
    /// <summary>
    /// Spoils nothing until SendIn sets Decide, and is set back to null there.
    /// </summary>
    private readonly PoorLine _line = new();

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            OpenTasks(user);
            ClaimPrize(user);
            DressUp(user);
            Vote(user);
            SendIn(user);
            BeginAsNewcomer(user);
            OpenOrdinaryChallenge(user);
        });
    }

    private static void WaitForReward(User user)
    {
        // The balance is compared after the flight, when no reward flow is running any more.
        user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the reward's flight");
        // Takes the user's coins at this moment as the text to look for: with 150 coins it waits
        // until the balance view shows "150".
        user.WaitFor(((Target)$"{user.Coins}").Inside(Target.Of<UserBalanceView>()));
    }

    private static void OpenTasks(User user)
    {
        user.Pages!.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        user.Tap("Explore the season");
        user.Tap(Target.Named("Info"));
        user.Tap("Join challenges");
        user.WaitFor<TaskView>();
        // Goes back once to see that the tasks return to the season's info, then opens them again
        // for the steps that follow.
        user.PressEscape();
        user.WaitForPage(PageId.SeasonInfo);
        user.Tap(Target.Named("Info"));
        user.Tap("Join challenges");
        user.WaitFor<TaskView>();
        user.TakePicture("tasks");
    }

    private static void ClaimPrize(User user)
    {
        // The balance before the claim; the amount of the prize isn't fixed here, so any increase
        // will do.
        var before = user.Coins;
        user.Tap("In voting");
        // This battle is still being counted, so it shows a notice and no result; "Color clash"
        // below is the one that pays.
        user.Tap("Rainy day chic");
        user.WaitFor("Still counting");
        user.PressEscape();
        user.WaitUntilGone("Still counting");
        user.TakePicture("in-voting");

        user.Tap("Color clash");
        user.WaitForPage(PageId.VotingResult);
        user.TakePicture("congratulations");
        user.Tap("Claim");
        user.WaitUntil(() => user.Coins > before, "the prize");
        WaitForReward(user);
        user.TakePicture("ranking");
        user.GoBack();
        user.WaitFor("Rainy day chic");
        // Returns to the tab that lists "Space picnic", which DressUp taps first.
        user.Tap("Style challenges");
    }

    private static void DressUp(User user)
    {
        user.Tap("Space picnic");
        user.WaitForPage(PageId.TaskDetails);
        user.TakePicture("details");
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.WaitForPage(PageId.StyleBattleStart);
        user.TakePicture("start");
        user.Tap("Get dressed");
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntilGone("Opening the wardrobe");
        user.Tap(Target.Named("Save"));
        var editor = new PostRecordUser(user);
        editor.WaitUntilReady();
        // Escape asks before it leaves; after "Cancel" the editor has to become ready again with
        // the scene still there.
        user.PressEscape();
        user.Tap("Cancel");
        editor.WaitUntilReady();
        user.TakePicture("scene");
        // Leads to the page with "Start voting", where Vote goes on.
        user.Tap("Next");
    }

    private static void Vote(User user)
    {
        user.Tap("Start voting");
        for (var vote = 1; vote <= 3; vote++)
        {
            // The counter shows votes already given, so the rounds 1 to 3 wait for "0 of 3", "1 of
            // 3" and "2 of 3".
            user.WaitFor($"{vote - 1} of 3");
            // A position above 0 means that the video has got past its start; the parent check
            // leaves out players that don't belong to the vote.
            user.WaitFor<MediaPlayer>(player => player.PicturePosition > 0 && player.GetComponentInParent<VotingOptionView>() != null);
            if (vote == 1) user.TakePictureNow("battle");
            user.Tap(Target.Named("Like"));
            // Leaves time for the reaction to the vote before the picture and the next round.
            user.Watch(0.8);
            if (vote == 1) user.TakePictureNow("voted");
        }

        user.WaitForPage(PageId.VotingDone);
        user.TakePicture("entry");
        // The videos loaded for the battle have to be gone once voting is done, just as when
        // someone leaves it early.
        Expect(Directory.GetFiles(Path.Combine(user.World.Settings.DataFolder, "PreloadedVideos")) is [], "that no battle video is left");
    }

    /// <summary>The server says nothing when it is asked for the challenge again, and the entry arrives all the same.</summary>
    private void SendIn(User user)
    {
        var before = user.Coins;
        // The sending happens inside this callback, so that WaitForVideo can tell which video
        // results from it.
        var video = new PublishUser(user).WaitForVideo(() =>
        {
            // The pattern ends right after the number, so it meets the request for a single task
            // and not longer addresses that continue behind it.
            _line.Decide = PoorLine.For(@"client/api/task/\d+$", Fate.Silent);
            user.Tap("Send it in");
            // The video is rendered on the way, hence the longer patience. The rule stays in force
            // until the tasks page is reached, so the silence can't hold the user up.
            user.WaitUntil(() => user.Pages!.IsCurrentPage(PageId.TasksPage), "the way on", PublishUser.RENDERING_PATIENCE);
            _line.Decide = null;
        });
        Expect(video.IsVotingTask, "an entry in the battle");
        user.WaitForPage(PageId.TasksPage);
        user.WaitFor("Challenge completed!");
        user.TakePicture("completed");
        user.Tap("Claim");
        user.Watch(1);
        user.TakePictureNow("reward");
        WaitForReward(user);
        Expect(user.Coins > before, "coins for the entry");
        user.WaitFor("Level up!");
        // The level is read after "Level up!" has appeared, so the text is compared with the level
        // just reached.
        user.WaitFor(Target.Containing($"reached level {user.Get<LocalUserDataHolder>().CurrentLevel}"));
        user.Tap("Close");
        user.WaitFor("Space picnic");
        user.TakePicture("back-in-voting");
        // The tab of open battles has to offer another entry for the one just entered.
        user.Tap("Style challenges");
        user.WaitFor("Send another");
        user.TakePicture("entered");
    }

    /// <summary>The page has no way in of its own: it belongs to whoever leads newcomers.</summary>
    private static void BeginAsNewcomer(User user)
    {
        (long Task, long Video)? chosen = null;
        // Both locals are filled by the page's callbacks: isPaid when the first reward is paid,
        // chosen when a video is tapped.
        var isPaid = false;
        var first = new TaskFullInfo { SoftCurrencyPayout = 100 };
        user.Pages!.MoveNext(
            new OnboardingTasksPageArgs((task, video) => chosen = (task, video), claimedFirstReward: false, () => isPaid = true, first));
        user.WaitUntil(() => isPaid, "the first reward");
        user.WaitFor<VideoListItem>();
        user.TakePicture("newcomer");
        user.Tap<VideoListItem>();
        // The pattern also fails while chosen is null, so it covers a callback that wasn't called
        // as well as ids of 0.
        Expect(chosen is { Task: > 0, Video: > 0 }, "the video of a task");
    }

    private static void OpenOrdinaryChallenge(User user)
    {
        var weekly = user.Await(user.Get<IRavura>().GetTasksAsync(null, 10, 0, filter: null, TaskType.Weekly)).Models.ToArray();
        user.Pages!.MoveNext(new TaskVideosGridPageArgs(weekly[0].Id));
        user.WaitFor(weekly[0].Name);
        user.WaitFor<VideoListItem>();
        user.TakePicture("weekly");
        // PlayLead ends on the challenge's grid with its changes undone, so the two can run one
        // after the other. First throws if a name is missing from the list.
        foreach (var name in new[] { "Caption this", "Robot wardrobe" }) PlayLead(user, weekly.First(task => task.Name == name));
        RecordAnew(user, weekly.First(task => task.Name == "Your own stage").Id);
    }

    /// <summary>The scene is ready made, and the user's own character is in it.</summary>
    private static void PlayLead(User user, TaskInfo task)
    {
        user.Pages!.MoveNext(new TaskVideosGridPageArgs(task.Id));
        user.WaitFor(task.Name);
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("OK");
        var editor = new PostRecordUser(user);
        editor.WaitUntilReady();
        user.TakePicture("lead");
        // Compares owners: the first character in the scene has to belong to the user's own group,
        // not to the one the scene was made with.
        Expect(editor.Event.GetFirstCharacterController()!.Character.GroupId == user.Get<IRavura>().Profile!.GroupId, "the user in the lead");
        user.PressEscape();
        user.Tap("Undo changes and go back");
        user.WaitForPage(PageId.TaskVideoGrid);
    }

    /// <summary>A video whose only take was deleted is still made for the challenge.</summary>
    private static void RecordAnew(User user, long taskId)
    {
        user.Pages!.MoveNext(new TaskVideosGridPageArgs(taskId));
        user.WaitFor("Your own stage");
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("OK");
        user.TakePicture("weekly-editor");

        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        editor.RecordTake();
        user.Tap("Undo");
        user.Tap("Delete?");
        editor.WaitForTakes(0);
        // Checked while the level has no takes, since that is when the link to the challenge could
        // get lost.
        Expect(editor.Levels.GetRequiredLevel().SchoolTaskId == taskId, "the video in the challenge");
        editor.RecordTake();
        // The second take is needed to go on from the recording to the post-record editor, and
        // from there to the publish page that BeLate expects.
        new PostRecordUser(user).OpenFromRecording();
        user.Tap("Next");
        BeLate(user);
    }

    /// <summary>
    /// Expects the publish page of a challenge's video to be open or on its way, and leaves the
    /// calendar eight days ahead.
    /// </summary>
    public static void BeLate(User user)
    {
        user.WaitForPage(PageId.PublishPage);
        new PublishUser(user).FinishDescription();
        user.WaitFor(PublishUser.PublishButton);
        // Asked after the publish button is there; on a page still being built, "Message" would be
        // missing anyway.
        Expect(!((Target)"Message").Candidates.Any(), "no way to send a challenge's video as a message");
        user.TakePicture("weekly-post");

        // Changed after the page has opened, so the challenge runs out while the user is still
        // writing the post.
        user.World.Clock.Calendar = new NextWeek();
        user.Tap(PublishUser.PublishButton);
        user.WaitFor("You can still post your video, but it won't take part.");
        user.TakePicture("late");
        user.Tap("Cancel");
        // The second tap has to bring up the question again, which the last "Cancel" answers;
        // nothing is posted.
        user.Tap(PublishUser.PublishButton);
        user.Tap("Cancel");
    }

    /// <summary>
    /// The system's time plus eight days, one more than a week: a Monday becomes the Tuesday of the
    /// week after. Local time follows, as TimeProvider derives it from GetUtcNow; timestamps for
    /// measuring durations don't shift.
    /// </summary>
    private sealed class NextWeek : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddDays(8);
    }
}
