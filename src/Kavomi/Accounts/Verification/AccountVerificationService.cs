/*
 * Stands between the app's login method models and the ravura calls. ToVerificationMethodModel
 * turns typed or fetched credentials into an IVerificationMethod, whose Type then decides which
 * call is made and which of its fields are sent. Sending a code, adding and changing go through
 * PerformVerificationTaskAsync, which sorts the answer into success, canceled or an error with a
 * localized text; VerifyCredentialsAsync does the same for an answer that carries a model.
 * GetCredentialStatusAsync and RemoveVerificationMethodAsync hand back the plain Result, without a
 * localized text. The class keeps no state between calls, so codes and tokens must be in the
 * method passed in.
 */
using System.ComponentModel;
using Extensions;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Results;
using UIManaging.Localization;

namespace Modules.AccountVerification;

/// <summary>Adds, changes, proves and removes the login methods of the signed-in user, and says in words what went wrong.</summary>
public sealed class AccountVerificationService(
    IAccountVerificationRavura ravura, OnboardingServerErrorLocalization serverErrorLocalization, OnBoardingLocalization texts)
{
    public Task<Result<CredentialStatus>> GetCredentialStatusAsync(CancellationToken token = default) => ravura.GetCredentialsStatus(token);

    /// <param name="type">What the credential is.</param>
    /// <param name="credential">Where the code goes.</param>
    /// <param name="isNew">True for one that the account shall get, false for one that it has.</param>
    public Task<VerificationResult> SendVerificationCodeAsync(VerifiableCredentialType type, string credential, bool isNew) =>
        PerformVerificationTaskAsync(ravura.SendVerificationCode(type, credential, isNew));

    /// <summary>The answer's token lets a change or removal pass.</summary>
    public async Task<VerificationResult<VerifyUserResponse>> VerifyCredentialsAsync(IVerificationMethod verificationMethod)
    {
        // What proves the user's identity depends on the type: the code he received, the password
        // itself, or the token from Apple or Google.
        var proof = verificationMethod.Type switch
        {
            CredentialType.Email or CredentialType.PhoneNumber => verificationMethod.VerificationCode,
            CredentialType.Password => verificationMethod.Input,
            CredentialType.AppleId or CredentialType.GoogleId => verificationMethod.VerificationToken,
            _ => throw Misuse(nameof(verificationMethod)),
        };
        var result = await ravura.VerifyCredentials(verificationMethod.Type, proof!);
        // Two things must hold: the request went through, and the answer in it accepts the proof.
        // A wrong code can arrive as a successful request whose IsSuccessful is false.
        if (result is { IsSuccess: true, Model.IsSuccessful: true }) return VerificationResult<VerifyUserResponse>.Success(result.Model);
        if (result.IsRequestCanceled) return VerificationResult<VerifyUserResponse>.Canceled();

        // A refusal inside a successful answer has its code in the model, a failed request has it
        // in the error message. A missing ErrorCode becomes "" and so ends as ConnectionFailed.
        var (code, message) = result.IsSuccess ? Explain(result.Model.ErrorCode ?? "") : Explain(result);
        return VerificationResult<VerifyUserResponse>.Error(code, message);
    }

    /// <summary>
    /// Input is the password, address, number or the id at Apple or Google. The user name that
    /// comes with a password is left out. For Apple and Google, VerificationToken is their identity
    /// token.
    /// </summary>
    public static IVerificationMethod ToVerificationMethodModel(ICredentials credentials) => credentials switch
    {
        UsernameAndPasswordCredentials password => new VerificationMethod(password.CredentialType) { Input = password.Password },
        EmailCredentials email =>
            new VerificationMethod(email.CredentialType) { Input = email.Email, VerificationCode = email.VerificationCode },
        PhoneNumberCredentials phone =>
            new VerificationMethod(phone.CredentialType) { Input = phone.PhoneNumber, VerificationCode = phone.VerificationCode },
        AppleAuthCredentials apple =>
            new VerificationMethod(apple.CredentialType) { Input = apple.AppleId, VerificationToken = apple.AppleIdentityToken },
        GoogleAuthCredentials google =>
            new VerificationMethod(google.CredentialType) { Input = google.GoogleId, VerificationToken = google.GoogleIdentityToken },
        _ => throw new InvalidEnumArgumentException(nameof(credentials), (int)credentials.CredentialType, typeof(CredentialType)),
    };

    /// <summary>
    /// The casts are valid because their arm lets only Email and PhoneNumber through. Mind the
    /// order of arguments: Apple and Google take the token before the id, whereas an address or
    /// number comes before its code. As the method is async, an unknown type fails the returned
    /// task instead of throwing at the call.
    /// </summary>
    public async Task<VerificationResult> AddVerificationMethodAsync(IVerificationMethod verificationMethod) =>
        await PerformVerificationTaskAsync(verificationMethod.Type switch
        {
            CredentialType.Email or CredentialType.PhoneNumber => ravura.AddVerificationMethod(
                (VerifiableCredentialType)verificationMethod.Type, verificationMethod.Input!, verificationMethod.VerificationCode!),
            CredentialType.Password => ravura.AddVerificationMethod(verificationMethod.Input!),
            CredentialType.AppleId => ravura.AddVerificationMethod(
                LinkableCredentialType.Apple, verificationMethod.VerificationToken!, verificationMethod.Input!),
            CredentialType.GoogleId => ravura.AddVerificationMethod(
                LinkableCredentialType.Google, verificationMethod.VerificationToken!, verificationMethod.Input!),
            _ => throw Misuse(nameof(verificationMethod)),
        });

    /// <summary>
    /// VerificationToken is here the one from VerifyCredentialsAsync, not an identity token, so the
    /// user must have been verified first. Apple and Google are refused, in line with
    /// LoginMethodInfo.IsChangeable.
    /// </summary>
    public async Task<VerificationResult> ChangeVerificationMethodAsync(IVerificationMethod method) =>
        await PerformVerificationTaskAsync(method.Type switch
        {
            CredentialType.Email or CredentialType.PhoneNumber => ravura.ChangeVerificationMethod(
                (VerifiableCredentialType)method.Type, method.Input!, method.VerificationCode!, method.VerificationToken!),
            CredentialType.Password => ravura.ChangeVerificationMethod(method.Input!, method.VerificationToken!),
            _ => throw Misuse(nameof(method)),
        });

    /// <summary>
    /// Passes on both the code and the token from the method. The caller gets the raw ErrorMessage,
    /// which LoginMethodUpdater only logs.
    /// </summary>
    public Task<Result> RemoveVerificationMethodAsync(IVerificationMethod verificationMethod) =>
        ravura.RemoveVerificationMethod(
            verificationMethod.Type, verificationMethod.VerificationCode!, verificationMethod.VerificationToken!);

    /// <summary>
    /// The request is already under way when its task arrives here. Canceled is kept apart from
    /// Error so that callers can pass over it in silence.
    /// </summary>
    private async Task<VerificationResult> PerformVerificationTaskAsync(Task<Result> task)
    {
        var result = await task;
        if (result.IsSuccess) return VerificationResult.Success();
        if (result.IsRequestCanceled) return VerificationResult.Canceled();

        var (code, message) = Explain(result);
        return VerificationResult.Error(code, message);
    }

    /// <summary>An answer without a code comes from a gateway or is none at all; its text is not for users.</summary>
    private (string Code, string Message) Explain(Result result) => Explain(result.GetErrorCodeFromErrorMessage());

    /// <summary>
    /// Returns the code unchanged beside the text, so "" gives ("", ConnectionFailed) and any other
    /// code gives itself and its localized text.
    /// </summary>
    private (string Code, string Message) Explain(string code) =>
        (code, code.Length > 0 ? serverErrorLocalization.GetLocalized(code) : texts.ConnectionFailed);

    /// <summary>
    /// With a single string, this exception takes it as the parameter's name, not as the message.
    /// </summary>
    private static ArgumentOutOfRangeException Misuse(string argument) => new(argument);
}
