/*
 * Plans two deeds on the page of the crew: opening the ranking and claiming a reward. OpenHunt
 * prepares both, and the claim then picks a reward nobody has taken yet. Whether it is claimed is
 * read from the program's own crew, while the count comes from the server.
 */
using Modules.Crew;
using Navigation.Args;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Crews;

namespace Kavomi.Walk;

/// <summary>Somebody takes what the crew has won together, which works once a week.</summary>
internal sealed class FaultsTrophiesWalk : FaultSearch
{
    private const long CREW = 1;

    /// <summary>
    /// Each can be claimed once, so their number is also how often the deed can be tried.
    /// </summary>
    private static readonly long[] CURRENCY_REWARDS = [501, 502];

    protected override Deed[] PlanDeeds(User user)
    {
        // Set by the preparation, and read by the tap and the check after it.
        var reward = 0L;
        return
        [
            new Deed("see the best crews", OpenRanking, () => user.Sees("The Umbrellas")) { Prepare = OpenHunt },
            new Deed("claim a reward", () => user.Tap<CurrencyRewardView>(tile => tile.Reward?.Id == reward),
                () => FindClaimed().Contains(reward))
            {
                Prepare = () =>
                {
                    OpenHunt();
                    // With 501 claimed, 502 is next. Throws when none is left.
                    reward = CURRENCY_REWARDS.Except(FindClaimed()).First();
                },
                Count = () => user.Await(user.Get<IRavura>().GetCrew(CREW)).Model!.Competition.ClaimedRewardIds?.Count ?? 0,
                Times = CURRENCY_REWARDS.Length,
            },
        ];

        void OpenHunt()
        {
            user.GoTo(new CrewPageArgs());
            user.Tap("Trophy hunt");
            user.WaitFor<CurrencyRewardView>();
        }

        void OpenRanking()
        {
            if (!user.Sees(Target.Of<CrewTopList>())) user.Tap(Target.Named("Top crews"));
        }

        List<long> FindClaimed() => user.Get<CrewService>().Model!.Competition.ClaimedRewardIds ?? [];
    }
}
