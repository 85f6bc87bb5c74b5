/*
 * Offers a new user accounts to follow, and holds two ends of the flow besides. Each follow state
 * opens its page through PageManager and gives it a callback for the continue button; the callback
 * runs the MoveNext that was set on the state from outside. GoToContactsStateTransition leads to
 * the contacts page and fetches the season on the way. The two exit states do their closing work
 * in Run.
 */
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>Proposes to follow whom the new user knows already.</summary>
public sealed class FollowContactsState(PageManager pageManager) : StateBase<OnboardingContext>, IResolvable
{
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.OnboardingContactsFollow;

    /// <summary>
    /// MoveNext may stay unset. The state then reports no way onward, and a tap on the continue
    /// button does nothing.
    /// </summary>
    public override ITransition[] Transitions => MoveNext is null ? [] : [MoveNext];

    public override void Run() => pageManager.MoveNext(new OnboardingContactsPageArgs(OnContinueButtonClick));

    private async void OnContinueButtonClick()
    {
        if (MoveNext is not null) await MoveNext.Run();
    }
}

/// <summary>Proposes popular creators to follow.</summary>
public sealed class FollowStarCreatorsState(PageManager pageManager) : StateBase<OnboardingContext>, IResolvable
{
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.StarCreatorFollow;

    public override ITransition[] Transitions => MoveNext is null ? [] : [MoveNext];

    public override void Run() =>
        pageManager.MoveNext(new OnboardingStarCreatorsPageArgs { OnContinueButtonClick = OnContinueButtonClick });

    private async void OnContinueButtonClick()
    {
        if (MoveNext is not null) await MoveNext.Run();
    }
}

public sealed class GoToContactsStateTransition(IDataFetcher dataFetcher) : TransitionBase<ISignupContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.OnboardingContactsFollow;

    /// <summary>
    /// The fetch is returned, not started and forgotten, so whoever awaits the update also waits
    /// for the season.
    /// </summary>
    protected override Task UpdateContext() => dataFetcher.FetchSeason();
}

/// <summary>Ends where new users make their first video.</summary>
public sealed class ExitToCreationPostPage(PageManager pageManager, LocalUserDataHolder localUser) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.OnboardingExitToCreationPost;

    public override void Run()
    {
        // Called before the page is requested, so the user already counts as onboarded when the
        // create-post page opens.
        localUser.CompleteOnboarding();
        pageManager.MoveNext(new CreatePostPageArgs());
    }
}

public sealed class OnboardingAnyOtherWayExitState(ILevelEditor levelManager) : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.OnboardingAnyOtherWayExit;

    public override void Run() => levelManager.UnloadAllAssets();
}
