/*
 * Takes a login from credentials to a prepared account. SetCredentials stores what LoginUser uses,
 * while the Google login fetches and stores its own; both then let FindObstacle check version and
 * connection before LogIn asks the server and prepares the account through UserAccountManager.
 * Between these two halves, _isAccepted and _unfinishedUser remember how far the login came, so a
 * retry can go on and GiveUp can undo it. As the user may leave or change during an await, the
 * logins compare token, credentials and profile id before they go on.
 */
using Extensions;
using Modules.AccountVerification.Providers;
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.SnackBarSystem;

namespace Modules.SignUp;

/// <summary>The login that is in progress, from the first check to the signed-in user.</summary>
public interface ISignInService
{
    /// <summary>Null when the user has given up, or already knows why he cannot log in now.</summary>
    Task<Result?> LoginWithGoogleCredentials();

    void SetCredentials(ICredentials credentials);

    /// <summary>
    /// Needs SetCredentials first. Failures come back as results: a cancelled attempt as
    /// CanceledResult, an exception as ErrorResult with the connection text.
    /// </summary>
    Task<Result> LoginUser();

    /// <summary>
    /// The user no longer waits. What is under way here leads nowhere, and signs nobody in, however far it has come.
    /// </summary>
    void GiveUp();

    void SetVerificationCode(string value);

    Task RequestVerificationCode();

    /// <summary>Says where the code was sent.</summary>
    string VerificationCodeDescription();

    Task<ValidationResult> ValidateEmail(string email);

    Task<ValidationResult> ValidatePhoneNumber(string phoneNumber);

    Task<ValidationResult> ValidateUsername(string username);

    Task<bool> ParentEmailAvailable(string username);
}

public sealed class SignInService(
    IRavura ravura,
    PageManager pageManager,
    AmplitudeManager amplitudeManager,
    UserAccountManager userAccountManager,
    ICredentialsHandler credentialsHandler,
    SnackBarHelper snackBarHelper,
    OnBoardingLocalization texts,
    OnboardingServerErrorLocalization serverErrors) : ISignInService
{
    /// <summary>
    /// Logins and validations take their tokens here, and GiveUp cancels here.
    /// </summary>
    private readonly LatestAttempt _attempt = new();
    private ICredentials? _credentials;

    /// <summary>The server has accepted the credentials, but the account is not prepared yet.</summary>
    private bool _isAccepted;

    /// <summary>Who has got that far, also by earlier credentials. He is signed in only for this login.</summary>
    private long? _unfinishedUser;

    /// <summary>
    /// New credentials must be put to the server again, so the acceptance is dropped.
    /// _unfinishedUser stays, because GiveUp must still be able to sign out whoever earlier
    /// credentials brought in.
    /// </summary>
    public void SetCredentials(ICredentials credentials) => (_credentials, _isAccepted) = (credentials, false);

    public async Task<Result?> LoginWithGoogleCredentials()
    {
        var token = _attempt.Begin();
        var request = await credentialsHandler.RequestCredentialsAsync();
        if (token.IsCancellationRequested) return null;

        if (request.IsError)
        {
            Log.Error("Failed to sign in with Google: " + request.ErrorMessage);
            snackBarHelper.ShowFailSnackBar(texts.VerificationCodeValidationOverrideMessage);
        }

        // Reached after a reported error, which the snack bar has shown, and also when there is
        // neither an error nor credentials.
        if (request.Credentials is null) return null;

        SetCredentials(request.Credentials);
        if (await FindObstacle(token) is not null) return null;

        try
        {
            var login = await LogIn(token);
            if (login.IsRequestCanceled) return null;
            // A lost connection is known by its text alone and goes on to the snack bar below.
            // Other results, refusals included, go back to the caller.
            if (login.ErrorMessage != texts.ConnectionFailed) return login;
        }
        catch (Exception exception)
        {
            // Cancelling can itself end the login with an exception, which is neither worth
            // logging nor showing to a user who has left.
            if (token.IsCancellationRequested) return null;

            Log.Exception(exception);
        }

        // The account may well be known. An error would lead to a second one.
        snackBarHelper.ShowFailSnackBar(texts.ConnectionFailed);
        return null;
    }

    public async Task<Result> LoginUser()
    {
        var token = _attempt.Begin();
        amplitudeManager.UploadEventsNow();
        try
        {
            // FindObstacle answers null when the way is free, and only then does LogIn run.
            // Otherwise its result is the answer.
            return await FindObstacle(token) ?? await LogIn(token);
        }
        catch (Exception exception)
        {
            if (token.IsCancellationRequested) return new CanceledResult();

            Log.Exception(exception);
            return new ErrorResult(texts.ConnectionFailed);
        }
    }

    public void GiveUp()
    {
        _attempt.Cancel();
        // Must be read before the next line clears the field. If user 7 is unfinished and the
        // profile is still 7, he is signed out; if the profile is 9 by now, or nobody is
        // unfinished, the session is left alone.
        var isSignedIn = _unfinishedUser is { } user && user == ravura.Profile?.Id;
        (_isAccepted, _unfinishedUser) = (false, null);
        if (isSignedIn) userAccountManager.GiveUpLogin();
    }

    public void SetVerificationCode(string value) => GetCredentials().SetVerificationCode(value);

    public async Task RequestVerificationCode()
    {
        var result = await ravura.RequestVerificationCode(GetCredentials());
        if (result is not { IsError: true }) return;

        Log.Error(result.ErrorMessage ?? "The code could not be requested.");
        var code = result.GetErrorCodeFromErrorMessage();
        // An empty code means that the message named none, so the general connection text has to
        // do.
        snackBarHelper.ShowFailSnackBar(code.Length > 0 ? serverErrors.GetLocalized(code) : texts.ConnectionFailed);
    }

    /// <summary>
    /// Other kinds of credentials, and missing ones, give an empty text.
    /// </summary>
    public string VerificationCodeDescription() => GetCredentials() switch
    {
        EmailCredentials email => string.Format(texts.VerificationCodeEmailDescription, $"<b>{email.Email}</b>"),
        PhoneNumberCredentials phone => string.Format(texts.VerificationCodePhoneDescription, $"<b>{phone.PhoneNumber}</b>"),
        _ => "",
    };

    public async Task<ValidationResult> ValidateEmail(string email)
    {
        var result = await Validate(new ValidationModel { Email = email }, _ => texts.EmailLoginValidationOverrideMessage);
        if (result.IsValid) amplitudeManager.LogEvent("email_validated");
        return result;
    }

    public async Task<ValidationResult> ValidatePhoneNumber(string phoneNumber)
    {
        // Only a malformed number gets the server's own reason; other answers get the general
        // login text. The text comes with valid answers too, so callers must look at IsValid
        // first.
        var result = await Validate(new ValidationModel { PhoneNumber = phoneNumber }, answer =>
            answer.ErrorCode == OnboardingServerErrorLocalization.PhoneNumberFormatInvalid
                ? serverErrors.GetLocalized(answer.ErrorCode)
                : texts.PhoneLoginValidationOverrideMessage);
        if (result.IsValid) amplitudeManager.LogEvent("email_validated");
        return result;
    }

    public Task<ValidationResult> ValidateUsername(string username) =>
        Validate(new ValidationModel { UserName = username }, answer =>
            answer.ErrorCode == OnboardingServerErrorLocalization.TooManyPasswords
                ? serverErrors.GetLocalized(answer.ErrorCode)
                : texts.UsernameContentErrorMessage);

    public async Task<bool> ParentEmailAvailable(string username)
    {
        var result = await ravura.CheckIfParentEmailBound(username);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        // False can mean that no parent's address is bound, but also that the request failed. Only
        // the log tells the two apart.
        return result is { IsSuccess: true, Model: true };
    }

    private ICredentials? GetCredentials()
    {
        if (_credentials is null) Log.Error("Credentials not set");
        return _credentials;
    }

    private async Task<ValidationResult> Validate(ValidationModel model, Func<ValidationResponse, string> explain)
    {
        // The id is read before the request, so that a change of user while it runs can be noticed
        // afterwards.
        var (token, signedInUser) = (_attempt.Begin(), ravura.Profile?.Id);
        var result = await ravura.ValidateLoginCredentials(model);
        if (result.Data is { } answer) return new ValidationResult(answer.IsValid, explain(answer));

        // Without an answer, FindObstacle looks for the cause and may open a page that explains
        // it. Its result is not needed, since the validation has failed either way.
        if (signedInUser == ravura.Profile?.Id) await FindObstacle(token); // else it would lead who has logged in since to another page
        return new ValidationResult(false, texts.ConnectionFailed);
    }

    private async Task<Result> LogIn(CancellationToken token)
    {
        string? failure = null;
        // AskForLogin gives a reason only for an error. False without a reason therefore counts as
        // cancelled, and no message is made up for it.
        if (!await TryLogIn(reason => failure = reason, token)) return failure is null ? new CanceledResult() : new ErrorResult(failure);

        if (_credentials is PhoneNumberCredentials) amplitudeManager.LogEvent("phonenumber_validated");
        return new SuccessResult();
    }

    /// <summary>A code is good only once, so the next try begins where this one has ended.</summary>
    private async Task<bool> TryLogIn(Action<string> onFail, CancellationToken token)
    {
        // If the server accepts the credentials but the profile then fails to load, OnLoggedIn
        // throws and _isAccepted stays true. The next LoginUser skips this block and only repeats
        // the preparation, unless SetCredentials was called in between.
        if (!_isAccepted)
        {
            if (!await userAccountManager.AskForLogin(_credentials!, savePassword: true, onFail, token)) return false;

            (_isAccepted, _unfinishedUser) = (true, ravura.Profile?.Id);
        }

        // The fields may be cleared only after this has succeeded. Cleared earlier, a failure here
        // would make the retry send a used code, and GiveUp would no longer know whom to sign out.
        await userAccountManager.OnLoggedIn(token);
        (_isAccepted, _unfinishedUser) = (false, null);
        return true;
    }

    /// <summary>
    /// Null when this version can log in now; else the page that says why not has been opened, or the user has begun another login.
    /// </summary>
    private async Task<Result?> FindObstacle(CancellationToken token)
    {
        var (credentials, signedInUser) = (_credentials, ravura.Profile?.Id);
        var compatibility = await ravura.GetEnvironmentCompatibilityData(ravura.Environment);
        // Checked before the answer is looked at, so a login that was cancelled, got other
        // credentials or saw the user change opens no page over what the user does now.
        var isOvertaken = token.IsCancellationRequested || credentials != _credentials || signedInUser != ravura.Profile?.Id;
        if (isOvertaken) return new CanceledResult();
        if (compatibility is { IsSuccess: true, IsCompatibleWithRavura: true }) return null;

        // An answer that came but does not fit leads to the update page; no successful answer
        // leads to the connection page.
        PageArgs explanation = compatibility.IsSuccess ? new UpdateAppPageArgs() : new NoConnectionPageArgs();
        pageManager.MoveNext(explanation);
        return new ErrorResult(compatibility.ErrorMessage);
    }
}
