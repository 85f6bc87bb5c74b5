/*
 * Covers the end of signing up: asking for the birthday, registering the user, and the way out
 * when that isn't wanted or possible. The birthday state passes month and year to the sign-up
 * service and then runs its transition onward. FinishOnboardingTransition saves the user's data on
 * the server and signals failure by exceptions: cancellation means that the user has left,
 * IOException that another try is possible. The birthday state catches these two kinds and stays
 * on its page. SignUpExitState cleans up and returns to the onboarding page.
 */
using Common;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>
/// Asks for month and year of birth. MoveNext and MoveBack must be set before the page calls back.
/// </summary>
public sealed class OnboardingBirthdayState(
    PageManager pageManager, AmplitudeManager amplitudeManager, ISignUpService signUpService, OnBoardingLocalization texts)
    : StateBase<ISignupContext>, IResolvable
{
    private const string LINK_COLOR = Constants.Onboarding.HIGHLIGHT_COLOR_STRING;

    /// <summary>
    /// Kept so that a failed step can be reported to the page that is on display; set in Run,
    /// before the page can call back.
    /// </summary>
    private OnBoardingScrollSelectorPageArgs _args = null!;

    public ITransition MoveNext { get; set; } = null!;

    public ITransition MoveBack { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.SignUpBirthday;

    public override ITransition[] Transitions => [MoveNext, MoveBack];

    public override void Run()
    {
        var links = OutsideLinks.Current;
        amplitudeManager.LogEvent("enter_age");
        pageManager.MoveNext(_args = new OnBoardingScrollSelectorPageArgs
        {
            TitleText = texts.BirthdateTitle,
            DescriptionText = string.Format(texts.BirthdateDescription, links.TermsOfUse, LINK_COLOR, links.PrivacyPolicy, LINK_COLOR),
            RequestMoveNext = OnMoveNextRequested,
            RequestMoveBack = async () => await MoveBack.Run(),
        });
    }

    private async void OnMoveNextRequested(int month, int year)
    {
        // The birthday must be stored in the sign-up service before MoveNext runs, and Amplitude
        // is set up with the age calculated from it.
        await amplitudeManager.SetupAmplitude(signUpService.SetBirthdayAndCalculateAge(month, year));
        try
        {
            await MoveNext.Run();
        }
        catch (OperationCanceledException)
        {
            // another user may be here by now
        }
        catch (IOException exception)
        {
            Log.Warning(exception.Message);
            // Tells the page that the user is still here and may try again.
            _args.MoveNextFailed?.Invoke();
        }
    }
}

/// <summary>
/// Registers the user and leads out of onboarding. An exception from OnRunning goes to whoever runs
/// the transition.
/// </summary>
public sealed class FinishOnboardingTransition(
    IRavura ravura, IDataFetcher dataFetcher, ISignUpService signUpService, AmplitudeManager amplitudeManager)
    : TransitionBase<ISignupContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.PostOnboardingExit;

    protected override Task UpdateContext() => Task.CompletedTask;

    protected override async Task OnRunning()
    {
        var result = await signUpService.SaveUserInfo();
        // Checked before IsSuccess, since a cancelled request must not be reported to the user as
        // a failed registration.
        if (result.IsRequestCanceled) throw new OperationCanceledException("The user has left the new account.");
        if (!result.IsSuccess) throw new IOException("Failed to register. Reason: " + result.ErrorMessage);

        // Reached only after a successful registration, so the token of an account that isn't
        // registered is not saved here.
        ravura.SaveToken();
        amplitudeManager.LogEvent("user_registered");
        await FetchSeason();
    }

    /// <summary>The user is registered, and must get on without it; the home page asks for it again.</summary>
    private async Task FetchSeason()
    {
        try
        {
            await dataFetcher.FetchSeason();
        }
        catch (InvalidOperationException exception)
        {
            Log.Warning(exception.Message);
        }
    }
}

/// <summary>No account could be made, or the user would rather log in.</summary>
public sealed class SignUpExitState(ISignUpService signUpService, PageManager pageManager, PopupManager popupManager)
    : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.SignUpExitToLandingPage;

    public override void Run()
    {
        // Drops what the service holds of the abandoned sign-up before the user can start another.
        signUpService.CleanUp();
        popupManager.ClosePopupByType(PopupType.Login);
        // Someone who is still on the onboarding page stays there; moving would only open the same
        // page again.
        if (!pageManager.IsCurrentPage(PageId.OnBoardingPage)) pageManager.MoveNext(new OnBoardingPageArgs(), savePrevPageToHistory: false);
    }
}
