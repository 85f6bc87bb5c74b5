using Modules.AccountVerification;
using Modules.AccountVerification.Events;
using Modules.AccountVerification.LoginMethods;
using Modules.AccountVerification.Providers;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using UIManaging.Localization;

namespace UIManaging.Pages.AccountVerification;

/// <summary>
/// Lets the user prove himself by one login method, then goes on to add, change or remove another. They are two objects, also when
/// both are of one kind: the old address proves, the new one is typed later.
/// </summary>
public abstract class VerificationFlowHandler(
    IVerificationMethod userMethod, VerifyUserPopupConfiguration request, AccountVerificationService service, LoginMethodUpdater updater)
{
    public IVerificationMethod UserVerificationMethod => userMethod;

    protected AccountVerificationService Service => service;

    /// <summary>What can be found out while the popup is open.</summary>
    public abstract Task<VerificationResult> VerifyCredentialsAsync();

    /// <summary>The popup has gone.</summary>
    public virtual Task MoveNextAsync() => updater.BeginAsync(request.VerificationMethod, request.OperationType);

    /// <summary>Takes the server's proof along for what comes next.</summary>
    protected async Task<VerificationResult> ProveAsync(IVerificationMethod method)
    {
        var result = await service.VerifyCredentialsAsync(method);
        if (result.IsError) return VerificationResult.Error(result.ErrorCode!, result.ErrorMessage!);
        if (result.Model is not { } proof) return VerificationResult.Canceled();

        request.VerificationMethod.VerificationToken = proof.VerificationToken;
        return VerificationResult.Success();
    }
}

public sealed class PasswordVerificationFlowHandler(
    IVerificationMethod userMethod, VerifyUserPopupConfiguration request, AccountVerificationService service, LoginMethodUpdater updater)
    : VerificationFlowHandler(userMethod, request, service, updater)
{
    public override Task<VerificationResult> VerifyCredentialsAsync() => ProveAsync(UserVerificationMethod);
}

/// <summary>The user signs in anew with the company that vouches for him.</summary>
public sealed class LinkableVerificationFlowHandler(
    IVerificationMethod userMethod, VerifyUserPopupConfiguration request, AccountVerificationService service, LoginMethodUpdater updater,
    ICredentialsHandler credentialsHandler, OnBoardingLocalization texts) : VerificationFlowHandler(userMethod, request, service, updater)
{
    public override async Task<VerificationResult> VerifyCredentialsAsync()
    {
        var answer = await credentialsHandler.RequestCredentialsAsync();
        if (answer.IsCanceled) return VerificationResult.Canceled();
        if (answer.Credentials is { } credentials)
            return await ProveAsync(AccountVerificationService.ToVerificationMethodModel(credentials));

        Log.Error($"[{credentialsHandler.GetType().Name}] Failed to request {UserVerificationMethod.Type}: {answer.ErrorMessage}");
        return VerificationResult.Error("", texts.VerificationCodeValidationOverrideMessage);
    }
}

/// <summary>
/// Sends a code to the address or number, and asks for it on a page of its own. Who leaves that page has changed his mind.
/// </summary>
public sealed class EmailPhoneNumberVerificationFlowHandler(
    IVerificationMethod userMethod, VerifyUserPopupConfiguration request, AccountVerificationService service, LoginMethodUpdater updater,
    VerificationCodePageArgsFactory codePageArgsFactory,
    PageManager pageManager) : VerificationFlowHandler(userMethod, request, service, updater)
{
    public override Task<VerificationResult> VerifyCredentialsAsync() =>
        Service.SendVerificationCodeAsync(
            (VerifiableCredentialType)UserVerificationMethod.Type, UserVerificationMethod.Input!, isNew: false);

    public override Task MoveNextAsync()
    {
        var args = codePageArgsFactory.CreatePageArgs(UserVerificationMethod, isNew: false);
        args.MoveNextRequested = async () =>
        {
            var result = await ProveAsync(UserVerificationMethod);
            if (result.IsError) args.Refuse(result);
            else if (result.IsSuccess && pageManager.IsCurrentPage(PageId.VerificationPage)) await base.MoveNextAsync();
        };
        pageManager.MoveNext(args);
        return Task.CompletedTask;
    }
}

/// <summary>Knows how each login method proves the user.</summary>
public sealed class VerificationFlowProvider(
    AccountVerificationService service,
    LoginMethodUpdater updater,
    VerificationCodePageArgsFactory codePageArgsFactory,
    ICredentialsHandler credentialsHandler,
    PageManager pageManager,
    OnBoardingLocalization texts)
{
    public VerificationFlowHandler GetFlowHandler(CredentialType userMethodType, VerifyUserPopupConfiguration request)
    {
        var userMethod = new VerificationMethod(userMethodType);
        return userMethodType switch
        {
            CredentialType.Email or CredentialType.PhoneNumber =>
                new EmailPhoneNumberVerificationFlowHandler(userMethod, request, service, updater, codePageArgsFactory, pageManager),
            CredentialType.Password => new PasswordVerificationFlowHandler(userMethod, request, service, updater),
            CredentialType.AppleId or CredentialType.GoogleId =>
                new LinkableVerificationFlowHandler(userMethod, request, service, updater, credentialsHandler, texts),
            _ => throw new ArgumentOutOfRangeException(nameof(userMethodType)),
        };
    }
}
