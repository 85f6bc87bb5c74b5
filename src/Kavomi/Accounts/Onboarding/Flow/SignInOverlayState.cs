/*
 * Shows the login popup over the current page and turns its result into the next transition. Run
 * opens the popup, and OnComplete picks one of four ways by the result. While the popup is open
 * the state listens for a displayed page, which closes it; the popup's OnClose ends that
 * listening.
 */
using Modules.Amplitude;
using Modules.UserScenarios.Common;
using Navigation.Core;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>Asks over the current page who the user is. The popup stays until another page has come up under it.</summary>
public sealed class SignInOverlayState(PopupManager popupManager, PageManager pageManager, AmplitudeManager amplitudeManager)
    : StateBase<ISignupContext>, IResolvable
{
    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public ITransition MoveNextNoVerification { get; set; } = null!;

    public ITransition SignUp { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.SignInOverlay;

    public override ITransition[] Transitions => [MoveBack, MoveNext, MoveNextNoVerification, SignUp];

    public override void Run()
    {
        pageManager.PageDisplayed += OnPageDisplayed;
        popupManager.ShowPopup(
            new LoginPopupConfiguration(OnComplete, Context.Credentials) { OnClose = _ => pageManager.PageDisplayed -= OnPageDisplayed });
        amplitudeManager.LogEvent("login_page");
    }

    private async void OnComplete(LoginPopupResult result)
    {
        // Going back brings up no new page, so PageDisplayed would not close the popup. It is
        // closed here, before MoveBack runs.
        if (result == LoginPopupResult.Close) ClosePopup();
        // Close falls into the last case, as would any result added later.
        var way = result switch
        {
            LoginPopupResult.Next => MoveNext,
            LoginPopupResult.NextNoVerification => MoveNextNoVerification,
            LoginPopupResult.Signup => SignUp,
            _ => MoveBack,
        };
        await way.Run();
    }

    private void OnPageDisplayed(PageData page) => ClosePopup();

    private void ClosePopup() => popupManager.ClosePopupByType(PopupType.Login);
}

/// <summary>The user has closed the popup and is back where the flow began.</summary>
public sealed class SignInExitFromOverlayState : ExitStateBase, IResolvable
{
    public override ScenarioState Type => ScenarioState.SignInExitFromOverlay;

    /// <summary>
    /// Nothing is left to do, since OnComplete has closed the popup before it leads here.
    /// </summary>
    public override void Run() { }
}
