using Navigation.Args;
using Navigation.Bar;
using UIManaging.Pages.Home;
using UIManaging.Pages.Tasks;

namespace Kavomi.Walk;

/// <summary>Looks through the challenges, and begins a style battle.</summary>
internal sealed class FaultsChallengeWalk : FaultSearch
{
    protected override bool Concerns(string kind) => kind.Contains("task") || kind.Contains("battle") || kind.Contains("evel") || kind.Contains("haracter");

    protected override Deed[] PlanDeeds(User user)
    {
        user.Await(user.Get<IRavura>().ClaimPastRewards()); // their popup would come with the first visit of the home page only
        return
        [
            new Deed("open the challenges", OpenChallenges, () => user.Sees(Target.Of<TaskView>())) { Prepare = OpenHome },
            new Deed("see where one takes part", () => user.Tap("In voting"), () => user.Sees("Rainy day chic") && user.Sees("Colour clash"))
            {
                Prepare = () => Open("Style challenges"),
            },
            new Deed("open a challenge", () => user.Tap("Space picnic"), () => user.Pages!.IsCurrentPage(PageId.TaskDetails))
            {
                Prepare = () => Open("Style challenges"),
            },
            new Deed("join a challenge", Join, () => user.Pages!.IsCurrentPage(PageId.StyleBattleStart)) { Prepare = OpenBattle },
            new Deed("get dressed", () => user.Tap("Get dressed"), () => user.Pages!.IsCurrentPage(PageId.UmaEditorNew) && !user.Sees("Opening the wardrobe"))
            {
                Prepare = () =>
                {
                    OpenBattle();
                    Join();
                    user.WaitForPage(PageId.StyleBattleStart);
                },
            },
        ];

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
            if (!user.Sees("Use")) user.Tap("Join the challenge");
            user.Tap("Use");
        }
    }
}
