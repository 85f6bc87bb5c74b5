/*
 * Drives the app through challenges while the server is stopped or single requests go wrong, and
 * checks that each page offers a way on or back. Run makes three visits: one that stops the whole
 * server, one that spoils chosen requests through a shared PoorLine, and one as another user who
 * edits a ready-made scene and rates videos. Within a visit, most steps begin on the page where
 * the step before ended, so their order matters. Checks are either waits for a page or text, or
 * Expect calls on what the app holds.
 */
using System.Text.RegularExpressions;
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Pages.RatingFeed;
using UIManaging.Pages.Tasks;
using UIManaging.Pages.VotingFeed;
using TaskPage = Ravura.Models.ClientServer.Tasks.Page;

namespace Kavomi.Walk;

/// <summary>Without a server no page of a challenge keeps the user, and whoever leaves a battle leaves nothing behind.</summary>
internal sealed class ChallengeFaultsWalk : Walk
{
    /// <summary>Open in the first days of the sample world.</summary>
    private const long ROBOT_WARDROBE = 14;

    /// <summary>
    /// Reads the folder anew at each use, so LeaveVote can compare what lies there during the vote
    /// with what lies there after leaving.
    /// </summary>
    private string[] BattleVideos => Directory.GetFiles(Path.Combine(DataFolder, "PreloadedVideos"));

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            user.ExpectErrors("Failed", "Error loading", "Connection", "connection");
            // This step ends on the list of tasks, where the next one taps a challenge; that one
            // ends on the challenge's details, where LeaveVote begins.
            LoseServerOnTasksPage(user);
            LoseServerBeforeDressing(user);
            LeaveVote(user);
        });

        // Comes before the visit that loads the same scene, since it would lie on the device then.
        var line = new PoorLine();
        VisitAs("sunny", user =>
        {
            // The steps share one line, and the second leaves a request held that the third lets
            // go, so neither their order nor the shared object can change.
            OpenRefusedChallenge(user, line);
            TurnAwayWhileItIsPrepared(user, line);
            LeaveSceneThatNeverComes(user, line);
        });

        VisitAs("robin", user =>
        {
            StartOverInReadyMadeScene(user);
            LoseServerWhileRating(user);
        });
    }

    private static void OpenRefusedChallenge(User user, PoorLine line)
    {
        user.ExpectErrors(PoorLine.REFUSAL);
        user.Pages!.MoveNext(new TasksPageArgs());
        user.WaitFor("Space picnic");
        // Set once the list is shown, so that the refusal meets the request for the tapped
        // challenge and not the loading of the list.
        line.Decide = PoorLine.For(@"client/api/task/\d+", Fate.Refused);
        user.Tap("Space picnic");
        user.WaitFor("That didn't open. Try again.");
        // The same tap has to work as soon as requests pass again, which shows that the refusal
        // left the page usable.
        line.Decide = null;
        user.Tap("Space picnic");
        user.WaitForPage(PageId.TaskDetails);
    }

    /// <summary>What is held here comes when the user has gone on to another challenge.</summary>
    private static void TurnAwayWhileItIsPrepared(User user, PoorLine line)
    {
        OpenWeekly(user, "Caption this");
        user.Tap("Join the challenge");
        line.Decide = PoorLine.For("editor-settings", Fate.Held);
        user.Tap("Use");
        // Gives the request for the editor's settings a second to go out and be held before the
        // rule is taken away.
        user.Watch(1);
        // Ends the rule for later requests; what is already held waits for LetGo in
        // LeaveSceneThatNeverComes.
        line.Decide = null;
    }

    private static void OpenWeekly(User user, string name)
    {
        var weekly = user.Await(user.Get<IRavura>().GetTasksAsync(null, 10, 0, filter: null, TaskType.Weekly)).Models;
        // First throws when no weekly challenge in the answer has this name, so the sample world
        // has to contain it.
        user.Pages!.MoveNext(new TaskVideosGridPageArgs(weekly.First(task => task.Name == name).Id));
        user.WaitFor(name);
    }

    /// <summary>The editor will never be ready then.</summary>
    private static void LeaveSceneThatNeverComes(User user, PoorLine line)
    {
        user.ExpectErrors("An error occurred while sending the request", "Failed to load asset");
        OpenWeekly(user, "Robot wardrobe");
        user.Tap("Join the challenge");
        // Set after joining and before "Use", so that the scene's bundle is requested under this
        // rule and the user is left with "Cancel".
        line.Decide = PoorLine.For("cdn/SetLocationBundle", Fate.Unanswered);
        user.Tap("Use");
        user.WaitFor("Cancel");
        user.TakePicture("no-scene");
        user.Tap("Cancel");
        user.WaitForPage(PageId.TaskVideoGrid);
        user.TakePicture("back");
        line.Decide = null;
        // Releases what was held back, including the settings from TurnAwayWhileItIsPrepared, now
        // that the user is back on the grid of another challenge.
        line.LetGo();
        // The late answers get a second to do harm; without this pause the check below could pass
        // before they arrive.
        user.Watch(1);
        Expect(user.IsAt(PageId.TaskVideoGrid), "that the former challenge does not begin");
        // Joining once more, with the line in order, shows that the cancelled attempt doesn't
        // block a new one.
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.Tap("OK");
        new PostRecordUser(user).WaitUntilReady();
    }

    /// <summary>A challenge that comes with a whole scene, and lets the user add takes to it.</summary>
    private static void StartOverInReadyMadeScene(User user)
    {
        var task = user.Await(user.Get<IRavura>().GetTaskFullInfoAsync(ROBOT_WARDROBE)).Model;
        // Replaces the task's own pages, so that the level editor, where takes can be recorded,
        // comes before the post-record editor.
        task.Pages = [TaskPage.LevelEditor, TaskPage.PostRecordEditor];
        user.Get<IScenarioManager>().ExecuteTask(user.Get<IMetadataProvider>().MetadataStartPack!.Universes.First(), task);
        user.WaitFor(task.Name);
        user.Tap("OK");

        var editor = new EditorUser(user);
        editor.WaitUntilReady();
        var takes = editor.Takes;
        // With no takes at the start, a scene that was wrongly emptied would look the same as one
        // that was rightly restored.
        Expect(takes > 0, "takes to begin with");
        editor.RecordTake();
        user.Tap(Target.Named("Exit"));
        user.Tap("Delete and start over");
        // Starting over has to drop the recorded take and keep those of the scene: from 2 takes,
        // recording leads to 3, and this waits for 2 again, not for 0.
        editor.WaitForTakes(takes);
        user.TakePicture("started-over");
        user.Tap(Target.Named("Exit"));
        user.Tap("Leave");
        user.WaitForPage(PageId.Feed);
    }

    private static void LoseServerOnTasksPage(User user)
    {
        // Stopped before the page opens, so that its first loading fails.
        user.StopServer();
        user.Pages!.MoveNext(new TasksPageArgs());
        user.WaitFor("Try again");
        user.TakePicture("tasks-offline");
        user.WaitForServer();
        // Nothing here taps "Try again", so the tasks have to turn up once the server is back.
        user.WaitFor<TaskView>();
    }

    private static void LoseServerBeforeDressing(User user)
    {
        user.Tap("Space picnic");
        user.Tap("Join the challenge");
        user.Tap("Use");
        user.WaitForPage(PageId.StyleBattleStart);
        // The start page is already open by now, so the loss shows when "Get dressed" is tapped.
        user.StopServer();
        user.Tap("Get dressed");
        user.WaitFor("The challenge can't start right now. Try again.");
        user.TakePicture("not-started");
        user.WaitForServer();
        // The same button on the same page has to lead on; the user doesn't have to join again.
        user.Tap("Get dressed");
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntilGone("Opening the wardrobe");
        // Leaving the challenge returns to its details, from which LeaveVote joins it again.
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
        // Makes sure that there was something to clean up; otherwise the empty folder at the end
        // would prove nothing.
        Expect(BattleVideos is [_, ..], "videos to vote on");
        user.GoBack();
        user.Tap("Leave");
        user.WaitForPage(PageId.TaskDetails);
        Expect(BattleVideos is [], "that none of them is left");
    }

    /// <summary>The user goes on, and the coins come when the server is back.</summary>
    private static void LoseServerWhileRating(User user)
    {
        user.ExpectErrors("Failed", "Error while", "Connection", "connection", "An error occurred while sending the request");
        var publish = new PublishUser(user);
        publish.RecordAndOpenPage();
        publish.FinishDescription();
        user.Tap(PublishUser.PublishButton);
        publish.WaitForRating();
        user.Tap("Start rating");
        // The counter shows finished ratings, so the four rounds wait for "0 of 4" up to "3 of 4".
        for (var index = 0; index < 4; index++)
        {
            user.WaitFor($"{index} of 4");
            // The video whose countdown runs is the one to be rated; the search for the star is
            // confined to it, as other videos may have stars of their own.
            var video = user.WaitFor<VideoRatingCountdown>(countdown => countdown.IsRunning).GetComponentInParent<RatingVideoItemView>()!;
            // Sibling indexes start at 0, so 1 is the second child beside its siblings.
            user.Tap(Target.Of<VideoRatingToggle>(star => star.Transform.SiblingIndex == 1).Inside(video));
        }

        user.WaitFor("All rated!");
        // Read before the claim, so that the sum below counts from the balance without the reward.
        var coins = user.Coins;
        user.StopServer();
        user.Tap("Claim");
        // The page has to let the user go while the server is still down; it is started again
        // after that.
        user.WaitUntil(() => !user.Pages!.IsCurrentPage(PageId.RatingFeed), "the way on");
        user.WaitForServer();
        // Asks for the exact sum: 100 coins before have to become 125, and a reward paid twice
        // would give 150 and fail.
        user.WaitUntil(() => user.Coins == coins + 25, "25 coins");
    }
}
