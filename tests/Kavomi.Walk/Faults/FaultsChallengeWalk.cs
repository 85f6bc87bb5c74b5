/*
 * Plans deeds around challenges: looking through them, joining, dressing up, voting, claiming a
 * prize and sending in an entry. PlanDeeds first reads the battles and the weekly challenge
 * through another device's connection, which also serves the later counts. The preparations then
 * store in fields what the screen and the server said beforehand, such as _coins, _votes and
 * _entries, and the deeds, their checks and their counts compare with these. The local functions
 * look at the current page first and skip steps already done, so they can be called again from
 * where a failure left the user.
 */
using Modules.AssetsStoraging.Core;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.ClientServer.Tasks;
using UIManaging.Common;
using UIManaging.Pages.Home;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.Tasks;

namespace Kavomi.Walk;

/// <summary>Looks through the challenges, claims the prize of a style battle, votes in another, and enters it.</summary>
internal sealed class FaultsChallengeWalk : FaultSearch
{
    /// <summary>
    /// Read once in PlanDeeds. Whether a battle still has pairs to vote on is not taken from here
    /// but asked of the server by CountVotes.
    /// </summary>
    private TaskFullInfo[] _battles = [];
    /// <summary>
    /// Name of the battle whose prize FindPrize found; Claim taps it in the list.
    /// </summary>
    private string _decided = "";
    private int _prize;
    private int _coins;
    /// <summary>
    /// Pairs left when the preparation began. It has to be set before BeginVote and Vote, which
    /// expect the same number in the counter on the screen.
    /// </summary>
    private int _votes;
    private int _entries;
    /// <summary>
    /// Set by SendIn when the server already has the entry. The check accepts it in place of the
    /// message, which may not be seen any more.
    /// </summary>
    private bool _isIn;

    /// <summary>
    /// The balance expected after the claim: with 120 coins before and a prize of 30, it looks for
    /// 150 in the balance view.
    /// </summary>
    private Target Wallet => ((Target)$"{_coins + _prize}").Inside(Target.Of<UserBalanceView>());

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) =>
        kind.Contains("task") || kind.Contains("battle") || kind.Contains("evel") || kind.Contains("haracter")
        || kind.Contains("upload");

    protected override Deed[] PlanDeeds(User user)
    {
        var server = OpenOtherDevice(user, "sunny");
        var open = user.Await(server.GetTasksAsync(null, 10, 0, filter: null, TaskType.Voting)).Models!;
        _battles = [.. open.Select(task => user.Await(server.GetTaskFullInfoAsync(task.Id)).Model)];
        // First throws if there is no such weekly task, so the plan fails here and not in the
        // middle of a deed.
        var weekly = user.Await(server.GetTasksAsync(null, 10, 0, filter: null, TaskType.Weekly)).Models!.First(task => task.Name == "Robot wardrobe");
        user.Await(user.Get<IRavura>().ClaimPastRewards()); // their popup would come with the first visit of the home page only
        return
        [
            new Deed("open the challenges", OpenChallenges, () => user.Sees(Target.Of<TaskView>())) { Prepare = OpenHome },
            new Deed("see where one takes part", () => user.Tap("In voting"),
                () => user.Sees("Rainy day chic") && user.Sees("Color clash"))
            {
                Prepare = () => Open("Style challenges"),
            },
            new Deed("open a challenge", () => user.Tap("Space picnic"), () => user.Pages!.IsCurrentPage(PageId.TaskDetails))
            {
                Prepare = () => Open("Style challenges"),
            },
            new Deed("take up the weekly challenge", Join, () => user.Pages!.IsCurrentPage(PageId.PostRecordEditor))
            {
                Prepare = () =>
                {
                    LeaveEditors();
                    user.GoTo(new TaskVideosGridPageArgs(weekly.Id));
                    user.WaitFor(weekly.Name);
                },
            },
            new Deed("join a challenge", Join, () => user.Pages!.IsCurrentPage(PageId.StyleBattleStart)) { Prepare = OpenBattle },
            new Deed("get dressed", () => user.Tap("Get dressed"),
                () => user.Pages!.IsCurrentPage(PageId.UmaEditorNew) && !user.Sees("Opening the wardrobe"))
            {
                Prepare = () =>
                {
                    OpenBattle();
                    Join();
                    user.WaitForPage(PageId.StyleBattleStart);
                },
            },
            new Deed("claim a prize", Claim, () => user.Pages!.IsCurrentPage(PageId.VotingResult) && user.Sees(Wallet))
            {
                Prepare = () =>
                {
                    (_decided, _prize) = FindPrize();
                    Open("In voting");
                    // Read before the claim, as Count gives 1 only if the coins have risen by
                    // exactly the prize: from 120 to 150 for a prize of 30, but not to 180.
                    _coins = user.Coins;
                },
                Count = () => user.Coins - _coins == _prize ? 1 : 0, Times = 2,
            },
            new Deed("vote", Vote, () => user.Pages!.IsCurrentPage(PageId.VotingDone))
            {
                Prepare = () =>
                {
                    // Needs a battle with pairs left, or First throws. Once all its pairs are
                    // voted on, it adds one to the battles that Count finds with none.
                    var battle = _battles.First(battle => CountVotes(battle) > 0);
                    _votes = CountVotes(battle);
                    GetDressed(battle);
                    BeginVote();
                },
                Count = () => _battles.Count(battle => CountVotes(battle) == 0), Times = 2,
            },
            new Deed("send in an entry", SendIn,
                () => user.Pages!.IsCurrentPage(PageId.TasksPage) && (_isIn || user.Sees("Your video has entered the challenge")))
            {
                Prepare = () =>
                {
                    var battle = _battles[0];
                    _votes = CountVotes(battle);
                    GetDressed(battle);
                    // Without pairs there is nothing to vote on, and the wait below expects the
                    // closing page straight after dressing.
                    if (_votes > 0)
                    {
                        BeginVote();
                        Vote();
                    }

                    // The entries are counted only after this page has come, so that what is added
                    // later is due to SendIn.
                    user.WaitForPage(PageId.VotingDone);
                    (_isIn, _entries) = (false, CountEntries());
                },
                Count = CountEntries,
            },
        ];

        int CountVotes(TaskFullInfo battle) => user.Await(server.GetVotingBattlePairs(battle.Id)).Models!.Length;

        int CountEntries() => user.Await(server.GetUserTasksVideoListAsync(VideoUser.SUNNY, null, 99, 0)).Models!.Length;

        (string Battle, int Coins) FindPrize()
        {
            // The date is checked first, so the reward status is asked only for battles whose
            // result is due, and no further than the first unclaimed one.
            var unclaimed = user.Await(server.GetJoinedVotingTasks(null, 10, 0)).Models!.First(battle =>
                battle.BattleResultReadyAt <= DateTime.UtcNow && !user.Await(server.GetBattleRewardStatus(battle.Id)).IsClaimed);
            var results = user.Await(server.GetVotingBattleResult(unclaimed.Id)).Models!;
            return (unclaimed.Name, results.First(result => result.Group.Id == VideoUser.SUNNY).SoftCurrency);
        }

        void Claim()
        {
            // The result without a "Claim" button offers nothing to tap, so the way leads back to
            // the list, where the battle is opened by its name again.
            if (user.Pages!.IsCurrentPage(PageId.VotingResult) && !user.Sees("Claim"))
            {
                user.GoBack();
                user.WaitForPage(PageId.TasksPage);
                user.Tap("In voting");
            }

            if (!user.Sees("Claim")) user.Tap(_decided);
            user.Tap("Claim");
        }

        void OpenHome()
        {
            new RandomUser(user).ReturnToFeed();
            user.Tap<NavBarStyleButton>();
            user.WaitForPage(PageId.HomePage);
        }

        void OpenChallenges()
        {
            if (!user.Pages!.IsCurrentPage(PageId.TasksPage)) user.Tap(Target.Named("Challenges").Inside(Target.Of<HomePage>()));
        }

        void Open(string tab)
        {
            // From the page of challenges a tap on the tab is enough; from elsewhere the way leads
            // through the feed and the home page.
            if (!user.Pages!.IsCurrentPage(PageId.TasksPage))
            {
                OpenHome();
                OpenChallenges();
                user.WaitForPage(PageId.TasksPage);
            }

            user.Tap(tab);
        }

        void OpenBattle()
        {
            Open("Style challenges");
            user.Tap("Space picnic");
            user.WaitForPage(PageId.TaskDetails);
        }

        void Join()
        {
            // If "Use" is on the screen, the challenge has been joined already and only the second
            // tap is left.
            if (!user.Sees("Use")) user.Tap("Join the challenge");
            user.Tap("Use");
        }

        void GetDressed(TaskFullInfo battle)
        {
            LeaveEditors();
            Open("In voting"); // where an entry ends whatever is known of the battle by then
            var universe = user.Get<IMetadataProvider>().MetadataStartPack!.Universes.First();
            // Starts the battle directly, not through its page, with the first universe of the
            // start pack; the taps that follow lead through wardrobe and editor.
            user.Get<IScenarioManager>().ExecuteVotingFeed(universe, battle);
            user.Tap("Get dressed");
            user.WaitForPage(PageId.UmaEditorNew);
            // The page is current before the wardrobe has loaded, so "Save" has to wait until this
            // text is gone.
            user.WaitUntilGone("Opening the wardrobe");
            user.Tap(Target.Named("Save"));
            new PostRecordUser(user).WaitUntilReady();
            user.Tap("Next");
        }

        void LeaveEditors()
        {
            // The editors are given up first, and only then is the feed sought.
            new EditorUser(user).GiveUp();
            new RandomUser(user).ReturnToFeed();
        }

        void BeginVote()
        {
            user.Tap("Start voting");
            // Shows that the screen has as many pairs as the server counted; with three it waits
            // for "0 of 3".
            user.WaitFor($"0 of {_votes}");
        }

        void Vote()
        {
            for (var vote = 0; vote < _votes; vote++)
            {
                // Waiting for the counter before a tap keeps two likes from falling on the same
                // pair. Three votes wait for "0 of 3", "1 of 3" and "2 of 3"; with none the loop
                // does nothing.
                user.WaitFor($"{vote} of {_votes}");
                user.Tap(Target.Named("Like"));
            }
        }

        // After a failure the entry is among the drafts, unless only the list failed that is shown meanwhile.
        void SendIn()
        {
            if (!user.Pages!.IsCurrentPage(PageId.VotingDone))
            {
                // While the upload is still running, a second one from the draft could enter the
                // video twice.
                if (user.Get<IPublishVideoHelper>().IsPublishing) return;

                _isIn = CountEntries() > _entries; // the message may have gone while the list was asked for again
                if (_isIn) return;

                // Nothing is on its way and the list has not grown, so the latest draft is taken
                // through the publish page again.
                LeaveEditors();
                user.Tap<NavBarProfileButton>();
                new PostRecordUser(user).OpenLatestDraft();
                user.Tap("Next");
                user.WaitForPage(PageId.PublishPage);
                new PublishUser(user).FinishDescription();
                user.Tap(PublishUser.PublishButton);
                return;
            }

            user.Tap("Send it in");
        }
    }
}
