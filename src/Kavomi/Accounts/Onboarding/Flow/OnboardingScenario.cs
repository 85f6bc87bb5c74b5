using Modules.SignUp;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Ravura.Authorization;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>What the screens of signing up and logging in share.</summary>
public interface ISignupContext
{
    /// <summary>What the user has typed on the way; null when nothing.</summary>
    ICredentials? Credentials { get; set; }
}

public sealed class OnboardingContext : ISignupContext, IExitContext
{
    public PageId OpenedFromPage { get; set; }

    public ICredentials? Credentials { get; set; }
}

/// <summary>Leads from the entry page to the signed-in user.</summary>
public sealed class OnboardingScenario(Container container, ISignUpService signUpService)
    : ScenarioBase<OnboardingArgs, OnboardingContext>(container), IOnboardingScenario
{
    protected override Task<OnboardingContext> SetupContext() => Task.FromResult(new OnboardingContext());

    protected override ITransition SetupEntryTransition() => new EntryTransition(InitialArgs, signUpService);

    protected override Task<IScenarioState[]> SetupStates() => Task.FromResult(Resolve<OnboardingStatesSetup>().States);

    private sealed class EntryTransition(OnboardingArgs args, ISignUpService signUpService) : EntryTransitionBase<OnboardingContext>(args)
    {
        public override ScenarioState To => args.StartFromSignIn ? ScenarioState.SignInOverlay : ScenarioState.OnboardingLoadingState;

        /// <summary>Who only logs in need not wait for what a new account is made of.</summary>
        protected override async Task UpdateContext()
        {
            var preparation = signUpService.Initialize();
            if (!args.StartFromSignIn) await preparation;
            await base.UpdateContext();
        }
    }
}

public sealed class OnboardingStatesSetup(Container container) : StatesSetupBase(container)
{
    protected override IScenarioState[] SetupStates()
    {
        var login = Resolve<SignInOverlayState>();
        var code = Resolve<SignInVerificationCodeState>();
        var exit = Resolve<SignInExitFromOverlayState>();
        var signUp = Resolve<SignUpComesSoonState>();
        login.MoveBack = new EmptyTransition(exit);
        login.MoveNext = new EmptyTransition(code);
        login.MoveNextNoVerification = Resolve<SignInCompletedTransition>();
        login.SignUp = new EmptyTransition(signUp);
        code.MoveBack = Resolve<SignInMoveBackTransition>();
        code.MoveNext = Resolve<SignInCompletedTransition>();
        return [login, exit, code, signUp, Resolve<ExitToPostOnboardingPageState>()];
    }
}
