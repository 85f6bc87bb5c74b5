/*
 * Gives a user without a login method his first one in the middle of the rename flow.
 * AddLoginMethodState shows the popup and acts on the credentials typed there: an address or
 * number gets a code sent and leads through MoveNext to VerificationState, while anything else is
 * added to the account at once and leads through MoveNextNoVerification. VerificationState opens
 * the code page and adds the method once the user confirms the code. Both share EditNameContext:
 * LoginMethod must be set before VerificationState runs, and LoginMethodUpdated turns true only
 * when the account has the method.
 */
using Modules.AccountVerification;
using Modules.AccountVerification.LoginMethods;
using Modules.Amplitude;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using UIManaging.Pages.AccountVerification;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.EditUserName;

/// <summary>Asks over the name's page for a way to log in. Who closes the popup is back on that page.</summary>
public sealed class AddLoginMethodState(
    PopupManager popupManager, AccountVerificationService accountVerificationService, LoginMethodsProvider loginMethodsProvider)
    : StateBase<EditNameContext>, IResolvable
{
    /// <summary>
    /// Kept for the answer to a request: the popup puts MoveNextFailed on this very object, and a
    /// failure is reported through it.
    /// </summary>
    private AddLoginMethodConfiguration _configuration = null!;

    /// <summary>For an address or number, which a code still has to prove.</summary>
    public ITransition MoveNext { get; set; } = null!;

    /// <summary>
    /// For a password or a linked identity, which is on the account already when this runs.
    /// </summary>
    public ITransition MoveNextNoVerification { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.AddLoginMethod;

    public override ITransition[] Transitions => [MoveNext, MoveNextNoVerification];

    public override void Run()
    {
        _configuration = new AddLoginMethodConfiguration(Context.OriginalName) { ValidCredentialsProvided = OnValidCredentialsProvided };
        popupManager.ShowPopup(_configuration);
    }

    private async void OnValidCredentialsProvided(ICredentials credentials)
    {
        // Each submission makes a new object and the context holds the latest, which is what the
        // check after the requests relies on.
        var method = Context.LoginMethod = AccountVerificationService.ToVerificationMethodModel(credentials);
        var needsCode = method.Type is CredentialType.Email or CredentialType.PhoneNumber;
        // The cast fits only Email and PhoneNumber, which needsCode has made sure of.
        var result = needsCode
            ? await accountVerificationService.SendVerificationCodeAsync((VerifiableCredentialType)method.Type, method.Input!, isNew: true)
            : await accountVerificationService.AddVerificationMethodAsync(method);
        if (result.IsError) _configuration.MoveNextFailed?.Invoke(result.ErrorMessage!);
        // A canceled request is neither error nor success, so it ends here without a message.
        if (!result.IsSuccess) return;

        // Comes before the check for a closed popup, because the account has the method by now
        // whether or not the user goes on.
        if (!needsCode) await loginMethodsProvider.ReloadAfterChangeAsync();

        // Who has closed the popup meanwhile, or typed another address, has not asked for what follows.
        var isClosed = !popupManager.IsPopupOpen(PopupType.AddLoginMethod);
        // Both sides are of an interface type, so this compares references: the same number
        // submitted twice makes two objects, and only the later submission goes on.
        if (isClosed || Context.LoginMethod != method) return;

        popupManager.ClosePopupByType(PopupType.AddLoginMethod);
        // Still false for an address or number, which VerificationState adds later.
        // SaveAndExitTransition picks its message by this.
        Context.LoginMethodUpdated = !needsCode;
        await (needsCode ? MoveNext : MoveNextNoVerification).Run();
    }
}

/// <summary>Asks for the code that was sent to the new address or number.</summary>
public sealed class VerificationState(
    PageManager pageManager,
    VerificationCodePageArgsFactory codePageArgsFactory,
    AccountVerificationService accountVerificationService,
    LoginMethodsProvider loginMethodsProvider,
    AmplitudeManager amplitudeManager) : StateBase<EditNameContext>, IResolvable
{
    private VerificationCodeArgs _pageArgs = null!;

    public ITransition MoveBack { get; set; } = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.VerificationCode;

    public override ITransition[] Transitions => [MoveBack, MoveNext];

    public override void Run()
    {
        var method = Context.LoginMethod!;
        _pageArgs = codePageArgsFactory.CreatePageArgs(method, isNew: true);

        // In full, so that a typing error shows.
        _pageArgs.Description = string.Format(codePageArgsFactory.GetFormattedDescription(method.Type), $"<b>{method.Input}</b>");
        _pageArgs.MoveNextRequested = OnMoveNextRequested;
        _pageArgs.MoveBackRequested = OnMoveBackRequested;
        pageManager.MoveNext(_pageArgs);
    }

    private async void OnMoveNextRequested()
    {
        amplitudeManager.LogEvent(Context.LoginMethod!.Type == CredentialType.PhoneNumber ? "confirm_phone_code" : "confirm_email_code");
        // Sends the method's VerificationCode along with its Input, so the code must be in
        // Context.LoginMethod by now.
        var result = await accountVerificationService.AddVerificationMethodAsync(Context.LoginMethod);
        if (result.IsError) _pageArgs.Refuse(result);
        if (!result.IsSuccess) return;

        await loginMethodsProvider.ReloadAfterChangeAsync();
        Context.LoginMethodUpdated = true;
        await MoveNext.Run();
    }

    /// <summary>The popup belongs over the name's page.</summary>
    private async void OnMoveBackRequested()
    {
        pageManager.MoveBack();
        await MoveBack.Run();
    }
}
