using Navigation.Args;
using Navigation.Core;
using TipsManagment;

namespace Modules.QuestManaging.Redirections;

/// <summary>Leads to the search for a crew when it is completed.</summary>
public sealed class JoinCrewOnboardingTip : OnboardingTip
{
    [Inject] private PageManager _pageManager = null!;

    public override void CompleteTip()
    {
        _pageManager.MoveNext(new CrewSearchPageArgs());
        base.CompleteTip();
    }
}
