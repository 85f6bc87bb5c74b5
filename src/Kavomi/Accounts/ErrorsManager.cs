/*
 * Turns a failed login into a text for the user, with Explain passing the error types it doesn't
 * handle itself on to GetLoginErrorMessageByType.
 */
using Extensions;
using Ravura.Authorization;
using UIManaging.Localization;

namespace UIManaging.Pages.Common.UserLoginManagement;

/// <summary>Says in the user's words why a login failed.</summary>
public sealed class ErrorsManager(OnBoardingLocalization texts, OnboardingServerErrorLocalization serverErrors)
{
    /// <summary>
    /// The order of the arms matters: a lost request has type Other too, and must be caught before
    /// its message is read as a server error code. The last arm is for a failure without a type.
    /// </summary>
    public string Explain(LoginResult failure) => failure switch
    {
        { ErrorType: LoginErrorType.Other, IsLost: true } => texts.ConnectionFailed,
        { ErrorType: LoginErrorType.Other } => serverErrors.GetLocalized(failure.GetErrorCodeFromErrorMessage()),
        { ErrorType: { } type } => GetLoginErrorMessageByType(type),
        _ => $"Failed to log in. Reason: {failure.ErrorMessage} ",
    };

    public string GetLoginErrorMessageByType(LoginErrorType type) => type switch
    {
        LoginErrorType.WrongEmail => texts.EmailIsWrong,
        LoginErrorType.WrongPassword => texts.UsernameContentErrorMessage,
        _ => texts.VerificationCodeValidationOverrideMessage,
    };
}
