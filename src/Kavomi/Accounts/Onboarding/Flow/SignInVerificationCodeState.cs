using Modules.AccountVerification;
using Modules.AssetsStoraging.Core;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>Asks for the code that was sent to the user's address or number, and signs in with it.</summary>
public sealed class SignInVerificationCodeState(
    PageManager pageManager, PopupManager popupManager, ISignInService signInService, IDataFetcher fetcher, OnBoardingLocalization texts)
    : StateBase<ISignupContext>, IResolvable
{
    private VerificationCodeArgs _args = null!;

    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.SignInVerificationCode;

    public override ITransition[] Transitions => [MoveBack, MoveNext];

    public override async void Run()
    {
        var isLoginClosed = false; // another one may be open by the end
        popupManager.PopupHidden += OnPopupHidden;
        await fetcher.FetchLocalization();
        await signInService.RequestVerificationCode();
        popupManager.PopupHidden -= OnPopupHidden;
        if (isLoginClosed) return;

        _args = new VerificationCodeArgs
        {
            Description = signInService.VerificationCodeDescription(),
            MoveBackRequested = OnMoveBackRequested,
            MoveNextRequested = OnMoveNextRequested,
            NewVerificationCodeRequested = signInService.RequestVerificationCode,
            OnValueChanged = signInService.SetVerificationCode,
        };
        pageManager.MoveNext(_args);

        void OnPopupHidden(PopupType type) => isLoginClosed |= type == PopupType.Login;
    }

    /// <summary>A code that is still being checked would sign the user in while he logs in another way.</summary>
    private async void OnMoveBackRequested()
    {
        signInService.GiveUp();
        await MoveBack.Run();
    }

    private async void OnMoveNextRequested()
    {
        var login = await signInService.LoginUser();
        if (login.IsSuccess) await MoveNext.Run();
        if (login.IsError)
            _args.Refuse(login.ErrorMessage == texts.ConnectionFailed ? VerificationResult.Error("", texts.ConnectionFailed) : null);
    }
}

/// <summary>Leads from the code back to the login, which comes up over the entry page.</summary>
public sealed class SignInMoveBackTransition(PageManager pageManager) : TransitionBase<ISignupContext>, IResolvable
{
    private const int MOST_CHECKS = 200;

    private static readonly TimeSpan CHECK = TimeSpan.FromMilliseconds(25);

    public override ScenarioState To => ScenarioState.SignInOverlay;

    protected override Task UpdateContext() => Task.CompletedTask;

    protected override async Task OnRunning()
    {
        pageManager.MoveNext(new OnBoardingPageArgs());
        for (var i = 0; i < MOST_CHECKS && !pageManager.IsCurrentPage(PageId.OnBoardingPage); i++) await Task.Delay(CHECK);
    }
}

public sealed class SignInCompletedTransition(IDataFetcher fetcher) : TransitionBase<ISignupContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.PostOnboardingExit;

    /// <summary>What was fetched for a former user is not the new one's.</summary>
    protected override Task UpdateContext()
    {
        fetcher.ResetData();
        return Task.CompletedTask;
    }
}
